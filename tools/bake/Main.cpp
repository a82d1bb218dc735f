// Draws every picture of content/pictures into one pack, at build time. Pictures whose recipe is the same as
// in the pack that is there already are taken over from it.
//
//   bake FOLDER PACK            writes the pack
//   bake FOLDER --png OUT [PART]  writes PNG files instead, of the pictures whose path holds PART
#include <cairo.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "Recipes.h"
#include "platform/drawing/PicturePack.h"

namespace {

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;

// The size in pixels is the recipe's size times its density, rounded: 10.3 units at density 2 make
// 21 pixels. The document is scaled to fill exactly that. Reading and rendering report through the
// same `error`, which is looked at only after the handles are released, and becomes an exception
// that names the recipe.
Surface Draw(const Recipe& recipe) {
  const int width = int(std::lround(recipe.width * recipe.density));
  const int height = int(std::lround(recipe.height * recipe.density));
  Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
  GError* error = nullptr;
  RsvgHandle* const svg = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(recipe.svg.data()),
                                                    recipe.svg.size(), &error);
  if (svg) {
    cairo_t* const context = cairo_create(surface.get());
    const RsvgRectangle whole{0, 0, double(width), double(height)};
    rsvg_handle_render_document(svg, context, &whole, &error);
    cairo_destroy(context);
    g_object_unref(svg);
  }
  if (error) {
    const std::string message = recipe.place + ": " + recipe.path + ": " + error->message;
    g_error_free(error);
    throw std::runtime_error(message);
  }
  // Drawing may still be pending, and `Bake` reads the memory directly.
  cairo_surface_flush(surface.get());
  return surface;
}

// Transparent edges take room and time and show nothing. One pixel of them stays, so that the rest ends softly.
void CutEmptyEdges(PicturePack::Baked& baked) {
  Picture& picture = baked.picture;
  const int width = picture.width, height = picture.height;
  // The bounds start inside out, so the first visible pixel sets all four. If there is none,
  // `right` stays -1 and the picture keeps its full size.
  int left = width, right = -1, top = height, bottom = -1;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      if (baked.pixels[(size_t(y) * size_t(width) + size_t(x)) * 4 + 3] == 0) continue;
      left = std::min(left, x), right = std::max(right, x);
      top = std::min(top, y), bottom = std::max(bottom, y);
    }
  if (right < 0) return;
  // In a row 10 wide with visible columns 3 to 5, `left` becomes 2 and `right` 6. That leaves 2
  // empty on the left, 3 on the right and a width of 5, which add up to 10 again.
  left = std::max(left - 1, 0), right = std::min(right + 1, width - 1);
  top = std::max(top - 1, 0), bottom = std::min(bottom + 1, height - 1);
  picture.emptyLeft = left, picture.emptyRight = width - 1 - right;
  picture.emptyTop = top, picture.emptyBottom = height - 1 - bottom;
  picture.width = right - left + 1, picture.height = bottom - top + 1;
  std::vector<uint8_t> kept;
  for (int y = top; y <= bottom; ++y) {
    // The offset needs the old `width`, as the pixels still lie in their old rows while
    // `picture.width` is already the new one.
    const auto row = baked.pixels.begin() + (ptrdiff_t(y) * width + left) * 4;
    kept.insert(kept.end(), row, row + ptrdiff_t(picture.width) * 4);
  }
  baked.pixels = std::move(kept);
}

// Takes cairo's pixels over into the pack's own layout, then cuts the empty edges where that is
// allowed. The colours stay multiplied by alpha, as cairo keeps them.
PicturePack::Baked Bake(const Recipe& recipe) {
  const Surface surface = Draw(recipe);
  PicturePack::Baked baked;
  Picture& picture = baked.picture;
  picture.path = recipe.path;
  picture.width = cairo_image_surface_get_width(surface.get());
  picture.height = cairo_image_surface_get_height(surface.get());
  picture.unitsPerPixel = 1 / recipe.density;
  // A recipe lists its borders as left, bottom, right, top, in units; here they become pixels.
  float* const borders[] = {&picture.left, &picture.bottom, &picture.right, &picture.top};
  for (int i = 0; i < 4; ++i) *borders[i] = recipe.border[i] * recipe.density;
  baked.pixels.reserve(size_t(picture.width) * size_t(picture.height) * 4);
  for (int y = 0; y < picture.height; ++y) {
    // Rows lie a stride apart, which cairo chooses and which needn't be the width times 4.
    const uint8_t* const row =
        cairo_image_surface_get_data(surface.get()) + y * cairo_image_surface_get_stride(surface.get());
    for (int x = 0; x < picture.width; ++x) {  // cairo keeps a pixel as one number, alpha highest
      uint32_t pixel;
      std::memcpy(&pixel, row + x * 4, 4);
      // Writes red, green, blue, alpha, whatever the byte order of the machine: 0x80402010 becomes
      // 40 20 10 80.
      for (const int shift : {16, 8, 0, 24}) baked.pixels.push_back(uint8_t(pixel >> shift));
    }
  }
  // Borders are measured from the edges of the picture, and a cut would move those edges without
  // adjusting the borders.
  if (!std::any_of(recipe.border, recipe.border + 4, [](float border) { return border > 0; }))
    CutEmptyEdges(baked);
  return baked;
}

