#pragma once

#include "engine/ui/Slider.h"
#include "features/piggy_bank/PiggyBankService.h"
#include "hotel/hud/CurrencyButton.h"
#include "ui/Popup.h"
#include "ui/UIEventTimer.h"

namespace game {
class TopPanel;
}
namespace game::piggy_bank {

/// How full the bank is: a bar up to what it can hold, with a mark where it can first be bought.
class GemsScale : public engine::Component {
 public:
  static void Describe(engine::Fields<GemsScale>& fields);
  void Show(int gems, const BankKind& bank);

 private:
  engine::Ref<engine::Slider> _bar;
  engine::Ref<engine::Rectangle> _middle;
  engine::Ref<engine::Node> _middleCheck;
  engine::Ref<engine::Text> _middleValue, _endValue;
};

/// The back of the card: how the bank works. It turns over by itself after a while.
class TooltipContent : public engine::Component {
 public:
  engine::Event<> OnClose;
  bool freezeTimer = false;

  static void Describe(engine::Fields<TooltipContent>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;
  engine::Node& OkButton() const { return _okButton->GetNode(); }

 private:
  engine::Ref<engine::Button> _okButton;
  engine::Ref<LocalizedText> _description;
  engine::Ref<BaseIconSwitcher> _piggyIcon;
  float _currentTimer = 0;
};

/// What is in the bank, how long it stays, and what it costs.
class PiggyBankPopup : public Popup<ShowPiggyBank> {
 public:
  engine::Event<bool> OnContentSwitched;  // whether the bank itself is seen now

  static void Describe(engine::Fields<PiggyBankPopup>& fields);
  void OnCreated() override;
  void Show(const ShowPiggyBank& question) override;
  void Deinitialize() override;

  TooltipContent& Tooltip() const { return *_tooltip; }
  engine::Button& CloseButton() const { return *_closeButton; }

 private:
  void Check();
  void Explain(PiggyBankFillState fill, bool isLastChance);
  void TurnOver(bool toBank);
  void ShowFace(bool isBank);
  engine::Task<> Buy();

  engine::Ref<engine::Node> _card, _main, _amountBubble, _noAds;
  engine::Ref<TooltipContent> _tooltip;
  engine::Ref<engine::Button> _closeButton, _tooltipButton, _okButton;
  engine::Ref<ButtonWithPrice> _buyButton;
  engine::Ref<engine::Text> _amount;
  engine::Ref<BaseIconSwitcher> _piggyIcon;
  engine::Ref<LocalizedText> _description, _additionalDescription;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<GemsScale> _scale;
  engine::Ref<TopPanel> _topPanel;
  bool _isBuying = false;
};

}  // namespace game::piggy_bank
