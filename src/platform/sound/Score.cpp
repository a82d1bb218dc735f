/*
 * Turns a recipe, in which tunes, chords and patterns are written as text, into a list of timed
 * notes. The Reader first puts named tunes in place of their braces, then parses chords and tunes
 * to learn how many bars the piece has, and after that places the notes of each part and drum as
 * one player. At the end the notes are sorted by start, which the playing side relies on. Mistakes
 * in the text don't stop it: they are collected in the score beside whatever could be read.
 */
#include "platform/sound/Score.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <numeric>
#include <optional>

#include "platform/sound/MusicRecipe.h"
#include "platform/sound/SoundBank.h"
#include "platform/sound/SoundSynth.h"

namespace {

constexpr int drums = -1;
constexpr std::string_view space = " \t\r\n";

// The remainder of a negative number is negative in C++, so 12 is added: -1 becomes 11.
int Wrapped(int pitch) { return ((pitch % 12) + 12) % 12; }

// Half-tones above C of the letters A to G.
constexpr int letterPitches[] = {9, 11, 0, 2, 4, 5, 7};

// "Bb", "F#": reads on in the text; -1 for anything else.
int ReadTone(std::string_view& text) {
  if (text.empty() || text[0] < 'A' || text[0] > 'G') return -1;
  int tone = letterPitches[text[0] - 'A'];
  text.remove_prefix(1);
  for (; !text.empty() && (text[0] == '#' || text[0] == 'b'); text.remove_prefix(1))
    tone += text[0] == '#' ? 1 : -1;
  // Signs can lead out of the octave: "Cb" is 0 - 1 and wraps to 11.
  return Wrapped(tone);
}

// Tones are half-tones above C, 0 to 11, without an octave. The bass is the root unless a slash
// names another, which need not be one of the tones.
struct Chord {
  int bass;
  std::vector<int> tones;  // the root first
};

// "Am7/G" has the root 9, the kind "m7", the tones 9, 0, 4, 7 and the bass 7. Gives nothing if the
// root, the kind or the bass can't be read.
std::optional<Chord> ReadChord(std::string_view text) {
  static const std::pair<std::string_view, std::vector<int>> kinds[] = {
      {"", {0, 4, 7}},         {"m", {0, 3, 7}},      {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}},
      {"maj7", {0, 4, 7, 11}}, {"sus", {0, 5, 7}},    {"sus2", {0, 2, 7}},  {"dim", {0, 3, 6}},
      {"5", {0, 7}},           {"6", {0, 4, 7, 9}},   {"m6", {0, 3, 7, 9}}, {"aug", {0, 4, 8}},
      {"add9", {0, 2, 4, 7}},  {"dim7", {0, 3, 6, 9}}};
  const int root = ReadTone(text);
  if (root < 0) return {};
  const size_t slash = text.find('/');
  for (const auto& [name, steps] : kinds) {
    // The whole rest up to the slash has to match, so "m" isn't taken for the start of "m7".
    // Without a slash the substr reaches to the end.
    if (name != text.substr(0, slash)) continue;
    Chord chord{root, {}};
    for (const int step : steps) chord.tones.push_back(Wrapped(root + step));
    if (slash != text.npos) {
      text.remove_prefix(slash + 1);
      chord.bass = ReadTone(text);
      if (chord.bass < 0 || !text.empty()) return {};
    }
    return chord;
  }
  return {};
}

