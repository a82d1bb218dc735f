/*
 * Renders a score into two buffers of samples with FluidSynth, one MIDI channel for each player.
 * Play cuts the wanted frames at the starts and ends of notes, sends the note-ons and note-offs
 * that are due, and lets the synthesizer fill the stretch up to the next of them. The position,
 * the next note and the held notes sit in the Synth, where GoTo and SetScene change them too;
 * these methods don't lock that state, so calls must not overlap.
 */
#include "platform/sound/Musicians.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "platform/base/Files.h"
#include "platform/sound/Score.h"

namespace {
const char* const soundfont = "TimGM6mb.sf2";

bool PlaysNow(const Score::Player& player, int scene) {
  return player.scenes.IsEmpty() || player.scenes.Contains(scene);
}
}  // namespace

struct Musicians::Synth {  // each player has the channel of his number
  struct NoteEnd {
    int64_t frame;
    uint8_t player, key;
  };
  fluid_settings_t* settings = new_fluid_settings();
  fluid_synth_t* synth = nullptr;
  // Sounding notes, not sorted by their ends: Play looks through the whole list for the earliest.
  std::vector<NoteEnd> held;
  int64_t frame = 0;  // since the piece began
  size_t next = 0;    // note
  int scene = 0;

  explicit Synth(int rate) {
    fluid_settings_setnum(settings, "synth.sample-rate", rate);
    fluid_settings_setnum(settings, "synth.gain", 1);
    fluid_settings_setint(settings, "synth.polyphony", 48);
    fluid_settings_setint(settings, "synth.midi-channels", 32);
    fluid_settings_setint(settings, "synth.dynamic-sample-loading", 1);  // only what this piece needs
    fluid_settings_setint(settings, "synth.reverb.active", 0);           // the mixer has a room
    fluid_settings_setint(settings, "synth.chorus.active", 0);
    synth = new_fluid_synth(settings);
  }
  ~Synth() {
    // The synthesizer was made from the settings and has to go before them.
    delete_fluid_synth(synth);
    delete_fluid_settings(settings);
  }
  template <class Test>
  void End(Test isOver) {
    std::erase_if(held, [&](const NoteEnd& note) {
      if (!isOver(note)) return false;
      fluid_synth_noteoff(synth, note.player, note.key);
      return true;
    });
  }
};

bool Musicians::HaveInstruments() {
  static const bool haveThem = Assets::Exists(soundfont);
  return haveThem;
}

Musicians::Musicians(std::shared_ptr<const Score> wanted, bool isLoop, int rate)
    : score(std::move(wanted)), isLoop(isLoop), rate(rate), synth(std::make_unique<Synth>(rate)) {
  fluid_synth_t* const fluid = synth->synth;
  fluid_synth_sfload(fluid, Assets::Path(soundfont).c_str(), 1);
  for (size_t i = 0; i < score->players.size(); ++i) {
    const Score::Player& player = score->players[i];
    const int channel = int(i);
    // The type comes before the program, since it decides whether that number means a drum kit or
    // a melodic instrument.
    fluid_synth_set_channel_type(fluid, channel,
                                 player.instrument < 0 ? CHANNEL_TYPE_DRUM : CHANNEL_TYPE_MELODIC);
    fluid_synth_program_change(fluid, channel, std::max(0, player.instrument));
    // The synthesizer squares this controller, hence the root: a volume of 0.25 gives 63 of 127,
    // which is again about a quarter of the amplitude.
    fluid_synth_cc(fluid, channel, 7, int(127 * std::sqrt(std::clamp(player.volume, 0.0f, 1.0f))));
    fluid_synth_cc(fluid, channel, 10, std::clamp(int(64 + 63 * player.pan), 0, 127));
  }
  fluid_synth_set_interp_method(fluid, -1, FLUID_INTERP_LINEAR);
}

Musicians::~Musicians() = default;

void Musicians::GoTo(double seconds) {
  synth->End([](const auto&) { return true; });
  synth->frame = int64_t(seconds * rate);
  // Relies on the notes being sorted by start. A note that began earlier isn't taken up again,
  // even if it would still ring here.
  synth->next = size_t(std::lower_bound(score->notes.begin(), score->notes.end(), seconds,
                                        [](const Score::Note& note, double at) { return note.start < at; }) -
                       score->notes.begin());
}

void Musicians::SetScene(int scene) {
  if (std::exchange(synth->scene, scene) == scene) return;
  // Players who join come in with their next note, as Play has passed over the earlier ones.
  synth->End([&](const auto& note) { return !PlaysNow(score->players[note.player], scene); });
}

void Musicians::Play(float* left, float* right, int frames) {
  fluid_synth_t* const fluid = synth->synth;
  const int64_t whole = int64_t(double(score->length) * rate);
  while (frames > 0) {
    if (isLoop && synth->frame >= whole) {
      synth->frame = 0;
      synth->next = 0;
      // A note held across the seam keeps the rest of its time: an end at whole + 100 becomes 100.
      for (Synth::NoteEnd& note : synth->held) note.frame -= whole;
    }
    synth->End([&](const auto& note) { return note.frame <= synth->frame; });
    int64_t until = isLoop ? whole : INT64_MAX;
    for (; synth->next < score->notes.size(); ++synth->next) {
      const Score::Note& note = score->notes[synth->next];
      const int64_t start = int64_t(double(note.start) * rate);
      if (start > synth->frame) {
        until = std::min(until, start);
        break;
      }
      if (!PlaysNow(score->players[note.player], synth->scene)) continue;
      // Without this the end of the older note would cut off the new one on the same key.
      synth->End([&](const auto& held) { return held.player == note.player && held.key == note.key; });
      fluid_synth_noteon(fluid, note.player, note.key, note.force);
      synth->held.push_back({synth->frame + int64_t(double(note.length) * rate), note.player, note.key});
    }
    for (const Synth::NoteEnd& note : synth->held) until = std::min(until, note.frame);
    // At frame 1000, with the next note at 1300 and 512 frames wanted, this writes 300 and leaves
    // 212 for further passes. At least 1 keeps the loop moving.
    const int count = int(std::clamp<int64_t>(until - synth->frame, 1, frames));
    fluid_synth_write_float(fluid, count, left, 0, 1, right, 0, 1);
    left += count;
    right += count;
    frames -= count;
    synth->frame += count;
  }
}
