/*
 * Checks the translated texts, the language switch, the sort order and the small string helpers.
 * One language is current for the whole program, so a test sets the language it needs before it
 * reads or sorts. The places found in the English texts are the measure for the other languages.
 */
#include <gtest/gtest.h>

#include <map>
#include <regex>

#include "platform/base/Log.h"
#include "platform/text/Localization.h"

namespace {

// What the game fills in, in any order.
List<std::string> Places(const std::string& text) {
  // Matches numbered places such as {0}, a # with the word characters behind it, and whole tags
  // such as <b>.
  static const std::regex place(R"(\{\d+\}|#\w*|<[^>]*>)");
  List<std::string> places;
  for (std::sregex_iterator at(text.begin(), text.end(), place), end; at != end; ++at) places.Add(at->str());
  // Another language may need another word order, so "#a {0}" and "{0} #a" must compare equal. A
  // place used twice still has to be there twice.
  places.Sort(std::less<>());
  return places;
}

TEST(Localization, EveryTranslationHasAllTextsWithTheirPlaces) {
  const int errors = LogOutput::ErrorCount();
  std::map<std::string, List<std::string>> places;
  Localization::SetLanguage("English");
  for (const std::string& term : Localization::Terms()) places[term] = Places(Localization::Get(term));
  for (const std::string& language : Localization::Languages()) {
    Localization::SetLanguage(language);
    for (const std::string& term : Localization::Terms())
      EXPECT_EQ(Places(Localization::Get(term)), places[term]) << term << " in " << language;
    EXPECT_TRUE(places.contains("button." + language)) << "what the settings call " << language;
  }
  EXPECT_EQ(LogOutput::ErrorCount(), errors) << "see the lines above";
}

TEST(Localization, ChangesTheLanguage) {
  int changes = 0;
  struct Listener : Kept {};
  const Held<Listener> listener = New<Listener>();  // the counter hears it no longer than the test lasts
  Localization::onLanguageChanged.Join(listener.Get(), [&] { ++changes; });
  Localization::SetLanguage("German");
  EXPECT_EQ(Localization::Get("button.cancel"), "Abbrechen");
  Localization::SetLanguage("Klingon");
  EXPECT_EQ(Localization::Language(), "German");
  EXPECT_EQ(Localization::Get("no.such.term"), "no.such.term");
  Localization::SetLanguage("English");
  // One change to German and one to English: the unknown language leaves German in force and tells
  // nobody.
  EXPECT_EQ(changes, 2);
}

TEST(Localization, SortsByTheRulesOfTheLanguage) {
  struct Case {
    const char* language;
    List<std::string> sorted;
  };
  for (const Case& c : {Case{"English", {"apple", "Élan", "elbow", "Zoo", "zoom"}},
                        {"German", {"Ärger", "Art", "Asche", "Straße", "Strasse 2", "Übel", "Ufer", "Zahn"}},
                        {"Spanish", {"nudo", "nuez", "ñandú", "oso"}},
                        {"Portuguese", {"acao", "ação", "acima", "órgão", "ovo"}},
                        {"Russian", {"ёж", "Ель", "Жук", "яд"}},
                        {"Japanese", {"あめ", "イカ", "うみ", "剣"}}}) {
    Localization::SetLanguage(c.language);
    List<std::string> words = c.sorted;
    // Turned round first, so that a sort that does nothing can't pass.
    words.Reverse();
    words.Sort(&Localization::IsBefore);
    EXPECT_EQ(words, c.sorted) << c.language;
  }
}

TEST(Texts, AreFilledReplacedAndSplit) {
  // The "{1}" that is filled in for {0} isn't filled again, and {2}, which has no value, stays as
  // it is.
  EXPECT_EQ(Format("{1} of {0}{2} {x} {", {"{1}", "b"}), "b of {1}{2} {x} {");
  EXPECT_EQ(Replace("#a #a", "#a", "#a#a"), "#a#a #a#a");
  EXPECT_EQ(Split("a,,b,", ','), (List<std::string>{"a", "", "b", ""}));
  EXPECT_EQ(Split("", ',').Count(), 1);
}

}  // namespace
