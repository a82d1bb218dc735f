#version 300 es
// All that is on the screen: pictures in each of their looks, and the text.
precision highp float;
precision mediump sampler2DArray;

uniform sampler2DArray pictures, glyphs;

in vec2 onSheet, inPattern;
in vec4 clipped, edges, tinted;
flat in vec4 glowing, value;
flat in ivec2 layerAndLook;
flat in float strength;
out vec4 color;

const int Glyph = 8;

void main() {
  if (any(lessThan(clipped, vec4(0.0)))) discard;
  vec4 soft = edges / max(fwidth(edges), vec4(0.0001));
  float cover = clamp(min(min(soft.x, soft.y), min(soft.z, soft.w)), 0.0, 1.0);
  vec3 place = vec3(onSheet, float(layerAndLook.x));
  float pixel = length(fwidth(onSheet)) * 2048.0 * 0.7071;  // of the sheet, that one on the screen takes

  if (layerAndLook.y == Glyph) {
    float away = texture(glyphs, place).r - 0.5;
    float blur = max(value.z * pixel * 0.6, value.y);
    float fill = smoothstep(-blur, blur, away);
    float line = value.x > 0.0 ? smoothstep(-blur, blur, away + value.x) : fill;
    color = tinted * fill + glowing * line * (1.0 - fill);
    return;
  }
  color = texture(pictures, place) * tinted * cover;
}
