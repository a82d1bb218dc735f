#pragma once
#include <string>
#include <string_view>

struct Picture;
class PicturePack;

// The pack of baked pictures that the game was built with: Sprite finds its pictures here, the renderer
// unpacks them. Without a pack every picture is "there", as a plain rectangle, and the log says so once.
class Pictures {
 public:
  static const Picture* Find(std::string_view path);
  static bool HasAtlas(std::string_view name);  // whether there are pictures whose paths begin with it
  static const PicturePack& Pack();
  static void Open(const std::string& file);  // another pack than the game's own: tests
  static void Close();                        // back to the game's own, when it is next asked for
};
