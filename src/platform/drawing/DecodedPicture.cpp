/*
 * Turns PNG and JPEG files into RGBA pixels and refuses those that would take too much memory or
 * time. `Read` is the way in: it checks the file, decodes it once as a trial, and keeps the packed
 * file but not the pixels. `Pixels` and `Png` work from that kept file, decoding it anew where
 * they need to. The helpers throw when something is wrong; `Read` logs it and returns an empty
 * handle.
 */
#include "platform/drawing/DecodedPicture.h"

#include <png.h>
#include <turbojpeg.h>
#include <zlib.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "platform/base/Log.h"
#include "platform/drawing/Sheets.h"

namespace {

// The limit holds for each side, not for the area.
void CheckSize(uint32_t width, uint32_t height) {
  constexpr uint32_t most = DecodedPicture::mostPixels;
  if (width == 0 || height == 0 || width > most || height > most)
    throw std::runtime_error(std::to_string(width) + " x " + std::to_string(height) + " pixels");
}

// The library unpacks all that a PNG holds, and a small file can hold gigabytes: texts, which nobody reads,
// or more behind the last pixel.
std::string WithoutBallast(const std::string& file) {
  constexpr size_t signature = 8, frame = 12;  // of each part: its length, its name and a checksum
  const auto number = [&](size_t at) {
    return png_get_uint_32(reinterpret_cast<png_const_bytep>(&file[at]));
  };
  // 8 bytes of signature, then the first part's length and name with 4 each, then width at 16 and
  // height at 20: 24 in all.
  if (file.size() < 24) throw std::runtime_error("no picture");
  const uint32_t width = number(16), height = number(20);
  CheckSize(width, height);

  std::string kept = file.substr(0, signature), packed;
  for (size_t at = signature; at + frame <= file.size();) {
    // A part may claim more than there is. In a file of 100 bytes, one at 60 that claims 5000 gets
    // 100 - 60 - 12 = 28, and the loop ends at 100.
    const size_t length = std::min<size_t>(number(at), file.size() - at - frame);
    const std::string name = file.substr(at + 4, 4);
    // The IDAT parts are pieces of a single zlib stream and can only be unpacked together.
    if (name == "IDAT") packed.append(file, at + 8, length);
    if (name != "zTXt" && name != "iTXt") kept.append(file, at, frame + length);
    at += frame + length;
  }
  uLongf most = uLongf(width + 1) * (height + 1) * 8;  // of 16 bits each, and what marks the rows
  const std::unique_ptr<Bytef[]> pixels(new Bytef[most]);
  const auto* const from = reinterpret_cast<const Bytef*>(packed.data());
  // Only too much output is refused here; a damaged stream is left for `DecodePng` to judge.
  if (uncompress(pixels.get(), &most, from, uLong(packed.size())) == Z_BUF_ERROR)
    throw std::runtime_error("more than its pixels");
  return kept;
}

void DecodePng(const std::string& file, int& width, int& height, std::vector<uint8_t>& pixels) {
  // Frees libpng's memory also when an exception leaves the function.
  struct Png : png_image {
    ~Png() { png_image_free(this); }
  } png{};
  png.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&png, file.data(), file.size()))
    throw std::runtime_error(png.message);
  // Only the header has been read so far, so this comes before memory is taken for the pixels.
  CheckSize(png.width, png.height);
  png.format = PNG_FORMAT_RGBA;
  pixels.resize(PNG_IMAGE_SIZE(png));
  if (!png_image_finish_read(&png, nullptr, pixels.data(), 0, nullptr)) throw std::runtime_error(png.message);
  width = int(png.width), height = int(png.height);
  // Multiplies the colors by alpha, rounding to the nearest: 200 at alpha 128 gives (25600 + 127)
  // / 255 = 100.
  for (size_t i = 0; i < pixels.size(); i += 4)
    for (size_t k = 0; k < 3; ++k) pixels[i + k] = uint8_t((pixels[i + k] * pixels[i + 3] + 127) / 255);
}

