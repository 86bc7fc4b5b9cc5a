/*
 * Registers component classes and config types with the engine, each under a string name that need
 * not match the C++ name. A single function does it in sequence: the type registrations of the
 * other modules run first, with core at the head, then this module's own components follow, and
 * the kit types, the hotel balances and the configs close the list.
 */
#include "startup/GameTypes.h"

#include "core/RateUsTrigger.h"
#include "engine/data/ConfigTypes.h"
#include "hotel/HotelTypes.h"
#include "kit/Kit.h"
#include "player/PlayerTypes.h"
#include "progression/ItemsTransferData.h"
#include "progression/ProgressionTypes.h"
#include "startup/CurrencySeparationPopup.h"
#include "staff/StaffTypes.h"
#include "startup/GamePrices.h"
#include "startup/GameSession.h"
#include "startup/HotelBalance.h"
#include "startup/HotelsData.h"
#include "startup/Installation.h"
#include "startup/LoaderScreen.h"
#include "startup/LoadingBars.h"
#include "store/Purchases.h"
#include "ui/CurrencyData.h"
#include "ui/UiTypes.h"

namespace startup {

void RegisterGameTypes() {
  core::RegisterCoreTypes();
  hotel::RegisterHotelTypes();
  player::RegisterPlayerTypes();
  progression::RegisterProgressionTypes();
  staff::RegisterStaffTypes();
  ui::RegisterUiTypes();

  engine::RegisterComponent<CurrencySeparationPopup>("CurrencySeparationPopup");
  engine::RegisterComponent<DownloadBarHandler>("DownloadBarHandler");
  engine::RegisterComponent<GameSession>("GameSession");
  engine::RegisterComponent<LoaderBarHandler>("LoaderBarHandler");
  engine::RegisterComponent<LoaderScreen>("LoaderScreen");
  engine::RegisterComponent<TicketsRemovalPopup>("TicketsRemovalPopup");

  kit::RegisterKitTypes();
  RegisterHotelBalances();
  engine::RegisterConfig<InstallationSettings>("Installation");
  engine::RegisterConfig<HotelsData>("HotelsData");
  // The registered name differs from the type: the class `GameData` of this namespace is not what
  // is registered here.
  engine::RegisterConfig<GamePrices>("GameData");
  engine::RegisterConfig<ui::CurrencyData>("CurrencyData");
  engine::RegisterConfig<progression::ItemsTransferData>("ItemsTransferData");
  engine::RegisterConfig<store::Purchases>("Purchases");
  // The palette has no class of its own; a plain map from a string to a colour serves as the
  // config.
  engine::RegisterConfig<engine::OrderedMap<std::string, engine::Color>>("Palette");
}

}  // namespace startup
