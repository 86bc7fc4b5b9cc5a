#pragma once

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {
class Node;
}
namespace game {
class Hotel;
class PopupBase;
class UnlockZone;
}  // namespace game

namespace sim {

/// Something to do in the hotel by standing in a place.
struct Chore {
  enum class Kind { Work, Purchase, Trifle };  // a trifle is easily overlooked: a bill, a dirty spot
  engine::vec3 place;
  std::function<bool()> isOpen;  // whether there is still something to do here
  Kind kind = Kind::Work;
};

/// What a sensible player does next. Special guests, creatures and offers come first, then the cheapest thing that the
/// wallet allows, then the nearest work: picking up money, checking guests in, cleaning, carrying goods. None when
/// there is nothing to do. `butNotAt`: places of chores that he has given up.
std::optional<Chore> ChooseChore(engine::vec3 from, const std::vector<engine::vec3>& butNotAt);

/// True during the first `seconds` of every `stretch` seconds of game time, for what a player does only now and then.
bool IsNowAndThen(double seconds, double stretch);
/// Whether the player is in the world above: on the map, or at the stations.
bool IsAboveHotels();
/// Whether the price tag is shown and the wallet holds its price. False once only goods are missing.
bool CanPay(const game::UnlockZone& zone);
/// Adds the money that lies about in the hotel.
void AddMoney(const game::Hotel& hotel, std::vector<Chore>& chores);
/// Adds fetching the goods that purchases cost besides money.
void AddGoodsOfPrices(const game::Hotel& hotel, std::vector<Chore>& chores);

/// The topmost popup that wants an answer, or null.
const game::PopupBase* OpenPopup();
/// Where to press "later" on the store's panel, which asks for real money or a rating and covers everything else; none
/// when it isn't there. The bot never pays.
std::optional<engine::vec2> FindStoreButton();
/// Where to press in the open popup or on the store's panel, in pixels; none without either. Buttons that cost an
/// advert, money or gems are pressed only in offers, or when there are no others, so that the pace is that of a player
/// who pays nothing.
std::optional<engine::vec2> FindPopupButton();
/// Where to press an offer on the HUD; none most of the time.
std::optional<engine::vec2> FindOfferButton();
/// Where the hand of a lesson asks the player to press.
std::optional<engine::vec2> FindLessonButton();
inline std::optional<engine::vec2> FindButton() {
  for (const auto find : {FindLessonButton, FindPopupButton, FindOfferButton}) {
    if (const auto button = find()) return button;
  }
  return std::nullopt;
}
engine::vec2 PixelOf(const engine::Node& widget);
/// Where to press the button at this path below the node; none when it can't be pressed now.
std::optional<engine::vec2> PixelOfButton(const engine::Node& where, std::string_view path);

}  // namespace sim
