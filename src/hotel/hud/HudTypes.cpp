/*
 * Ties the classes of the HUD to the text names by which the engine and the popup system know
 * them, all in one function without state.
 */
#include "hotel/hud/HudTypes.h"

#include "hotel/hud/AdvertPanel.h"
#include "hotel/hud/CounterMoneyFlightHandler.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/IconSwitcher.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/NotEnoughTokens.h"
#include "hotel/hud/NotificationWithTimer.h"
#include "hotel/hud/PeeksOut.h"
#include "hotel/hud/PopupShade.h"
#include "hotel/hud/ResourcesCounter.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/hud/StarsBar.h"
#include "hotel/hud/StorePanel.h"
#include "hotel/hud/TargetPointer.h"
#include "hotel/hud/TargetPointingControllerUI.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/hud/TileTray.h"
#include "hotel/hud/TransportUiController.h"

namespace game {

// The names are plain strings that the compiler doesn't compare with the classes: a misspelt name
// still builds, and renaming a class leaves its string as it was. The calls pass nothing to one
// another. A new component needs its header above and a line here.
void RegisterHudTypes() {
  engine::RegisterComponent<AdvertPanel>("AdvertPanel");
  engine::RegisterComponent<BaseIconSwitcher>("BaseIconSwitcher");
  // Declared in the header of `CurrencyButton`, as `GemsButton` is; some other classes here share
  // a header, too.
  engine::RegisterComponent<ButtonWithPrice>("ButtonWithPrice");
  engine::RegisterComponent<CounterMoneyFlightHandler>("CounterMoneyFlightHandler");
  engine::RegisterComponent<CurrencyButton>("CurrencyButton");
  engine::RegisterComponent<CurrencyIconSwitcher>("CurrencyIconSwitcher");
  // Registered in its own right although it derives from `CurrencyButton`, since each call names
  // one exact type. Its `Describe` takes over the fields of the base.
  engine::RegisterComponent<GemsButton>("GemsButton");
  engine::RegisterComponent<HudScreen>("HudScreen");
  engine::RegisterComponent<MoneyCounter>("MoneyCounter");
  engine::RegisterComponent<MoneyFlightItem>("MoneyFlightItem");
  engine::RegisterComponent<NoThanks>("NoThanks");
  // Popups go through `RegisterPopup`, which takes a path besides the name.
  RegisterPopup<NotEnoughTokens>("NotEnoughTokens", "Popups/NotEnoughTokens");
  engine::RegisterComponent<NotificationWithTimer>("NotificationWithTimer");
  engine::RegisterComponent<PeeksOut>("PeeksOut");
  engine::RegisterComponent<PopupShade>("PopupShade");
  engine::RegisterComponent<ResourceCounterHelper>("ResourceCounterHelper");
  engine::RegisterComponent<ResourcesCounter>("ResourcesCounter");
  engine::RegisterComponent<RewardCell>("RewardCell");
  // The path lacks the ending that the name has, so one can't be derived from the other.
  RegisterPopup<RewardClaimPopup>("RewardClaimPopup", "Popups/RewardClaim");
  engine::RegisterComponent<RewardedButton>("RewardedButton");
  engine::RegisterComponent<RewardedButtonWithCurrency>("RewardedButtonWithCurrency");
  engine::RegisterComponent<TargetPointer>("TargetPointer");
  engine::RegisterComponent<TargetPointingControllerUI>("TargetPointingControllerUI");
  engine::RegisterComponent<TileTray>("TileTray");
  engine::RegisterComponent<TopPanel>("TopPanel");
  engine::RegisterComponent<TransportUiController>("TransportUiController");
  engine::RegisterComponent<TrayCard>("TrayCard");
  engine::RegisterComponent<TrayTile>("TrayTile");
  engine::RegisterComponent<StarsBar>("StarsBar");
  engine::RegisterComponent<StorePanel>("StorePanel");
}

}  // namespace game
