/*
 * Builds the balance records that the whole game shares and publishes each one as a service. The
 * steps first read the files into new records, then add the balance of the hotels, then run
 * LayOver twice: once with the built-in documents and once with the server's values. The steps
 * pass nothing to each other directly and meet only in the services, so their order must be kept
 * even when they are spread over frames.
 */
#include "economy/balance/Configuration.h"

#include <tuple>

#include "core/NetworkTimeData.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/AuthoredBalance.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/DefaultDocuments.h"
#include "economy/balance/GamePrices.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/ItemsTransferData.h"
#include "economy/balance/PlayerData.h"
#include "economy/balance/RemoteBalanceFiller.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RemoteTables.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/balance/SkinsConfig.h"
#include "economy/balance/StationIcons.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/store/Purchases.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/ConfigTypes.h"
#include "ui/SoundData.h"

namespace game {

namespace {

/// A record and its file in content/config/.
template <class T>
struct File {
  using Record = T;
  const char* key;
};

// Read and RegisterConfiguration both walk this table, so a record added here is loaded and also
// made known to the content checker.
constexpr std::tuple kFiles = {
    File<HotelsData>{"HotelsData"},
    File<CurrencyData>{"CurrencyData"},
    File<GamePrices>{"GameData"},
    File<IngameOfferData>{"IngameOfferData"},
    File<PlayerData>{"PlayerData"},
    File<SkinsConfig>{"SkinsConfig"},
    File<ItemsTransferData>{"ItemsTransferData"},
    File<RoomUpgradeData>{"RoomUpgradeData"},
    File<StationIcons>{"StationIcons"},
    File<SoundData>{"SoundData"},
    File<Purchases>{"Purchases"},
};

template <class T>
T& Make() {
  // A new object takes the place of the old service, so loading again starts from the defaults and
  // not from values that an earlier load laid over them.
  ServiceLocator<T>::Replace(std::make_shared<T>());
  return The<T>();
}

template <class T>
void Read(File<T> file) {
  engine::App::Get().assets.Read(file.key, Make<T>());
}

/// Each record refuses invalid values itself.
void LayOver(const TessomGameConfig& remote) {
  FillBalance({The<HotelBalances>(), The<IngameOfferData>(), The<HotelsData>()}, remote);
  The<HotelsData>().FillRemote(remote);
  The<CurrencyData>().FillRemoteBalance(remote);
  The<BuilderConfig>().LoadRemoteConfig(remote);
  The<PlayerData>().FillRemoteBalance(remote.playerUpgradesInfo);
  The<SkinsConfig>().LoadRemoteConfig(remote.SkinsConfig);
  // Any value of NetworkTimeEnabled other than 1 counts as off.
  The<NetworkTimeData>().OverrideByRemoteConfig(remote.NetworkTimeSettings, remote.NetworkTimeEnabled == 1);
  The<ItemsTransferData>().FillRemoteBalance(remote.zoneResourcePricesSettings);
  The<GamePrices>().FillRemote(remote);
  The<Purchases>().FillRemote(remote);
}

}  // namespace

std::vector<void (*)()> StepsOfConfiguration() {
  return {
      [] {
        // These records have to exist first: the next step writes into IngameOfferData and
        // HotelsData, and LayOver reaches the others through The.
        std::apply([](auto... file) { (Read(file), ...); }, kFiles);
        Make<BuilderConfig>().ReadAuthored(DefaultDocument("BuilderConfig"));
        Make<NetworkTimeData>();
      },
      [] { ReadAuthoredBalance(Make<HotelBalances>(), The<IngameOfferData>(), The<HotelsData>()); },
      [] { const TessomGameConfig builtIn; },  // creating one reads the built-in documents, which stay cached
      [] { LayOver(TessomGameConfig()); },
      [] { LayOver(Remote()); },  // what a server left out, or spoiled, keeps its built-in value
  };
}

void LoadConfiguration() {
  for (const auto step : StepsOfConfiguration()) step();
}

void RegisterConfiguration() {
  std::apply([](auto... file) { (engine::RegisterConfig<typename decltype(file)::Record>(file.key), ...); }, kFiles);
}

}  // namespace game
