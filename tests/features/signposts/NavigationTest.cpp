/*
 * Checks the signposts from the search for ways to the arrows in the hotel. The first two tests
 * need no game: they build small maps by hand, let `FindWays` search them, and let `Arrange`
 * spread ways over the sides of a sign. The last two unlock parts of a hotel, travel there and
 * look at the signs that were set up.
 */
#include "features/signposts/Navigation.h"

#include <doctest/doctest.h>

#include "economy/progress/GameData.h"
#include "tests/support/StartedGame.h"

using namespace game::signposts;

namespace {

// Only the link to the right is given here. Ways run along it in both directions, as the sign at b
// finds the desk to its left.
NavigationNode Place(std::string id, engine::vec2 position, std::string marker, std::string right) {
  NavigationNode node{.id = std::move(id), .position = position, .marker = std::move(marker)};
  node.right = std::move(right);
  return node;
}

std::string ToText(const std::vector<Way>& ways) {
  std::string text;
  for (const Way& way : ways)
    text += fmt::format("{} {} {}; ", way.marker, engine::ToName(way.direction), way.distance);
  return text;
}

}  // namespace

TEST_CASE("signs know the nearest way to everything that is open") {
  LevelNavigation corridor{{Place("a", {0, 0}, "desk", "b"), Place("b", {1, 0}, "", "c"), Place("c", {2, 0}, "", "d"),
                            Place("d", {3, 0}, "bar", "")}};
  // The argument is the index of the node where the sign stands, and the nearest way comes first.
  CHECK(ToText(Navigation(corridor).FindWays(1)) == "desk Left 1; bar Right 2; ");
  CHECK(ToText(Navigation(corridor).FindWays(2)) == "bar Right 1; desk Left 2; ");
  CHECK(ToText(Navigation(corridor).FindWays(0)) == "bar Right 3; ");  // the sign stands at the desk already

  // The bar lies behind this node, so a closed zone hides it as well. `Open` takes the index of
  // the node and brings the way back.
  corridor.nodes[2].linkedZone = "Zone_2";
  Navigation closed(corridor);
  CHECK(ToText(closed.FindWays(1)) == "desk Left 1; ");
  closed.Open(2);
  CHECK(ToText(closed.FindWays(1)) == "desk Left 1; bar Right 2; ");

  // Round a block: the shorter way counts, and of two equal ones the one that begins to the left or right.
  LevelNavigation block{{Place("a", {0, 0}, "", "b"), Place("b", {2, 0}, "", ""), Place("c", {0, 1}, "bar", "d"),
                         Place("d", {2, 1}, "desk", "")}};
  block.nodes[0].top = "c";
  block.nodes[1].top = "d";
  // The desk is 3 away on both sides: 1 up and 2 across, or 2 across and 1 up. The tie goes to the
  // way that begins to the right.
  CHECK(ToText(Navigation(block).FindWays(0)) == "bar Top 1; desk Right 3; ");
}

TEST_CASE("a sign has room for four ways, each on its own side if possible") {
  using enum Direction;
  // Five ways for four sides. "1" and "5" get the sides they lead to, "2" and "3" fill the free
  // ones, and "4" is left out.
  const std::vector<Way> ways = {{"1", Left, 1}, {"2", Left, 2}, {"3", Left, 3}, {"4", Left, 4}, {"5", Top, 5}};
  const auto slots = Arrange(ways);
  const auto at = [&](Direction side) { return slots[static_cast<int>(side)]->marker; };
  CHECK(at(Left) == "1");
  CHECK(at(Top) == "5");
  CHECK(at(Bottom) == "2");
  CHECK(at(Right) == "3");
}

TEST_CASE("the arrow of a sign points where its way leads") {
  tests::StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  game.furnished = {game::HotelId::Hotel_1};
  for (const char* id : {"Zone_1", "Zone_2", "Zone_2.Toilet"}) {
    game::The<game::GameData>().FindHotel(game::HotelId::Hotel_1)->UnlockItem(id);
  }
  REQUIRE(game.Travel(game::HotelId::Hotel_1));
  int left = 0;
  for (const auto& sign : game.Session().GetNode().Find("Navigation")->Children()) {
    const engine::Node* arrow =
        sign->Position().x > 0 ? sign->Find("Left/Arrow") : nullptr;  // the storage room lies to their left
    if (!arrow || !arrow->IsActive()) continue;
    ++left;
    // For a direction of length 1 this allows about 26 degrees off the straight way left.
    CHECK(arrow->Forward().x < -0.9f);
  }
  // Without this the test would pass if no arrow was looked at.
  CHECK(left > 0);
}

TEST_CASE("a sign with only one way stays hidden") {
  tests::StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  game.furnished = {game::HotelId::Hotel_3};
  game::GameData& data = game::The<game::GameData>();
  data.UnlockHotel(game::HotelId::Hotel_3);
  data.FindHotel(game::HotelId::Hotel_3)->UnlockItem("FireZone");
  REQUIRE(game.Travel(game::HotelId::Hotel_3));
  const auto& signs = game.Session().GetNode().Find("Navigation")->Children();
  // `none_of` also holds for an empty list, so there must be signs first.
  REQUIRE(!signs.empty());
  CHECK(std::ranges::none_of(signs, [](const auto& sign) { return sign->IsActive(); }));
}