// Calls `work` for every number below `count`, on all cores; the first error ends it.
template <class Work>
void ForEach(size_t count, Work work) {
  std::atomic<size_t> next = 0;
  std::exception_ptr error;
  std::mutex guard;
  std::vector<std::thread> threads;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    threads.emplace_back([&] {
      // `next++` gives each number to one thread only, in no fixed order between threads. So
      // `work` may write to a place of its own number without a lock, but needs care with anything
      // shared.
      for (size_t at; (at = next++) < count;) try {
          work(at);
        } catch (...) {
          const std::lock_guard lock(guard);
          error = std::current_exception();
          // The other threads finish what they have in hand and then find no more. Should several
          // fail, the error stored last is thrown.
          next = count;
        }
    });
  for (std::thread& thread : threads) thread.join();
  // An exception that left a thread would end the program, so it is carried over to the caller,
  // once all threads are done.
  if (error) std::rethrow_exception(error);
}

std::string ReadAll(const std::string& name) {
  std::ifstream in(name, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

// What decides how a picture comes out: its recipe, and this very program.
uint64_t Stamp(const Recipe& recipe, const std::string& program) {
  std::string all = program + recipe.svg;
  // The blank between the numbers keeps 1 and 23 apart from 12 and 3.
  for (const float number : {recipe.width, recipe.height, recipe.density, recipe.border[0], recipe.border[1],
                             recipe.border[2], recipe.border[3]})
    all += " " + std::to_string(number);
  // Stamps are compared with those of earlier runs, so this must give the same number each time it
  // is fed the same text.
  uint64_t stamp = 14695981039346656037u;
  for (const char letter : all) stamp = (stamp ^ uint8_t(letter)) * 1099511628211u;
  return stamp;
}

void WritePack(const std::vector<Recipe>& recipes, const std::string& file) {
  // Beside the pack lie the stamps of its pictures, in the order of its index.
  const std::string stampFile = file + ".stamps";
  PicturePack before;
  std::map<std::string, uint64_t> stampsBefore;
  // Stamps without a pack are worth nothing, so both files have to be there.
  if (std::ifstream in(stampFile); in && std::filesystem::exists(file)) try {
      before.Open(file);
      std::string path;
      for (uint64_t stamp; in >> stamp >> path;) stampsBefore[path] = stamp;
    } catch (const std::exception&) {  // an old or broken pack: all is drawn anew
      stampsBefore.clear();
    }

  // The program's own file goes into each stamp, so a newly built `bake` that differs draws
  // everything anew.
  const std::string program =
      std::to_string(std::hash<std::string>()(ReadAll(std::filesystem::read_symlink("/proc/self/exe"))));
  std::vector<PicturePack::Baked> baked(recipes.size());
  std::vector<uint64_t> stamps(recipes.size());
  std::atomic<int> drawn = 0;
  // The threads share `before` and `stampsBefore` only to look things up, and write only to their
  // own index.
  ForEach(recipes.size(), [&](size_t i) {
    stamps[i] = Stamp(recipes[i], program);
    const auto known = stampsBefore.find(recipes[i].path);
    const Picture* const old = before.Find(recipes[i].path);
    if (old && known != stampsBefore.end() && known->second == stamps[i]) {
      // The old entry is taken with its cut edges and measures, so it isn't cut again.
      baked[i] = {*old, before.Unpack(*old)};
    } else {
      baked[i] = Bake(recipes[i]);
      ++drawn;
    }
  });

  // The order guards against a break in the middle. Without stamps the next run draws everything,
  // whichever pack is there. The new pack is written beside the old one and then renamed over it,
  // so a half-written one never bears its name. The stamps follow last, when the pack they
  // describe is in place.
  std::filesystem::remove(stampFile);  // until the new pack is in place
  PicturePack::Write(file + ".new", std::move(baked));
  std::filesystem::rename(file + ".new", file);
  std::ofstream out(stampFile);
  for (size_t i = 0; i < recipes.size(); ++i) out << stamps[i] << " " << recipes[i].path << "\n";
  std::cout << "pictures: " << recipes.size() << ", drawn anew: " << drawn << ", "
            << std::filesystem::file_size(file) / 1024 << " KB\n";
}

void WritePngs(const std::vector<Recipe>& recipes, const std::string& folder, const std::string& part) {
  ForEach(recipes.size(), [&](size_t i) {
    // An empty `part` is found in every path, so all pictures are written.
    if (recipes[i].path.find(part) == std::string::npos) return;
    const std::filesystem::path file = folder + "/" + recipes[i].path + ".png";
    std::filesystem::create_directories(file.parent_path());
    // Comes straight from `Draw`, so the PNG keeps its empty edges, and no stamps are read or
    // written.
    if (cairo_surface_write_to_png(Draw(recipes[i]).get(), file.c_str()) != CAIRO_STATUS_SUCCESS)
      throw std::runtime_error("can't write " + file.string());
  });
}

}  // namespace

int main(int count, char** arguments) {
  const std::vector<std::string> given(arguments + 1, arguments + count);
  // Two arguments mean a pack; "--png" needs a folder after it and may have a part, which is ""
  // when left out. A wrong call ends with 2, a failure with 1, so a build can tell them apart.
  const bool isPng = given.size() >= 3 && given[1] == "--png";
  if (given.size() != 2 && !isPng) {
    std::cerr << "usage: bake FOLDER PACK | bake FOLDER --png OUT [PART]\n";
    return 2;
  }
  try {
    const std::vector<Recipe> recipes = ReadRecipes(given[0]);
    if (isPng)
      WritePngs(recipes, given[2], given.size() > 3 ? given[3] : "");
    else
      WritePack(recipes, given[1]);
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
