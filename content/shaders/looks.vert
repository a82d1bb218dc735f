#version 300 es
// Corners come in the world; the camera looks along +z at the canvas's plane.
precision highp float;

layout(location = 0) in vec3 world;
layout(location = 1) in vec2 sheet;
layout(location = 2) in vec2 pattern;  // in quarters of a canvas unit
layout(location = 3) in uvec4 kind;    // layer, look, clip, strength
layout(location = 4) in vec4 inside;
layout(location = 5) in vec4 tint;
layout(location = 6) in vec4 glow;
layout(location = 7) in vec4 values;   // in quarters

uniform vec2 scale;
uniform float cameraDistance;
uniform vec4 clips[64];  // x, y, width, height in the world

out vec2 onSheet, inPattern;
out vec4 clipped, edges, tinted;
flat out vec4 glowing, value;
flat out ivec2 layerAndLook;
flat out float strength;

void main() {
  gl_Position = vec4(world.xy * scale, 0.0, 1.0 + world.z / cameraDistance);
  vec4 clip = clips[kind.z];
  clipped = vec4(world.xy - clip.xy, clip.xy + clip.zw - world.xy);
  onSheet = sheet;
  inPattern = pattern * 0.25;
  edges = inside;
  tinted = tint;
  glowing = glow;
  value = values * 4.0;
  layerAndLook = ivec2(kind.xy);
  strength = float(kind.w) / 255.0;
}
