/*
 * Fills the registries with this namespace's components, one config and one event tracker, keyed
 * by strings or by event type. RegisterProgressionTypes creates no component itself, so it has to
 * run before anything looks these types up by name. The headers are included for the full class
 * definitions that the templates need.
 */
#include "progression/ProgressionTypes.h"

#include "engine/data/ConfigTypes.h"
#include "progression/BaseUnlocker.h"
#include "progression/CircleFillZone.h"
#include "progression/ClosedZonePopup.h"
#include "progression/InteractionWithZone.h"
#include "progression/LockedZone.h"
#include "progression/PopupOptionCell.h"
#include "progression/RoomUpgradeData.h"
#include "progression/RoomUpgrader.h"
#include "progression/SeveralOptionsPopup.h"
#include "progression/SimpleUpgrader.h"
#include "progression/StarsBar.h"
#include "progression/StarsPopup.h"
#include "progression/StendZone.h"
#include "progression/UnlockZone.h"
#include "progression/UnlockZonePriceLayoutCell.h"
#include "progression/UnlockZonePriceView.h"
#include "progression/UpgradeLimiter.h"
#include "progression/UpgradeUnlockVisualHandler.h"

namespace progression {

// A new component or config of this namespace needs a line here. The string is separate from the
// C++ name: renaming a class needs no change to it, while changing the string cuts off data that
// uses the old one.
void RegisterProgressionTypes() {
  engine::RegisterComponent<ActivateZone>("ActivateZone");
  engine::RegisterComponent<CircleFillZone>("CircleFillZone");
  engine::RegisterComponent<ClosedZonePopup>("ClosedZonePopup");
  engine::RegisterComponent<InteractionWithZone>("InteractionWithZone");
  engine::RegisterComponent<LockedZone>("LockedZone");
  engine::RegisterComponent<PopupOptionCell>("PopupOptionCell");
  engine::RegisterComponent<RoomUnlocker>("RoomUnlocker");
  engine::RegisterComponent<RoomUpgrader>("RoomUpgrader");
  engine::RegisterComponent<SeveralOptionsPopup>("SeveralOptionsPopup");
  engine::RegisterComponent<SimpleInteractiveZone>("SimpleInteractiveZone");
  engine::RegisterComponent<SimpleUpgrader>("SimpleUpgrader");
  engine::RegisterComponent<StarsBar>("StarsBar");
  engine::RegisterComponent<StarsPopup>("StarsPopup");
  engine::RegisterComponent<StendUnlocker>("StendUnlocker");
  engine::RegisterComponent<StendZone>("StendZone");
  engine::RegisterComponent<UnlockZone>("UnlockZone");
  engine::RegisterComponent<UnlockZonePriceLayoutCell>("UnlockZonePriceLayoutCell");
  engine::RegisterComponent<UnlockZonePriceView>("UnlockZonePriceView");
  engine::RegisterComponent<UpgradeLimiter>("UpgradeLimiter");
  engine::RegisterComponent<UpgradeUnlockVisualHandler>("UpgradeUnlockVisualHandler");
  engine::RegisterConfig<RoomUpgradeData>("RoomUpgradeData");
  // The factory is given a function, not an object, and every call of it makes a fresh tracker.
  core::GameEventsTrackersFactory::Register(core::GameEventType::UnlockZoneShow,
                                            [] { return std::make_shared<ZonesShowGameEventTracker>(); });
}

}  // namespace progression
