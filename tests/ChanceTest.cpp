/*
 * Pins down the random numbers by drawing many and looking at their ends, and by fixing the first
 * three for one seed.
 */
#include <gtest/gtest.h>

#include <limits>

#include "platform/base/Chance.h"

namespace {

constexpr int smallest = std::numeric_limits<int>::min(), largest = std::numeric_limits<int>::max();

TEST(Chance, ReachesAllOfARangeAndNothingElse) {
  Chance::SetSeed(1);
  struct Case {
    int from, to, low, high;
  };
  // The first bound can come up and the second cannot, whichever is larger: {5, 2} gives 3 to 5.
  // Two equal bounds give that number.
  for (const Case& c : {Case{0, 3, 0, 2}, {-2, 2, -2, 1}, {5, 2, 3, 5}, {4, 4, 4, 4}, {0, 1, 0, 0}}) {
    int low = largest, high = smallest;
    for (int i = 0; i < 1000; ++i) {
      const int number = Chance::Range(c.from, c.to);
      low = std::min(low, number), high = std::max(high, number);
    }
    EXPECT_EQ(low, c.low) << c.from << " " << c.to;
    EXPECT_EQ(high, c.high) << c.from << " " << c.to;
  }
  bool isNegative = false, isPositive = false;
  for (int i = 0; i < 100; ++i) {
    // The distance between these bounds is more than an int can hold, yet both far ends must turn
    // up.
    const int number = Chance::Range(smallest, largest);
    isNegative |= number < -1000000000, isPositive |= number > 1000000000;
    const float fraction = Chance::Range(0.3f, -0.1f);
    EXPECT_TRUE(fraction >= -0.1f && fraction <= 0.3f);
    EXPECT_LE(Chance::InUnitDisc().Length(), 1.0001f);
  }
  EXPECT_TRUE(isNegative && isPositive);
}

TEST(Chance, IsTheSameEverywhereForASeed) {
  Chance::SetSeed(2026);
  const int first = Chance::Range(0, 1000000), second = Chance::Range(0, 1000000);
  const float third = Chance::Fraction();
  EXPECT_EQ(first, 857854);
  EXPECT_EQ(second, 471627);
  EXPECT_EQ(third, 11196190 / 16777215.0f);
}

}  // namespace
