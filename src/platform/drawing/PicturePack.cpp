/*
 * Writes baked pictures into one file and reads them back through a memory map. The file holds a
 * head (mark, count, size of the index), then the index with each picture's path and numbers, then
 * the compressed pixels. Open reads only head and index; Unpack decompresses one picture on
 * demand, so Open has to come first. Writer and reader share the order of the numbers, and Find
 * relies on the order by path that Write made.
 */
#include "platform/drawing/PicturePack.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zstd.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <fstream>
#include <stdexcept>
#include <thread>
#include <utility>

namespace {

constexpr char mark[8] = {'B', 'M', 'P', 'I', 'C', 'T', '0', '3'};

// Copies the bytes as they lie in memory, so the type and byte order of each value are part of the
// format.
void Put(std::string& to, const void* value, size_t size) {
  to.append(static_cast<const char*>(value), size);
}
template <class T>
void Put(std::string& to, T value) {
  Put(to, &value, sizeof value);
}

struct Reader {
  const uint8_t* at;
  const uint8_t* end;
  const std::string& file;
  const uint8_t* Take(size_t size) {
    // Compared with what is left, not by moving `at` first, so that a huge size from a damaged
    // file can't carry the pointer past the end.
    if (size > size_t(end - at)) throw std::runtime_error(file + " is damaged");
    return std::exchange(at, at + size);
  }
  template <class T>
  T Get() {
    T value;
    // Copied because values follow paths of any length and may lie at addresses that aren't
    // aligned for their type.
    std::memcpy(&value, Take(sizeof value), sizeof value);
    return value;
  }
};

// The numbers of a picture, in the order in which they are stored.
template <class Visit>
void VisitNumbers(Picture& p, Visit visit) {
  // Write and Open both go through here. Another order or type changes the format, and files with
  // the same mark would then be misread.
  visit(p.width), visit(p.height), visit(p.unitsPerPixel);
  visit(p.emptyLeft), visit(p.emptyBottom), visit(p.emptyRight), visit(p.emptyTop);
  visit(p.left), visit(p.bottom), visit(p.right), visit(p.top);
  visit(p.offset), visit(p.packedSize);
}

// Each byte is stored as its difference to the pixel before it: a fifth less to load.
std::string Pack(std::vector<uint8_t> pixels) {
  // From the back, so that the pixel before is still unchanged when it is subtracted. Reds of 250
  // and 5 are stored as 250 and 11; adding wraps around to 5 again. The first pixel stays as it
  // is.
  for (size_t i = pixels.size(); i-- > 4;) pixels[i] = uint8_t(pixels[i] - pixels[i - 4]);
  std::string packed(ZSTD_compressBound(pixels.size()), '\0');
  packed.resize(ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size(), 12));
  return packed;
}

}  // namespace

void PicturePack::Write(const std::string& file, std::vector<Baked> baked) {
  std::sort(baked.begin(), baked.end(),
            [](const Baked& a, const Baked& b) { return a.picture.path < b.picture.path; });
  std::vector<std::string> packed(baked.size());
  std::atomic<size_t> next = 0;
  std::vector<std::thread> threads;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    threads.emplace_back([&] {
      // Each thread takes the next number that is free, so no two touch the same picture, and
      // `packed` already has its full size.
      for (size_t at; (at = next++) < baked.size();) packed[at] = Pack(std::move(baked[at].pixels));
    });
  for (std::thread& thread : threads) thread.join();

  std::string index, pixels;
  for (Baked& one : baked) {
    const std::string& bytes = packed[size_t(&one - baked.data())];
    // Counted from the first packed pixel, because the size of the index isn't known yet; Open
    // adds what lies before.
    one.picture.offset = pixels.size();
    one.picture.packedSize = bytes.size();
    pixels += bytes;
    Put(index, uint16_t(one.picture.path.size()));
    index += one.picture.path;
    VisitNumbers(one.picture, [&](auto& number) { Put(index, number); });
  }
  std::string head(mark, sizeof mark);
  Put(head, uint32_t(baked.size()));
  Put(head, uint64_t(index.size()));
  std::ofstream out(file, std::ios::binary);
  out << head << index << pixels;
  // A file that couldn't be opened ends here too, since the stream stays failed.
  if (!out.flush()) throw std::runtime_error("can't write " + file);
}

void PicturePack::Open(const std::string& file) {
  const int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
  struct stat info {};
  if (descriptor < 0 || fstat(descriptor, &info) != 0) {
    if (descriptor >= 0) close(descriptor);
    throw std::runtime_error("can't read " + file);
  }
  void* const mapped = mmap(nullptr, size_t(info.st_size), PROT_READ, MAP_PRIVATE, descriptor, 0);
  // The mapping outlives the descriptor; the destructor ends it.
  close(descriptor);
  if (mapped == MAP_FAILED) throw std::runtime_error("can't read " + file);
  bytes = static_cast<const uint8_t*>(mapped);
  size = size_t(info.st_size);

  Reader reader{bytes, bytes + size, file};
  if (std::memcmp(reader.Take(sizeof mark), mark, sizeof mark) != 0)
    throw std::runtime_error(file + " is damaged");
  const auto count = reader.Get<uint32_t>();
  const auto indexSize = reader.Get<uint64_t>();
  // The head takes 8 + 4 + 8 = 20 bytes, so with an index of 74 bytes the pixels start at 94.
  const uint64_t pixels = uint64_t(reader.at - bytes) + indexSize;
  for (uint32_t i = 0; i < count; ++i) {
    Picture picture;
    const auto length = reader.Get<uint16_t>();
    picture.path.assign(reinterpret_cast<const char*>(reader.Take(length)), length);
    VisitNumbers(picture,
                 [&](auto& number) { number = reader.Get<std::remove_reference_t<decltype(number)>>(); });
    picture.offset += pixels;
    // Also its position in `pictures`; PicturePlaces uses it to index a list of the same length.
    picture.index = int(i);
    if (picture.offset > size || picture.packedSize > size - picture.offset)
      throw std::runtime_error(file + " is damaged");
    pictures.push_back(std::move(picture));
  }
}

PicturePack::~PicturePack() {
  if (bytes) munmap(const_cast<uint8_t*>(bytes), size);
}

// The pointer leads into `pictures` and lives no longer than the pack.
const Picture* PicturePack::Find(std::string_view path) const {
  const auto found =
      std::lower_bound(pictures.begin(), pictures.end(), path,
                       [](const Picture& picture, std::string_view wanted) { return picture.path < wanted; });
  return found != pictures.end() && found->path == path ? &*found : nullptr;
}

std::vector<uint8_t> PicturePack::Unpack(const Picture& picture) const {
  std::vector<uint8_t> pixels(size_t(picture.width) * size_t(picture.height) * 4);
  const size_t got =
      ZSTD_decompress(pixels.data(), pixels.size(), bytes + picture.offset, picture.packedSize);
  // An error from zstd comes back as a size too, one that can't match, so this test catches both
  // errors and pictures that are too short.
  if (got != pixels.size()) throw std::runtime_error("the picture " + picture.path + " is damaged");
  uint8_t last[4] = {0, 0, 0, 0};
  // Undoes the differences from front to back, each channel with its own running sum, which starts
  // at 0 for the first pixel.
  for (size_t i = 0; i < pixels.size(); i += 4)
    for (size_t j = 0; j < 4; ++j) pixels[i + j] = last[j] = uint8_t(last[j] + pixels[i + j]);
  return pixels;
}