// How much each letter is raised in a key: "D dorian", "Bb", "F# minor".
bool ReadKey(std::string_view text, int (&signature)[7]) {
  // How far each mode lies from major on the circle of fifths. "D dorian" starts with the two
  // sharps of D major and loses two, so no letter is raised.
  static const std::pair<std::string_view, int> modes[] = {
      {"", 0},         {" major", 0},       {" lydian", 1},   {" minor", -3},
      {" dorian", -2}, {" mixolydian", -1}, {" phrygian", -4}};
  constexpr std::string_view fifths = "FCGDAEB";
  // Cleared first, so an unreadable key leaves plain letters.
  std::fill(std::begin(signature), std::end(signature), 0);
  if (text.empty() || fifths.find(text[0]) == fifths.npos) return false;
  // The place in the circle gives the sharps of the major key: F has -1, C 0, G 1. A sign on the
  // key note moves it by seven, so "Bb" is 5 - 7 = -2.
  int sharps = int(fifths.find(text[0])) - 1;
  text.remove_prefix(1);
  for (; !text.empty() && (text[0] == '#' || text[0] == 'b'); text.remove_prefix(1))
    sharps += text[0] == '#' ? 7 : -7;
  const auto mode = std::find_if(std::begin(modes), std::end(modes),
                                 [&](const auto& known) { return known.first == text; });
  if (mode == std::end(modes)) return false;
  sharps += mode->second;
  // Sharps are taken from the front of the circle, flats from its back: the -2 of "Bb" lowers B
  // and E.
  for (int i = 0; i < std::min(7, std::abs(sharps)); ++i)
    signature[fifths[size_t(sharps > 0 ? i : 6 - i)] - 'A'] = sharps > 0 ? 1 : -1;
  return true;
}

class Reader {
 public:
  // The tempo counts quarter notes in a minute, so an eighth lasts 30 / tempo seconds: 0.25 at
  // 120. The lower limit of 10 keeps it from dividing by zero.
  explicit Reader(const MusicRecipe& recipe) : recipe(recipe), eighth(30 / std::max(10.0f, recipe.tempo)) {
    if (!ReadKey(recipe.key, signature)) Complain("'" + recipe.key + "' is no key");
  }

  // The order matters: every tune is read before the first is placed, because BarsOf needs the
  // final barCount, and each player is added before his notes, because Place gives them to the
  // last one.
  void Read() {
    ReadChords(WithTunes(recipe.chords, true));
    barCount = int(chords.size());
    std::vector<std::vector<Written>> tunes;
    for (const Held<MusicPart>& part : recipe.part) {
      int bars = 0;
      tunes.push_back(ReadNotes(WithTunes(part->notes, false), bars));
      tuneBars.push_back(bars);
      // A part with its own list of bars has to fit into the piece and can't make it longer.
      if (part->bars.empty()) barCount = std::max(barCount, bars);
    }
    if (barCount == 0) Complain("it has neither notes nor chords");
    for (int i = 0; i < recipe.part.Count(); ++i) {
      const MusicPart& part = *recipe.part[i];
      score.players.push_back({int(part.instrument), part.volume, part.pan, part.scenes});
      if (!part.notes.empty()) PlaceNotes(part, tunes[size_t(i)], tuneBars[size_t(i)]);
      if (!part.pattern.empty()) PlacePattern(part);
    }
    for (const Held<MusicDrum>& drum : recipe.drum) {
      score.players.push_back({drums, drum->volume, 0, {}});
      PlaceDrum(*drum);
    }
    // Stable, so notes with the same start stay in the order in which they were placed.
    std::stable_sort(score.notes.begin(), score.notes.end(),
                     [](const Score::Note& a, const Score::Note& b) { return a.start < b.start; });
    constexpr float ringsOn = 1;
    // A loop has to end exactly on its bar line to join up with its beginning; other pieces get a
    // second for the last notes to fade.
    score.length = float(barCount * recipe.beats) * eighth + (recipe.isLoop ? 0 : ringsOn);
  }

  Score score;

 private:
  struct Written {  // a note of a tune; times are eighths
    int bar;
    float at, length;
    std::vector<int> keys;
    bool isTied;
  };

  void Complain(const std::string& what) { score.mistakes.Add(recipe.name + ": " + what); }

