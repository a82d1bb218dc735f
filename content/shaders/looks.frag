#version 300 es
// All that is on the screen: pictures in each of their looks, and the text. Patterns lie on the picture and
// move with its tilt, never by themselves: a menu at rest isn't drawn again. Without PRECIOUS it is a short
// shader for what has no look and isn't dissolving, which is most of the screen.
precision highp float;
precision mediump sampler2DArray;

uniform sampler2DArray pictures, glyphs;

in vec2 onSheet, inPattern;
in vec4 clipped, edges, tinted;
flat in vec4 glowing, value;
flat in ivec2 layerAndLook;
flat in float strength;
out vec4 color;

const int Holo = 2, Poly = 3, Gold = 4, Negative = 5, Foil = 6, Desaturated = 7, Glyph = 8;

#ifdef PRECIOUS
// ---- noise

float Random(vec2 p) {
  vec3 q = fract(p.xyx * vec3(0.1031, 0.1030, 0.0973));
  q += dot(q, q.yzx + 33.33);
  return fract((q.x + q.y) * q.z);
}

float Noise(vec2 p) {
  vec2 cell = floor(p), part = fract(p);
  part = part * part * (3.0 - 2.0 * part);
  return mix(mix(Random(cell), Random(cell + vec2(1, 0)), part.x),
             mix(Random(cell + vec2(0, 1)), Random(cell + vec2(1, 1)), part.x), part.y);
}

// ---- light

float Brightness(vec3 c) { return dot(c, vec3(0.3, 0.59, 0.11)); }

vec3 Rainbow(float turn) { return 0.5 + 0.5 * cos(6.2832 * (turn + vec3(0.0, 0.33, 0.67))); }

// A band of light that crosses the picture as it tilts, bright in its middle.
float Sheen(vec2 p, vec2 tilt, float width) {
  float at = dot(p, vec2(0.8, 0.6)) - (tilt.y - tilt.x) * 260.0 - 30.0;
  return exp(-at * at / (width * width));
}

vec3 AsHolo(vec3 c, vec2 p, vec2 tilt) {
  float turn = dot(p, vec2(0.0045, 0.0032)) + (tilt.y - tilt.x) * 1.3;
  float grain = Noise(p * 0.35 + tilt * 8.0);
  vec3 light = Rainbow(turn + grain * 0.12);
  // Small stars on a slanted grid, each lit at its own tilt.
  vec2 grid = mat2(0.7071, -0.7071, 0.7071, 0.7071) * p / 17.0, cell = floor(grid);
  vec2 in1 = abs(fract(grid) - 0.5);
  float star = max(0.0, 1.0 - (in1.x + in1.y) * 3.2 - sqrt(in1.x * in1.y) * 5.0);
  float lit = pow(0.5 + 0.5 * sin(6.2832 * (Random(cell) + (tilt.x + tilt.y) * 1.7)), 6.0);
  vec3 shine = light * (0.24 + 0.5 * Brightness(c)) + light * star * lit * 1.6;
  return c * 0.86 + shine + Sheen(p, tilt, 34.0) * 0.22;
}

vec3 AsPoly(vec3 c, vec2 p, vec2 tilt) {
  // Cut like a gem, in triangles that each face another way.
  vec2 grid = vec2(p.x - p.y * 0.577, p.y * 1.155) / 52.0 + 0.2, cell = floor(grid), part = fract(grid);
  vec2 facet = cell + (part.x + part.y > 1.0 ? vec2(0.37, 0.61) : vec2(0.0));
  float facing = 6.2832 * Random(facet);
  float light = 0.5 + 0.5 * sin(facing + (tilt.y - tilt.x) * 5.0);
  vec3 hue = Rainbow(0.5 + 0.35 * Random(facet + 3.1) + (tilt.y - tilt.x) * 0.5);
  float toSide = min(min(part.x, part.y), min(min(1.0 - part.x, 1.0 - part.y), abs(part.x + part.y - 1.0) * 0.7));
  float ridge = smoothstep(0.045, 0.0, toSide);
  vec3 cut = c * (0.6 + 0.7 * light) + hue * (0.04 + 0.26 * light * light) * (0.5 + Brightness(c));
  return cut + hue * ridge * 0.25 * light + smoothstep(0.93, 1.0, light) * 0.22;
}

vec3 AsGold(vec3 c, vec2 p, vec2 tilt) {
  float bright = Brightness(c);
  float brushed = Noise(vec2(p.x * 0.06, p.y * 0.9)) - 0.5;
  float shade = clamp(bright * 1.15 + brushed * 0.07 + Sheen(p, tilt, 60.0) * 0.22, 0.0, 1.0);
  vec3 gold = mix(vec3(0.13, 0.05, 0.02), vec3(0.72, 0.42, 0.09), smoothstep(0.0, 0.45, shade));
  gold = mix(gold, vec3(1.0, 0.80, 0.34), smoothstep(0.4, 0.75, shade));
  gold = mix(gold, vec3(1.0, 0.97, 0.80), smoothstep(0.75, 1.0, shade));
  return gold + Sheen(p, tilt, 16.0) * vec3(0.35, 0.28, 0.14);
}

