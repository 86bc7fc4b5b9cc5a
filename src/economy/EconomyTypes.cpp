/*
 * Calls the registration functions for balances, configuration and rewards in turn, then registers
 * InstallationSettings directly under the config name "Installation".
 */
#include "economy/EconomyTypes.h"

#include "core/Installation.h"
#include "economy/Rewards.h"
#include "economy/balance/Configuration.h"
#include "economy/balance/HotelBalance.h"
#include "engine/data/ConfigTypes.h"

namespace game {

void RegisterEconomyTypes() {
  RegisterHotelBalances();
  RegisterConfiguration();
  RegisterEconomyRewards();
  engine::RegisterConfig<InstallationSettings>("Installation");
}

}  // namespace game