  // Puts the chords or the notes of a tune in place of each "{name}", also within tunes. The depth
  // ends it when tunes name each other in a circle. After a mistake the text before it is kept and
  // the rest dropped.
  std::string WithTunes(const std::string& text, bool isChords, int depth = 0) {
    std::string whole;
    for (size_t at = 0; at < text.size();) {
      const size_t open = text.find('{', at), close = text.find('}', at);
      // Without a brace the count is far too large, and substr cuts it to the rest of the text.
      whole += text.substr(at, open - at);
      if (open == text.npos) break;
      const std::string name = text.substr(open + 1, close - open - 1);
      const MusicTune* const tune = SoundBank::FindTune(name);
      if (!tune || close == text.npos || depth > 4) {
        Complain("there is no tune '" + name + "'");
        break;
      }
      whole += WithTunes(isChords ? tune->chords : tune->notes, isChords, depth + 1);
      at = close + 1;
    }
    return whole;
  }

  // ---- chords

  void ReadChords(const std::string& text) {
    for (size_t at = 0; at < text.size();) {
      const size_t end = std::min(text.find('|', at), text.size());
      std::string_view bar = std::string_view(text).substr(at, end - at);
      at = end + 1;
      std::vector<Chord> inBar;
      while (bar.find_first_not_of(space) != bar.npos) {
        bar.remove_prefix(bar.find_first_not_of(space));
        const std::string_view name = bar.substr(0, bar.find_first_of(space));
        bar.remove_prefix(name.size());
        if (const std::optional<Chord> chord = ReadChord(name))
          inBar.push_back(*chord);
        else
          Complain("'" + std::string(name) + "' is no chord");
      }
      // A stretch without chords is no bar, so lines may begin and end with a bar line: "| Am | F
      // G |" has two bars, the second with two chords.
      if (!inBar.empty()) chords.push_back(std::move(inBar));
    }
  }

  // ---- tunes

  static float ReadLength(std::string_view& text) {
    // Gives 0 and leaves the text alone where no number stands; the callers below put their
    // default in its place.
    const auto number = [&] {
      int value = 0;
      const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
      if (error != std::errc()) return 0;
      text.remove_prefix(size_t(end - text.data()));
      return value;
    };
    // "3" is 3 eighths, "3/2" is 1.5, "/" is a half and "//" a quarter. Nothing at all is 1.
    const int above = number();
    float length = float(above ? above : 1);
    while (!text.empty() && text[0] == '/') {
      text.remove_prefix(1);
      const int below = number();
      length /= float(below ? below : 2);
    }
    return length;
  }

  // "^c'": reads on in the text; -1 when there is no note.
  int ReadNote(std::string_view& text) const {
    // Works on a copy, so the text stays where it was when there is no note.
    std::string_view rest = text;
    // Empty means no sign was written and the key's signature counts; "=" makes it 0, which
    // overrules the signature. A sign holds for its own note and isn't remembered for the rest of
    // the bar.
    std::optional<int> raised;
    for (; !rest.empty() && std::string_view("^_=").find(rest[0]) != std::string_view::npos;
         rest.remove_prefix(1))
      raised = raised.value_or(0) + (rest[0] == '^' ? 1 : rest[0] == '_' ? -1 : 0);
    if (rest.empty()) return -1;
    const char letter = char(std::toupper(static_cast<unsigned char>(rest[0])));
    if (letter < 'A' || letter > 'G') return -1;
    const int index = letter - 'A';
    // Capitals begin at middle C, 60, and small letters an octave higher. "^c'" is 60 + 0 + 12 +
    // 1, and the apostrophe adds 12 more: 85.
    int key = 60 + letterPitches[index] + (rest[0] == letter ? 0 : 12) + raised.value_or(signature[index]);
    rest.remove_prefix(1);
    for (; !rest.empty() && (rest[0] == '\'' || rest[0] == ','); rest.remove_prefix(1))
      key += rest[0] == ',' ? -12 : 12;
    text = rest;
    return key;
  }

