/*
 * Presents the piggy bank on a card with two faces, the bank and an explanation of how it works.
 * Show chooses the first face, and Check then redraws the bank from the service whenever its state
 * or its gems change. TurnOver animates the change of face, which buttons or the timer of the
 * explanation ask for. Buy runs as a coroutine and uses _isBuying to keep the button inactive
 * until the service answers.
 */
#include "features/piggy_bank/PiggyBankPopup.h"

#include "core/NumberFormat.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/hud/TopPanel.h"

namespace game::piggy_bank {

namespace {

constexpr float kTurnSeconds = 0.8f;

PiggyBankService& Service() { return The<PiggyBankService>(); }

/// The first text is for a bank whose purchase also removes adverts.
LocalizationKeys Either(LocalizationKeys withNoAds, LocalizationKeys plain) {
  return Service().ShouldSellNoAds() ? withNoAds : plain;
}

}  // namespace

// --- The scale ---

void GemsScale::Describe(engine::Fields<GemsScale>& fields) {
  using T = GemsScale;
  fields.Add<&T::_bar>("bar").Add<&T::_middle>("middle").Add<&T::_middleCheck>("middleCheck");
  fields.Add<&T::_middleValue>("middleValue").Add<&T::_endValue>("endValue");
}

void GemsScale::Show(int gems, const BankKind& bank) {
  const auto capacity = static_cast<float>(bank.maxBorder);
  // With a minBorder of 30 and a maxBorder of 50 the mark stands at 0.6, and 45 gems fill the bar
  // to 0.9.
  const float middle = static_cast<float>(bank.minBorder) / capacity;
  const bool isReached = gems >= bank.minBorder;
  _bar->SetValue(static_cast<float>(gems) / capacity);
  // Equal anchors keep the mark at one point of the bar, whatever the width of the bar is.
  _middle->anchorMin.x = _middle->anchorMax.x = middle;
  _middleCheck->SetActive(isReached);
  // The check mark takes the place of the number once the border is reached.
  _middleValue->GetNode().SetActive(!isReached);
  _middleValue->text = ToFormatNumber(static_cast<float>(bank.minBorder));
  _endValue->text = ToFormatNumber(capacity);
}

// --- How it works ---

void TooltipContent::Describe(engine::Fields<TooltipContent>& fields) {
  using T = TooltipContent;
  fields.Add<&T::_okButton>("okButton").Add<&T::_description>("description").Add<&T::_piggyIcon>("piggyIcon");
}

void TooltipContent::OnCreated() {
  _okButton->onClick.Add({*this, [this] { OnClose.Raise(); }});
}

void TooltipContent::OnEnabled() {
  const PiggyBankData& data = Service().Bank().Data();
  const BankKind& bank = Service().Bank().Kind();
  // The time starts afresh whenever this face is enabled.
  _currentTimer = static_cast<float>(data.tooltipActiveTime);
  _piggyIcon->Initialize(data.tooltipIcon);
  _description->SetValue(Either("piggy_bank_info_descr_noads"_text, "piggy_bank_info_descr"_text),
                         LocalizedText::NumberParams{bank.minBorder, bank.maxBorder});
}

void TooltipContent::OnUpdate() {
  // A negative time means that the timer has already asked to close, so it raises OnClose only
  // once each time it is enabled. While freezeTimer is set, the remaining time is kept.
  if (freezeTimer || _currentTimer < 0) return;
  _currentTimer -= engine::App::Get().time.delta;
  if (_currentTimer < 0) OnClose.Raise();
}

// --- The popup ---

void PiggyBankPopup::Describe(engine::Fields<PiggyBankPopup>& fields) {
  using T = PiggyBankPopup;
  fields.Inherit<PopupBase>().Add<&T::_card>("card").Add<&T::_main>("main").Add<&T::_tooltip>("tooltip");
  fields.Add<&T::_closeButton>("closeButton").Add<&T::_tooltipButton>("tooltipButton").Add<&T::_okButton>("okButton");
  fields.Add<&T::_buyButton>("buyButton").Add<&T::_amountBubble>("amountBubble").Add<&T::_amount>("amount");
  fields.Add<&T::_piggyIcon>("piggyIcon").Add<&T::_noAds>("noAds").Add<&T::_description>("description");
  fields.Add<&T::_additionalDescription>("additionalDescription").Add<&T::_timer>("timer").Add<&T::_scale>("scale");
  fields.Add<&T::_topPanel>("topPanel");
}

void PiggyBankPopup::OnCreated() {
  PopupBase::OnCreated();
  _okButton->onClick.Add({*this, [this] { Close(); }});
  _buyButton->onClick.Add({*this, [this](SimpleButton&) { Buy().Detach(); }});
  _tooltipButton->onClick.Add({*this, [this] { TurnOver(false); }});
  _tooltip->OnClose.Add({*this, [this] { TurnOver(true); }});
  // Both events lead to the same full redraw, so it doesn't matter which of them comes first when
  // a sale changes the gems and the bank.
  Service().OnStateChanged.Add({*this, [this](PiggyBankState) { Check(); }});
  Service().Bank().OnGemsChanged.Add({*this, [this](int, int) { Check(); }});
}

void PiggyBankPopup::Show(const ShowPiggyBank& question) {
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  _timer->Initialize([] { return Service().TimeLeft(); });
  // The first face appears without a turn. A ShowPiggyBank with opensOnTooltip set starts with the
  // explanation.
  ShowFace(!question.opensOnTooltip);
  Check();
}

void PiggyBankPopup::Deinitialize() { _topPanel->Deinitialize(); }

/// Shows the bank as it is now.
void PiggyBankPopup::Check() {
  Bank& bank = Service().Bank();
  const PiggyBankFillState fill = bank.FillState();
  const bool isLastChance = Service().State() == PiggyBankState::LastChance;
  const bool isEmpty = fill == PiggyBankFillState::Empty;

  _buyButton->Initialized(bank.Kind().inapp);
  // An empty bank has nothing to sell, so the OK button, which just closes the popup, replaces the
  // buy button.
  _buyButton->GetNode().SetActive(!isEmpty);
  // A bank below its border shows the button inactive. The flag matters because gems or state may
  // change during a purchase, and this redraw would otherwise make the button active again.
  _buyButton->SetState(bank.CanBuy() && !_isBuying ? SimpleButton::ButtonState::Active
                                                   : SimpleButton::ButtonState::Inactive);
  _okButton->GetNode().SetActive(isEmpty);
  _amountBubble->SetActive(!isEmpty);
  _amount->text = ToFormatNumber(static_cast<float>(bank.Gems()));
  // The scale shows how far there is to go, which no longer helps when the bank is full or its
  // time is over.
  _scale->GetNode().SetActive(fill != PiggyBankFillState::FullyFilled && !isLastChance);
  _scale->Show(bank.Gems(), bank.Kind());
  _noAds->SetActive(Service().ShouldSellNoAds());
  // If the state has no look, the icon stays as it was.
  if (const auto* look = bank.Data().FindLook(fill)) _piggyIcon->Initialize(look->popupIcon);
  _timer->GetNode().SetActive(!isLastChance);  // would only show "0:00"
  Explain(fill, isLastChance);
}

void PiggyBankPopup::Explain(PiggyBankFillState fill, bool isLastChance) {
  LocalizationKeys description, addition;
  const Bank& bank = Service().Bank();
  // The last chance comes first because it can coincide with any fill, and its text must win over
  // the one for a full bank.
  if (isLastChance) {
    description = Either("piggy_bank_descr_last_chance_noads"_text, "piggy_bank_descr_last_chance"_text);
    addition = "piggy_bank_last_chance"_text;
  } else if (fill == PiggyBankFillState::FullyFilled) {
    description = Either("piggy_bank_descr_full_noads"_text, "piggy_bank_descr_full"_text);
    addition = "piggy_bank_full"_text;
  } else if (fill == PiggyBankFillState::FilledMoreThanBorder) {
    description = Either("piggy_bank_descr_can_buy_noads"_text, "piggy_bank_descr_can_buy"_text);
    addition = "piggy_bank_can_buy"_text;
  } else if (fill == PiggyBankFillState::FilledLessThanBorder) {
    description = Either("piggy_bank_descr_cant_bought_noads"_text, "piggy_bank_descr_cant_bought"_text);
  } else if (bank.Record().currentBoughtCount > 0) {
    description = "piggy_bank_descr_empty_after_buy"_text;
  } else {
    description = Either("piggy_bank_descr_empty_noads"_text, "piggy_bank_descr_empty"_text);
  }
  _description->SetValue(description, LocalizedText::NumberParams{bank.Kind().minBorder});
  // The states below the border set no addition, so its line is hidden for them.
  _additionalDescription->GetNode().SetActive(addition != LocalizationKeys());
  _additionalDescription->SetValue(addition);
}

void PiggyBankPopup::TurnOver(bool toBank) {
  // The OK button and the timer can both ask for the same turn. A request for the face on show is
  // ignored, as is one during a turn: the faces change only halfway, so the first test alone would
  // let a second turn begin.
  if (toBank == _main->IsActiveSelf() || engine::IsTweened(*_card)) return;
  engine::Sequence turn;
  // The card narrows to nothing while it grows slightly taller, which looks like a turn. The faces
  // are swapped at width 0, when the change can't be seen, and the second half widens it again.
  turn.Append(engine::ScaleTo(*_card, engine::vec3(0, 1.06f, 1), kTurnSeconds / 2).With(engine::Ease::InQuad));
  turn.AppendCall([this, toBank] { ShowFace(toBank); });
  turn.Append(engine::ScaleTo(*_card, 1, kTurnSeconds / 2)).Link(*_card);
}

void PiggyBankPopup::ShowFace(bool isBank) {
  _main->SetActive(isBank);
  _tooltip->GetNode().SetActive(!isBank);
  // Listeners get true for the bank and false for the explanation, also for the first face that
  // Show sets.
  OnContentSwitched.Raise(isBank);
}

engine::Task<> PiggyBankPopup::Buy() {
  _isBuying = true;
  // This makes the button inactive before the wait begins, so that a second click can't start
  // another purchase.
  Check();
  const bool wasBought = co_await Service().Buy();
  // The flag must be cleared before the last Check, or the button would stay inactive after a
  // purchase that failed. After a success the popup closes and needs no redraw.
  _isBuying = false;
  if (wasBought) co_return Close();
  Check();
}

}  // namespace game::piggy_bank
