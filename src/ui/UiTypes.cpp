#include "ui/UiTypes.h"

#include "engine/data/ConfigTypes.h"
#include "ui/AdvertPanel.h"
#include "ui/AnimationStateItemTracker.h"
#include "ui/Awning.h"
#include "ui/Brick.h"
#include "ui/ButtonScaleBehaviour.h"
#include "ui/CounterMoneyFlightHandler.h"
#include "ui/CurrencyButton.h"
#include "ui/DynamicElementsSequence.h"
#include "ui/IconSwitcher.h"
#include "ui/HudScreen.h"
#include "ui/Indicator.h"
#include "ui/Joystick.h"
#include "ui/LocalizedText.h"
#include "ui/MessagePopup.h"
#include "ui/MoneyCounter.h"
#include "ui/NotEnoughTokens.h"
#include "ui/NotificationWithTimer.h"
#include "ui/Passing.h"
#include "ui/RewardCell.h"
#include "ui/RewardClaimPopup.h"
#include "ui/RewardedButton.h"
#include "ui/SafeAreaFitter.h"
#include "ui/SettingsPopup.h"
#include "ui/SimpleButton.h"
#include "ui/SocialNetworks.h"
#include "ui/SotrtingLayerSwitcher.h"
#include "ui/SoundData.h"
#include "ui/Spinning.h"
#include "ui/SpriteStateSwitcher.h"
#include "ui/SwitchableButton.h"
#include "ui/Tabs.h"
#include "ui/TopPanel.h"
#include "ui/TouchFinger.h"
#include "ui/UICircleTimer.h"
#include "ui/UIController.h"
#include "ui/UIEventTimer.h"
#include "ui/UW.h"

namespace ui {

void RegisterUiTypes() {
  engine::RegisterComponent<AdvertPanel>("AdvertPanel");
  engine::RegisterComponent<AnimationStateItemTracker>("AnimationStateItemTracker");
  engine::RegisterComponent<AutoDestroyable>("AutoDestroyable");
  engine::RegisterComponent<AutoDisable>("AutoDisable");
  engine::RegisterComponent<Awning>("Awning");
  engine::RegisterComponent<BaseIconSwitcher>("BaseIconSwitcher");
  engine::RegisterComponent<Brick>("Brick");
  engine::RegisterComponent<ButtonScaleBehaviour>("ButtonScaleBehaviour");
  engine::RegisterComponent<ButtonSoundBehaviour>("ButtonSoundBehaviour");
  engine::RegisterComponent<ButtonWithPrice>("ButtonWithPrice");
  engine::RegisterComponent<CounterMoneyFlightHandler>("CounterMoneyFlightHandler");
  engine::RegisterComponent<CurrencyButton>("CurrencyButton");
  engine::RegisterComponent<CurrencyIconSwitcher>("CurrencyIconSwitcher");
  engine::RegisterComponent<DynamicElement>("DynamicElement");
  engine::RegisterComponent<DynamicElementsSequence>("DynamicElementsSequence");
  engine::RegisterComponent<GemsButton>("GemsButton");
  engine::RegisterComponent<HudScreen>("HudScreen");
  engine::RegisterComponent<Indicator>("Indicator");
  engine::RegisterComponent<Joystick>("Joystick");
  engine::RegisterComponent<LocalizedText>("LocalizedText");
  engine::RegisterComponent<MessagePopup>("MessagePopup");
  engine::RegisterComponent<MoneyCounter>("MoneyCounter");
  engine::RegisterComponent<MoneyFlightItem>("MoneyFlightItem");
  engine::RegisterComponent<NoThanks>("NoThanks");
  engine::RegisterComponent<NotEnoughTokens>("NotEnoughTokens");
  engine::RegisterComponent<NotificationWithTimer>("NotificationWithTimer");
  engine::RegisterComponent<PopupManager>("PopupManager");
  engine::RegisterComponent<RewardCell>("RewardCell");
  engine::RegisterComponent<RewardClaimPopup>("RewardClaimPopup");
  engine::RegisterComponent<RewardedButton>("RewardedButton");
  engine::RegisterComponent<RewardedButtonWithCurrency>("RewardedButtonWithCurrency");
  engine::RegisterComponent<SafeAreaFitter>("SafeAreaFitter");
  engine::RegisterComponent<ScreenManager>("ScreenManager");
  engine::RegisterComponent<SettingsPopup>("SettingsPopup");
  engine::RegisterComponent<SimpleButton>("SimpleButton");
  engine::RegisterComponent<SocialButton>("SocialButton");
  engine::RegisterComponent<SotrtingLayerSwitcher>("SotrtingLayerSwitcher");
  engine::RegisterComponent<Spinning>("Spinning");
  engine::RegisterComponent<SpriteStateSwitcher>("SpriteStateSwitcher");
  engine::RegisterComponent<SwitchableButton>("SwitchableButton");
  engine::RegisterComponent<TabBtn>("TabBtn");
  engine::RegisterComponent<TabContent>("TabContent");
  engine::RegisterComponent<Tabs>("Tabs");
  engine::RegisterComponent<TopPanel>("TopPanel");
  engine::RegisterComponent<TouchFinger>("TouchFinger");
  engine::RegisterComponent<UICircleTimer>("UICircleTimer");
  engine::RegisterComponent<UIController>("UIController");
  engine::RegisterComponent<UIEventTimer>("UIEventTimer");
  engine::RegisterComponent<UW>("UW");

  engine::RegisterConfig<SoundData>("SoundData");
  engine::RegisterConfig<SocialNetworksData>("SocialNetworksData");
}

}  // namespace ui