  // Goes through the text sign by sign, with the time counted anew from each bar line. An
  // unreadable sign ends the loop; the notes before it are kept and the text that is left is
  // reported.
  std::vector<Written> ReadNotes(const std::string& all, int& bars) {
    std::vector<Written> notes;
    std::string_view text = all;
    float at = 0;
    int triplet = 0;
    const auto endBar = [&] {
      // Nothing since the last bar line, as at the beginning or after a doubled line, so no bar is
      // counted. A silent bar needs its rests written out.
      if (at == 0) return;
      // Thirds don't add up exactly in floats, hence the tolerance. A bar of the wrong length is
      // reported but still counts as one.
      if (std::abs(at - float(recipe.beats)) > 0.01f)
        Complain("bar " + std::to_string(bars + 1) + " of '" + all.substr(0, 20) + "...' has " +
                 std::to_string(at).substr(0, 4) + " eighths instead of " + std::to_string(recipe.beats));
      ++bars;
      at = 0;
    };
    while (!text.empty()) {
      const char c = text[0];
      if (space.find(c) != space.npos) {
        text.remove_prefix(1);
      } else if (c == '|') {
        endBar();
        text.remove_prefix(1);
      } else if (text.substr(0, 2) == "(3") {
        // The next three notes or rests take the time of two: three eighths last 2/3 each,
        // together 2.
        triplet = 3;
        text.remove_prefix(2);
      } else {
        Written note{bars, at, 0, {}, false};
        if (c == 'z') {
          text.remove_prefix(1);
        } else if (c == '[') {
          text.remove_prefix(1);
          // The closing bracket is no note, so it ends this loop with -1 and is checked next.
          for (int key; (key = ReadNote(text)) >= 0;) note.keys.push_back(key);
          if (text.empty() || text[0] != ']') break;
          text.remove_prefix(1);
        } else if (const int key = ReadNote(text); key >= 0) {
          note.keys.push_back(key);
        } else {
          break;
        }
        note.length = ReadLength(text) * (triplet > 0 ? 2 / 3.0f : 1);
        triplet = std::max(0, triplet - 1);
        if (!text.empty() && text[0] == '-') {
          note.isTied = true;
          text.remove_prefix(1);
        }
        at += note.length;
        // A rest has moved the time on and needs no entry.
        if (!note.keys.empty()) notes.push_back(std::move(note));
      }
    }
    if (!text.empty()) Complain("'" + std::string(text.substr(0, 12)) + "' is no note");
    // The last bar may lack its bar line; if it has one, the time is 0 and this does nothing.
    endBar();
    return notes;
  }

  // ---- placing

  std::vector<int> BarsOf(const std::string& text) {
    // Bars are counted from 1 in the text and from 0 here: "1-4 9" gives 0, 1, 2, 3, 8. No text
    // means every bar of the piece. They stay in the order written, and a mistake gives none,
    // which leaves the part without notes.
    std::vector<int> bars;
    if (text.empty()) {
      bars.resize(size_t(barCount));
      std::iota(bars.begin(), bars.end(), 0);
      return bars;
    }
    const char* at = text.c_str();
    while (*at) {
      char* end = nullptr;
      const int from = int(std::strtol(at, &end, 10));
      int to = from;
      if (*end == '-') to = int(std::strtol(end + 1, &end, 10));
      // Where no digits stand strtol doesn't move, so this check also keeps the loop from running
      // forever.
      if (from < 1 || to < from || to > barCount || end == at) {
        Complain("'" + text + "' are none of its " + std::to_string(barCount) + " bars");
        return {};
      }
      for (int bar = from; bar <= to; ++bar) bars.push_back(bar - 1);
      at = end;
      while (*at == ' ') ++at;
    }
    return bars;
  }

  float Uneven() {  // -1 to 1: nobody plays like a machine
    // Begins with the same number for each Reader, so the same recipe gives the same score every
    // time. The product is meant to overflow, which is well defined for unsigned numbers. One more
    // call anywhere changes all that follow.
    dice = dice * 1664525 + 1013904223;
    return float(int32_t(dice)) / 2147483648.0f;
  }

  float TimeOf(int bar, float at) const {
    // Swing lengthens the first eighth of each pair and shortens the second, so the pair still
    // lasts 2. With a swing of 0.2 the time 3.5 lies 1.5 into the pair at 2, becomes 1.2 + 0.5 *
    // 0.8 = 1.6, and so 3.6.
    const float pair = std::floor(at / 2) * 2, in = at - pair;
    const float swung = in < 1 ? in * (1 + recipe.swing) : (1 + recipe.swing) + (in - 1) * (1 - recipe.swing);
    return (float(bar * recipe.beats) + pair + swung) * eighth;
  }

