/*
 * Feeds the game remote numbers at the ends of their limits and beyond, and checks what remains
 * afterwards. The first test builds such a document by walking the fields of the configuration,
 * plays with it, then starts again from the same save without it. The second needs no running
 * game: it hands broken documents straight to the services that read them and looks at whether
 * their tables changed.
 */
#include <doctest/doctest.h>

#include "economy/Wallet.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/Configuration.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/Limits.h"
#include "economy/balance/PlayerData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/data/Records.h"
#include "tests/support/StartedGame.h"

using namespace game;
using tests::StartedGame;

namespace {

// Least and Most are allowed values, taken from the limits of each field; Below and Above are the
// same two fixed numbers for all fields.
enum class End { Least, Most, Below, Above };

Limits LimitsOf(std::string_view name) {
  // A field without an entry of its own gets the general limits.
  for (const auto& known : limits::kOfNumbers) {
    if (known.name == name) return known.limits;
  }
  return limits::kNumber;
}

/// A remote document that sets every number to one end of its limits, or past it.
std::string AllAt(End end) {
  TessomGameConfig config;
  // Starting with one entry lets each number bring its own comma. The walk skips some_param so
  // that the key doesn't appear twice.
  std::string document = "{\"some_param\": 1";
  engine::FieldsOf<TessomGameConfig>()->ForEach(&config, [&](const engine::Field& field, void*) {
    const bool isWhole = field.type->kind == engine::ValueKind::Int;
    if ((!isWhole && field.type->kind != engine::ValueKind::Float) || field.name == "some_param") return;
    const Limits limits = LimitsOf(field.name);
    // Both outer values still fit a 32-bit integer, so it is the limits that have to stop them,
    // not the type.
    const double value = end == End::Least   ? limits.least
                         : end == End::Most  ? limits.most
                         : end == End::Below ? -1e9
                                             : 2e9;
    document += isWhole ? fmt::format(",\"{}\": {}", field.name, static_cast<std::int64_t>(value))
                        : fmt::format(",\"{}\": {}", field.name, value);
  });
  return document + "}";
}

}  // namespace

TEST_CASE("no number from a server does lasting harm, be it at an end of its limits or past it") {
  for (const End end : {End::Least, End::Most, End::Below, End::Above}) {
    CAPTURE(static_cast<int>(end));
    const tests::TemporaryFolder save;
    float gems = 0;
    std::string document;
    {
      const tests::TestRun run;
      document = AllAt(end);
    }
    {
      StartedGame game(save.path, document);
      REQUIRE(game.Until([&] { return game.IsPlaying(); }));
      gems = The<Wallet>().GetValue(Currency::Gem);
      game.Step(1200);
      CHECK(game.IsPlaying());
      const TessomGameConfig builtIn;
      // Values at the ends of the limits are legal and may take effect, so only those past them
      // are compared with the built-in ones.
      const bool isRefused = end == End::Below || end == End::Above;
      if (isRefused) CHECK(Remote().TimeToHardConvertCoef == builtIn.TimeToHardConvertCoef);
      if (isRefused) CHECK(Remote().BuilderSkipRwButtonTime == builtIn.BuilderSkipRwButtonTime);
    }
    // What counts as lasting is what got into the save: this start has the same folder but not the
    // document.
    StartedGame game(save.path);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    game.Step(120);
    CHECK(The<Wallet>().GetValue(Currency::Gem) == gems);
    CHECK(The<Wallet>().GetValue(Currency::Dollar) >= 0);
    CHECK(The<GameData>().GetHotelLevel(HotelId::Hotel_1, true) == 0);
  }
}

TEST_CASE("a remote document with an impossible number is refused, and the designers' values stay") {
  tests::TestRun run;
  LoadConfiguration();
  // Loads a table of one station with one upgrade and returns how many stations there are now: 42
  // means that the old table stayed, 1 that the new one replaced it.
  const auto stations = [](const char* level) {
    TessomGameConfig config;
    config.BuilderConfig = fmt::format(R"([{{"Id": "1_PowerStation_1", "Upgrades": [{}]}}])", level);
    The<BuilderConfig>().LoadRemoteConfig(config);
    return The<BuilderConfig>().stations.size();
  };
  for (const char* level :
       {R"({"Time": 1e9, "RewardAmountAdditive": 5})", R"({"Time": -1, "RewardAmountAdditive": 5})",
        R"({"Cost": -5, "RewardAmountAdditive": 5})", R"({"Time": 5, "RewardAmountAdditive": -5})"}) {
    CHECK(stations(level) == 42);
  }
  // The same shape with possible numbers is accepted, so the refusals above were due to the
  // numbers.
  CHECK(stations(R"({"Time": 5, "Cost": 9, "RewardAmountAdditive": 5})") == 1);

  PlayerData& character = The<PlayerData>();
  const int levels = character.UpgradesCount();
  for (const char* level :
       {R"({"stats": [{"statType": 1, "statValue": 1e9}], "price": 5})",
        R"({"stats": [{"statType": 1, "statValue": -200}], "price": 5})", R"({"stats": [], "price": -5})"}) {
    const std::string one = fmt::format("[{}]", level);
    // The argument is a JSON list of three strings that hold JSON themselves; the levels are in
    // the first.
    character.FillRemoteBalance(engine::ToJson(std::vector<std::string>{one, "{}", "{}"}));
    CHECK(character.UpgradesCount() == levels);
  }
  character.FillRemoteBalance(engine::ToJson(std::vector<std::string>{"[{\"price\": 5}]", "{}", "{}"}));
  CHECK(character.UpgradesCount() == 1);

  TessomGameConfig deep;
  // A million open brackets would exhaust the stack of a parser that calls itself for each level.
  deep.hotelAccumulationLimits = std::string(1'000'000, '[');
  deep.exchangeRates = deep.hotelAccumulationLimits;
  The<HotelsData>().FillRemote(deep);
  CHECK(The<HotelsData>().hotelAccumulationLimits.size() == 3);
}
