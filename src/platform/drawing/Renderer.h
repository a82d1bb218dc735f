#pragma once
#include <string>
#include <vector>

#include "platform/base/Geometry.h"
#include "platform/drawing/Sprite.h"

class Material;
class SceneObject;

// Collects all that is seen in a frame in one buffer and draws it in a few calls. Images, texts, lines and
// particles call it from their `Draw`; alpha and clip of what stands above them are already set.
class Renderer {
 public:
  // A picture over a rectangle of the object's own space. `part`: which part of the picture, from its lower
  // left corner, 0 to 1. Without a sprite: a plain rectangle.
  void DrawSprite(const SceneObject& object, const Rect& local, Sprite sprite, const Color& color,
                  const Material* material = nullptr, const Rect& part = {0, 0, 1, 1});
  // Corners in the world: lower left, upper left, upper right, lower right.
  void DrawQuad(const Vector3 (&corners)[4], Sprite sprite, const Color& color,
                const Material* material = nullptr, const Rect& part = {0, 0, 1, 1});

  // A glyph, kept as a distance field so that it is sharp at every size. `pixels` is its bitmap, one byte a
  // pixel, 128 at the edge; the key names it for the next time.
  struct Glyph {
    int width = 0, height = 0;
    const uint8_t* pixels = nullptr;
    float spread = 8;  // pixels from the edge to 0 and 255
  };
  struct GlyphStyle {
    Color color, outlineColor;
    float outline = 0;  // in pixels of the bitmap
    float softness = 0;
    bool isHollow = false;  // only the outline is drawn, around the letter
  };
  bool HasGlyph(uint64_t key) const;  // ask before each drawing: a phone may lose what its screen knew
  void AddGlyph(uint64_t key, const Glyph& glyph);
  void DrawGlyph(uint64_t key, const Vector3 (&corners)[4], const GlyphStyle& style);

  // ---- the loop's side
  static Renderer& Get();
  void Start();           // with the window's context current
  void Stop();            // before it goes
  void DrawFrame();       // all that the stage sees
  void ForgetPictures();  // a new scene: those in use come back by themselves
  bool SavePicture(const std::string& path, int width, int height);  // of the frame drawn last, as PNG
  std::vector<uint8_t> ReadPicture(int width, int height);           // the same: RGBA, the top row first
  struct Costs {
    int drawCalls = 0, quads = 0;
    size_t textureBytes = 0;
  };
  const Costs& LastFrame() const;

 private:
  void Collect();
  void CollectOnce();
  void Draw(const Vector3 (&whole)[4], Sprite sprite, const Color& color, const Material* material,
            const Rect& wholePart, const Rect& wholePattern);
};
