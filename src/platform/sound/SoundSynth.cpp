/*
 * Turns a recipe into samples by adding up its layers, stroke by stroke. Make calls Mix, which
 * sizes a buffer with LengthOf, lets the Add functions place each stroke in it and then levels the
 * result; the Play overloads do the actual sound of one stroke. A sound used by another goes
 * through Mix again, one level deeper. One Dice runs through all the layers of a recipe, so the
 * order and number of draws are part of how it sounds. Working values are floats until Make rounds
 * them off to 16 bits.
 */
#include "platform/sound/SoundSynth.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <functional>

#include "platform/sound/SoundBank.h"
#include "platform/sound/SoundRecipe.h"

namespace {

using Samples = std::vector<float>;
constexpr float rate = SoundSynth::rate;
constexpr float twoPi = 6.2831853f;
// Ends the recursion when sounds use each other in a circle. LengthOf and Add both stop at this
// depth and must agree, or the buffer would not fit what is mixed into it.
constexpr int deepest = 4;  // sounds within sounds

// Always the same sound for the same recipe.
class Dice {
 public:
  // The lowest bit is set because a state of 0 would stay 0 through the shifts and exclusive-ors
  // in Next.
  explicit Dice(const std::string& name) : state(uint32_t(std::hash<std::string>()(name)) | 1) {}
  float Next() {  // -1 to 1
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    return float(int32_t(state)) / 2147483648.0f;
  }
  float Part() { return 0.5f + 0.5f * Next(); }

 private:
  uint32_t state;
};

// ---------------------------------------------------------------- pitches

struct Slide {
  float from, to;
  // Slides by equal ratios, which the ear takes for an even movement: "900>300" is at about 520
  // halfway, not 600. Equal ends return early, which also spares the pow.
  float At(float part) const { return from == to ? from : from * std::pow(to / from, part); }
};

// Splits the text at its spaces, one slide for each word. A word that cannot be read keeps its
// place with a pitch of 0, and a text without words gives the usual pitch, so the result is never
// empty and Add may divide by its size.
std::vector<Slide> ReadPitches(const std::string& text, float usual) {
  std::vector<Slide> slides;
  for (size_t at = 0; (at = text.find_first_not_of(' ', at)) != text.npos;) {
    const std::string word = text.substr(at, text.find(' ', at) - at);
    const size_t arrow = word.find('>');
    const float from = ReadPitch(std::string_view(word).substr(0, arrow));
    slides.push_back({from, arrow == word.npos ? from : ReadPitch(std::string_view(word).substr(arrow + 1))});
    at += word.size();
  }
  if (slides.empty()) slides.push_back({usual, usual});
  return slides;
}

float UsualPitch(const SoundLayer& layer) { return dynamic_cast<const NoiseLayer*>(&layer) ? 1500 : 220; }

int Repeats(const SoundLayer& layer) {
  // "C4 E4 G4" with times = 1 sounds three times; with times = 5, Add goes round the pitches and
  // plays C E G C E.
  return std::max(layer.times, int(ReadPitches(layer.pitch, UsualPitch(layer)).size()));
}

// ---------------------------------------------------------------- one layer, once

struct Stroke {  // when and how it sounds this time
  Slide pitch;
  float volume;
  int begin, length;  // in samples
};

// Quiet at both ends; by its length it has fallen by 60 dB.
class Envelope {
 public:
  // The least attack avoids both a click and a division by zero in At. The decay gets what attack
  // and hold leave of the length, but at least 0.005 s, so its divisor stays positive too.
  Envelope(const SoundLayer& layer, float least = 0.001f)
      : attack(std::max(layer.attack, least) * rate),
        hold(layer.hold * rate),
        decay(std::max(0.005f, layer.length - layer.attack - layer.hold) * rate) {}
  float At(int i) const {
    const float t = float(i);
    if (t < attack) return 0.5f - 0.5f * std::cos(t / attack * twoPi / 2);
    if (t < attack + hold) return 1;
    // exp(-6.9) is about 0.001, which is the 60 dB.
    return std::exp(-6.9f * (t - attack - hold) / decay);
  }

