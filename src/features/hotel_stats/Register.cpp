#include "features/hotel_stats/HotelPrestigePopup.h"
#include "features/hotel_stats/HotelStatsPopup.h"
#include "features/hotel_stats/IncomeUpgrades.h"
#include "features/hotel_stats/PrestigeLesson.h"
#include "hotel/Feature.h"

/// A hotel seen from above: what it earned, what would improve it, and its fresh start.
namespace game::hotel_stats {

void Register(Feature&) {
  engine::RegisterComponent<IncomeUpgradeCell>("IncomeUpgradeCell");
  engine::RegisterComponent<IncomeUpgradesHandler>("IncomeUpgradesHandler");
  RegisterPopup<HotelPrestigePopup>("HotelPrestigePopup", "Popups/Prestige", PopupType::PrestigeUpgradePopup);
  RegisterPopup<HotelStatsPopup>("HotelStatsPopup", "Popups/HotelStats");
  RegisterLesson<PrestigeLesson>(TutorialStateNew::PrestigeUpgrade);
}

}  // namespace game::hotel_stats
