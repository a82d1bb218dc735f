/*
 * Checks how records become JSON, come back from it, are cloned and are mended, and how JsonValue
 * answers questions. The small records declared first cover the kinds of fields: numbers, enums,
 * dates, lists, optional ones, records in records and a record kept as text. FullCellar and
 * fullText belong together, as a record and its exact text, and must be changed together. Later
 * tests feed in damaged, endless or badly encoded text and fix what is kept, what is counted as
 * lost and what is refused.
 */
#include <gtest/gtest.h>

#include "platform/base/DateTime.h"
#include "platform/base/Fields.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Utf8.h"

namespace {

// Fields are written in the order they stand here, and the defaults show up in the text of a fresh
// tavern, so a change to either has to be made in the expected texts too.
struct Tavern : Record {
  FIELDS(Tavern)
  ENUM(Mood, calm, merry, rowdy = 7)
  struct Guest : Record {
    FIELDS(Guest)
    FIELD(std::string, name);
    FIELD(Mood, mood) = Mood::merry;
    FIELD(int, drinks) = 1;
    // A guest can hold another guest, which allows the deep nesting and the circle tested below.
    FIELD(Held<Guest>, friendOf);
  };
  FIELD(int64_t, gold) = 0;
  FIELD(float, warmth) = 0.5f;
  FIELD(double, share) = 0;
  FIELD(bool, isOpen) = true;
  FIELD(Mood, mood) = Mood::calm;
  FIELD(DateTime, since);
  FIELD(List<Held<Guest>>, guests);
  FIELD(List<Mood>, moods);
  FIELD(List<int>, prices) = {5, 7};
  FIELD(std::optional<List<std::string>>, songs);
  FIELD(Held<Guest>, keeper) = New<Guest>();
};
// The fields of the base are written first, so barrels comes last.
struct Cellar : Tavern {
  FIELDS(Cellar, Tavern)
  FIELD(int, barrels) = 3;
};
// The cellar is written as a string that has JSON in it, not as an object within the object.
struct Chest : Record {
  FIELDS(Chest)
  FIELD(AsText<Cellar>, cellar);
  FIELD(std::string, key);
};
struct Sign : Record {  // only content sets such fields
  FIELDS(Sign)
  FIELD(Vector2, corner, size);
  FIELD(float, thickness = 2, angle = 0);
};
DESCRIBE(Sign)
DESCRIBE(Chest)
DESCRIBE(Tavern::Guest)
DESCRIBE(Tavern)
DESCRIBE(Cellar)

Held<Cellar> FullCellar() {
  const auto cellar = New<Cellar>();
  // One more than 2^53: by way of a double it would come back as 9007199254740992.
  cellar->gold = 9007199254740993;  // more than a double can hold
  cellar->warmth = 0.1f;
  cellar->share = 1.0 / 3;
  cellar->isOpen = false;
  cellar->mood = Tavern::Mood::rowdy;
  cellar->since = DateTime::Of(2026, 12, 22, 9, 30);
  const auto imp = New<Tavern::Guest>();
  // A quote, a backslash, a line break and a control character have to be escaped; the characters
  // of two, three and four bytes are written as they are.
  imp->name = "Imp \"the\" \\ \n\x01 \xC3\xA4 \xE5\xBC\x93 \xF0\x9F\x90\xB8";
  // The same guest twice and a gap between: each mention is written out in full, and the gap as
  // null.
  cellar->guests = {imp, nullptr, imp};
  cellar->moods = {Tavern::Mood::merry, Tavern::Mood::rowdy};
  cellar->prices = {};
  // An empty string is written as null, while the list around it stays a list.
  cellar->songs = List<std::string>{"", "Ho"};
  cellar->keeper = nullptr;
  // The least int, put this way because 2147483648 alone doesn't fit into an int.
  cellar->barrels = -2147483647 - 1;
  return cellar;
}

constexpr auto fullText =
    R"({"gold":9007199254740993,"warmth":0.1,"share":0.3333333333333333,"isOpen":false,"mood":"rowdy",)"
    R"("since":"2026-12-22T09:30:00Z","guests":[{"name":"Imp \"the\" \\ \n\u0001 ä 弓 🐸","mood":"merry",)"
    R"("drinks":1,"friendOf":null},null,{"name":"Imp \"the\" \\ \n\u0001 ä 弓 🐸","mood":"merry","drinks":1,)"
    R"("friendOf":null}],"moods":["merry","rowdy"],"prices":[],"songs":[null,"Ho"],"keeper":null,)"
    R"("barrels":-2147483648})";

