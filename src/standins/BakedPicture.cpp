/*
 * Unpacks a game picture, takes the alpha out of its colours and writes it as a PNG in memory.
 */
#include "standins/BakedPicture.h"

#include <png.h>

#include "platform/drawing/PicturePack.h"
#include "platform/drawing/Pictures.h"

std::string BakedPicture(const std::string& path) {
  const Picture* const picture = Pictures::Find(path);
  if (!picture || picture->packedSize == 0) return "";
  std::vector<uint8_t> pixels = Pictures::Pack().Unpack(*picture);
  // A colour of 64 at alpha 128 becomes 64 * 255 / 128 = 127. Pixels with alpha 0 stay as they
  // are, which avoids a division by zero.
  for (size_t i = 0; i < pixels.size(); i += 4)  // PNG keeps colours and alpha apart
    for (size_t k = 0; k < 3 && pixels[i + 3] > 0; ++k)
      pixels[i + k] = uint8_t(std::min(255, pixels[i + k] * 255 / pixels[i + 3]));
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = png_uint_32(picture->width), png.height = png_uint_32(picture->height);
  png.format = PNG_FORMAT_RGBA;
  std::string file(pixels.size() + 100'000, '\0');
  // Goes in as the room there is and comes back as the length written.
  png_alloc_size_t size = file.size();
  if (!png_image_write_to_memory(&png, file.data(), &size, 0, pixels.data(), 0, nullptr)) return "";
  file.resize(size);
  return file;
}
