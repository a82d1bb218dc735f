#pragma once
#include <cstdint>
#include <string>

#include "platform/base/List.h"

// The subtractive generator that all seeded draws come from. Its numbers must be the same on every machine
// and in every version: players of a daily game get the same cards.
class SubtractiveGenerator {
 public:
  explicit SubtractiveGenerator(int32_t seed);
  int32_t Next();                                    // 0 to 2147483646
  int32_t Next(int32_t maxValue);                    // below it
  int32_t Next(int32_t minValue, int32_t maxValue);  // from the first, below the second
  double NextDouble();                               // 0 to 1, without 1
  void NextBytes(List<uint8_t>& buffer);             // spare

 private:
  int32_t Sample();
  int32_t table[56];
  int32_t inext, inextp;
};

// A random source that remembers its seed and how many numbers it has drawn, so that a run's luck can be
// saved and goes on where it was.
class SeededRandom {
 public:
  SeededRandom();  // seeded by chance, so that a test can play it again
  explicit SeededRandom(int seed);

  int Seed() const { return seed; }
  int Count() const { return count; }
  int Next();
  int Next(int maxValue);
  int Next(int minValue, int maxValue);
  double NextDouble();
  void NextBytes(List<uint8_t>& buffer);

  std::string SaveState() const;            // {"Seed":1,"Count":12}
  void LoadState(const std::string& json);  // not that form: throws, and nothing changes

 private:
  int count = 0;
  int seed;
  SubtractiveGenerator random;
};