  void Place(int bar, float at, float length, int key, float force, float late = 0) {
    // The first beat of a bar is played strongest and its middle a little stronger: with 8
    // eighths, that is at 4.
    const float beat = at == 0 ? 14 : std::fmod(at, float(recipe.beats) / 2) == 0 ? 6 : 0;
    // Up to 5 milliseconds early or late, but never before the piece begins.
    const float start = std::max(0.0f, TimeOf(bar, at) + 0.005f * Uneven()) + late;
    score.notes.push_back({start, std::max(0.05f, length * eighth), uint8_t(score.players.size() - 1),
                           uint8_t(std::clamp(key, 0, 127)),
                           uint8_t(std::clamp(force + beat + 5 * Uneven(), 1.0f, 127.0f))});
  }

  void PlaceNotes(const MusicPart& part, const std::vector<Written>& tune, int tuneBarCount) {
    const std::vector<int> bars = BarsOf(part.bars);
    const int shift = recipe.shift + 12 * part.octave;
    // The tune repeats through the listed bars and is cut off where they end: a tune of 4 bars in
    // 6 plays once and then its first 2. One without bars would never get on, hence the check.
    for (size_t first = 0; tuneBarCount > 0 && first < bars.size(); first += size_t(tuneBarCount)) {
      const Written* tiedTo = nullptr;  // a tied note is only held longer
      for (const Written& note : tune) {
        if (first + size_t(note.bar) >= bars.size()) break;
        const bool isHeldOn = tiedTo && tiedTo->keys == note.keys;
        tiedTo = note.isTied ? &note : nullptr;
        if (isHeldOn) {
          // Nothing was placed since the tied note, so its keys are the last notes of the score.
          for (size_t i = 0; i < note.keys.size(); ++i)
            score.notes[score.notes.size() - 1 - i].length += note.length * eighth;
          continue;
        }
        for (const int key : note.keys)
          Place(bars[first + size_t(note.bar)], note.at, note.length * (1 - 0.5f * part.detached),
                key + shift, 84);
      }
    }
  }

  const Chord& ChordAt(int bar, float part) const {
    // A piece longer than its chords begins them again. The chords of a bar share it evenly: with
    // two, the second begins at 0.5. The small addition keeps a third of three from being rounded
    // down to the chord before. There must be chords, which PlacePattern checks.
    const std::vector<Chord>& inBar = chords[size_t(bar) % chords.size()];
    return inBar[std::min(inBar.size() - 1, size_t(part * float(inBar.size()) + 0.001f))];
  }

