/*
 * Turns a seed into a fixed sequence of numbers. The constructor fills a table from the seed, and
 * Sample moves two indexes round it, subtracts one entry from the other and stores the result
 * back; the other draws of the generator are built on Sample. SeededRandom wraps this with a count
 * of calls, and its saved state is the seed and that count rather than the table.
 */
#include "gamedata/SeededRandom.h"

#include <stdexcept>

#include "platform/base/Chance.h"
#include "platform/base/Json.h"

namespace {
constexpr int32_t MBIG = 2147483647, MSEED = 161803398;
int32_t Wrapped(int64_t value) { return int32_t(uint32_t(uint64_t(value))); }  // as 32-bit integers overflow
}  // namespace

SubtractiveGenerator::SubtractiveGenerator(int32_t seed) : table{}, inext(0), inextp(21) {
  // INT32_MIN has no positive counterpart in 32 bits, so it is replaced before std::abs. The sign
  // is lost: seeds 5 and -5 give the same sequence.
  const int32_t distance = seed == INT32_MIN ? INT32_MAX : std::abs(seed);
  int32_t mj = Wrapped(int64_t(MSEED) - distance), mk = 1;
  table[55] = mj;
  for (int i = 1; i < 55; ++i) {
    // 21 and 55 share no factor, so ii visits 1 to 54 once each (21, 42, 8, ...). Entry 0 is never
    // filled or read.
    const int ii = 21 * i % 55;
    table[ii] = mk;
    mk = Wrapped(int64_t(mj) - mk);
    if (mk < 0) mk = Wrapped(int64_t(mk) + MBIG);
    mj = table[ii];
  }
  for (int pass = 0; pass < 4; ++pass) {
    for (int i = 1; i < 56; ++i) {
      table[i] = Wrapped(int64_t(table[i]) - table[1 + (i + 30) % 55]);
      if (table[i] < 0) table[i] = Wrapped(int64_t(table[i]) + MBIG);
    }
  }
}

int32_t SubtractiveGenerator::Sample() {
  if (++inext >= 56) inext = 1;
  if (++inextp >= 56) inextp = 1;
  int32_t result = Wrapped(int64_t(table[inext]) - table[inextp]);
  // MBIG itself must not come out, or NextDouble would reach 1 and Next(maxValue) could return
  // maxValue.
  if (result == MBIG) --result;
  if (result < 0) result = Wrapped(int64_t(result) + MBIG);
  return table[inext] = result;
}

int32_t SubtractiveGenerator::Next() { return Sample(); }
double SubtractiveGenerator::NextDouble() { return Sample() * (1.0 / MBIG); }

int32_t SubtractiveGenerator::Next(int32_t maxValue) {
  if (maxValue < 0) throw std::invalid_argument("a random number below " + std::to_string(maxValue));
  return int32_t(NextDouble() * maxValue);
}

int32_t SubtractiveGenerator::Next(int32_t minValue, int32_t maxValue) {
  if (minValue > maxValue)
    throw std::invalid_argument("a random number from " + std::to_string(minValue) + " to " +
                                std::to_string(maxValue));
  const int64_t range = int64_t(maxValue) - minValue;
  if (range <= MBIG) return int32_t(NextDouble() * double(range)) + minValue;
  // A range too wide for one sample takes two: the first gives the size, the second the sign.
  // Adding MBIG - 1 then shifts the result to 0 or more before it is scaled.
  int32_t sample = Sample();
  if (Sample() % 2 == 0) sample = -sample;
  const double unit = (double(sample) + (MBIG - 1)) / (2.0 * MBIG - 1);
  return int32_t(int64_t(unit * double(range)) + minValue);
}

void SubtractiveGenerator::NextBytes(List<uint8_t>& buffer) {
  for (uint8_t& byte : buffer) byte = uint8_t(Sample());
}

SeededRandom::SeededRandom() : SeededRandom(Chance::Range(INT32_MIN, INT32_MAX)) {}
SeededRandom::SeededRandom(int seed) : seed(seed), random(seed) {}

int SeededRandom::Next() { return ++count, random.Next(); }
int SeededRandom::Next(int maxValue) { return ++count, random.Next(maxValue); }
int SeededRandom::Next(int minValue, int maxValue) { return ++count, random.Next(minValue, maxValue); }
double SeededRandom::NextDouble() { return ++count, random.NextDouble(); }
void SeededRandom::NextBytes(List<uint8_t>& buffer) {
  ++count;
  random.NextBytes(buffer);
}

std::string SeededRandom::SaveState() const {
  return "{\"Seed\":" + std::to_string(seed) + ",\"Count\":" + std::to_string(count) + "}";
}

void SeededRandom::LoadState(const std::string& json) {
  const JsonValue state = JsonValue::Parse(json);
  if (!state["Seed"] || !state["Count"])
    throw std::invalid_argument("not the state of a random generator: " + json);
  SeededRandom loaded(state["Seed"].Int());
  // The table is rebuilt by drawing Count numbers and dropping them, so loading takes longer the
  // higher Count is. The work is done on a local generator, which replaces this one only at the
  // end.
  for (int draws = state["Count"].Int(); draws > 0; --draws) loaded.Next();
  *this = loaded;
}
