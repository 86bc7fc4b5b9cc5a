/*
 * Holds the game's own content, code and hotels to the checkers, then holds the content checker
 * itself to a folder full of planted mistakes. The checkers return their findings as texts, and an
 * empty list means that all is well. Each case registers the types it needs before it calls a
 * checker.
 */
#include <doctest/doctest.h>

#include "app/CheckCode.h"
#include "app/CheckHotels.h"
#include "app/GameTypes.h"
#include "economy/balance/HotelBalance.h"
#include "engine/EngineTypes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentCheck.h"
#include "engine/base/Log.h"
#include "tests/support/TemporaryFolder.h"

TEST_CASE("the game's content is in order") {
  engine::RegisterEngineTypes();
  game::RegisterGameTypes();
  // The paths here and below are relative, so the tests have to be started in the folder that
  // holds content and src.
  engine::Assets assets("content");
  // FAIL_CHECK notes a failure and goes on, so one run lists all the problems instead of the
  // first.
  for (const std::string& problem : engine::CheckContent(assets)) FAIL_CHECK(problem);
  for (const std::string& problem : game::CheckCode("src", assets)) FAIL_CHECK(problem);
}

TEST_CASE("every hotel can be bought completely, and nobody can walk out of it or get stuck in it") {
  game::RegisterGameTypes();
  for (const std::string& problem : game::CheckHotels(game::HotelsInOrder())) FAIL_CHECK(problem);
}

TEST_CASE("the content checker lists many kinds of mistakes in one go") {
  engine::RegisterEngineTypes();
  game::RegisterGameTypes();
  const tests::TemporaryFolder folder;
  folder.Write("config/Store.json", "{\n\"curency\": \"USD\",\n\"prices\": {\"gems\": \"much\"}}");
  folder.Write("config/Stray.json", "{}");
  folder.Write("config/Palette.json", "{\"sun\": \"yellow\"}");
  folder.Write("prefabs/Horn.json", R"({"parameters": {"volume": null},
"components": {"AudioSource": {"volume": "$volume"}}})");
  folder.Write("prefabs/Cut.json", "{\"name\": ");
  folder.Write("scenes/Yard.json", R"({"nodes": [
{"prefab": "Horn", "with": {"volume": "loud"}},
{"prefab": "Hron"},
{"name": "A",
 "name": "B"}]})");
  folder.Write("sprites/Empty.png", "");
  folder.Write("models/Cup.json", R"({"pieces": [{"use": "Handle"}]})");
  folder.Write("models/Plate.json", R"({"pieces": [{"box": [1, 1, 1], "color": "nocolour"}]})");
  folder.Write("texts/en.json", "{\"title\": 5}");
  folder.Write("hotels/Hotel_2/prefabs/Palm.json", "{\"leaves\": 3}");
  folder.Write("hotels/Hotel_2/config/Balance.json", R"({
"levels": [{"stars": 30, "reward": [600, 1600], "tokens": [3, 6, 9]}], "prestige": {"scalers": [2.5, 4.5, 6]},
"objects": [
{"id": "Zone_1", "kind": "Zone", "from": [1], "price": [[0], [0], [0]]},
{"id": "Room", "kind": "Room", "from": [1, 1], "price": [[30, 140], [80], [150, 700]]},
{"id": "Bar", "kind": "Bar", "from": [1], "price": [[30], [0], [80]]}],
"stars": {"Zone": [8], "Room": [4, 5], "Bar": [8]}, "vipTips": 1, "billValue": 1})");
  const engine::LogCapture log;
  engine::Assets assets(folder.path);
  std::string found;
  // Joined into one text, the problems can be searched in any order, and CAPTURE shows the whole
  // list when a text is absent.
  for (const std::string& problem : engine::CheckContent(assets)) found += problem + "\n";
  CAPTURE(found);
  for (const char* text :
       {"Store.json:2: unknown field; did you mean \"currency\"?", "Store.json:3: number expected",
        "Stray.json: no code has registered", "Palette.json:1: ", "Yard.json:2: number expected",
        "Cut.json:1: ", "Yard.json:3: there is no \"Hron\"", "did you mean \"Horn\"?", "Yard.json:5: written twice",
        "Empty.png can't be read", "en.json:1: text expected", "Cup.json:1: there is no \"Handle\" in ", "nocolour",
        "Palm.json:1: unknown field", "Balance.json:2: needs a factor and tokens",
        "Balance.json:2: needs a reward and tokens", "Balance.json:5: needs a price for each step",
        "Balance.json:6: needs a price for each step"}) {
    CAPTURE(text);
    CHECK(found.find(text) != std::string::npos);
  }
  CHECK(found.find("Balance.json:4") == std::string::npos);  // an object that is there from the start may be free
}
