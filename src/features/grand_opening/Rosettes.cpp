/*
 * Fills the signs that tell how many rosettes a purchase brings. A sign below a design cell in a
 * popup fills itself from that cell, while ShowRosettes goes through the price tags of the hotel
 * when it opens, after each change of the event and after each upgrade. Both ways end in
 * RosetteSign::Show, which takes the number from the event's config.
 */
#include "features/grand_opening/Rosettes.h"

#include "core/ServiceLocator.h"
#include "core/GameEventSystem.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"
#include "features/grand_opening/CascadingAwardsService.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/upgrades/PopupOptionCell.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"

namespace game::grand_opening {

namespace {

UpgradeEventType KindOf(const RoomUpgradeData::PopupOptionInfo& design) {
  // The paid kind wins if a design has both marks.
  if (design.isHard) return UpgradeEventType::RoomHard;
  return design.isRw ? UpgradeEventType::RoomRw : UpgradeEventType::Room;
}

/// A room's tag shows the rosettes for a free design of its next level, even if the present design was paid for.
UpgradeEventType KindOf(const BaseUpgrader& upgrader) {
  if (upgrader.IsFullyUpgraded()) return UpgradeEventType::None;
  return IsRoom(upgrader.upgradeEventType) ? UpgradeEventType::Room : upgrader.upgradeEventType;
}

void Update(const Hotel& hotel) {
  for (const auto& upgrader : hotel.UpgradableObjects) {
    auto* tag = upgrader ? upgrader->PriceZone() : nullptr;
    auto* sign = tag ? tag->GetNode().GetBelow<RosetteSign>(true) : nullptr;
    // Things without a price tag, or whose tag has no sign, are passed over.
    if (!sign) continue;
    // The tag sells the next level, so a room at level 1 asks for the tokens of level 2.
    sign->Show(KindOf(*upgrader), upgrader->Level() + 1);
  }
}

}  // namespace

void RosetteSign::Describe(engine::Fields<RosetteSign>& fields) {
  fields.Add<&RosetteSign::sign>("sign").Add<&RosetteSign::count>("count");
}

void RosetteSign::OnCreated() {
  const auto* cell = GetNode().GetAbove<PopupOptionCell>();
  // No cell above means that the sign is on a price tag, where Update or the zone's own label
  // fills it.
  if (!cell) return;
  // Put off so that the cell can get its content after its creation. Ignoring the time scale lets
  // this run even while game time stands still.
  engine::CallAfter(*this, 0, [this, cell] {
    Show(KindOf(cell->Shown().option), cell->Shown().roomLevel);
  }).IgnoreTimeScale();
}

void RosetteSign::Show(UpgradeEventType kind, int level) {
  const auto* event = ServiceLocator<CascadingAwardsService>::Get();
  // Without a service, or once the event takes no income, the number is 0 and the sign is hidden.
  const int tokens = event && event->IsIncomeStatus() ? event->Config().GetTokenCount(kind, level) : 0;
  sign->SetActive(tokens > 0);
  count->text = "+" + std::to_string(tokens);
}

engine::Task<> ShowRosettes(GameSession& hotel) {
  if (!Event().IsEnabled()) co_return;
  const auto update = [&hotel] { Update(*hotel.Hotel); };
  Event().OnChanged.Add({hotel, update});
  // The lambda is copied into the listener, since this task ends right away. It refers only to the
  // session, which is also the owner of both subscriptions.
  The<GameEventSystem>().Listener.Add({hotel, [update](const IEvent& evt) {
                                         if (evt.As<ItemUpgradeEvent>()) update();
                                       }});
  update();
  co_return;
}

}  // namespace game::grand_opening
