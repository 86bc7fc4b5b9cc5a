#include "economy/EconomyTypes.h"

#include "core/Installation.h"
#include "economy/balance/Configuration.h"
#include "economy/balance/HotelBalance.h"
#include "engine/data/ConfigTypes.h"

namespace game {

void RegisterEconomyTypes() {
  RegisterHotelBalances();
  RegisterConfiguration();
  engine::RegisterConfig<InstallationSettings>("Installation");
}

}  // namespace game
