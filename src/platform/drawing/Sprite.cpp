/*
 * Turns paths into pictures of a baked pack, and their pixels into canvas units. Lookups go to
 * `another` while one is open, else to `own`, which is opened at the first need. A sprite only
 * points at its picture, so whatever owns that must outlive it; for a decoded picture the sprite
 * itself holds the owner.
 */
#include "platform/drawing/Sprite.h"

#include <SDL.h>

#include <filesystem>
#include <map>
#include <memory>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/drawing/DecodedPicture.h"
#include "platform/drawing/PicturePack.h"
#include "platform/drawing/Pictures.h"

namespace {

struct Opened {
  PicturePack pack;
  bool isThere = false;
  // Entries of a map don't move when others are added, so the pointers given to sprites stay good.
  std::map<std::string, Picture, std::less<>> standIns;  // for all that is asked for when there is no pack
};

// The game's own stays open beside a test's: what shows its pictures may still be there.
std::unique_ptr<Opened> own, another;

std::string OwnFile() {
  char* const folder = SDL_GetBasePath();
  // `SDL_GetBasePath` may give null; the path is then relative to the working directory.
  const std::string file = std::string(folder ? folder : "") + "baked/pictures.pack";
  SDL_free(folder);
  return file;
}

std::unique_ptr<Opened> Open(const std::string& file) {
  auto opened = std::make_unique<Opened>();
  try {
    opened->pack.Open(file);
    opened->isThere = true;
  } catch (const std::exception& error) {
    // The result is kept even so, with `isThere` false, and `own` isn't opened again at every
    // lookup.
    LogError(std::string("no pictures, only plain rectangles: ") + error.what());
  }
  return opened;
}

Opened& Pack() {
  if (another) return *another;
  if (!own) own = Open(OwnFile());
  return *own;
}

}  // namespace

void Pictures::Open(const std::string& file) { another = ::Open(file); }
void Pictures::Close() { another = nullptr; }

const PicturePack& Pictures::Pack() { return ::Pack().pack; }

const Picture* Pictures::Find(std::string_view path) {
  Opened& from = ::Pack();
  if (from.isThere || path.empty()) return from.pack.Find(path);
  const auto found = from.standIns.find(path);
  if (found != from.standIns.end()) return &found->second;
  Picture standIn;
  standIn.path = path;
  standIn.width = standIn.height = 100;
  standIn.index = -1;
  return &from.standIns.emplace(path, std::move(standIn)).first->second;
}

Sprite Sprite::Load(std::string_view path) {
  Sprite sprite;
  sprite.picture = Pictures::Find(path);
  return sprite;
}

Sprite Sprite::Decode(std::string file) {
  Sprite sprite;
  if (const Held<DecodedPicture> read = DecodedPicture::Read(std::move(file))) {
    sprite.picture = &read->picture;
    sprite.decoded = read;
  }
  return sprite;
}

bool Sprite::SavePng(const std::string& name) const {
  if (!decoded) return false;
  std::string bytes = static_cast<DecodedPicture&>(*decoded).Png();
  return !bytes.empty() && Files::Write(name, std::move(bytes));
}

Vector2 Sprite::Size() const {
  if (!picture) return {};
  // The empty margins count too: 10 + 80 + 10 pixels at 0.5 units each are 50 wide.
  const int width = picture->emptyLeft + picture->width + picture->emptyRight,
            height = picture->emptyBottom + picture->height + picture->emptyTop;
  return {float(width) * picture->unitsPerPixel, float(height) * picture->unitsPerPixel};
}

Sprite::Borders Sprite::SlicedBorders() const {
  if (!picture) return {};
  const float scale = picture->unitsPerPixel;
  return {picture->left * scale, picture->bottom * scale, picture->right * scale, picture->top * scale};
}

std::string_view Sprite::Path() const { return picture ? std::string_view(picture->path) : ""; }

std::string_view Sprite::Name() const {
  const std::string_view path = Path();
  // Without a slash `rfind` gives `npos`, and adding 1 wraps to 0: the whole path.
  return path.substr(path.rfind('/') + 1);
}

Sprite Atlas::Find(std::string_view sprite) const { return Sprite::Load(name + "/" + std::string(sprite)); }
