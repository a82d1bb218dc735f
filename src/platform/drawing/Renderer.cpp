/*
 * Turns all that is seen into one list of quads, four vertices each, and draws it in as few calls
 * as the clip tables and two shaders allow. While a frame is collected, each graphic calls back
 * into the drawing methods, which cut its rectangles, look up their places on the sheets and
 * append to the shared `state`. Then pictures are unpacked, vertices uploaded and the draws
 * submitted in their order. Collecting may be repeated within a frame, so it starts from empty
 * lists. `Start` has to come first, with a context; after `Stop` no frame is drawn.
 */
#include "platform/drawing/Renderer.h"

#include <GLES3/gl3.h>
#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <stdexcept>
#include <unordered_map>

#include "platform/base/Clock.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/drawing/Graphic.h"
#include "platform/drawing/Material.h"
#include "platform/drawing/PicturePack.h"
#include "platform/drawing/PicturePlaces.h"
#include "platform/drawing/Screen.h"
#include "platform/drawing/Seen.h"
#include "platform/drawing/Sheets.h"
#include "platform/objects/Stage.h"

namespace {

// What shaders/looks.vert reads. All that makes one picture differ from its neighbour travels in here, so
// that a frame takes few draw calls.
struct Vertex {
  Vector3 world;
  uint16_t u, v;     // on its sheet, 0 to 65535
  int16_t inX, inY;  // in its picture, in quarters of a canvas unit: patterns follow it
  uint8_t layer, look, clip, strength;
  uint8_t inside[4];  // 0 on the left, lower, right and upper edge, where that is softened; else 255
  uint32_t color, glow;
  int16_t values[4];  // in parts of `valueRange`
};
// 12 bytes of position, then 4, 4, 4, 4, 8 and 8: there is no padding, so nothing useless is
// uploaded.
static_assert(sizeof(Vertex) == 44);
constexpr float valueRange = 4;
constexpr int glyphLook = 8;  // after the looks of Material
// A vertex names its clip in one byte, so this could never go above 256.
constexpr size_t clipsPerDraw = 64;

struct Attribute {
  GLint count;
  GLenum type;
  bool isWhole, isPart;  // a whole number to the shader; a part of 1
  size_t offset;
};
// The order counts: `Start` numbers these from 0, and the shader's inputs have to sit at the same
// locations.
constexpr Attribute attributes[] = {
    {3, GL_FLOAT, false, false, offsetof(Vertex, world)},
    {2, GL_UNSIGNED_SHORT, false, true, offsetof(Vertex, u)},
    {2, GL_SHORT, false, false, offsetof(Vertex, inX)},
    {4, GL_UNSIGNED_BYTE, true, false, offsetof(Vertex, layer)},
    {4, GL_UNSIGNED_BYTE, false, true, offsetof(Vertex, inside)},
    {4, GL_UNSIGNED_BYTE, false, true, offsetof(Vertex, color)},
    {4, GL_UNSIGNED_BYTE, false, true, offsetof(Vertex, glow)},
    {4, GL_SHORT, false, true, offsetof(Vertex, values)},
};

// Packs -4 to 4 into 16 bits and cuts off what lies beyond. `Value(1)` is a quarter of 32767, cut
// to 8191.
int16_t Value(float value) { return int16_t(Clamp(value / valueRange, -1.0f, 1.0f) * 32767); }

struct Style {  // what the vertices of one rectangle have in common
  uint32_t color, glow = 0;
  uint8_t look = 0, strength = 255;
  int16_t values[4] = {0, 0, Value(1), 0};  // the tilt and how much is left; a letter's edge
};

// A glyph without pixels, such as a space, is kept with a place of width 0: it is known, but draws
// nothing.
struct GlyphPlace {
  Sheets::Place place;
  float spread;
};

struct Program {
  GLuint name = 0;
  GLint scale = 0, clips = 0;
};

// Only the start is kept: a draw ends where the next begins, and the last one at the end of
// `vertices`. So the draws must stay sorted by `firstQuad`.
struct Draw {  // vertices that share a table of clip rectangles and a shader
  size_t firstQuad = 0, firstClip = 0;
  bool isPrecious = false;  // drawn with the long shader, which knows all looks
};

struct State {
  bool hasContext = false;
  Program plain, precious;
  GLuint vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;
  // How many quads the index buffer reaches; it only grows while the context lives.
  size_t indexedQuads = 0;

