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
  enum class Kind { Work, Purchase, Trifle };  // a trifle is soon overlooked: a bill, a dirty spot
  engine::vec3 place;
  std::function<bool()> isOpen;  // there is still something to do here
  Kind kind = Kind::Work;
};

/// What a sensible player does next: buys the cheapest thing that the wallet allows, else does what is nearest: picks
/// up money, checks guests in, cleans, carries goods. None when there is nothing to do.
std::optional<Chore> ChooseChore(engine::vec3 from, const std::vector<engine::vec3>& butNotAt);

/// For so many seconds of each stretch of time.
bool IsNowAndThen(double seconds, double stretch);
/// The hotel lies below a map, or below the world of the stations.
bool IsAboveHotels();
/// The zone can be seen, and the wallet holds its price.
bool CanPay(const game::UnlockZone& zone);
/// Money that lies about.
void AddMoney(const game::Hotel& hotel, std::vector<Chore>& chores);
/// What a wing costs besides money.
void AddGoodsOfPrices(const game::Hotel& hotel, std::vector<Chore>& chores);

/// The topmost one that wants an answer.
const game::PopupBase* OpenPopup();
/// "No" on the sheet of the store, which lies above everything: he spends no real money.
std::optional<engine::vec2> FindStoreButton();
/// A button of an open popup that can be pressed, in pixels; none without a popup. Adverts and gems are for offers
/// only, so that the pace is that of a player who plays for nothing.
std::optional<engine::vec2> FindPopupButton();
/// What the HUD offers now and then.
std::optional<engine::vec2> FindOfferButton();
/// What a lesson wants to be pressed.
std::optional<engine::vec2> FindLessonButton();
inline std::optional<engine::vec2> FindButton() {
  for (const auto find : {FindLessonButton, FindPopupButton, FindOfferButton}) {
    if (const auto button = find()) return button;
  }
  return std::nullopt;
}
engine::vec2 PixelOf(const engine::Node& widget);
/// Of one below this node that can be pressed now.
std::optional<engine::vec2> PixelOfButton(const engine::Node& where, std::string_view path);

}  // namespace sim