 private:
  float attack, hold, decay;
};

// A band-pass whose middle may move.
class Band {
 public:
  void Tune(float middle, float octaves) {
    // Turns a width in octaves into the sharpness of the filter: one octave gives 1.41 / 1 = 1.41,
    // and narrower bands give more. The lower limit keeps a width of 0 from dividing by zero.
    const float spread = std::exp2(octaves);
    TuneSharp(middle, std::sqrt(spread) / std::max(0.02f, spread - 1));
  }
  void TuneSharp(float middle, float sharpness) {
    // The clamp keeps the tangent away from half the sample rate, where it runs off to infinity.
    // Only the coefficients change here; first and second carry on, so a band can be retuned while
    // it sounds.
    g = std::tan(twoPi / 2 * std::clamp(middle, 20.0f, rate * 0.45f) / rate);
    k = 1 / sharpness;
    a = 1 / (1 + g * (g + k));
  }
  float Next(float in) {
    const float v3 = in - second;
    const float v1 = a * first + g * a * v3;
    const float v2 = second + g * v1;
    first = 2 * v1 - first;
    second = 2 * v2 - second;
    return k * v1;  // as loud in its middle as what came in
  }

 private:
  float g = 0, k = 1, a = 0, first = 0, second = 0;
};

void Play(const NoiseLayer& layer, const Stroke& stroke, Dice& dice, float* out) {
  const Envelope envelope(layer);
  Band once, twice;
  float grain = 0;
  // A narrow band lets little through.
  const float gain = stroke.volume * 3 / std::sqrt(std::max(0.1f, layer.width));
  for (int i = 0; i < stroke.length; ++i) {
    // Tuning costs a tangent and an exponential, so it is done once in 32 samples, which is still
    // 1500 times a second.
    if (i % 32 == 0) {
      const float middle = stroke.pitch.At(float(i) / float(stroke.length));
      once.Tune(middle, layer.width);
      twice.Tune(middle, layer.width * 1.5f);
    }
    float noise = dice.Next();
    if (layer.grains > 0) {
      // The chance is per sample: 48 grains a second make it 0.001, one in about 1000 samples. The
      // cube makes loud grains rare, and the max keeps a weak grain from cutting off a stronger
      // one that is still fading.
      if (dice.Part() < layer.grains / rate) grain = std::max(grain, 0.3f + 2 * std::pow(dice.Part(), 3.0f));
      noise *= grain;
      // Falls to about a third in 3 ms, so each grain is a short crackle.
      grain *= 0.993f;
    }
    out[i] += gain * envelope.At(i) * twice.Next(once.Next(noise));
  }
}

// Pitch, loudness and ringing time, each as a factor on what the layer and its stroke ask for.
struct Mode {  // one of a body's own tones
  float ratio, volume, length;
};

// Measured on the real things, roughly: bars, plates and skins ring in these proportions.
const std::vector<Mode>& ModesOf(StrikeLayer::Body body) {
  // The body's enum value is the index, so the rows must stay in the order of StrikeLayer::Body.
  // Two ratios close together beat against each other: Coin's 1 and 1.004 at 1000 Hz swell four
  // times a second.
  static const std::array<std::vector<Mode>, 10> all{{
      /* Wood */ {{1, 1, 1}, {2.57f, 0.5f, 0.5f}, {4.9f, 0.25f, 0.3f}, {7.1f, 0.12f, 0.2f}},
      /* Plank */
      {{1, 1, 1},
       {1.47f, 0.7f, 0.8f},
       {2.09f, 0.6f, 0.65f},
       {2.56f, 0.5f, 0.5f},
       {3.2f, 0.35f, 0.4f},
       {4.1f, 0.25f, 0.3f},
       {5.3f, 0.15f, 0.25f}},
      /* Skin */
      {{1, 1, 1},
       {1.59f, 0.6f, 0.7f},
       {2.14f, 0.4f, 0.5f},
       {2.3f, 0.35f, 0.5f},
       {2.65f, 0.25f, 0.4f},
       {2.92f, 0.2f, 0.35f}},
      /* Leather */ {{1, 1, 1}, {1.35f, 0.6f, 0.6f}, {1.9f, 0.35f, 0.4f}, {2.8f, 0.15f, 0.3f}},
      /* Brass */
      {{1, 1, 1},
       {1.51f, 0.5f, 0.9f},
       {1.98f, 0.7f, 0.8f},
       {2.44f, 0.4f, 0.8f},
       {3.01f, 0.5f, 0.7f},
       {3.9f, 0.3f, 0.5f},
       {5.2f, 0.25f, 0.4f},
       {6.7f, 0.15f, 0.3f}},
      /* Coin */
      {{1, 1, 1},
       {1.004f, 0.7f, 0.9f},
       {1.41f, 0.5f, 0.8f},
       {2.31f, 0.7f, 0.7f},
       {2.318f, 0.5f, 0.6f},
       {2.89f, 0.4f, 0.6f},
       {3.7f, 0.25f, 0.5f}},
      /* Bell */
      {{0.5f, 0.4f, 1.2f},
       {1, 1, 1},
       {1.19f, 0.5f, 0.8f},
       {1.5f, 0.3f, 0.6f},
       {2, 0.7f, 0.6f},
       {2.51f, 0.3f, 0.4f},
       {2.66f, 0.25f, 0.4f},
       {3.01f, 0.3f, 0.35f},
       {4.1f, 0.2f, 0.25f}},
      /* Glass */ {{1, 1, 1}, {2.32f, 0.6f, 0.7f}, {4.25f, 0.4f, 0.5f}, {6.63f, 0.2f, 0.35f}},
      /* Blade */
      {{1, 0.5f, 1},
       {2.76f, 1, 0.9f},
       {2.78f, 0.6f, 0.9f},
       {5.4f, 0.8f, 0.8f},
       {5.43f, 0.5f, 0.7f},
       {8.93f, 0.5f, 0.6f},
       {13.3f, 0.25f, 0.4f}},
      /* Bone */ {{1, 1, 1}, {2.1f, 0.7f, 0.6f}, {3.6f, 0.5f, 0.4f}, {5.9f, 0.3f, 0.25f}},
  }};
  return all[size_t(body)];
}

void Play(const StrikeLayer& layer, const Stroke& stroke, Dice& dice, float* out) {
  const Slide& pitch = stroke.pitch;
  for (const Mode& mode : ModesOf(layer.body)) {
    // Leaves out tones above 20160 Hz, which come too near half the sample rate and would fold
    // back as false lower ones.
    if (pitch.from * mode.ratio > rate * 0.42f) continue;
    // A soft hit hardly wakes the higher tones. With hard = 0.5, a ratio of 2.57 is damped to
    // exp(-1.73), about 0.18; with hard = 1 nothing is damped.
    const float volume = 0.5f * stroke.volume * mode.volume *
                         std::exp(-2.2f * (1 - layer.hard) * std::max(0.0f, mode.ratio - 1));
    // The factor for one sample, chosen so that the tone is down to a thousandth after its own
    // length. Multiplying by it saves an exponential per sample.
    const float fall = std::exp(-6.9f / (layer.length * mode.length * rate));
    float phase = 0, level = volume;
    for (int i = 0; i < stroke.length && level > 1e-5f; ++i) {
      phase += pitch.At(float(i) / float(stroke.length)) * mode.ratio / rate;
      // Kept between 0 and 1, because a growing float would lose the fine steps and drift out of
      // tune.
      phase -= std::floor(phase);
      out[i] += level * std::min(1.0f, float(i) / 20) * std::sin(phase * twoPi);
      level *= fall;
    }
  }
  // What hits it is heard, too: a dull thud or a sharp tick.
  Band tick;
  // The middle of the tick lies at 1.5 times the pitch for the softest hit and 7.5 times for the
  // hardest, and it dies away faster the harder the hit.
  tick.Tune(std::min(9000.0f, pitch.from * (1.5f + 6 * layer.hard)), 2);
  const float tickFall = std::exp(-1 / ((0.006f - 0.004f * layer.hard) * rate));
  float level = stroke.volume * 1.2f;
  for (int i = 0; i < stroke.length && level > 1e-4f; ++i, level *= tickFall)
    out[i] += level * tick.Next(dice.Next());
}

void Play(const PluckLayer& layer, const Stroke& stroke, Dice& dice, float* out) {
  // What was plucked runs round and round, each time a little weaker and duller.
  const float period = rate / std::clamp(stroke.pitch.from, 30.0f, 5000.0f);
  const float dull = 0.5f - 0.45f * layer.bright;  // delays it by so much of a sample
  // The round trip has to last exactly one period, which is seldom a whole number of samples. At
  // 440 Hz and bright = 0.5 the period is 109.09 and dull 0.275, leaving 108.82: whole becomes 108
  // and rest 0.82. Taking off 0.1 first keeps rest between 0.1 and 1.1, away from 0.
  const int whole = int(period - dull - 0.1f);
  const float rest = period - dull - float(whole);
  // Coefficient of an all-pass filter that delays by about rest samples without changing loudness.
  // With whole samples alone, notes near 5000 Hz could only be 4800 or 5333.
  const float tuning = (1 - rest) / (1 + rest);
  // The loss of one round, so that the rounds within the layer's length add up to a fall to a
  // thousandth.
  const float loss = std::pow(0.001f, period / rate / std::max(0.05f, layer.length));
  Samples string(size_t(stroke.length));
  float soft = 0, before = 0, last = 0;
  for (int i = 0; i < stroke.length; ++i) {
    float& now = string[size_t(i)];
    // The first whole + 1 samples are the pluck itself, noise that is smoother the less bright it
    // is. They must all be filled before the loop below reaches back whole + 1 samples.
    if (i <= whole) {
      now = soft += (0.05f + 0.5f * layer.bright * layer.bright) * (dice.Next() - soft);
    } else {
      // Blending two neighbours is what dulls the string: half and half at bright = 0, nearly
      // untouched at bright = 1.
      const float back = std::lerp(string[size_t(i - whole)], string[size_t(i - whole - 1)], dull);
      last = tuning * (back - last) + std::exchange(before, back);
      now = loss * last;
    }
    out[i] += stroke.volume * now * std::min(1.0f, float(i) / 30);
  }
}

float Shape(ToneLayer::Wave wave, float phase) {
  switch (wave) {
    case ToneLayer::Wave::Sine:
      return std::sin(phase * twoPi);
    case ToneLayer::Wave::Triangle:
      return 4 * std::abs(phase - 0.5f) - 1;
    case ToneLayer::Wave::Saw:
      return 1 - 2 * phase;
    // At 0.7 a square carries about as much power as a sine that swings to 1.
    case ToneLayer::Wave::Square:
      return phase < 0.5f ? 0.7f : -0.7f;
  }
  return 0;
}

void Play(const ToneLayer& layer, const Stroke& stroke, Dice&, float* out) {
  const Envelope envelope(layer, 0.002f);
  float phase = 0, soft = 0;
  for (int i = 0; i < stroke.length; ++i) {
    // A wobble of 0.05 moves 440 Hz between 418 and 462.
    const float swing = std::sin(twoPi * layer.wobbleSpeed * float(i) / rate) * layer.wobble;
    phase += stroke.pitch.At(float(i) / float(stroke.length)) * (1 + swing) / rate;
    phase -= std::floor(phase);
    soft += 0.5f * (Shape(layer.wave, phase) - soft);  // takes the edge off
    out[i] += 0.7f * stroke.volume * envelope.At(i) * soft;
  }
}

struct Vowel {
  char letter;
  // With air at 1 the sound is breath alone; at 0 the layer's own breath decides.
  float volume, air;
  std::array<float, 3> formants;
};

const Vowel& VowelOf(char letter) {
  static const std::array<Vowel, 7> all{{{'a', 1, 0, {730, 1090, 2440}},
                                         {'e', 1, 0, {530, 1840, 2480}},
                                         {'i', 0.9f, 0, {290, 2290, 3010}},
                                         {'o', 1, 0, {520, 840, 2410}},
                                         {'u', 0.9f, 0, {320, 870, 2240}},
                                         {'m', 0.4f, 0, {250, 1100, 2200}},
                                         {'h', 0.5f, 1, {600, 1400, 2500}}}};
  const auto found = std::find_if(all.begin(), all.end(), [&](const Vowel& v) { return v.letter == letter; });
  // An unknown letter is spoken as 'a'.
  return found == all.end() ? all[0] : *found;
}

void Play(const VoiceLayer& layer, const Stroke& stroke, Dice& dice, float* out) {
  const Envelope envelope(layer, 0.015f);
  std::array<Band, 3> throat;
  constexpr std::array<float, 3> volumes{1, 0.6f, 0.35f}, sharpness{7, 10, 14};
  const std::string vowels = layer.vowels.empty() ? "a" : layer.vowels;
  float phase = 0, loudness = 1, uneven = 1, volume = 1, breath = 0;
  for (int i = 0; i < stroke.length; ++i) {
    const float part = float(i) / float(stroke.length);
    if (i % 32 == 0) {
      // Spreads the letters evenly over the stroke: in "aou", three quarters of the way gives 1.5,
      // halfway between 'o' and 'u'. A single letter stays at 0.
      const float at = part * float(vowels.size() - 1);
      const Vowel& from = VowelOf(vowels[size_t(at)]);
      const Vowel& to = VowelOf(vowels[std::min(size_t(at) + 1, vowels.size() - 1)]);
      const float between = at - std::floor(at);
      volume = std::lerp(from.volume, to.volume, between);
      breath = std::clamp(std::max(layer.breath, std::lerp(from.air, to.air, between)), 0.0f, 1.0f);
      // A larger head lowers the resonances but not the pitch: size 1.4 brings 730 Hz down to 521.
      for (size_t f = 0; f < throat.size(); ++f)
        throat[f].TuneSharp(std::lerp(from.formants[f], to.formants[f], between) / layer.size, sharpness[f]);
    }
    phase += stroke.pitch.At(part) * uneven / rate;
    if (phase >= 1) {  // the cords open anew, never quite as before
      phase -= 1;
      // Drawn once per swing and held until the next, since a change for each sample would be
      // noise and not roughness.
      uneven = 1 + dice.Next() * (0.01f + 0.12f * layer.rough);
      loudness = 1 - layer.rough * 0.8f * dice.Part();
    }
    const float open = phase / 0.6f;  // of the cords' swing; above 1 they are closed
    // Rises to 1/3 at a third of the opening, then falls to -1 just before closing and jumps to 0.
    // That jump holds the high tones the formants need, and the curve sums to zero, so it adds no
    // constant offset.
    const float cords = open < 1 ? loudness * (2 * open - 3 * open * open) : 0;  // they shut with a snap
    const float air = dice.Next() * (open < 1 ? 1 : 0.3f);
    const float source = std::lerp(cords, 0.6f * air, breath);
    float sum = 0;
    for (size_t f = 0; f < throat.size(); ++f) sum += volumes[f] * throat[f].Next(source);
    out[i] += 1.5f * stroke.volume * volume * envelope.At(i) * sum;
  }
}

// ---------------------------------------------------------------- one sound

float End(const SoundLayer& layer) {
  // The latest a loose stroke can come. The 0.5 has to match the one in Add, or the last stroke
  // could be cut off.
  const float loose = layer.loose * 0.5f * layer.every;
  return layer.at + float(Repeats(layer) - 1) * layer.every + loose + layer.length;
}

template <class Visit>
void ForEachLayer(const SoundRecipe& recipe, const Visit& visit) {
  // The layers share one Dice, so changing this order changes how existing recipes sound. Each
  // visit gets the layer's own type, by which Mix reaches the right Play. Used sounds are no
  // SoundLayer and are handled apart.
  for (const auto& layer : recipe.noise) visit(*layer);
  for (const auto& layer : recipe.strike) visit(*layer);
  for (const auto& layer : recipe.pluck) visit(*layer);
  for (const auto& layer : recipe.tone) visit(*layer);
  for (const auto& layer : recipe.voice) visit(*layer);
}

float LengthOf(const SoundRecipe& recipe, int depth) {
  // A loop lasts as long as it says, however long its layers ring; Add wraps the rest round.
  if (recipe.loop > 0) return recipe.loop;
  float length = 0.01f;
  ForEachLayer(recipe, [&](const SoundLayer& layer) { length = std::max(length, End(layer)); });
  for (const auto& use : recipe.use)
    if (const SoundRecipe* const used = SoundBank::FindSound(use->sound); used && depth < deepest)
      length = std::max(length, use->at + LengthOf(*used, depth + 1) / std::max(0.1f, use->faster));
  return std::min(length, 60.0f);
}

// Of a loop, what rings on beyond its end is heard at its beginning.
void Add(const Samples& part, int begin, bool isLoop, Samples& all) {
  // Never 0, since Mix makes at least one sample. For a loop of 48000, a part that begins at 47000
  // has its sample 1000 land on 0. begin must not be negative.
  const int count = int(all.size());
  for (int i = 0; i < int(part.size()); ++i)
    if (begin + i < count || isLoop) all[size_t((begin + i) % count)] += part[size_t(i)];
}

// Declared early because Mix and the Add for used sounds call each other.
Samples Mix(const SoundRecipe& recipe, int depth);

template <class Layer>
void Add(const Layer& layer, Dice& dice, bool isLoop, Samples& all) {
  const std::vector<Slide> pitches = ReadPitches(layer.pitch, UsualPitch(layer));
  float rise = 1, swell = 1;
  for (int i = 0; i < Repeats(layer); ++i, rise *= layer.rise, swell *= layer.swell) {
    // The first stroke is always on time; later ones come up to half of every too late when loose
    // is 1.
    const float late = layer.at + layer.every * (float(i) + 0.5f * layer.loose * (i ? dice.Part() : 0));
    const float tuning = rise * (1 + 0.12f * layer.loose * dice.Next());
    const Slide& pitch = pitches[size_t(i) % pitches.size()];
    Samples part(size_t(std::clamp(layer.length, 0.002f, 60.0f) * rate));
    const Stroke stroke{{pitch.from * tuning, pitch.to * tuning},
                        layer.volume * swell * (1 - 0.5f * layer.loose * dice.Part()),
                        int(late * rate),
                        int(part.size())};
    // A pitch that could not be read leaves a silent gap, so the other strokes keep their times
    // and Slide never divides by 0.
    if (pitch.from > 0 && pitch.to > 0) Play(layer, stroke, dice, part.data());
    Add(part, stroke.begin, isLoop, all);
  }
}

void Add(const UseLayer& use, int depth, bool isLoop, Samples& all) {
  const SoundRecipe* const recipe = SoundBank::FindSound(use.sound);
  if (!recipe || depth >= deepest) return;
  // Comes back already levelled, so use.volume counts from the common loudness and the used
  // recipe's own volume plays no part.
  const Samples samples = Mix(*recipe, depth + 1);
  const float faster = std::max(0.1f, use.faster);
  // Read at double speed, a sound has half the samples and is an octave higher. Positions between
  // two samples are blended.
  Samples part(size_t(float(samples.size()) / faster));
  for (size_t i = 0; i < part.size(); ++i) {
    const float at = float(i) * faster;
    const size_t index = std::min(size_t(at), samples.size() - 1);
    part[i] = use.volume *
              std::lerp(samples[index], samples[std::min(index + 1, samples.size() - 1)], at - float(index));
  }
  Add(part, int(use.at * rate), isLoop, all);
}

// The ear hears little of what is low; this is how loud the loudest tenth of a second seems.
float Loudness(const Samples& samples) {
  constexpr size_t window = SoundSynth::rate / 10;
  float loudest = 0, sum = 0, low = 0;
  for (size_t i = 0; i < samples.size(); ++i) {
    low += 0.035f * (samples[i] - low);  // below 250 Hz
    const float heard = samples[i] - 0.7f * low;
    sum += heard * heard;
    // The last window may be shorter but is still divided by a full one, so a very short sound
    // counts as quieter and is raised more.
    if (i % window == window - 1 || i + 1 == samples.size())
      loudest = std::max(loudest, std::exchange(sum, 0) / float(window));
  }
  return std::sqrt(loudest);
}

Samples Mix(const SoundRecipe& recipe, int depth) {
  const bool isLoop = recipe.loop > 0;
  Samples all(std::max<size_t>(1, size_t(LengthOf(recipe, depth) * rate)));
  Dice dice(recipe.name);
  ForEachLayer(recipe, [&](const auto& layer) { Add(layer, dice, isLoop, all); });
  for (const auto& use : recipe.use) Add(*use, depth, isLoop, all);

  constexpr float wanted = 0.13f, faintest = 1e-5f;
  const float loudness = Loudness(all);
  // A loudness of 0.26 gives a gain of 0.5. Near silence the gain is 0, which avoids dividing by
  // zero or blowing up a faint rest.
  const float gain = loudness > faintest ? wanted / loudness : 0;
  for (float& sample : all) sample *= gain;
  return all;
}

}  // namespace

