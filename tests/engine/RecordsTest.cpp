/*
 * Checks how described records and dates turn into JSON and back. Garden lists its fields in
 * Describe, which ToJson and FromJson follow, so the expected text depends on their order there.
 */
#include "engine/data/Records.h"

#include <doctest/doctest.h>

#include "engine/App.h"

using namespace engine;

namespace {

#define TEST_SEASONS(X) X(Spring, 0) X(Summer, 1)
ENGINE_ENUM(Season, TEST_SEASONS)

struct Garden {
  OrderedMap<Season, int> flowers;
  vec3 gate{0};
  vec2 pond{0};
  static void Describe(Fields<Garden>& fields) {
    fields.Add<&Garden::flowers>("flowers").Add<&Garden::gate>("gate").Add<&Garden::pond>("pond");
  }
};

}  // namespace

TEST_CASE("a record keeps its form, and can be read whatever stands in it") {
  Garden garden;
  garden.flowers = {{Season::Summer, 3}};
  garden.gate = {1, 0.5f, -2};
  CHECK(ToJson(garden) == R"({"flowers":{"Summer":3},"gate":[1,0.5,-2],"pond":[0,0]})");

  // A value without a name has to survive both directions as well.
  garden.flowers[static_cast<Season>(7)] = 4;  // a season that only a later version knows
  // JSON has no NaN, so it is read back as 0.
  garden.gate.y = garden.pond.x = NAN;
  Garden read;
  std::string problem;
  CHECK(FromJson(ToJson(garden), read, &problem));
  CHECK(problem == "");
  CHECK(read.flowers == garden.flowers);
  CHECK(read.gate == vec3(1, 0, -2));
}

TEST_CASE("a date in a record is the same moment wherever it is read") {
  App app;
  // Minus 210 minutes is the zone -03:30 in the texts below.
  app.clock.offset = TimeSpan::FromMinutes(-210);
  const Date noon = Date::From(2026, 1, 5, 12);
  CHECK(ToJson(noon) == R"("2026-01-05T12:00:00-03:30")");
  CHECK(ToJson(Date()) == R"("0001-01-01T00:00:00")");
  // Noon at -03:30 is 15:30 in UTC and 16:30 at +01:00. An empty expectation means that FromJson
  // refuses the text and leaves the date at its default.
  const std::pair<const char*, std::optional<Date>> texts[] = {
      {"2026-01-05T12:00:00-03:30", noon}, {"2026-01-05T16:30:00+01:00", noon}, {"2026-01-05T15:30:00Z", noon},
      {"2026-01-05T12:00:00", noon},  // from older releases, which left out the time zone
      {"0001-01-01T00:00:00", Date()},     {"2026-01-05T12:00:00+1", {}},       {"2026-01-05T12:00:00Z+", {}}};
  for (const auto& [text, expected] : texts) {
    CAPTURE(text);
    Date date;
    CHECK(FromJson(ToJson(std::string(text)), date) == expected.has_value());
    CHECK(date == expected.value_or(Date()));
  }
}
