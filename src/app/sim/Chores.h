#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Math.h"

namespace engine {
class Node;
}
namespace game {
class Hotel;
class UnlockZone;
}  // namespace game

namespace sim {

/// Something to do in the hotel by standing in a place.
struct Chore {
  engine::vec3 place;
  std::function<bool()> isOpen;  // there is still something to do here
};

/// What a sensible player does next: buys the cheapest thing that the wallet allows, else does what is nearest: picks
/// up money, checks guests in, cleans, carries goods. None when there is nothing to do.
std::optional<Chore> ChooseChore(engine::vec3 from, const std::vector<engine::vec3>& butNotAt);

/// The hotel lies below a map, or below the world of the stations.
bool IsAboveHotels();
/// The zone can be seen, and the wallet holds its price.
bool CanPay(const game::UnlockZone& zone);
/// Money that lies about.
void AddMoney(const game::Hotel& hotel, std::vector<Chore>& chores);

/// A button of an open popup that can be pressed, in pixels; none without a popup.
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

}  // namespace sim
