/*
 * Fills the game's configuration in two passes: ReadContent loads the content files and builds the
 * hotel balances, then FillRemoteBalance lays the remote values over them. The order matters,
 * because the second pass changes what the first has put there. The constructor creates the
 * feature objects up front, so both passes write into existing ones.
 */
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
#include "store/Purchases.h"
#include "ui/CurrencyData.h"
#include "ui/SocialNetworks.h"
#include "ui/SoundData.h"

/// The configuration of all features, and the remote values for it.
namespace startup {

// Only configuration is created here. The wallet, the saved game and the current hotel are still
// null afterwards, so nothing that needs progress may be called yet.
GameData::GameData()
    : hotelsData(std::make_shared<HotelsData>()),
      currencyData(std::make_shared<ui::CurrencyData>()),
      builderConfig(std::make_shared<builder::BuilderConfig>()),
      ingameOfferData(std::make_shared<passes::IngameOfferData>()),
      roomUpgradeData(std::make_shared<progression::RoomUpgradeData>()),
      networkTimeData(std::make_shared<NetworkTimeData>()),
      playerData(std::make_shared<player::PlayerData>()),
      itemsTransferData(std::make_shared<progression::ItemsTransferData>()),
      soundData(std::make_shared<ui::SoundData>()),
      Purchases(std::make_shared<store::Purchases>()),
      socialNetworksData(std::make_shared<ui::SocialNetworksData>()) {}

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
  read("SocialNetworksData", *socialNetworksData);
  // Built from the hotels, so HotelsData has to be read before this.
  remoteData = MakeAuthoredBalance(*hotelsData);
  // The entries are appended with nothing but their id set. A second call on the same object would
  // add them again; Boot makes a new GameData for each attempt.
  for (const HotelId hotel : AllHotels()) ingameOfferData->ingameOfferInfoByHotel.push_back({.id = hotel});
}

/// Each feature takes its values from the same record, in this order: balances first, since others read them.
void GameData::FillRemoteBalance() {
  const TessomGameConfig config = Remote();
  // Keeps the features apart: a step that throws is logged and the next ones still run. If the
  // currencies fail, for example, everything from the supply stations to the prices is still
  // filled. What the failed step had already changed is not rolled back.
  const auto fill = [](const char* feature, const auto& step) {
    try {
      step();
    } catch (const std::exception& error) {
      engine::LogError("The remote values of {} can't be applied: {}", feature, error.what());
    }
  };
  // Works on the balances and the offer entries for each hotel that ReadContent has made.
  fill("hotel balances", [&] { FillBalance(remoteData, *ingameOfferData, config, *hotelsData); });
  fill("hotels", [&] { hotelsData->FillRemote(config); });
  fill("currencies", [&] { currencyData->FillRemoteBalance(config); });
  fill("supply stations", [&] { builderConfig->LoadRemoteConfig(config); });
  fill("social networks", [&] { socialNetworksData->OverrideByRemoteConfig(config); });
  fill("character levels", [&] { playerData->FillRemoteBalance(config.playerUpgradesInfo); });
  fill("the network clock", [&] { networkTimeData->OverrideByRemoteConfig(config); });
  fill("carried items", [&] { itemsTransferData->FillRemoteBalance(config.zoneResourcePricesSettings); });
  fill("prices", [&] { prices.FillRemote(config); });
}

}  // namespace startup
