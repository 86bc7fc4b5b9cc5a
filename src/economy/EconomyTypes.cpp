#include "economy/EconomyTypes.h"

#include "core/Installation.h"
#include "economy/CurrencyData.h"
#include "economy/Purchases.h"
#include "economy/balance/GamePrices.h"
#include "economy/balance/HotelBalance.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/ItemsTransferData.h"
#include "economy/balance/PlayerData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/balance/SkinsConfig.h"
#include "engine/data/ConfigTypes.h"

namespace game {

void RegisterEconomyTypes() {
  RegisterHotelBalances();
  engine::RegisterConfig<CurrencyData>("CurrencyData");
  engine::RegisterConfig<SkinsConfig>("SkinsConfig");
  engine::RegisterConfig<GamePrices>("GameData");
  engine::RegisterConfig<HotelsData>("HotelsData");
  engine::RegisterConfig<InstallationSettings>("Installation");
  engine::RegisterConfig<ItemsTransferData>("ItemsTransferData");
  engine::RegisterConfig<PlayerData>("PlayerData");
  engine::RegisterConfig<Purchases>("Purchases");
  engine::RegisterConfig<RoomUpgradeData>("RoomUpgradeData");
}

}  // namespace game
