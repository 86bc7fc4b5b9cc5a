/*
 * Ties the zone, upgrader and popup classes to the strings under which they are registered. One
 * function makes all the calls, in alphabetical order of those strings, and keeps no state of its
 * own. A component needs a class and a name; a popup also needs a path under Popups/.
 */
#include "hotel/upgrades/ProgressionTypes.h"

#include "hotel/upgrades/BaseUnlocker.h"
#include "hotel/upgrades/CircleFillZone.h"
#include "hotel/upgrades/ClosedZonePopup.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "hotel/upgrades/LockedZone.h"
#include "hotel/upgrades/PopupOptionCell.h"
#include "hotel/upgrades/ResourcesPriceDiscountHandler.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/SeveralOptionsPopup.h"
#include "hotel/upgrades/SimpleUpgrader.h"
#include "hotel/upgrades/StendZone.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UnlockZonePriceLayoutCell.h"
#include "hotel/upgrades/UnlockZonePriceView.h"
#include "hotel/upgrades/UpgradeLimiter.h"
#include "hotel/upgrades/UpgradeUnlockVisualHandler.h"
#include "hotel/upgrades/ZoneOfferPopup.h"

namespace game {

// A new component of this group needs its header above and a line here. The strings don't follow a
// renamed class by themselves.
void RegisterProgressionTypes() {
  // ActivateZone has no include of its own here; it comes with LockedZone.h, whose class derives
  // from it.
  engine::RegisterComponent<ActivateZone>("ActivateZone");
  engine::RegisterComponent<CircleFillZone>("CircleFillZone");
  // This popup is also given a PopupType; the other three are registered by name and path alone.
  RegisterPopup<ClosedZonePopup>("ClosedZonePopup", "Popups/ClosedZone", PopupType::ClosedZone);
  engine::RegisterComponent<InteractionWithZone>("InteractionWithZone");
  engine::RegisterComponent<LockedZone>("LockedZone");
  engine::RegisterComponent<PopupOptionCell>("PopupOptionCell");
  engine::RegisterComponent<ResourcesPriceDiscountHandler>("ResourcesPriceDiscountHandler");
  engine::RegisterComponent<RoomUnlocker>("RoomUnlocker");
  engine::RegisterComponent<RoomUpgrader>("RoomUpgrader");
  RegisterPopup<SeveralOptionsPopup>("SeveralOptionsPopup", "Popups/SeveralOptions");
  engine::RegisterComponent<SimpleInteractiveZone>("SimpleInteractiveZone");
  engine::RegisterComponent<SimpleUpgrader>("SimpleUpgrader");
  engine::RegisterComponent<StendUnlocker>("StendUnlocker");
  engine::RegisterComponent<StendZone>("StendZone");
  engine::RegisterComponent<UnlockZone>("UnlockZone");
  RegisterPopup<UnlockZoneOfferPopup>("UnlockZoneOfferPopup", "Popups/UnlockZoneOffer");
  engine::RegisterComponent<UnlockZonePriceLayoutCell>("UnlockZonePriceLayoutCell");
  engine::RegisterComponent<UnlockZonePriceView>("UnlockZonePriceView");
  engine::RegisterComponent<UpgradeLimiter>("UpgradeLimiter");
  engine::RegisterComponent<UpgradeUnlockVisualHandler>("UpgradeUnlockVisualHandler");
  engine::RegisterComponent<ZonePriceCell>("ZonePriceCell");
  // Name and path are separate strings and needn't match, as here.
  RegisterPopup<ZoneUnlockResourcesInfoPopup>("ZoneUnlockResourcesInfoPopup", "Popups/ZoneResources");
}

}  // namespace game
