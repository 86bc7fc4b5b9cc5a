#include "features/hotel_stats/HotelPrestigePopup.h"
#include "features/hotel_stats/HotelStatsPopup.h"
#include "features/hotel_stats/IncomeUpgrades.h"
#include "features/hotel_stats/PrestigeLesson.h"
#include "hotel/Feature.h"

/// What the player sees of a hotel from above, on the map or at the supply stations: its income, upgrades that increase
/// it, and its prestige, which lets the hotel begin anew.
namespace game::hotel_stats {

void Register(Feature&) {
  engine::RegisterComponent<IncomeUpgradeCell>("IncomeUpgradeCell");
  engine::RegisterComponent<IncomeUpgradesHandler>("IncomeUpgradesHandler");
  RegisterPopup<HotelPrestigePopup>("HotelPrestigePopup", "Popups/Prestige", PopupType::PrestigeUpgradePopup);
  RegisterPopup<HotelStatsPopup>("HotelStatsPopup", "Popups/HotelStats");
  RegisterLesson<PrestigeLesson>(TutorialStateNew::PrestigeUpgrade);
}

}  // namespace game::hotel_stats