  PicturePlaces pictures;
  Sheets glyphs{1, 1, 1, 2};  // a run fills two
  std::unordered_map<uint64_t, GlyphPlace> glyphPlaces;

  std::vector<Vertex> vertices;
  std::vector<Draw> draws;
  std::vector<Rect> clips;
  Vector2 halfScreen;  // in world units, on the canvas's plane
  // This and `clip` belong to the graphic that is drawing right now; `CollectOnce` sets both
  // before it calls the graphic.
  float alpha = 1;
  uint8_t clip = 0;
  size_t plainSince = 0;  // the quad from which on the short shader would do, and how much they cover
  float plainArea = 0;
  float breath = 0;  // seconds of drawn frames: what breathes rests while nothing else moves
  Renderer::Costs costs;
};
State& state = *new State;  // never destroyed: components may still draw nothing at the end

// Red goes into the lowest byte, so on a little-endian machine the four bytes lie as r, g, b, a,
// as the attribute reads them. Premultiplied, (1, 0.5, 0) at alpha 0.5 becomes 128, 64, 0, 128;
// otherwise the color keeps its full strength beside the alpha.
uint32_t Pack(const Color& c, float alpha = 1, bool isPremultiplied = true) {
  const float a = Clamp01(c.a * alpha), k = isPremultiplied ? a : 1;
  const auto part = [](float value) { return uint32_t(Clamp01(value) * 255 + 0.5f); };
  return part(c.r * k) | part(c.g * k) << 8 | part(c.b * k) << 16 | part(a) << 24;  // see Glow.h
}

// ---------------------------------------------------------------- graphics card

void CheckErrors(const char* doing) {
  for (int i = 0; i < 10; ++i) {  // a lost context answers forever
    const GLenum error = glGetError();
    if (error == GL_NO_ERROR) return;
    const char* const name = error == GL_INVALID_ENUM                    ? "invalid enumeration"
                             : error == GL_INVALID_VALUE                 ? "invalid value"
                             : error == GL_INVALID_OPERATION             ? "invalid operation"
                             : error == GL_INVALID_FRAMEBUFFER_OPERATION ? "invalid framebuffer"
                             : error == GL_OUT_OF_MEMORY                 ? "out of memory"
                                                                         : "unknown error";
    LogError(std::string("graphics: ") + name + " while " + doing);
  }
}

GLuint Compile(GLenum kind, const char* path, bool isPrecious) {
  std::string source = Assets::Read(path);
  if (isPrecious) source.insert(source.find('\n') + 1, "#define PRECIOUS\n");  // below its version
  const char* const text = source.c_str();
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  GLint isGood = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
  if (!isGood) {
    char why[2000] = "";
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    throw std::runtime_error("content/" + std::string(path) + ": " + why);
  }
  return shader;
}

Program Link(bool isPrecious) {
  const GLuint name = glCreateProgram();
  for (const GLuint shader : {Compile(GL_VERTEX_SHADER, "shaders/looks.vert", isPrecious),
                              Compile(GL_FRAGMENT_SHADER, "shaders/looks.frag", isPrecious)}) {
    glAttachShader(name, shader);
    // This only marks the shader: it lives on as long as it is attached to the program.
    glDeleteShader(shader);
  }
  glLinkProgram(name);
  GLint isGood = 0;
  glGetProgramiv(name, GL_LINK_STATUS, &isGood);
  if (!isGood) {
    char why[2000] = "";
    glGetProgramInfoLog(name, sizeof why, nullptr, why);
    throw std::runtime_error(std::string("content/shaders/looks: ") + why);
  }
  // `glUniform` writes to the program in use, so this comes before the lines below. The units 0
  // and 1 are those to which `SubmitVertices` binds the sheets.
  glUseProgram(name);
  glUniform1i(glGetUniformLocation(name, "pictures"), 0);
  glUniform1i(glGetUniformLocation(name, "glyphs"), 1);
  glUniform1f(glGetUniformLocation(name, "cameraDistance"), Screen::cameraDistance);
  return {name, glGetUniformLocation(name, "scale"), glGetUniformLocation(name, "clips")};
}

// The vertex array must be bound, because the binding of the index buffer belongs to it. Doubling
// spares a slowly growing scene an upload in each frame: 5000 quads make room for 10000. Quad 1
// gets the indices 4, 5, 6, 4, 6, 7, two triangles that share a diagonal.
void IndexQuads(size_t quads) {
  if (quads <= state.indexedQuads) return;
  state.indexedQuads = std::max<size_t>(4096, quads * 2);
  std::vector<uint32_t> indices;
  indices.reserve(state.indexedQuads * 6);
  for (uint32_t first = 0; first < state.indexedQuads * 4; first += 4)
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint32_t)), indices.data(),
               GL_STATIC_DRAW);
}

