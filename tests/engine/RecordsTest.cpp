#include "engine/data/Records.h"

#include <doctest/doctest.h>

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

  garden.flowers[static_cast<Season>(7)] = 4;  // of a later version
  garden.gate.y = garden.pond.x = NAN;
  Garden read;
  std::string problem;
  CHECK(FromJson(ToJson(garden), read, &problem));
  CHECK(problem == "");
  CHECK(read.flowers == garden.flowers);
  CHECK(read.gate == vec3(1, 0, -2));
}