TEST(Record, IsTheSameAfterWritingReadingAndCloning) {
  const Held<Cellar> cellar = FullCellar();
  EXPECT_EQ(ToJson(cellar), fullText);
  EXPECT_EQ(ToJson(FromJson<Cellar>(fullText)), fullText);
  const Held<Cellar> clone = Clone(cellar);
  EXPECT_EQ(ToJson(clone), fullText);
  // The clone has guests of its own, so its change must not reach the first cellar.
  clone->guests[0]->drinks = 8;
  EXPECT_EQ(cellar->guests[0]->drinks, 1);

  const auto sign = New<Sign>();
  sign->size = {3, 4};
  sign->angle = 45;
  const Held<Sign> otherSign = Clone(sign);
  EXPECT_EQ(otherSign->size, sign->size);
  EXPECT_EQ(otherSign->angle, 45);
  EXPECT_EQ(otherSign->thickness, 2);

  const auto chest = New<Chest>();
  EXPECT_EQ(ToJson(chest), R"({"cellar":null,"key":null})");
  chest->cellar = cellar;
  EXPECT_EQ(ToJson(chest), R"({"cellar":)" + JsonText(fullText) + R"(,"key":null})");
  EXPECT_EQ(ToJson(FromJson<Chest>(ToJson(chest))->cellar), fullText);

  // A date that was never set is written without the Z that the cellar's date has.
  EXPECT_EQ(ToJson(New<Tavern>()),
            R"({"gold":0,"warmth":0.5,"share":0,"isOpen":true,"mood":"calm","since":"0001-01-01T00:00:00",)"
            R"("guests":[],"moods":[],"prices":[5,7],"songs":null,)"
            R"("keeper":{"name":null,"mood":"merry","drinks":1,"friendOf":null}})");
}

