#pragma once
#include <string>
#include <vector>

#include "platform/base/Ref.h"
#include "platform/drawing/PicturePack.h"

// A picture that came as a file while the game runs, from a server or the player's own folder. Sprites are
// made of it and hold it (`Sprite::Decode`); with the last of them it goes. The renderer asks for its pixels
// whenever its place on the sheets was given to others.
class DecodedPicture : public Kept {
 public:
  static constexpr size_t mostBytes = 10'000'000;
  static constexpr int mostPixels = 4096;  // a side

  // PNG or JPEG. Absent, with a line in the log, when it is neither, damaged or larger than that.
  static Held<DecodedPicture> Read(std::string file);

  Picture picture;  // no larger than a sheet takes: a larger one is made smaller by whole numbers
  std::vector<uint8_t> Pixels() const;  // of `picture`, as the pack unpacks them; from any thread
  std::string Png() const;              // the whole picture as a file; "" when that fails

 private:
  struct Image {  // premultiplied RGBA, the top row first
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;
  };
  static Image Decode(const std::string& file);  // throws std::runtime_error with what is wrong
  std::string file;
  int shrink = 1;
};