// Draws what the last collecting left in `state` and in the buffers, into whichever framebuffer
// and viewport are set. That is why `ReadPicture` can use it for a second drawing.
void SubmitVertices() {
  glClearColor(0.05f, 0.035f, 0.03f, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glBindVertexArray(state.vertexArray);
  state.pictures.Bind(0);
  state.glyphs.Bind(1);
  for (size_t i = 0; i < state.draws.size(); ++i) {
    const Draw& draw = state.draws[i];
    const size_t end = i + 1 < state.draws.size() ? state.draws[i + 1].firstQuad : state.vertices.size() / 4;
    // When nothing is seen the clip list is empty too, and this keeps its first element from being
    // touched below.
    if (end == draw.firstQuad) continue;
    const Program& program = draw.isPrecious ? state.precious : state.plain;
    glUseProgram(program.name);
    glUniform2f(program.scale, 1 / state.halfScreen.x, 1 / state.halfScreen.y);
    // Each Rect is read as four floats in a row. Two draws may begin at the same clip when only
    // the shader changed between them, so the count runs from `firstClip` and not to the next
    // draw.
    glUniform4fv(program.clips, GLsizei(std::min(clipsPerDraw, state.clips.size() - draw.firstClip)),
                 &state.clips[draw.firstClip].x);
    // The last argument is an offset in bytes: a draw from quad 10 begins at index 60, which is
    // byte 240.
    glDrawElements(GL_TRIANGLES, GLsizei((end - draw.firstQuad) * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(draw.firstQuad * 6 * sizeof(uint32_t)));
    ++state.costs.drawCalls;
  }
}

// ---------------------------------------------------------------- collecting

void UseClip(const Rect& clip) {
  // Indices count from the first clip of the current draw, so only the clips from there on can be
  // shared; earlier tables are out of reach.
  const size_t first = state.draws.back().firstClip;
  for (size_t i = state.clips.size(); i-- > first;)  // neighbours mostly share theirs
    if (state.clips[i] == clip) {
      state.clip = uint8_t(i - first);
      return;
    }
  if (state.clips.size() - first == clipsPerDraw) {
    // The 65th different clip begins a new draw with an empty table. Counting of plain quads
    // restarts with it, since a later split must not reach back into quads that use the old table.
    state.plainSince = state.vertices.size() / 4, state.plainArea = 0;
    state.draws.push_back({state.plainSince, state.clips.size()});
  }
  state.clip = uint8_t(state.clips.size() - state.draws.back().firstClip);
  state.clips.push_back(clip);
}

// The long shader also draws what is plain, as long as that is little: a change of shader costs more.
void ChooseShader(bool isPrecious, const Vector3 (&corners)[4]) {
  const float much = state.halfScreen.x * state.halfScreen.y;  // a quarter of the screen
  const size_t quad = state.vertices.size() / 4;
  Draw& draw = state.draws.back();
  if (isPrecious) {
    // One precious quad turns the whole current draw over to the long shader, unless the plain
    // quads before it cover too much. Then those keep the short shader and a new draw begins with
    // this quad. The quads never change their order, on which blending depends.
    if (!draw.isPrecious && state.plainArea > much)
      state.draws.push_back({quad, draw.firstClip, true});
    else
      draw.isPrecious = true;
    // Only what follows this quad could go back to the short shader.
    state.plainSince = quad + 1, state.plainArea = 0;
  } else {
    // The diagonal gives the exact area of an upright rectangle and only an estimate for a turned
    // one; nothing but the choice of shader depends on it.
    const Vector3 across = corners[2] - corners[0];
    state.plainArea += std::abs(across.x * across.y);
    // Enough plain quads have followed the last precious one: the new draw begins at the first of
    // them, which lies further back in the list, and takes them all over.
    if (draw.isPrecious && state.plainArea > much)
      state.draws.push_back({state.plainSince, draw.firstClip, false});
  }
}

// Also what has shrunk to nothing: its pictures need no place.
bool IsOutside(const Vector3 (&corners)[4]) {
  if (corners[0].x == corners[2].x && corners[0].y == corners[2].y) return true;
  int left = 0, right = 0, below = 0, above = 0;
  for (const Vector3& p : corners) {
    // How much wider the view is at this depth than on the canvas's plane: twice as wide where z
    // equals the camera's distance.
    const float away = 1 + p.z / Screen::cameraDistance;
    if (away < 0.05f) return true;  // so near that it would fill the screen, or behind the camera
    const Vector2 edge = state.halfScreen * away;
    if (p.x < -edge.x) ++left;
    if (p.x > edge.x) ++right;
    if (p.y < -edge.y) ++below;
    if (p.y > edge.y) ++above;
  }
  // All four corners have to be beyond the same edge. A quad larger than the screen, with corners
  // beyond different edges, is still drawn.
  return left == 4 || right == 4 || below == 4 || above == 4;
}

// Only which corners share an x or y counts, so a mirrored rectangle is upright too.
bool IsUpright(const Vector3 (&c)[4]) {
  constexpr float close = 1e-4f;  // a fiftieth of a canvas unit
  const auto same = [](float a, float b) { return std::abs(a - b) < close; };
  return same(c[0].x, c[1].x) && same(c[2].x, c[3].x) && same(c[0].y, c[3].y) && same(c[1].y, c[2].y) &&
         same(c[0].z, c[2].z);
}

// `in`: the part of the object's rectangle, in canvas units, that patterns follow.
// `outer`: which of the left, lower, right and upper edges are edges of the picture, not seams.
void AddQuad(const Vector3 (&corners)[4], const Sheets::Place& place, const Rect& part, const Rect& in,
             const Style& style, const bool (&outer)[4]) {
  // A glyph keeps another quantity in `values[2]`, usually a small one, so this may be true for
  // it; the test of the look below keeps it on the short shader.
  const bool isDissolving = style.values[2] < Value(1);
  ChooseShader(style.look != glyphLook && (style.look >= uint8_t(Material::Look::Holo) || isDissolving),
               corners);
  // Upright edges stay hard; slanted ones would show steps and are softened.
  const bool isSoft = !IsUpright(corners);
  const float toU = 65535.0f / Sheets::side;
  const float left = (float(place.x) + part.x * float(place.width)) * toU,
              right = left + part.width * float(place.width) * toU;
  // `part` counts from below, rows on the sheet from above. A place at y 100 with height 50, of
  // which the lower half is wanted, gives bottom 150 and top 125, before the scaling by `toU`.
  const float bottom = (float(place.y) + (1 - part.y) * float(place.height)) * toU,
              top = bottom - part.height * float(place.height) * toU;
  // The clamp keeps the number within 16 bits: patterns reach 8000 canvas units to each side.
  const auto quarter = [](float units) { return int16_t(Clamp(units * 4, -32000.0f, 32000.0f)); };
  Vertex vertex;
  vertex.layer = uint8_t(place.layer);
  vertex.look = style.look, vertex.clip = state.clip, vertex.strength = style.strength;
  vertex.color = style.color, vertex.glow = style.glow;
  std::memcpy(vertex.values, style.values, sizeof vertex.values);
  for (int i = 0; i < 4; ++i) {
    // Corners come as lower left, upper left, upper right, lower right.
    const bool isRight = i >= 2, isTop = i == 1 || i == 2;
    vertex.world = corners[i];
    vertex.u = uint16_t((isRight ? right : left) + 0.5f);
    vertex.v = uint16_t((isTop ? top : bottom) + 0.5f);
    vertex.inX = quarter(isRight ? in.Right() : in.x);
    vertex.inY = quarter(isTop ? in.Top() : in.y);
    const bool isOn[4] = {!isRight, !isTop, isRight, isTop};
    // A soft left edge has 0 at both left corners and 255 at both right ones, so the value rises
    // across the quad. Seams between parts of one picture get 255 everywhere, or a line would show
    // there.
    for (int edge = 0; edge < 4; ++edge) vertex.inside[edge] = isSoft && outer[edge] && isOn[edge] ? 0 : 255;
    state.vertices.push_back(vertex);
  }
}

}  // namespace

void Renderer::DrawSprite(const SceneObject& object, const Rect& local, Sprite sprite, const Color& color,
                          const Material* material, const Rect& part) {
  float height = local.height, lean = 0;
  if (material && material->animDistance != 0) {  // it breathes; its lower edge stands still
    const float at = state.breath * material->animSpeed;
    // With a height of 200 and a distance of 0.02, the upper edge sways by up to 4 units to each
    // side while the height runs from 196 to 204. The sway takes twice as long as the stretching.
    lean = std::sin(at * 0.5f) * material->animDistance * height;
    height *= 1 + std::sin(at) * material->animDistance;
  }
  const Matrix& toWorld = object.ToWorld();
  const Vector3 corner = toWorld.Apply({local.x, local.y}),
                across = toWorld.ApplyToDirection({local.width, 0}),
                up = toWorld.ApplyToDirection({lean, height});
  const Vector3 corners[4] = {corner, corner + up, corner + up + across, corner + across};
  Draw(corners, sprite, color, material, part, local);
}

void Renderer::DrawQuad(const Vector3 (&corners)[4], Sprite sprite, const Color& color,
                        const Material* material, const Rect& part) {
  // There is no object whose rectangle patterns could follow, so one is made from the lengths of
  // the left and lower edges, with its middle at 0.
  const float width = (corners[3] - corners[0]).Length() * SceneObject::canvasUnitsPerWorldUnit,
              height = (corners[1] - corners[0]).Length() * SceneObject::canvasUnitsPerWorldUnit;
  Draw(corners, sprite, color, material, part, {-width / 2, -height / 2, width, height});
}

// What part of a rectangle lies where a part of a larger one does.
static Rect Within(const Rect& all, const Rect& part) {
  // Half of {10, 0, 200, 100}, given by the part {0.5, 0, 0.5, 1}, is {110, 0, 100, 100}.
  return {all.x + part.x * all.width, all.y + part.y * all.height, part.width * all.width,
          part.height * all.height};
}

// Leaves out what lies in the picture's empty edges; false when nothing remains.
static bool CutToPixels(const Picture& picture, Vector3 (&corners)[4], Rect& part, Rect& pattern) {
  // `part` comes in as a share of the picture with its empty edges and leaves as a share of the
  // kept pixels alone. With 10 empty, 80 kept and 10 empty columns, the left half shows 0.1 to
  // 0.5. So the corners begin at 0.2 of the quad's width, and the new part runs from 0 to 0.5.
  const auto width = float(picture.emptyLeft + picture.width + picture.emptyRight),
             height = float(picture.emptyBottom + picture.height + picture.emptyTop);
  const Rect kept{float(picture.emptyLeft) / width, float(picture.emptyBottom) / height,
                  float(picture.width) / width, float(picture.height) / height};
  const Rect shown = part.Common(kept);
  if (shown.width <= 0 || shown.height <= 0) return false;
  const Rect left{(shown.x - part.x) / part.width, (shown.y - part.y) / part.height, shown.width / part.width,
                  shown.height / part.height};
  // A copy, because the corners are overwritten while `at` still needs the old ones.
  const Vector3 whole[4] = {corners[0], corners[1], corners[2], corners[3]};
  const auto at = [&](float x, float y) {  // a ribbon's bent pieces have no parallel edges
    return Lerp(Lerp(whole[0], whole[3], x), Lerp(whole[1], whole[2], x), y);
  };
  corners[0] = at(left.x, left.y), corners[1] = at(left.x, left.Top());
  corners[2] = at(left.Right(), left.Top()), corners[3] = at(left.Right(), left.y);
  part = {(shown.x - kept.x) / kept.width, (shown.y - kept.y) / kept.height, shown.width / kept.width,
          shown.height / kept.height};
  // The pattern is cut in the same way, so it does not shift or stretch against the uncut
  // rectangle.
  pattern = Within(pattern, left);
  return true;
}

void Renderer::Draw(const Vector3 (&whole)[4], Sprite sprite, const Color& color, const Material* material,
                    const Rect& wholePart, const Rect& wholePattern) {
  // These tests come before the picture's place is asked for, so what can't be seen takes no room
  // on the sheets.
  if (color.a * state.alpha <= 0 || (material && material->fade <= 0) || IsOutside(whole)) return;
  Style style{Pack(color, state.alpha)};
  if (material) {
    // A picture of the material's own replaces the sprite, so everything below, the empty edges
    // too, has to go by the new one.
    if (material->mainTex) sprite = material->mainTex;
    style.look = uint8_t(material->look);
    style.strength = uint8_t(Clamp01(material->strength) * 255 + 0.5f);
    style.glow = Pack(material->color, 1, false);
    style.values[0] = Value(material->rotation.x), style.values[1] = Value(material->rotation.y);
    style.values[2] = Value(Clamp01(material->fade));
  }
  Vector3 corners[4] = {whole[0], whole[1], whole[2], whole[3]};
  Rect part = wholePart, pattern = wholePattern;
  const Picture* const its = sprite.picture;
  const bool hasEmptyEdge = its && (its->emptyLeft | its->emptyBottom | its->emptyRight | its->emptyTop);
  if (hasEmptyEdge && !CutToPixels(*its, corners, part, pattern)) return;
  constexpr float almost = 0.0001f;
  // Has to follow the cut, as `part` now refers to the kept pixels. An image drawn in several
  // parts is softened only at its outside: the part {0, 0, 0.5, 1} has no outer right edge.
  const bool outer[4] = {part.x<almost, part.y<almost, part.Right()> 1 - almost, part.Top()> 1 - almost};
  AddQuad(corners, state.pictures.Of(sprite.picture, sprite.decoded), part, pattern, style, outer);
}

// ---------------------------------------------------------------- glyphs

bool Renderer::HasGlyph(uint64_t key) const { return state.glyphPlaces.contains(key); }

void Renderer::AddGlyph(uint64_t key, const Glyph& glyph) {
  // Without a context nothing is noted, so `HasGlyph` stays false and the glyph can be added
  // later. A key that is known keeps its first bitmap.
  if (!state.hasContext || HasGlyph(key)) return;
  GlyphPlace placed{{}, glyph.spread};
  if (glyph.pixels && glyph.width > 0 && glyph.height > 0) {
    placed.place = state.glyphs.Reserve(glyph.width, glyph.height);
    state.glyphs.Fill(placed.place, glyph.pixels);
  }
  // Also for a glyph without pixels, or it would be added again at each drawing.
  state.glyphPlaces.emplace(key, placed);
}

void Renderer::DrawGlyph(uint64_t key, const Vector3 (&corners)[4], const GlyphStyle& style) {
  const auto found = state.glyphPlaces.find(key);
  if (found == state.glyphPlaces.end() || found->second.place.width == 0) return;
  if (style.color.a * state.alpha <= 0 || IsOutside(corners)) return;
  const auto& [place, spread] = found->second;
  // Distances in the bitmap run from 0 to 1, half of it outside; the shader counts in them.
  const float perPixel = 0.5f / spread;
  // The outline is also multiplied by the letter's alpha, so both fade together; a hollow letter
  // has no fill but still fades its outline this way.
  Style quad{style.isHollow ? 0 : Pack(style.color, state.alpha),
             Pack(style.outlineColor, state.alpha * style.color.a)};
  quad.look = glyphLook;
  quad.values[0] = Value(style.outline * perPixel), quad.values[1] = Value(style.softness * perPixel);
  quad.values[2] = Value(perPixel);
  // The whole bitmap, without a pattern or softened edges.
  AddQuad(corners, place, {0, 0, 1, 1}, {}, quad, {});
}

// ---------------------------------------------------------------- frames

Renderer& Renderer::Get() {
  static Renderer renderer;
  return renderer;
}

void Renderer::Start() {
  // Makes everything anew, since names from an earlier context mean nothing in this one. A shader
  // that fails to compile or link ends this with an exception.
  state.hasContext = true;
  state.pictures.Start();
  state.glyphs.Start();
  state.glyphPlaces.clear();
  // The new index buffer is empty. With the old count, `IndexQuads` would take it for filled.
  state.indexedQuads = 0;

  state.plain = Link(false);
  state.precious = Link(true);

  glGenVertexArrays(1, &state.vertexArray);
  // Has to be bound before the buffers: it records the index buffer's binding, and for each
  // attribute the vertex buffer bound at that moment.
  glBindVertexArray(state.vertexArray);
  glGenBuffers(1, &state.vertexBuffer);
  glGenBuffers(1, &state.indexBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, state.vertexBuffer);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, state.indexBuffer);
  GLuint index = 0;
  for (const Attribute& a : attributes) {
    const void* const offset = reinterpret_cast<const void*>(a.offset);
    // Whole numbers need the call with the I; the other one would hand them to the shader as
    // floats.
    if (a.isWhole)
      glVertexAttribIPointer(index, a.count, a.type, sizeof(Vertex), offset);
    else
      glVertexAttribPointer(index, a.count, a.type, a.isPart, sizeof(Vertex), offset);
    glEnableVertexAttribArray(index++);
  }
  glEnable(GL_BLEND);
  // Colors arrive already multiplied by their alpha, so the source counts in full.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  CheckErrors("starting");
  Stage::PictureChanged();
}

