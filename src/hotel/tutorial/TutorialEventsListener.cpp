/*
 * Turns the first touch and the events of the hotel into progress steps for the publisher.
 * Events_Listener sorts the events and passes most findings through TrackOnce to TrackNewState,
 * which sends the report and then stores the step's name in the saved list. That list is the
 * shared state: WasSent searches it, Prefix counts in it and ResetTutorial removes from it.
 * SetSession must come before hotel events, as the reception check reads the session.
 */
#include "hotel/tutorial/TutorialEventsListener.h"

#include <algorithm>

#include "core/LowerCase.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/MoneySourceTarget.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Reception.h"
#include "hotel/player/ItemTransferEvents.h"
#include "hotel/player/ItemsHolderBase.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/staff/Concierge.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "kit/Kit.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

namespace game {

namespace {

using Type = TutorialEventsListener::TutorialType;
using enum TutorialEventsListener::TutorialStates;
using Step = TutorialEventsListener::TutorialStates;

// The same lower-case form goes into the reports and the saved list, so the two can be compared:
// Tutorial_Started becomes tutorial_started.
std::string NameOf(Step step) { return ToLower(engine::ToName(step)); }

/// The steps of one type are consecutive values of the enum.
std::vector<Step> StepsOf(Type type) {
  // Both ends are included: Tutorial_Started to Tutorial_PopUp_Shown gives the seven values 100 to
  // 106. A gap in the numbering would produce steps without a name.
  const auto between = [](Step first, Step last) {
    std::vector<Step> steps;
    for (int step = static_cast<int>(first); step <= static_cast<int>(last); ++step) {
      steps.push_back(static_cast<Step>(step));
    }
    return steps;
  };
  switch (type) {
    case Type::First: return between(game_load, restaurant_first_order_complete);
    case Type::Supply_Tutorial: return between(Tutorial_Started, Tutorial_PopUp_Shown);
    case Type::Character: return between(character_tutorial_started, tap_perk);
    case Type::Zone_Unlock: return between(zone_tutorial_started, info_shown);
    // Battle_Pass and Piggy_Bank have no range here, so ResetTutorial finds nothing to remove for
    // them.
    default: return {};
  }
}

}  // namespace

TutorialEventsListener::TutorialEventsListener()
    : _sentStates("sent_tutorial_states", std::make_shared<std::vector<std::string>>()) {
  // A later start finds game_load in the saved list and returns, so the touch is awaited only in
  // the run that reported the first start.
  if (!TrackOnce(game_load)) return;
  The<UIController>().InputManager().onTouchDown.Add(this, &TutorialEventsListener::InputManager_OnTouchDown);
}

void TutorialEventsListener::InputManager_OnTouchDown(const Touch2DEvent&) {
  // Removed at once, so that one touch is reported: TrackNewState doesn't check for repeats.
  The<UIController>().InputManager().onTouchDown.Remove(this, &TutorialEventsListener::InputManager_OnTouchDown);
  TrackNewState(Type::First, player_move);
}

void TutorialEventsListener::SetSession(GameSession& session) {
  _session = session;
  The<GameEventSystem>().Listener.Add(this, &TutorialEventsListener::Events_Listener);
}

// --- Reports ---

bool TutorialEventsListener::WasSent(Step step) const {
  return std::ranges::find(*_sentStates.Value(), NameOf(step)) != _sentStates.Value()->end();
}

// Reports under First, whatever the step. The result tells the caller whether the step was new,
// which ItemUpgraded uses to tell a build from an upgrade.
bool TutorialEventsListener::TrackOnce(Step step) {
  if (WasSent(step)) return false;
  TrackNewState(Type::First, step);
  return true;
}

/// Some kinds count their steps: "010_" stands before the first, "030_" before the third.
std::string TutorialEventsListener::Prefix(Type type, Step step) const {
  const std::vector<Step> steps = StepsOf(type);
  std::ptrdiff_t number = 0;
  // Here the place in the enum counts, not what was sent: zone_unlock is the second of three and
  // gets "020_" even if it comes first. A step outside the range gets "000_".
  if (type == Type::Zone_Unlock) {
    const auto place = std::ranges::find(steps, step);
    number = place == steps.end() ? 0 : place - steps.begin() + 1;
  } else if (type == Type::Character || type == Type::Supply_Tutorial) {
    // Here the steps already sent count, in whatever order they came: with two of this kind in the
    // list, the next one gets "030_".
    number = 1 + std::ranges::count_if(*_sentStates.Value(), [&steps](const std::string& sent) {
               return std::ranges::find(steps, sent, NameOf) != steps.end();
             });
  } else {
    return {};
  }
  return "0" + std::to_string(number) + "0_";
}

void TutorialEventsListener::TrackNewState(Type type, Step step) {
  const std::string name = NameOf(step);
  // The prefix must be made before the name is stored below, or the first counted step would get
  // "020_". The name is stored without it, so that WasSent finds it by the step alone.
  kit::Kit::Get().publisher.TrackTutorialStep(ToLower(engine::ToName(type)), Prefix(type, step) + name);
  _sentStates.Value()->push_back(name);
  _sentStates.Save();
}

// Amounts other than 0 and 2 report nothing.
void TutorialEventsListener::TrackTutorialArrows(int amountLeft) {
  if (amountLeft == 0) TrackNewState(Type::First, arrows_clear);
  if (amountLeft == 2) TrackNewState(Type::First, one_arrow_clear);
}

// For the counted kinds this also sets the numbering back, as Prefix counts these same entries.
void TutorialEventsListener::ResetTutorial(Type type) {
  std::vector<std::string>& sent = *_sentStates.Value();
  for (const Step step : StepsOf(type)) {
    const auto first = std::ranges::find(sent, NameOf(step));
    if (first != sent.end()) sent.erase(first);
  }
  _sentStates.Save();
}

// --- What happens in the hotel ---

void TutorialEventsListener::Events_Listener(const IEvent& evt) {
  if (const auto* hired = evt.As<OnConciergesCountChanged>()) {
    if (hired->count > 0) TrackOnce(reception_approach);
  } else if (evt.As<CustomerAtReception>()) {
    // The second way to the same step: a guest arrives where a concierge already stands. TrackOnce
    // silences whichever comes later.
    if (_session->Hotel->reseption->HasConcierges()) TrackOnce(reception_approach);
  } else if (const auto* change = evt.As<CurrencyChangeEvent>()) {
    if (change->place == PlaceOf(MoneySourceTarget::Reception)) TrackOnce(reception_money_collect);
  } else if (const auto* upgrade = evt.As<ItemUpgradeEvent>()) {
    if (!upgrade->force) ItemUpgraded(*upgrade);
  } else if (const auto* transfer = evt.As<ItemTransferEvent>()) {
    ItemTransferred(*transfer);
  } else if (const auto* order = evt.As<RestaurantOrderStateEvent>()) {
    // An order counts as complete when it stops being active.
    if (!order->isActive) TrackOnce(restaurant_first_order_complete);
  }
}

void TutorialEventsListener::ItemUpgraded(const ItemUpgradeEvent& evt) {
  const bool isRaised = evt.item->currentLevel > 1;
  switch (evt.item->upgradeEventType) {
    case UpgradeEventType::Room:
      // The first room event counts as the build, even at a higher level. Only a later one can be
      // an upgrade: level 1 reports first_room_build, then level 2 reports room_upgrade.
      if (!TrackOnce(first_room_build) && isRaised) TrackOnce(room_upgrade);
      break;
    case UpgradeEventType::RoomRw:
    case UpgradeEventType::RoomHard:
      // Rooms of these two kinds report no build, and nothing at level 1.
      if (isRaised) TrackOnce(room_upgrade);
      break;
    case UpgradeEventType::Toilet: TrackOnce(toilet_build); break;
    case UpgradeEventType::Parking: TrackOnce(parking_build); break;
    case UpgradeEventType::Restaurant: TrackOnce(restaurant_build); break;
    case UpgradeEventType::Cleaner: TrackOnce(cleaner_hire); break;
    case UpgradeEventType::Reception: TrackOnce(receptionist_hire); break;
    case UpgradeEventType::Supplier: TrackOnce(supplier_hire); break;
    default: break;
  }
}

void TutorialEventsListener::ItemTransferred(const ItemTransferEvent& evt) {
  // Either side of a transfer may lack a holder; a null one matches no type.
  const auto isOfType = [](const auto& holder, ItemsHolderType type) { return holder && holder->holderType == type; };
  // The direction decides: from shelf to player is collecting, from player to cabin is filling.
  if (isOfType(evt.fromHolder, ItemsHolderType::Shelf) && isOfType(evt.toHolder, ItemsHolderType::Player)) {
    TrackOnce(toilet_paper_collect);
  } else if (isOfType(evt.fromHolder, ItemsHolderType::Player) &&
             isOfType(evt.toHolder, ItemsHolderType::ToiletCabin)) {
    TrackOnce(toilet_paper_fill);
  }
}

}  // namespace game