TEST(Record, TellsWhatGotLostAndHasNoGapsAfterMending) {
  const auto read = [](const std::string& json, Record& into) {
    int lost = 0;
    const bool isWhole = ReadJson(json, into, &lost);
    return std::pair(isWhole, lost);
  };
  Chest chest;
  // Unknown keys are counted at both levels, "lock" outside and "rum" in the text inside, and the
  // reading still counts as whole.
  EXPECT_EQ(read(R"({"cellar":"{\"gold\":4,\"rum\":1}","lock":{},"key":"old"})", chest), std::pair(true, 2));
  EXPECT_EQ(chest.cellar->gold, 4);
  EXPECT_EQ(read(R"({"key":"new","cellar":"{\"gold\":5,"})", chest), std::pair(false, 1));
  EXPECT_EQ(chest.key, "new");
  EXPECT_EQ(chest.cellar->gold, 4);  // a damaged text inside leaves what was there
  // Here the outer text itself is cut off. The key read before the cut stays, and nothing is
  // counted as lost.
  EXPECT_EQ(read(R"({"key":"cut","cellar":"{\"go)", chest), std::pair(false, 0));
  EXPECT_EQ(chest.key, "cut");

  Tavern tavern;
  read(R"({"keeper":null,"guests":[null,{"name":"Bo"},null,null,{"name":"Imp"},null]})", tavern);
  // Mend takes the empty places out of the list, six entries becoming two, and makes a new keeper
  // where there was null.
  Mend(tavern);
  ASSERT_TRUE(tavern.keeper);
  ASSERT_EQ(tavern.guests.Count(), 2);
  EXPECT_EQ(tavern.guests[1]->name, "Imp");
}

// What stands in the text, what the record then holds, and how many lines the log got.
TEST(Record, KeepsWhatItCanOfADamagedText) {
  struct Case {
    const char *json, *record;
    int errors = 0;
  };
  // Some cases point into this string, so it has to outlive the loop.
  const std::string fresh = ToJson(New<Tavern>());
  // A value that doesn't fit leaves the default and costs one error: an enum name in the wrong
  // case, a number one above the largest int64, 1e300 for a float. In a list such an entry is
  // dropped, so [1,"2x",3,4000000000,4] becomes [1,3,4] with two errors. Numbers in quotes are
  // taken, an unknown key costs nothing, and null empties a list.
  for (const Case& c : std::initializer_list<Case>{
           {R"({"unknown":{"a":[1]},"gold":4})", R"("gold":4,"warmth":0.5)"},
           {R"({"mood":"Merry","gold":"four","isOpen":1,"since":"22.12.2026"})", fresh.c_str(), 4},
           {R"({"mood":7})", R"("mood":"rowdy")"},
           {R"({"mood":3,"gold":9223372036854775808,"warmth":1e300,"guests":{}})", fresh.c_str(), 4},
           {R"({"gold":"12","warmth":"nan","keeper":{"name":130}})", R"("gold":12,"warmth":0.5)", 1},
           {R"({"gold":3.0,"warmth":3,"share":5e-324})", R"("gold":3,"warmth":3,"share":5e-324)"},
           {R"({"moods":["rowdy","gone",null,1],"prices":[1,"2x",3,4000000000,4]})",
            R"("moods":["rowdy","merry"],"prices":[1,3,4])", 4},
           {R"({"guests":[5,{"drinks":2},[],null]})",
            R"("guests":[{"name":null,"mood":"merry","drinks":2,"friendOf":null},null])", 2},
           {R"({"prices":null,"songs":[]})", R"("prices":[],"songs":[])"},
           {R"({"keeper":{"name":"Bo"}})", R"("keeper":{"name":"Bo","mood":"merry","drinks":1)"},
       }) {
    // The log counts on from earlier tests and cases, so only the difference tells.
    const int before = LogOutput::ErrorCount();
    const auto tavern = FromJson<Tavern>(c.json);
    ASSERT_TRUE(tavern) << c.json;
    EXPECT_NE(ToJson(tavern).find(c.record), std::string::npos) << c.json << "\n" << ToJson(tavern);
    EXPECT_EQ(LogOutput::ErrorCount() - before, c.errors) << c.json;
  }
}

// FromJson gives nothing at all for a text that is damaged as a whole, where ReadJson above kept
// what came before the cut. One brace too many or a number beyond a double is enough.
TEST(Record, IsAbsentWhenTheTextIsNoObject) {
  for (const char* text :
       {"", " ", "null", "[]", "5", "{", "{\"gold\":1", "{\"gold\":1}}", "{gold:1}", "{\"gold\":1e999}"})
    EXPECT_FALSE(FromJson<Tavern>(text)) << text;
}

TEST(Record, SurvivesTextsAndRecordsWithoutEnd) {
  std::string deep;
  // Ten thousand levels must not exhaust the stack: left open they are refused, properly closed
  // they are read.
  for (int i = 0; i < 10000; ++i) deep += R"({"friendOf":)";
  EXPECT_FALSE(FromJson<Tavern::Guest>(deep));
  EXPECT_TRUE(FromJson<Tavern::Guest>(deep + "null" + std::string(10000, '}')));
  EXPECT_FALSE(JsonValue::Parse(std::string(100000, '[')));

  const auto guest = New<Tavern::Guest>();
  guest->friendOf = guest;
  // A guest who is his own friend has no end, so writing and cloning throw instead of going round
  // forever.
  EXPECT_THROW(ToJson(guest), std::logic_error);
  EXPECT_THROW(Clone(guest), std::logic_error);
  // Opens the circle, so that the guest doesn't keep itself alive.
  guest->friendOf = nullptr;
}

TEST(Record, StaysReadableWithANameThatIsNoText) {
  const auto guest = New<Tavern::Guest>();
  // Bytes that aren't UTF-8: one that never occurs, a lead byte with nothing fitting behind it, a
  // surrogate, a value above U+10FFFF and a character cut off at the end. The letters between them
  // must survive.
  guest->name = "a\xFF\xC3(\xED\xA0\x80\xF4\x90\x80\x80z\xE5\xBC";
  const auto read = FromJson<Tavern::Guest>(ToJson(guest));
  ASSERT_TRUE(read);
  EXPECT_EQ(read->name.front(), 'a');
  EXPECT_NE(read->name.find('z'), std::string::npos);
}

TEST(Json, IsAskedWithoutThrowing) {
  const auto json = JsonValue::Parse(
      R"( {"list":[1,2.5,"x",true,null,"7.5"],"o":{"k":"v","k":"last"},"big":1e300,"long":12345678901} )");
  ASSERT_TRUE(json);
  EXPECT_EQ(json.Count(), 4);
  EXPECT_EQ(json.KeyAt(1), "o");
  // Of two equal keys the later one counts.
  EXPECT_EQ(json["o"]["k"].Text(), "last");
  EXPECT_EQ(json["list"].Count(), 6);
  // Numbers and booleans can be asked for as text, and below a number in quotes as a number.
  EXPECT_EQ(json["list"][1].Text() + json["list"][0].Text() + json["list"][3].Text(), "2.51true");
  EXPECT_EQ(json["list"][5].Number(), 7.5);
  EXPECT_TRUE(json["list"][3].Bool());
  EXPECT_FALSE(json["list"][4]);
  // Too large for an int, so the largest int is given.
  EXPECT_EQ(json["big"].Int(), 2147483647);
  EXPECT_EQ(json["long"].Number(), 12345678901);
  // Asking on below a missing key gives nothing again, and nothing answers with empty text, 0 and
  // false.
  const JsonValue nothing = json["none"]["at all"][3];
  EXPECT_FALSE(nothing);
  EXPECT_EQ(nothing.Text() + nothing.KeyAt(0), "");
  EXPECT_EQ(nothing.Int() + nothing.Count() + nothing.Bool(), 0);
}

}  // namespace