void Renderer::Stop() {
  state.hasContext = false;
  // Texts find their glyphs missing and have to add the bitmaps again after the next `Start`.
  state.glyphPlaces.clear();
}

void Renderer::ForgetPictures() {
  if (state.hasContext) state.pictures.Forget();
}

// All that is seen, as vertices; again when pictures had to move meanwhile.
void Renderer::Collect() {
  // Vertices hold positions on the sheets, so those collected before a picture moved are wrong and
  // all are made again. Three rounds may move pictures; the fourth is begun without that leave,
  // which brings the loop to an end.
  constexpr int enough = 4;
  for (int round = 1; round <= enough; ++round) {
    state.pictures.Begin(round < enough);
    CollectOnce();
    if (!state.pictures.HaveMoved()) return;
  }
}

void Renderer::CollectOnce() {
  state.vertices.clear();
  state.clips.clear();
  // There is at least one draw from here on, because `UseClip` and `ChooseShader` look at the last
  // one without asking.
  state.draws.assign(1, {});
  state.plainSince = 0, state.plainArea = 0;
  for (const Seen& seen : WhatIsSeen()) {
    if (seen.alpha <= 0) continue;
    state.alpha = seen.alpha;
    UseClip(seen.clip);
    CallGuarded("drawing", seen.graphic->object->name, [&] { seen.graphic->Draw(*this); });
  }
}

