#pragma once
#include <string>
#include <string_view>

#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

class DecodedPicture;
struct Picture;  // a baked picture in the pack

// A picture by its path ("Card/tier1_1"), or one that came as a file. Cheap to copy; an absent one is false.
// Where it lies on the graphics card is the renderer's business: only the pictures in use take room there.
class Sprite {
 public:
  Sprite() = default;
  explicit operator bool() const { return picture != nullptr; }
  friend bool operator==(const Sprite&, const Sprite&) = default;
  Vector2 Size() const;  // in canvas units
  struct Borders {
    float left = 0, bottom = 0, right = 0, top = 0;
  };
  Borders SlicedBorders() const;  // in canvas units: they keep their size when the image is stretched
  std::string_view Path() const;
  std::string_view Name() const;              // the last part of the path
  static Sprite Load(std::string_view path);  // absent when there is none

  // A PNG or JPEG, such as the body of a web request: absent when it is neither, damaged, or larger than 10
  // MB or 4096 pixels a side. It goes when nobody has the sprite any more.
  static Sprite Decode(std::string file);
  bool SavePng(const std::string& name) const;  // into the player's folder (Files.h); only a decoded one

 private:
  friend class Renderer;
  friend class Pictures;
  const Picture* picture = nullptr;
  Held<Kept> decoded;  // what the picture belongs to, when it isn't the pack's
};

// A named group of pictures: `Atlas("Items").Find("Whetstone")` is the picture "Items/Whetstone".
class Atlas {
 public:
  Atlas() = default;
  explicit Atlas(std::string name) : name(std::move(name)) {}
  const std::string& Name() const { return name; }
  Sprite Find(std::string_view sprite) const;
  friend bool operator==(const Atlas&, const Atlas&) = default;

 private:
  std::string name;
};