  void PlacePattern(const MusicPart& part) {
    const std::vector<std::string> patterns = Bars(part.pattern);
    if (chords.empty()) return Complain("a pattern needs chords");
    // From a frequency to the number of its key, with 440 as 69: 220 gives 57. The limit of 1
    // keeps the logarithm finite.
    const int lowest = int(std::lround(69 + 12 * std::log2(std::max(1.0f, ReadPitch(part.lowest)) / 440)));
    const bool isStrummed = (part.instrument >= MusicPart::Instrument::Lute &&
                             part.instrument <= MusicPart::Instrument::Guitar) ||
                            part.instrument == MusicPart::Instrument::Harp ||
                            part.instrument == MusicPart::Instrument::Dulcimer;
    // Counts the bars this part plays, not those of the piece, so its patterns begin with the
    // first wherever it comes in.
    int count = 0;
    for (const int bar : BarsOf(part.bars)) {
      const std::string& steps = patterns[size_t(count++) % patterns.size()];
      // The steps share the bar evenly, however many there are: 16 in a bar of 8 eighths last half
      // an eighth each.
      const float step = float(recipe.beats) / float(steps.size());
      for (size_t i = 0; i < steps.size(); ++i) {
        if (steps[i] == '.' || steps[i] == '-') continue;
        // A dot holds the note before it and a dash ends it: in "r..-" the root lasts three steps,
        // in "r-.." one.
        const size_t next = std::min(steps.find_first_not_of('.', i + 1), steps.size());
        const Chord& chord = ChordAt(bar, float(i) / float(steps.size()));
        // The nearest key with this tone, at or above the given one: from 57 the tone 0 is at 60.
        const auto upFrom = [](int key, int tone) { return key + Wrapped(tone - key); };
        std::vector<int> ladder;  // the chord's notes from `lowest` upwards
        for (int key = lowest; ladder.size() < 9 && key < 120; ++key)
          if (std::find(chord.tones.begin(), chord.tones.end(), Wrapped(key)) != chord.tones.end())
            ladder.push_back(key);
        std::vector<int> keys;
        // The bass rather than the root of the chord, so "C/G" puts a G here.
        const int root = upFrom(lowest, chord.bass);
        if (steps[i] >= '1' && steps[i] <= '9')
          keys = {ladder[size_t(steps[i] - '1')]};
        else if (steps[i] == 'r')
          keys = {root};
        else if (steps[i] == 'f')
          keys = {upFrom(root, chord.tones.size() > 2 ? chord.tones[2] : chord.tones.back())};
        else if (steps[i] == 'x' || steps[i] == 'X')
          keys.assign(ladder.begin(), ladder.begin() + (steps[i] == 'X' ? 4 : 3));
        else
          return Complain("'" + part.pattern + "' is no pattern");
        // Strummed strings follow each other from the lowest up: the fourth of an "X" comes 42
        // milliseconds after the first.
        float late = 0;
        for (const int key : keys) {
          Place(bar, float(i) * step, float(next - i) * step * (1 - 0.5f * part.detached),
                key + recipe.shift + 12 * part.octave, steps[i] == 'X' ? 92 : 74, late);
          if (isStrummed) late += 0.014f;
        }
      }
    }
  }

  void PlaceDrum(const MusicDrum& drum) {
    const std::vector<std::string> patterns = Bars(drum.pattern);
    int count = 0;
    for (const int bar : BarsOf(drum.bars)) {
      const std::string& steps = patterns[size_t(count++) % patterns.size()];
      for (size_t i = 0; i < steps.size(); ++i) {
        if (steps[i] == '.') continue;
        if (steps[i] != 'x' && steps[i] != 'X' && steps[i] != 'o')
          return Complain("'" + drum.pattern + "' is no pattern");
        // Three strengths: "X" loud, "x" normal and "o" soft, before Place adds its accents.
        const float force = steps[i] == 'X' ? 105 : steps[i] == 'x' ? 80 : 50;
        Place(bar, float(recipe.beats) * float(i) / float(steps.size()), 0.5f, int(drum.sound), force);
      }
    }
  }

  static std::vector<std::string> Bars(const std::string& pattern) {
    // There is always at least one entry, though perhaps an empty one, so the callers can divide
    // by the count. Spaces and empty bars are left out: "|x.| |o.|" gives "x." and "o.".
    std::vector<std::string> bars(1);
    for (const char c : pattern) {
      if (c == '|' && !bars.back().empty())
        bars.emplace_back();
      else if (c != ' ' && c != '|')
        bars.back() += c;
    }
    if (bars.size() > 1 && bars.back().empty()) bars.pop_back();
    return bars;
  }

  const MusicRecipe& recipe;
  const float eighth;  // seconds
  int signature[7] = {};
  std::vector<std::vector<Chord>> chords;  // of each bar
  // In the order of the recipe's parts, like the tunes in Read.
  std::vector<int> tuneBars;
  int barCount = 0;
  uint32_t dice = 1;
};

}  // namespace

// Always gives a score; whether the recipe was in order shows in its mistakes.
std::shared_ptr<const Score> Score::Read(const MusicRecipe& recipe) {
  Reader reader(recipe);
  reader.Read();
  return std::make_shared<const Score>(std::move(reader.score));
}