void Renderer::DrawFrame() {
  if (!state.hasContext) return;
  // After a pause or a slow frame the breathing goes on from where it was instead of jumping.
  state.breath += std::min(Clock::FrameTime(), 1 / 30.0f);
  state.halfScreen = Screen::Size() * (0.5f / SceneObject::canvasUnitsPerWorldUnit);
  Collect();
  // A freed sheet moves all pictures, so the vertices just collected no longer fit. Unpacking
  // waits until the places are final.
  if (state.pictures.ForgetUnseen()) Collect();
  state.pictures.Unpack();

  glBindVertexArray(state.vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, state.vertexBuffer);
  // New storage for each frame lets the driver keep the old one until the card has finished with
  // it.
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(state.vertices.size() * sizeof(Vertex)), state.vertices.data(),
               GL_STREAM_DRAW);
  IndexQuads(state.vertices.size() / 4);
  const Vector2 pixels = Screen::SizeInPixels();
  glViewport(0, 0, GLsizei(pixels.x), GLsizei(pixels.y));
  // Cleared just before the draws, which count themselves.
  state.costs = {};
  SubmitVertices();
  state.costs.quads = int(state.vertices.size() / 4);
  state.costs.textureBytes = state.pictures.Bytes() + state.glyphs.Bytes();
  CheckErrors("drawing a frame");
}

