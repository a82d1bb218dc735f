/*
 * Reads the texts of a language from its folder, looks them up by term and sorts by the language's
 * rules; helpers that fill, replace and split texts follow at the end. Find asks the translated
 * table first and then the English one, which is read at its first use and kept. SetLanguage
 * changes the name, the index and the table together and raises onLanguageChanged last, so that
 * listeners already get the new texts. These are plain globals without a lock.
 */
#include "platform/text/Localization.h"

#include <SDL.h>

#include <filesystem>
#include <map>
#include <optional>
#include <set>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/base/Utf8.h"

Event<> Localization::onLanguageChanged;

namespace {

// As the folders of content/texts call them, in the order of the language menu, each with the code that
// phones have for it. The game's only list of them.
constexpr std::pair<const char*, std::string_view> languages[] = {
    {"English", "en"}, {"German", "de"},   {"Spanish", "es"},          {"Portuguese", "pt"},
    {"Russian", "ru"}, {"Japanese", "ja"}, {"ChineseSimplified", "zh"}};

using Texts = std::map<std::string, std::string, std::less<>>;

// The carriage return counts as blank, so files with Windows line ends read the same.
std::string_view Trim(std::string_view text) {
  constexpr std::string_view blanks = " \t\r";
  const size_t first = text.find_first_not_of(blanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

void ReadFile(const std::string& path, Texts& texts) {
  int number = 0;
  for (const std::string& line : Split(Assets::Read(path), '\n')) {
    ++number;
    const std::string_view whole = Trim(line);
    if (whole.empty() || whole[0] == '#') continue;
    // The first equals sign parts the line, so a text may hold more of them: "a = b = c" gives the
    // term a the text "b = c". Of two texts for a term, the first one read stays.
    const size_t equals = whole.find('=');
    const std::string term(Trim(whole.substr(0, equals)));
    if (equals == std::string_view::npos || term.empty())
      LogError(path + ":" + std::to_string(number) + ": no 'term = text'");
    else if (!texts.emplace(term, Trim(whole.substr(equals + 1))).second)
      LogError(path + ":" + std::to_string(number) + ": a second text for " + term);
  }
}

// All files of the language's folder.
Texts ReadTexts(const std::string& language) {
  const std::string folder = "texts/" + language;
  Texts texts;
  std::error_code none;
  // With an error code, a missing folder gives an empty walk instead of an exception, and the
  // check below reports it. Files come in no fixed order, so terms should not repeat across them.
  for (const auto& entry : std::filesystem::directory_iterator(Assets::Folder() + "/" + folder, none))
    ReadFile(folder + "/" + entry.path().filename().string(), texts);
  if (texts.empty()) LogError("there are no texts in " + language);
  return texts;
}

const Texts& English() {
  static const Texts texts = ReadTexts("English");
  return texts;
}

// The name and the index belong together: English is the first entry of `languages`.
std::string language = "English";
int languageIndex = 0;
Texts translated;  // empty in English

// The result points into one of the tables; one from `translated` is valid only until the language
// changes.
const std::string* Find(std::string_view term) {
  for (const Texts* texts : {&std::as_const(translated), &English()})
    if (const auto found = texts->find(term); found != texts->end()) return &found->second;
  return nullptr;
}

// ---------------------------------------------------------------- sorting

// The letters that Latin ones from U+00C0 to U+017F are sorted under; '*' stands for two letters or none.
constexpr std::string_view baseLetters =
    "aaaaaa*ceeeeiiiidnooooo*ouuuuyt*aaaaaa*ceeeeiiiidnooooo*ouuuuyty"
    "aaaaaaccccccccddddeeeeeeeeeegggggggghhhhiiiiiiiiii**jjkkklllllll"
    "lllnnnnnnnnnoooooo**rrrrrrssssssssttttttuuuuuuuuuuuuwwyyyzzzzzzs";
// One character for each code from U+00C0 up to U+017F; a missing one would shift all that follow.
static_assert(baseLetters.size() == 0x180 - 0xC0);

// Texts in the order of their keys are in the order of the language: case and accents count for nothing,
// except for letters that are letters of their own there.
std::u32string SortKey(std::string_view text) {
  std::u32string key;
  while (!text.empty()) {
    char32_t c = TakeLetter(text);
    // Only plain capitals need this; accented ones become small letters through the table.
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    if (c >= 0x410 && c <= 0x42F) c += 0x20;    // Cyrillic capitals
    if (c == 0x401 || c == 0x451) c = 0x435;    // Ё is sorted as Е
    if (c >= 0x30A1 && c <= 0x30F6) c -= 0x60;  // Katakana as Hiragana
    const bool isOwnLetter = (c == 0xD1 || c == 0xF1) && language == "Spanish";
    if (c == 0xDF) {
      key += U"ss";
    } else if (c == 0xC6 || c == 0xE6) {
      key += U"ae";
    } else if (c == 0x152 || c == 0x153) {
      key += U"oe";
    } else if (isOwnLetter) {
      // Words with n and any usual letter after it come first, so in Spanish "canto" is before
      // "caña". In other languages ñ is a plain n.
      key += U"n\xFFFF";  // after all that begins with n
    } else {
      // É is U+00C9, place 9 in the table, and becomes e. Letters marked '*' or outside the table
      // stay as they are.
      const char base = c >= 0xC0 && c < 0x180 ? baseLetters[c - 0xC0] : '*';
      key += base == '*' ? c : char32_t(base);
    }
  }
  return key;
}

}  // namespace

std::string Localization::Get(std::string_view term) {
  if (const std::string* const text = Find(term)) return *text;
  static std::set<std::string, std::less<>> missing;
  if (missing.emplace(term).second) LogError("there is no text for the term " + std::string(term));
  return std::string(term);
}

bool Localization::Has(std::string_view term) { return Find(term) != nullptr; }
const std::string& Localization::Language() { return language; }
int Localization::LanguageIndex() { return languageIndex; }

void Localization::SetLanguage(std::string_view wanted) {
  // Setting the current language again reads no files and raises no event.
  if (wanted == language) return;
  const int index = Languages().IndexOf(std::string(wanted));
  if (index < 0) {
    LogError("there is no language " + std::string(wanted));
    return;
  }
  language = wanted;
  languageIndex = index;
  // In English the table stays empty and Find goes on to English().
  translated = language == "English" ? Texts() : ReadTexts(language);
  for (const auto& [term, text] : translated)
    if (!English().contains(term)) LogError("texts/" + language + ": English has no term " + term);
  // When the whole language is missing, ReadTexts has said so already, and a line for each term
  // would only bury it.
  for (const auto& [term, text] : English())
    if (!translated.empty() && !translated.contains(term))
      LogError("texts/" + language + ": there is no text for " + term);
  onLanguageChanged.Raise();
}

List<std::string> Localization::Languages() {
  List<std::string> names;
  for (const auto& [name, code] : languages) names.Add(name);
  return names;
}

List<std::string> Localization::Terms() {
  List<std::string> terms;
  for (const auto& [term, text] : English()) terms.Add(term);
  return terms;
}

std::string Localization::DeviceLanguage() {
  SDL_Locale* const locales = SDL_GetPreferredLocales();
  // Only the first choice of the phone counts. Both strings are copied before SDL_free, as they
  // lie in the memory it releases.
  const std::string code = locales && locales[0].language ? locales[0].language : "en";
  const std::string country = locales && locales[0].country ? locales[0].country : "";
  SDL_free(locales);
  if (code == "zh" && (country == "TW" || country == "HK" || country == "MO"))
    return "English";  // other letters
  for (const auto& [name, languageCode] : languages)
    if (code == languageCode) return name;
  return "English";
}

bool Localization::IsBefore(std::string_view a, std::string_view b) {
  // Texts with equal keys, such as "Uhr" and "uhr", are ordered by their bytes, so that different
  // texts have a fixed order.
  const std::u32string first = SortKey(a), second = SortKey(b);
  return first == second ? a < b : first < second;
}

// ---------------------------------------------------------------- texts taken apart

std::string Format(std::string_view pattern, const List<std::string>& values) {
  std::string text;
  while (!pattern.empty()) {
    // Without another brace this is the whole rest, which is copied and ends the loop.
    const size_t open = std::min(pattern.find('{'), pattern.size());
    text += pattern.substr(0, open);
    pattern.remove_prefix(open);
    const size_t close = pattern.find('}');
    int index = 0;
    // A place has one or two digits: in "{12}" the closing brace is at 3 and the index becomes 10
    // * 1 + 2 = 12. With anything else, or an index without a value, the brace is copied as text
    // and the search goes on behind it. Values put in are not searched for places.
    const bool isPlace = close != std::string_view::npos && close > 1 && close < 4 &&
                         std::all_of(pattern.begin() + 1, pattern.begin() + long(close), [&](char c) {
                           index = 10 * index + (c - '0');
                           return c >= '0' && c <= '9';
                         });
    if (isPlace && index < values.Count()) {
      text += values[index];
      pattern.remove_prefix(close + 1);
    } else if (!pattern.empty()) {
      text += pattern[0];
      pattern.remove_prefix(1);
    }
  }
  return text;
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
  // Nothing is found at every position, so the loop below would not end.
  if (what.empty()) return text;
  // Goes on behind what was put in, so that replacing "a" with "aa" comes to an end.
  for (size_t at = text.find(what); at != std::string::npos; at = text.find(what, at + with.size()))
    text.replace(at, what.size(), with);
  return text;
}

List<std::string> Split(std::string_view text, char separator) {
  List<std::string> parts;
  // Empty parts are kept: "a,,b" gives three, an empty text gives one, and a separator at the end
  // adds an empty one.
  for (;;) {
    const size_t end = text.find(separator);
    parts.Add(std::string(text.substr(0, end)));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}
