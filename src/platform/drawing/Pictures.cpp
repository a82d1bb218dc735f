/*
 * Looks pictures up by path in a pack file that is opened when it is first needed. A pack opened
 * by hand goes before the game's own until it is closed. If a file can't be opened, plain squares
 * are handed out instead, made once for each path and kept beside that pack, so their pointers
 * last as long as it does.
 */
#include "platform/drawing/Pictures.h"

#include <SDL.h>

#include <algorithm>
#include <map>
#include <memory>

#include "platform/base/Log.h"
#include "platform/drawing/PicturePack.h"

namespace {

struct Opened {
  PicturePack pack;
  bool isThere = false;
  std::map<std::string, Picture, std::less<>> standIns;  // for all that is asked for when there is no pack
};

// The game's own stays open beside a test's: what shows its pictures may still be there.
std::unique_ptr<Opened> own, another;

std::string OwnFile() {
  char* const folder = SDL_GetBasePath();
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
    LogError(std::string("no pictures, only plain rectangles: ") + error.what());
  }
  return opened;
}

Opened& Pack() {
  if (another) return *another;
  // A failed opening is kept too, so the file is not tried again and the log is not filled.
  if (!own) own = Open(OwnFile());
  return *own;
}

}  // namespace

void Pictures::Open(const std::string& file) { another = ::Open(file); }
void Pictures::Close() { another = nullptr; }

const PicturePack& Pictures::Pack() { return ::Pack().pack; }

bool Pictures::HasAtlas(std::string_view name) {
  const Opened& from = ::Pack();
  const std::string start = std::string(name) + "/";
  const std::vector<Picture>& all = from.pack.Pictures();
  // This needs the list sorted by path. The slash keeps "card" from matching "cards/one".
  const auto first = std::ranges::lower_bound(all, start, {}, &Picture::path);
  return !from.isThere || (first != all.end() && first->path.starts_with(start));
}

const Picture* Pictures::Find(std::string_view path) {
  Opened& from = ::Pack();
  if (from.isThere || path.empty()) return from.pack.Find(path);
  const auto found = from.standIns.find(path);
  if (found != from.standIns.end()) return &found->second;
  Picture standIn;
  standIn.path = path;
  standIn.width = standIn.height = 100;
  standIn.index = -1;
  // Nodes of a map stay where they are, so earlier pointers survive new entries.
  return &from.standIns.emplace(path, std::move(standIn)).first->second;
}