const Renderer::Costs& Renderer::LastFrame() const { return state.costs; }

// Draws the last frame's vertices once more, at the size asked for, into a buffer of its own;
// nothing is collected again.
std::vector<uint8_t> Renderer::ReadPicture(int width, int height) {
  std::vector<uint8_t> upsideDown(size_t(width) * size_t(height) * 4), pixels(upsideDown.size());
  GLint screen = 0;
  // The screen's own framebuffer isn't number 0 on every platform, so it is remembered to be put
  // back.
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &screen);
  GLuint frame = 0, buffer = 0;
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glGenRenderbuffers(1, &buffer);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, buffer);
  glViewport(0, 0, width, height);
  // The extra drawing would otherwise be added to the calls of the last frame.
  const Costs costs = state.costs;
  SubmitVertices();
  state.costs = costs;
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(screen));
  glDeleteRenderbuffers(1, &buffer);
  glDeleteFramebuffers(1, &frame);
  CheckErrors("reading a frame");
  const size_t row = size_t(width) * 4;
  // OpenGL delivers the lowest row first. Of three rows, the first one here comes from row 2
  // there.
  for (size_t y = 0; y < size_t(height); ++y)
    std::memcpy(pixels.data() + y * row, upsideDown.data() + (size_t(height) - 1 - y) * row, row);
  return pixels;
}

bool Renderer::SavePicture(const std::string& path, int width, int height) {
  if (!state.hasContext || width <= 0 || height <= 0) return false;
  std::vector<uint8_t> pixels = ReadPicture(width, height);
  // Packs four bytes into three within the same vector. `kept` never overtakes `i`, so no byte is
  // overwritten before it is read.
  size_t kept = 0;  // a picture of a screen has no alpha
  for (size_t i = 0; i < pixels.size(); ++i)
    if (i % 4 != 3) pixels[kept++] = pixels[i];
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(width), image.height = png_uint_32(height);
  image.format = PNG_FORMAT_RGB;
  // A row stride of 0 means rows without gaps, which is how the bytes now lie; what is left over
  // at the vector's end is not read.
  return png_image_write_to_file(&image, path.c_str(), 0, pixels.data(), 0, nullptr) != 0;
}
