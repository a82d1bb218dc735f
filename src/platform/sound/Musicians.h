#pragma once
#include <memory>

struct Score;

// Plays a score with the instruments of the soundfont. Slow to make (it opens the soundfont): not for a
// frame.
class Musicians {
 public:
  Musicians(std::shared_ptr<const Score> score, bool isLoop, int rate);
  ~Musicians();
  static bool HaveInstruments();
  void GoTo(double seconds);
  void SetScene(int scene);  // some only play in certain ones
  void Play(float* left, float* right, int frames);

 private:
  struct Synth;
  const std::shared_ptr<const Score> score;
  const bool isLoop;
  const int rate;
  std::unique_ptr<Synth> synth;
};
