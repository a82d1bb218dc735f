#pragma once
#include <string>
#include <string_view>

#include "platform/base/Event.h"
#include "platform/base/List.h"

// The texts of content/texts by term, in the current language; English where a translation is missing.
class Localization {
 public:
  // An unknown term comes back as it is, with a line in the log.
  static std::string Get(std::string_view term);
  static bool Has(std::string_view term);
  static const std::string& Language();  // "English", "German", "Japanese", ...
  static int LanguageIndex();            // in `Languages()`
  static void SetLanguage(std::string_view language);
  static List<std::string> Languages();
  static List<std::string> Terms();     // all there are
  static std::string DeviceLanguage();  // the phone's, or English when there are no texts in it
  static Event<> onLanguageChanged;
  // Whether `a` comes before `b` by the rules of the current language.
  static bool IsBefore(std::string_view a, std::string_view b);
};

// "{0} of {1}" with its places filled.
std::string Format(std::string_view pattern, const List<std::string>& values);
std::string Replace(std::string text, std::string_view what, std::string_view with);  // everywhere
List<std::string> Split(std::string_view text, char separator);