void DecodeJpeg(const std::string& file, int& width, int& height, std::vector<uint8_t>& pixels) {
  constexpr int mostScans = 100;  // a small file may ask to be painted over for minutes
  int scans = 0;
  // Each scan starts with these two bytes, so they can be counted without decoding.
  for (size_t at = 0; (at = file.find("\xff\xda", at)) != file.npos; ++at) ++scans;
  if (scans > mostScans) throw std::runtime_error("too many scans");

  const std::unique_ptr<void, int (*)(tjhandle)> jpeg(tjInitDecompress(), tjDestroy);
  const auto* const from = reinterpret_cast<const unsigned char*>(file.data());
  int subsampling = 0, colors = 0;  // also those that it can't name
  tjDecompressHeader3(jpeg.get(), from, file.size(), &width, &height, &subsampling, &colors);
  if (width == 0) throw std::runtime_error(tjGetErrorStr2(jpeg.get()));
  CheckSize(uint32_t(width), uint32_t(height));
  pixels.resize(size_t(width) * size_t(height) * 4);
  // The result isn't asked, as it also reports small damages. The last alpha byte tells instead:
  // `resize` made it 0, and the decoder writes 255 into each pixel it reaches.
  tjDecompress2(jpeg.get(), from, file.size(), pixels.data(), 0, 0, 0, TJPF_RGBA, 0);
  // With small damages it is shown. All that was read is opaque.
  if (pixels.back() == 0) throw std::runtime_error(tjGetErrorStr2(jpeg.get()));
}

}  // namespace

DecodedPicture::Image DecodedPicture::Decode(const std::string& file) {
  Image image;
  if (file.starts_with("\x89PNG"))
    DecodePng(file, image.width, image.height, image.pixels);
  else if (file.starts_with("\xff\xd8\xff"))
    DecodeJpeg(file, image.width, image.height, image.pixels);
  else
    throw std::runtime_error("neither PNG nor JPEG");
  return image;
}

Held<DecodedPicture> DecodedPicture::Read(std::string file) {
  static int count = 0;
  try {
    if (file.size() > mostBytes) throw std::runtime_error(std::to_string(file.size()) + " bytes");
    if (file.starts_with("\x89PNG")) file = WithoutBallast(file);
    const Image image = Decode(file);
    const Held<DecodedPicture> read = New<DecodedPicture>();
    // Rounded up, so that the longer side fits. If `largest` were 2048, a side of 5000 would give
    // 7047 / 2048 = 3 and shrink to 1666. A side shorter than `shrink` would become 0, hence the 1
    // below.
    read->shrink = (std::max(image.width, image.height) + Sheets::largest - 1) / Sheets::largest;
    read->picture.width = std::max(1, image.width / read->shrink);
    read->picture.height = std::max(1, image.height / read->shrink);
    read->picture.unitsPerPixel = float(image.width) / float(read->picture.width);
    read->picture.index = Picture::firstDecoded + count++;
    read->file = std::move(file);
    return read;
  } catch (const std::exception& error) {
    Log(std::string("a picture is refused: ") + error.what());
    return {};
  }
}

// Each pixel is the mean of a square of `shrink` by `shrink`. As the colors are already multiplied
// by alpha, transparent pixels don't tint their neighbors. Columns and rows that fill no square
// are left out.
std::vector<uint8_t> DecodedPicture::Pixels() const {
  Image image = Decode(file);
  if (shrink == 1) return std::move(image.pixels);
  std::vector<uint8_t> small(size_t(picture.width) * size_t(picture.height) * 4);
  const size_t step = size_t(shrink), wide = size_t(image.width) * 4;
  for (size_t y = 0; y < size_t(picture.height); ++y)
    for (size_t x = 0; x < size_t(picture.width) * 4; ++x) {
      // The byte in the square's upper left pixel: with a step of 3, x = 5 is green of pixel 1, so
      // 1 * 3 * 4 + 1 = 13 bytes into the row.
      const size_t corner = y * step * wide + x / 4 * step * 4 + x % 4;
      uint32_t sum = 0;
      for (size_t dy = 0; dy < step; ++dy)
        for (size_t dx = 0; dx < step; ++dx)
          sum += image.pixels[std::min(corner + dy * wide + dx * 4, image.pixels.size() - 1)];
      small[y * size_t(picture.width) * 4 + x] = uint8_t(sum / (step * step));
    }
  return small;
}

// In full size, whatever `shrink` is.
std::string DecodedPicture::Png() const {
  if (file.starts_with("\x89PNG")) return file;
  const Image image = Decode(file);  // a JPEG: all of it is opaque
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = png_uint_32(image.width), png.height = png_uint_32(image.height);
  png.format = PNG_FORMAT_RGBA;
  png.flags = PNG_IMAGE_FLAG_FAST;  // the game waits for it
  // An upper bound for the buffer; writing sets `size` to what was used, and the rest is cut off.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, image.pixels.data(), 0, nullptr)) return "";
  bytes.resize(size);
  return bytes;
}