float ReadPitch(std::string_view text) {
  float number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text must be the number: "440" is 440, while "440x" is 0.
  if (error == std::errc()) return end == text.data() + text.size() && number > 0 ? number : 0;
  // A letter's place is its distance from C in semitones, with the spaces standing for the black
  // keys: D is 2, A is 9. A leading space is therefore refused below, as it would be found here.
  constexpr std::string_view letters = "C D EF G A B";
  size_t at = 0;
  const size_t letter = text.empty() || text[0] == ' ' ? letters.npos : letters.find(text[at++]);
  if (letter == letters.npos) return 0;
  int note = int(letter);
  for (; at < text.size() && (text[at] == '#' || text[at] == 'b'); ++at) note += text[at] == '#' ? 1 : -1;
  // Exactly one digit from 0 to 8 must remain after the sharps and flats.
  if (at + 1 != text.size() || text[at] < '0' || text[at] > '8') return 0;
  // Counts semitones from A4: D5 is 2 - 9 + 12 = 5 above it, which gives 587.3 Hz.
  return 440 * std::exp2(float(note - 9 + 12 * (text[at] - '0' - 4)) / 12);
}

float SoundSynth::Length(const SoundRecipe& recipe) { return LengthOf(recipe, 0); }

std::vector<int16_t> SoundSynth::Make(const SoundRecipe& recipe) {
  const Samples mixed = Mix(recipe, 0);
  std::vector<int16_t> samples(mixed.size());
  // A loop gets no fade, because its end runs straight into its beginning; for it the quotient
  // below is never under 1.
  const size_t end = recipe.loop > 0 ? 0 : std::min<size_t>(mixed.size(), 200);  // it ends without a click
  for (size_t i = 0; i < mixed.size(); ++i) {
    const float fade = std::min(1.0f, float(mixed.size() - i) / float(end + 1));
    // The tangent stays within -1 and 1, so the result fits 16 bits however loud the mix is: 0.5
    // becomes 13863.
    samples[i] = int16_t(30000 * std::tanh(mixed[i] * fade));  // a hard hit is rounded, not cut off
  }
  return samples;
}

List<std::string> SoundSynth::FindMistakes(const SoundRecipe& recipe) {
  List<std::string> mistakes;
  ForEachLayer(recipe, [&](const SoundLayer& layer) {
    // The usual pitch of 1 lets an empty text pass, since a layer may leave its pitch out.
    for (const Slide& slide : ReadPitches(layer.pitch, 1))
      if (slide.from <= 0 || slide.to <= 0) mistakes.Add(recipe.name + ": '" + layer.pitch + "' is no pitch");
  });
  for (const auto& use : recipe.use)
    if (!SoundBank::FindSound(use->sound))
      mistakes.Add(recipe.name + ": there is no sound '" + use->sound + "'");
  return mistakes;
}
