#include <SDL.h>

#include <cstdlib>
#include <filesystem>

#include "platform/base/Files.h"
#include "platform/base/Ref.h"

namespace {

struct Folders {
  std::string content, baked;
};

// The game as it is shipped has its content beside it; while it is built, the source tree's is used as it is.
const Folders& Get() {
  static const Folders folders = [] {
    char* const base = SDL_GetBasePath();
    const std::string beside = base ? base : "./";
    SDL_free(base);
    const char* const named = std::getenv("BRINDLEMOOR_CONTENT");
    std::string content = beside + "content";
    if (!std::filesystem::is_directory(content)) content = named && *named ? named : SOURCE_CONTENT;
    return Folders{content, beside + "baked"};
  }();
  return folders;
}

}  // namespace

std::string Assets::Folder() { return Get().content; }

std::string Assets::Path(std::string_view path) {
  for (const std::string& folder : {Get().content, Get().baked}) {
    std::string full = folder + "/" + std::string(path);
    if (std::filesystem::is_regular_file(full)) return full;
  }
  return "";
}

bool Assets::Exists(std::string_view path) { return !Path(path).empty(); }

std::string Assets::Read(std::string_view path) {
  std::string bytes;
  if (!ReadWholeFile(Path(path), bytes)) throw Gone("there is no " + std::string(path) + " in " + Folder());
  return bytes;
}
