// Weak stand-ins for platform functions that are being written right now, so that the program links
// meanwhile: the real ones take their place by themselves. This file goes when all of them are there.
#include <filesystem>
#include <fstream>
#include <iterator>

#include "platform/Chance.h"
#include "platform/Files.h"
#include "platform/Input.h"
#include "platform/Localization.h"
#include "platform/Material.h"
#include "platform/Renderer.h"
#include "platform/Screen.h"
#include "platform/Tween.h"
#define WEAK __attribute__((weak))

WEAK std::string Assets::Folder() { return std::filesystem::current_path() / "content"; }
WEAK bool Assets::Exists(std::string_view path) {
  return std::filesystem::exists(std::filesystem::path(Folder()) / path);
}
WEAK std::string Assets::Read(std::string_view path) {
  std::ifstream file(std::filesystem::path(Folder()) / path);
  if (!file) file.open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked" / path);
  return {std::istreambuf_iterator<char>(file), {}};
}
WEAK void StopTweens(Ref<Kept>) {}
WEAK void Input::Forget() {}
WEAK std::string Localization::Get(std::string_view term) { return std::string(term); }
WEAK Event<> Localization::onLanguageChanged;
WEAK float Chance::Range(float from, float to) {
  return from + (to - from) * float(rand()) / float(RAND_MAX);
}
WEAK void Chance::SetSeed(uint64_t seed) { srand(unsigned(seed)); }
