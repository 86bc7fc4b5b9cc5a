#include "builder/BuilderConfig.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "passes/IngameOfferData.h"
#include "player/PlayerData.h"
#include "progression/ItemsTransferData.h"
#include "progression/RoomUpgradeData.h"
#include "startup/AuthoredBalance.h"
#include "startup/GameData.h"
#include "startup/HotelsData.h"
#include "startup/NetworkTimeData.h"
#include "startup/RemoteBalanceFiller.h"
#include "startup/TessomGameConfig.h"
#include "ui/CurrencyData.h"

/// The configuration of all features, and the remote values for it.
namespace startup {

GameData::GameData()
    : hotelsData(std::make_shared<HotelsData>()),
      currencyData(std::make_shared<ui::CurrencyData>()),
      builderConfig(std::make_shared<builder::BuilderConfig>()),
      ingameOfferData(std::make_shared<passes::IngameOfferData>()),
      playerData(std::make_shared<player::PlayerData>()),
      roomUpgradeData(std::make_shared<progression::RoomUpgradeData>()),
      networkTimeData(std::make_shared<NetworkTimeData>()),
      itemsTransferData(std::make_shared<progression::ItemsTransferData>()) {}

GameData::~GameData() = default;

void GameData::ReadContent() {
  engine::Assets& assets = engine::App::Get().assets;
  assets.Read("HotelsData", *hotelsData);
  assets.Read("CurrencyData", *currencyData);
  assets.Read("GameData", prices);
  if (assets.FindFile("config", "BuilderConfig")) assets.Read("BuilderConfig", *builderConfig);
  assets.Read("RoomUpgradeData", *roomUpgradeData);
  assets.Read("PlayerData", *playerData);
  assets.Read("ItemsTransferData", *itemsTransferData);
  remoteData = MakeAuthoredBalance(*hotelsData);
  for (const HotelId hotel : AllHotels()) ingameOfferData->ingameOfferInfoByHotel.push_back({.id = hotel});
}

/// Each feature takes its values from the same record, in this order: balances first, since others read them.
void GameData::FillRemoteBalance() {
  const TessomGameConfig config = Remote();
  const auto fill = [](const char* feature, const auto& step) {
    try {
      step();
    } catch (const std::exception& error) {
      engine::LogError("The remote values of {} can't be applied: {}", feature, error.what());
    }
  };
  fill("hotel balances", [&] { FillBalance(remoteData, *ingameOfferData, config, *hotelsData); });
  fill("hotels", [&] { hotelsData->FillRemote(config); });
  fill("currencies", [&] { currencyData->FillRemoteBalance(config); });
  fill("supply stations", [&] { builderConfig->LoadRemoteConfig(config); });
  fill("the network clock", [&] { networkTimeData->OverrideByRemoteConfig(config); });
  fill("the character", [&] { playerData->FillRemoteBalance(config.playerUpgradesInfo); });
  fill("carried items", [&] { itemsTransferData->FillRemoteBalance(config.zoneResourcePricesSettings); });
  fill("prices", [&] { prices.FillRemote(config); });
}

}  // namespace startup
