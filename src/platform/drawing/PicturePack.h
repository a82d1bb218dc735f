#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/base/Geometry.h"

// One baked picture: premultiplied RGBA, the top row first. The baker writes them all into one file; the
// game maps that file and unpacks only the pictures it shows.
struct Picture {
  std::string path;                                                  // "Card/tier1_1"
  int width = 0, height = 0;                                         // in pixels
  int emptyLeft = 0, emptyBottom = 0, emptyRight = 0, emptyTop = 0;  // pixels around it that aren't kept
  float unitsPerPixel = 1;                                           // canvas units that a pixel takes
  float left = 0, bottom = 0, right = 0, top = 0;  // sliced images: borders that keep their size, in pixels
  uint64_t offset = 0, packedSize = 0;             // of its pixels in the file
  int index = 0;                                   // its place in the pack
  static constexpr int firstDecoded = 1 << 20;     // others count from here: DecodedPicture.h
};

class PicturePack {
 public:
  // Throws std::runtime_error with the path when the file can't be read or is damaged.
  void Open(const std::string& file);
  const std::vector<Picture>& Pictures() const { return pictures; }  // by path, sorted
  const Picture* Find(std::string_view path) const;
  std::vector<uint8_t> Unpack(const Picture& picture) const;  // width * height * 4 bytes
  ~PicturePack();

  struct Baked {
    Picture picture;  // offset, packedSize and index are set by Write
    std::vector<uint8_t> pixels;
  };
  static void Write(const std::string& file, std::vector<Baked> baked);

 private:
  std::vector<Picture> pictures;
  const uint8_t* bytes = nullptr;
  size_t size = 0;
};
