#include "support/Country.h"

#include <cstdlib>
#include <filesystem>
#include <locale>

#include "platform/base/Files.h"

// Few systems have the rules of other countries ready. The package "locales" knows them all.
Country::Country(const std::string& name) {
  const std::string folder = Files::Folder() + "/countries", made = folder + "/" + name + ".UTF-8";
  if (!std::filesystem::exists(made)) {
    std::filesystem::create_directories(folder);
    const std::string command = "localedef -i " + name + " -f UTF-8 '" + made + "' >/dev/null 2>&1";
    [[maybe_unused]] const int warnings = std::system(command.c_str());
  }
  setenv("LOCPATH", folder.c_str(), 1);
  std::locale::global(std::locale(name + ".UTF-8"));
}

Country::~Country() { std::locale::global(std::locale::classic()); }
