/*
 * Builds the holders of each feature's values with their defaults, overwrites them from the config
 * assets and later lays the remote record over the result. ReadContent has to run before
 * FillRemoteBalance, because it creates remoteData and registers the skins service that the remote
 * step fills.
 */
#include "core/NetworkTimeData.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/Purchases.h"
#include "economy/balance/AuthoredBalance.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/ItemsTransferData.h"
#include "economy/balance/PlayerData.h"
#include "economy/balance/RemoteBalanceFiller.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/balance/SkinsConfig.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "ui/SoundData.h"

/// The configuration of all features, and the remote values for it.
namespace game {

GameData::GameData()
    : hotelsData(std::make_shared<HotelsData>()),
      currencyData(std::make_shared<CurrencyData>()),
      builderConfig(std::make_shared<game::BuilderConfig>()),
      ingameOfferData(std::make_shared<IngameOfferData>()),
      roomUpgradeData(std::make_shared<game::RoomUpgradeData>()),
      networkTimeData(std::make_shared<NetworkTimeData>()),
      playerData(std::make_shared<PlayerData>()),
      itemsTransferData(std::make_shared<ItemsTransferData>()),
      soundData(std::make_shared<SoundData>()),
      Purchases(std::make_shared<game::Purchases>()) {}

// The header only forward declares IncomeCalculator, and a unique_ptr can't delete an incomplete
// type, so the destructor is defined out of line.
GameData::~GameData() = default;

void GameData::ReadContent() {
  // A feature whose file isn't written yet starts with its defaults.
  const auto read = [](const char* key, auto& into) {
    engine::Assets& assets = engine::App::Get().assets;
    if (assets.FindFile("config", key)) assets.Read(key, into);
  };
  read("HotelsData", *hotelsData);
  read("CurrencyData", *currencyData);
  read("GameData", prices);
  read("BuilderConfig", *builderConfig);
  read("PlayerData", *playerData);
  read("ItemsTransferData", *itemsTransferData);
  read("RoomUpgradeData", *roomUpgradeData);
  read("SoundData", *soundData);
  read("Purchases", *Purchases);
  // The locator gets the same object that playerData points to, so remote values filled in later
  // are seen through both.
  ServiceLocator<PlayerData>::Replace(playerData);
  // Has to be registered before the next line, which reads into the service itself.
  ServiceLocator<SkinsConfig>::Replace(std::make_shared<SkinsConfig>());
  read("SkinsConfig", The<SkinsConfig>());
  // Uses the hotels read above, so it can't move before them.
  remoteData = MakeAuthoredBalance(*hotelsData);
  // Appends without looking for existing entries, so ReadContent must run only once per object.
  for (const HotelId hotel : AllHotels()) ingameOfferData->ingameOfferInfoByHotel.push_back({.id = hotel});
}

/// Each feature takes its values from the same record, in this order: balances first, since others read them.
void GameData::FillRemoteBalance() {
  const TessomGameConfig config = Remote();
  // Each step has its own catch, so a failing feature doesn't stop those after it. What a step
  // changed before it threw stays changed.
  const auto fill = [](const char* feature, const auto& step) {
    try {
      step();
    } catch (const std::exception& error) {
      engine::LogError("The remote values of {} can't be applied: {}", feature, error.what());
    }
  };
  // Sees hotelsData as read from the assets; its remote values come in the next step.
  fill("hotel balances", [&] { FillBalance(remoteData, *ingameOfferData, config, *hotelsData); });
  fill("hotels", [&] { hotelsData->FillRemote(config); });
  fill("currencies", [&] { currencyData->FillRemoteBalance(config); });
  fill("supply stations", [&] { builderConfig->LoadRemoteConfig(config); });
  fill("character levels", [&] { playerData->FillRemoteBalance(config.playerUpgradesInfo); });
  // Only the value 1 switches the clock on; 0 or 2 both pass false.
  fill("the network clock",
       [&] { networkTimeData->OverrideByRemoteConfig(config.NetworkTimeSettings, config.NetworkTimeEnabled == 1); });
  fill("carried items", [&] { itemsTransferData->FillRemoteBalance(config.zoneResourcePricesSettings); });
  fill("skins", [&] { The<SkinsConfig>().LoadRemoteConfig(config.SkinsConfig); });
  fill("prices", [&] { prices.FillRemote(config); });
}

}  // namespace game
