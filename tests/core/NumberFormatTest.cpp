/*
 * Pins down how numbers become short texts, and a few helpers for minutes, rounding, random choice
 * and plane geometry. Most cases are tables of an input and its expected text, chosen next to the
 * points where the rounding or the unit changes.
 */
#include "core/NumberFormat.h"

#include <doctest/doctest.h>

#include "core/Collections.h"
#include "core/Geometry.h"
#include "engine/App.h"
#include "engine/base/Log.h"

using namespace game;

TEST_CASE("balances are rounded down and prices up, so whatever looks affordable is") {
  const struct {
    float value;
    const char *balance, *price;
  } cases[] = {{0, "0", "0"},
               {9.4f, "9", "10"},
               {999, "999", "999"},
               {1000, "1K", "1K"},
               {1260, "1.2K", "1.3K"},
               {12500, "12.5K", "12.5K"},
               {99990, "99.9K", "100K"},
               {151900, "151K", "151.9K"},
               {2.56e6f, "2.5M", "2.6M"}};
  // 1260 becomes 1.2K as a balance and 1.3K as a price. From a hundred thousand on a balance loses
  // its tenths as well: 151900 shows 151K, while the price keeps 151.9K.
  for (const auto& test : cases) {
    CHECK(ToFormatBalance(test.value) == test.balance);
    CHECK(ToFormatPrice(test.value) == test.price);
  }
}

TEST_CASE("a running counter keeps its width at whole thousands") {
  // With the flag the tenth is written even when it is zero; 3999 is rounded up to 4.0K. Numbers
  // below a thousand stay whole, and a balance of 151900 still drops its tenth.
  CHECK(ToFormatPrice(3999, true) == "4.0K");
  CHECK(ToFormatPrice(151000, true) == "151.0K");
  CHECK(ToFormatPrice(950, true) == "950");
  CHECK(ToFormatBalance(4000, true) == "4.0K");
  CHECK(ToFormatBalance(151900, true) == "151K");
}

TEST_CASE("large numbers are shortened to thousands, millions and billions") {
  const struct {
    float value;
    const char* text;
    const char* withoutDot;
  } cases[] = {
      {0, "0", "0"},
      {2.5f, "2", "2"},
      {3.5f, "4", "4"},
      {998.5f, "998", "998"},
      {999.5f, "1000", "1000"},
      {1000, "1K", "1K"},
      {1049, "1K", "1K"},
      {1050, "1.1K", "1.1K"},
      {1500, "1.5K", "1.5K"},
      {1960, "2K", "2K"},
      {12345, "12.3K", "12.3K"},
      {99900, "99.9K", "99.9K"},
      {100000, "100K", "100K"},
      {100500, "100.5K", "100K"},
      {151500, "151.5K", "152K"},
      {-123456, "-123.5K", "-123.5K"},
      {999999, "1000K", "1000K"},
      {1000000, "1M", "1M"},
      {-2500000, "-2.5M", "-2.5M"},
      {3.25e9f, "3.3B", "3.3B"},
      {5e15f, "5000000B", "5000000B"},
  };
  // Whole numbers round halves to the even neighbour: 2.5 gives 2, 3.5 gives 4. The unit is chosen
  // before rounding, so 999.5 gives 1000 without a K and 999999 gives 1000K, not 1M. The second
  // column drops the tenth for 100500 and 151500, but not for 99900 or the negative -123456.
  for (const auto& test : cases) {
    CHECK(ToFormatNumber(test.value) == test.text);
    CHECK(ToFormatNumberWithoutDotAfterThousand(test.value) == test.withoutDot);
  }
  SetDecimalMark(",");
  CHECK(ToFormatNumber(1500) == "1,5K");
  // The mark is shared by the whole program; left as a comma, it would break other tests that
  // expect a point.
  SetDecimalMark(".");
}

TEST_CASE("seconds are written as minutes, and numbers are rounded to multiples") {
  CHECK(SecondsToMinutes(90, false, true) == "1.5 min");
  CHECK(SecondsToMinutes(90, true, false) == "2");
  // Half a minute has no leading zero, and zero has no digits at all, so that just the unit
  // remains.
  CHECK(SecondsToMinutes(30, false, false) == ".5");
  CHECK(SecondsToMinutes(0, false, true) == " min");
  CHECK(RoundToMultiple(12, 5) == 10);
  CHECK(RoundToMultiple(13, 5) == 15);
  // 15 lies halfway between 10 and 20 and goes down.
  CHECK(RoundToMultiple(15, 10) == 10);
}

TEST_CASE("a random number avoids the excluded ones") {
  engine::App app;
  const engine::LogCapture log;
  // The upper bound is excluded: without 0 and 2, the range from 0 to 4 leaves 1 and 3, both odd.
  for (int i = 0; i < 20; ++i) CHECK(NextWithExclusion({0, 2}, 0, 4) % 2 == 1);
  CHECK(log.Lines().empty());
  CHECK(NextWithExclusion({0, 1, 2}, 0, 3) == -1);
  CHECK(log.Count("No available numbers") == 1);
}

TEST_CASE("the points where a segment crosses a box are listed counter-clockwise from the bottom") {
  const engine::Bounds box{{0, 0, -1}, {4, 2, 1}};
  const auto found = GetVectorIntersectionWithBounds({-1, 1}, {5, 1}, box);
  REQUIRE(found.size() == 2);
  // The segment enters the box on the left, but the right side comes first: the order follows the
  // sides of the box, not the direction of the segment.
  CHECK(found[0].x == doctest::Approx(4));
  CHECK(found[1].x == doctest::Approx(0));
  CHECK(!GetVectorsIntersection({0, 0}, {1, 0}, {0, 1}, {1, 1}));
  // The lines would meet at x = 2, beyond the end of the first segment at x = 1.
  CHECK(!GetVectorsIntersection({0, 0}, {1, 0}, {2, -1}, {2, 1}));
}