vec3 AsNegative(vec3 c, vec2 p, vec2 tilt) {
  vec3 turned = pow(1.0 - c, vec3(2.6));
  turned = max(mix(vec3(Brightness(turned)), turned, 1.7), 0.0);
  return turned * (1.0 - 0.0024 * length(p)) +
         Rainbow(0.55 + dot(p, vec2(0.001, 0.002)) + tilt.y) * Sheen(p, tilt, 46.0) * 0.35;
}

vec3 AsFoil(vec3 c, vec2 p, vec2 tilt) {
  // Silver that was smoothed by hand: the light flows over it, and single grains flash.
  float turn = tilt.y - tilt.x;
  float at = dot(p, vec2(0.0050, 0.0075)) + 1.1 * Noise(p * 0.013) + 0.25 * Noise(p * 0.045) + turn * 1.8;
  float light = pow(0.5 + 0.5 * cos(6.2832 * at), 3.0);
  vec3 metal = mix(vec3(0.60, 0.80, 1.0), vec3(1.0, 0.82, 0.95), 0.5 + 0.5 * sin(6.2832 * at * 0.5));
  float grain = Random(floor(p / 2.6));
  float flash = step(0.9, grain) * pow(0.5 + 0.5 * sin(6.2832 * (grain * 40.0 + turn * 2.0)), 12.0);
  vec3 silver = mix(c, vec3(Brightness(c)) * vec3(1.05, 1.15, 1.3), 0.45);
  return silver * (0.75 + 0.45 * light) + metal * light * (0.14 + 0.38 * Brightness(c)) +
         metal * flash * (0.25 + 0.6 * light);
}

vec3 Look(int look, vec3 c, vec2 p, vec2 tilt) {
  if (look == Holo) return AsHolo(c, p, tilt);
  if (look == Poly) return AsPoly(c, p, tilt);
  if (look == Gold) return AsGold(c, p, tilt);
  if (look == Negative) return AsNegative(c, p, tilt);
  if (look == Foil) return AsFoil(c, p, tilt);
  if (look == Desaturated) return vec3(Brightness(c) * 0.8);
  return c;
}

// ---- dissolving

// What is left of the picture burns along a ragged edge.
vec4 Dissolve(vec4 c, vec2 p, float shown) {
  const float rim = 0.2;
  const mat2 turn = mat2(0.8, 0.6, -0.6, 0.8);  // each size of noise on a grid of its own
  vec2 q = turn * p, r = turn * q;
  float grain = 0.52 * Noise(p * 0.021 + 3.0) + 0.28 * Noise(q * 0.05) + 0.14 * Noise(r * 0.12) +
                0.06 * Noise(turn * r * 0.3);
  float left = shown * (1.0 + rim) - clamp((grain - 0.2) / 0.6, 0.0, 1.0);  // 0 at the edge, more inside
  float heat = 1.0 - smoothstep(0.0, rim, left);
  vec3 hot = glowing.rgb / max(max(glowing.r, glowing.g), max(glowing.b, 0.1));
  hot.g += hot.r * 0.22;  // red embers are orange where they are hottest
  vec3 ember = mix(glowing.rgb, hot, heat) * heat * heat * 1.1 + pow(heat, 8.0) * 0.2;
  c.rgb = c.rgb * (1.0 - 0.8 * smoothstep(0.0, 0.5, heat)) + ember * c.a;
  return c * smoothstep(0.0, 0.02, left);
}
#endif

void main() {
  if (any(lessThan(clipped, vec4(0.0)))) discard;
  vec4 soft = edges / max(fwidth(edges), vec4(0.0001));
  float cover = clamp(min(min(soft.x, soft.y), min(soft.z, soft.w)), 0.0, 1.0);
  vec3 place = vec3(onSheet, float(layerAndLook.x));
  int look = layerAndLook.y;

  if (look == Glyph) {
    float away = texture(glyphs, place).r - 0.5;
    vec2 pixel = fwidth(onSheet) * 2048.0;  // of the glyph, that one on the screen takes
    float blur = max(value.z * max(pixel.x, pixel.y) * 0.7, value.y);
    float fill = smoothstep(-blur, blur, away);
    float line = value.x > 0.0 ? smoothstep(-blur, blur, away + value.x) : fill;
    color = tinted * fill + glowing * line * (1.0 - fill);
    return;
  }

  vec4 c = texture(pictures, place, -0.3);
#ifdef PRECIOUS
  if (look >= Holo && c.a > 0.0) {
    vec3 plain = c.rgb / c.a;
    c.rgb = clamp(mix(plain, Look(look, plain, inPattern, value.xy), strength), 0.0, 1.0) * c.a;
  }
  if (value.z < 0.999) c = Dissolve(c, inPattern, value.z);
#endif
  color = c * tinted * cover;
}
