/*
 * Holds two popups of the wheel: a list of the prizes with their chances, and an offer for a
 * player who is short of tickets. The offer has two ways to the same end: buying the missing
 * number for gems, or watching an advert for the price of one spin. Both lead to `Give`, which
 * adds the tickets to the wallet and closes the popup with true.
 */
#include "features/live_events/wheel/WheelPopups.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "features/live_events/Reports.h"
#include "features/live_events/wheel/Wheel.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/RewardedButton.h"
#include "kit/Kit.h"
#include "ui/PopIn.h"

namespace game::live_events {

// --- Possible prizes ---

void PossiblePrizesPopup::Describe(engine::Fields<PossiblePrizesPopup>& fields) {
  using T = PossiblePrizesPopup;
  fields.Inherit<PopupBase>().Add<&T::_plate>("plate").Add<&T::_plates>("plates").Add<&T::_ok>("ok");
}

void PossiblePrizesPopup::OnCreated() {
  PopupBase::OnCreated();
  _ok->onClick.Add({*this, [this] { Close(); }});
}

void PossiblePrizesPopup::Show(const PossiblePrizes&) {
  const auto slots = The<Wheel>().UsefulSlots().slots;
  std::vector<std::size_t> order(slots.size());
  std::iota(order.begin(), order.end(), 0);
  // Puts the rarest prizes first; equal chances keep the order of the wheel. Indices are sorted
  // instead of the slots because `PrizeOf` needs a slot's own index.
  std::ranges::stable_sort(order, {}, [&](std::size_t i) { return slots[i].chance; });
  for (const std::size_t i : order) {
    if (slots[i].chance <= 0) continue;
    auto& plate = Create<PrizePlate>(_plate, *_plates);
    plate.Show(The<Wheel>().PrizeOf(i), slots[i].rarity);
    plate.ShowChance(slots[i].chance, slots[i].rarity);
  }
  ReportWheelInfo();
}

// --- Not enough tickets ---

void MissingTicketsPopup::Describe(engine::Fields<MissingTicketsPopup>& fields) {
  using T = MissingTicketsPopup;
  fields.Inherit<PopupBase>().Add<&T::_missing>("missing").Add<&T::_allText>("allText").Add<&T::_freeText>("freeText");
  fields.Add<&T::_buy>("buy").Add<&T::_watch>("watch");
}

void MissingTicketsPopup::OnCreated() {
  PopupBase::OnCreated();
  // Reads the count when the button reports, so it gives the number that this popup was opened
  // with.
  _buy->onClick.Add({*this, [this](SimpleButton&) { Give(Asked().count, "hard"); }});
  _watch->onClick.Add({*this, [this](SimpleButton&) { Give(The<Wheel>().Data().spinPrice, "RV"); }});
}

void MissingTicketsPopup::Show(const MissingTickets& missing) {
  const auto say = [](const engine::Ref<LocalizedText>& text, int tickets) {
    text->SetValue(LocalizedText::GetLocalizedText("ui_valentine_get"_text, std::to_string(tickets)));
  };
  _missing->text = std::to_string(missing.count);
  say(_allText, missing.count);
  say(_freeText, The<Wheel>().Data().spinPrice);
  _watch->Initialize(nullptr, Ads::AD_REWARDED_LOTTERY_TICKET);
  kit::Kit::Get().publisher.TrackRewardedOfferShown(Ads::AD_REWARDED_LOTTERY_TICKET);
  const auto* rate = The<CurrencyData>().GetCurrencyExchangeRate(Currency::LotteryTicket, Currency::Gem);
  // Without an exchange rate the tickets have no price in gems: the button is hidden, and the
  // advert is the offer that remains.
  _buy->GetNode().SetActive(rate != nullptr);
  if (!rate) return;
  // The rate sells `currency.value` tickets for `exchangePrice.value` gems. At 10 tickets for 25
  // gems, 7 missing ones cost 17.5, rounded up to 18.
  const float gems = static_cast<float>(missing.count) * rate->exchangePrice.value / rate->currency.value;
  _buy->Initialize(The<GameSession>(), static_cast<int>(std::ceil(gems)), "lottery",
                   CurrencyButton::OpenSource::Lottery);
}

void MissingTicketsPopup::Deinitialize() { _buy->Deinitialize(); }

void MissingTicketsPopup::Give(int tickets, const char* source) {
  // Both buttons can report, for instance when an advert ends after a purchase; the first one pays
  // and later ones are ignored.
  if (IsAnswered()) return;
  The<Wallet>().Accrue({Currency::LotteryTicket, static_cast<float>(tickets)},
                       {.place = "lottery", .from = _missing->GetNode(), .source = source});
  CloseWith(true);
}

}  // namespace game::live_events
