/*
 * Pays out gems for old money, with one popup per kind of conversion. The amount owed is a saved
 * number: Offer skips the popup when it is zero or less, Show displays it, and Claim pays it and
 * forgets it. Each question type supplies its own debt and its own place for the wallet's records,
 * so one template serves both. Register ties the popups to their prefabs and makes both offers
 * whenever a hotel opens.
 */
#include "core/NumberFormat.h"
#include "core/Saved.h"
#include "economy/MoneySourceTarget.h"
#include "economy/Wallet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "hotel/Feature.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/hud/MoneyCounter.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

/// What players of older releases get for money that no longer exists. Offered in each hotel until they take it.
namespace game::conversions {

namespace {

/// Each hotel has its own money now; gems make up for the money that all hotels shared before.
struct SeparatedMoney {
  static constexpr MoneySourceTarget kPlace = MoneySourceTarget::CurrencySeparationPopup;
  static inline const Saved<int> kDebt{"ShowCurrencyTransferPopup"};
};

/// Tickets have become gems.
struct RemovedTickets {
  static constexpr MoneySourceTarget kPlace = MoneySourceTarget::From_Tickets;
  static inline const Saved<int> kDebt{"ShowTicketsRemovalPopup"};
};

// Question has to provide a static kDebt and kPlace. The debt is paid one to one: a saved 40 is
// shown as 40 and brings 40 gems.
template <class Question>
class ConversionPopup : public Popup<Question> {
 public:
  static void Describe(engine::Fields<ConversionPopup>& fields) {
    using T = ConversionPopup;
    fields.template Inherit<PopupBase>().template Add<&T::_claimButton>("claimButton");
    fields.template Add<&T::_rewardText>("rewardText").template Add<&T::_counter>("counter");
    fields.template Add<&T::_moneyFlightRoot>("moneyFlightRoot");
  }

  void OnCreated() override {
    PopupBase::OnCreated();
    _claimButton->onClick.Add({*this, [this] { Claim().Detach(); }});
  }
  void Show(const Question&) override {
    _counter->Initialize();
    _counter->SetInteractivity(false);
    _rewardText->SetValue(ToFormatNumber(Question::kDebt.Get()));
  }
  void Deinitialize() override { _counter->Deinitialize(); }

 protected:
  // Called by Claim once the debt is forgotten and before the gems arrive. It stays empty where
  // there is no old balance to withdraw.
  virtual void TakeOldMoney() {}

 private:
  engine::Task<> Claim() {
    // Paying takes a while, and a second press in that time would start another Claim.
    this->CanvasGroup()->isInteractable = false;
    const Price gems{Currency::Gem, static_cast<float>(Question::kDebt.Get())};
    // The amount has been copied into the price above, so the debt can go first. If the game ends
    // while the gems are still on their way, the next start finds no debt and can't pay twice.
    Question::kDebt.Forget();
    TakeOldMoney();
    co_await The<Wallet>().Accrue(gems, {.place = PlaceOf(Question::kPlace), .from = _moneyFlightRoot});
    this->Close();
  }

  engine::Ref<engine::Button> _claimButton;
  engine::Ref<LocalizedText> _rewardText;
  engine::Ref<MoneyCounter> _counter;
  engine::Ref<engine::Node> _moneyFlightRoot;
};

class TicketsRemovalPopup : public ConversionPopup<RemovedTickets> {
 public:
  static void Describe(engine::Fields<TicketsRemovalPopup>& fields) {
    fields.Inherit<ConversionPopup>().Add<&TicketsRemovalPopup::_ticketsText>("ticketsText");
  }
  void Show(const RemovedTickets& question) override {
    ConversionPopup::Show(question);
    _ticketsText->SetValue(ToFormatNumber(Tickets().value));
  }

 private:
  // Read anew at each call, so the claim withdraws the whole balance of that moment, even if it
  // differs from the number shown.
  static Price Tickets() { return {Currency::Ticket, The<Wallet>().GetValue(Currency::Ticket)}; }
  void TakeOldMoney() override {
    The<Wallet>().ContinueWithdraw({{Tickets()}, {}}, {.place = PlaceOf(MoneySourceTarget::hard_conversion)});
  }
  engine::Ref<LocalizedText> _ticketsText;
};

template <class Question, GameEventType kEvent>
engine::Task<> Offer(GameSession& hotel) {
  if (Question::kDebt.Get() <= 0) co_return;
  // The turn is a local of the coroutine, so it is held until the popup has been answered.
  const Turn turn = co_await The<GameEventsService>().TryShowEvent(kEvent, hotel);
  co_await Ask(Question());
}

}  // namespace

void Register(Feature& feature) {
  RegisterPopup<ConversionPopup<SeparatedMoney>>("CurrencySeparationPopup", "Popups/CurrencySeparation");
  RegisterPopup<TicketsRemovalPopup>("TicketsRemovalPopup", "Popups/TicketsRemoval", PopupType::TicketsRemoval);
  feature.WhenHotelOpens(&Offer<SeparatedMoney, GameEventType::CurrencySeparationShow>);
  feature.WhenHotelOpens(&Offer<RemovedTickets, GameEventType::TicketsRemovalShow>);
}

}  // namespace game::conversions
