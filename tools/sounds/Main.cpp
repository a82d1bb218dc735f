// Writes every sound and piece of music, or those named, into WAV files, and lists how long, how loud and how
// bright they are: with that a sound can be judged and mended without playing the game up to it.

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <string>
#include <vector>

#include "platform/sound/Mixer.h"
#include "platform/sound/SoundBank.h"

namespace {

struct Heard {
  float peak = 0, loudness = 0, brightness = 0, silenceAtEnd = 0;
};

// Loudness: that of the loudest fifth of a second for a sound, of the whole for music, in dB below the most
// there can be. Brightness: the middle of what is heard, as a pitch.
Heard Listen(const std::vector<float>& stereo, bool isMusic) {
  Heard heard;
  const size_t frames = stereo.size() / 2,
               window = isMusic ? frames : std::min<size_t>(frames, Mixer::rate / 5);
  double energy = 0, loudest = 0;
  double slopes = 0, all = 1e-9;
  size_t last = 0;
  for (size_t i = 0; i < frames; ++i) {
    const auto square = [&](size_t at) {
      return 0.5 * double(stereo[2 * at] * stereo[2 * at] + stereo[2 * at + 1] * stereo[2 * at + 1]);
    };
    // A running sum: the newest frame comes in and the one that has left the window goes out. For
    // music the window is the whole length, so nothing is taken off and the largest mean is that
    // of the last frame.
    energy += square(i) - (i >= window ? square(i - window) : 0);
    loudest = std::max(loudest, energy / double(window));
    heard.peak = std::max({heard.peak, std::abs(stereo[2 * i]), std::abs(stereo[2 * i + 1])});
    if (std::abs(stereo[2 * i]) > 0.003f) last = i;
    if (i > 0) slopes += std::pow(double(stereo[2 * i] - stereo[2 * i - 2]), 2);
    all += std::pow(double(stereo[2 * i]), 2);
  }
  // Squares are powers, hence 10 and not 20: both channels steady at 0.5 give 0.25, about -6 dB.
  // The floor of 1e-9 keeps zero out of the logarithm and puts silence at -90 dB.
  heard.loudness = float(10 * std::log10(std::max(1e-9, loudest)));
  // For a low sine, the root of this ratio is nearly its angle per frame in radians, so the rate
  // divided by 2 pi turns it into Hz. The 1e-9 that all starts with makes silence 0 instead of a
  // division by zero.
  heard.brightness = float(std::sqrt(slopes / all) * Mixer::rate / 6.2831853);
  heard.silenceAtEnd = float(frames - last) / Mixer::rate;
  return heard;
}

bool WriteWav(const std::string& path, const std::vector<float>& stereo) {
  FILE* const file = std::fopen(path.c_str(), "wb");
  if (!file) return false;
  // The RIFF size leaves out the first 8 of the 44 header bytes, hence 36: 480 frames make 960
  // samples, 1920 bytes of data and a whole of 1956.
  const uint32_t size = uint32_t(stereo.size() * 2), whole = size + 36, format = 16, rate = Mixer::rate,
                 bytes = rate * 4;
  const uint16_t plain = 1, channels = 2, frame = 4, bits = 16;
  std::fwrite("RIFF", 1, 4, file), std::fwrite(&whole, 4, 1, file), std::fwrite("WAVEfmt ", 1, 8, file);
  std::fwrite(&format, 4, 1, file), std::fwrite(&plain, 2, 1, file), std::fwrite(&channels, 2, 1, file);
  std::fwrite(&rate, 4, 1, file), std::fwrite(&bytes, 4, 1, file), std::fwrite(&frame, 2, 1, file);
  std::fwrite(&bits, 2, 1, file), std::fwrite("data", 1, 4, file), std::fwrite(&size, 4, 1, file);
  std::vector<int16_t> samples(stereo.size());
  // The clamp has to come before the cast, as converting a float beyond the range of int16_t is
  // undefined; 0.5 becomes 16383.
  std::transform(stereo.begin(), stereo.end(), samples.begin(),
                 [](float sample) { return int16_t(std::clamp(sample, -1.0f, 1.0f) * 32767); });
  const bool isFine = std::fwrite(samples.data(), 2, samples.size(), file) == samples.size();
  // Closing comes first so that it happens even after a short write, and its result counts because
  // buffered bytes may fail only then.
  return std::fclose(file) == 0 && isFine;
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2 || arguments[1][0] == '-') {
    std::puts("sounds FOLDER [NAME...]: writes the sounds of content/sounds as WAV files");
    return count < 2 ? 2 : 0;
  }
  const std::string folder = arguments[1];
  std::filesystem::create_directories(folder);
  for (const std::string& mistake : SoundBank::FindMistakes()) std::printf("%s\n", mistake.c_str());
  std::printf("%-26s %8s %6s %9s %8s %7s\n", "name", "seconds", "peak", "loudness", "Hz", "silent");
  for (const SoundEvent* event : SoundBank::Events()) {
    const std::string name = event->path.substr(event->path.rfind('/') + 1);
    if (count > 2 && std::find(arguments + 2, arguments + count, name) == arguments + count) continue;
    Mixer mixer;
    mixer.Play(*event, 1, 0);
    std::vector<float> stereo;
    // A loop runs almost twice, which takes in its seam: a length of 4 gives 7.95 seconds.
    // Anything else gets 0.3 seconds beyond its length, and these count as silence if nothing
    // rings on.
    const float seconds = event->isLoop ? 2 * event->length - 0.05f : event->length + 0.3f;
    constexpr int step = 480;
    while (float(stereo.size() / 2) < seconds * Mixer::rate) {
      while (mixer.Prepare()) {
      }
      stereo.resize(stereo.size() + 2 * step);
      // The pointer is worked out after the resize, which may have moved the samples.
      mixer.Mix(stereo.data() + stereo.size() - 2 * step, step);
    }
    const Heard heard = Listen(stereo, event->music);
    std::printf("%-26s %8.2f %6.2f %9.1f %8.0f %7.2f\n", name.c_str(), double(event->length),
                double(heard.peak), double(heard.loudness), double(heard.brightness),
                double(heard.silenceAtEnd));
    if (!WriteWav(folder + "/" + name + ".wav", stereo)) {
      std::fprintf(stderr, "can't write into %s\n", folder.c_str());
      return 1;
    }
  }
}
