/*
 * Sells tools of the running event for gems and sets their worth in gems. The packs come from the
 * remote balance; the shop's card creates a cell for each of them, and the cell's button leads to
 * `Give`, which credits the tools. `ToolsOrTheirWorth` uses the same packs as a price list for
 * tools that were promised elsewhere but arrive when the event is over. The order of the rows
 * therefore matters: the first pack sets the rate.
 */
#include "features/live_events/offers/ToolPacks.h"

#include <algorithm>
#include <cmath>

#include "core/NumberFormat.h"
#include "economy/ReactiveData.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/store/ShopCards.h"
#include "engine/data/Records.h"
#include "engine/ui/Rectangle.h"
#include "features/live_events/LiveEvents.h"
#include "features/live_events/Reports.h"
#include "hotel/GameSession.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"

namespace game::live_events {

namespace {

constexpr float kPictures[] = {140, 185, 230};  // their width, by the size of the pack
constexpr int kBox = 3;                         // the largest size, shown as a box

std::vector<ToolPack> ReadPacks() {
  std::vector<ToolPack> packs;
  ForEachRow(Remote().modularEventShopPrices,
             "A pack of event tools is refused: ", [&packs](const std::string&, const engine::Json& row) {
               auto pack = engine::ReadJson<ToolPack>(row);
               // The size is corrected rather than refused, since it only chooses the picture. It
               // must lie between 1 and 3, because `Initialize` uses it as an index into
               // `kPictures`.
               pack.size = std::clamp(pack.size, 1, kBox);
               limits::kAmount.Check(pack.reward);
               limits::kPrice.Check(pack.price.value);
               limits::kDiscount.Check(pack.discountValue);
               // The cell's button takes gems, and `ToolsOrTheirWorth` pays the price out as gems,
               // so another currency would be counted wrongly.
               if (pack.price.currency != Currency::Gem) throw std::runtime_error("it doesn't cost gems");
               packs.push_back(pack);
             });
  return packs;
}

}  // namespace

// Tools are given only while the event is active, at its running stage and not past its end;
// otherwise the first pack sets the rate, rounded up in the player's favour. If that pack holds 10
// tools for 25 gems, 3 tools are worth 3 * 25 / 10 = 7.5, so 8 gems. Throws when there is no pack
// to take a price from.
Rewards ToolsOrTheirWorth(int count) {
  const LiveEvents& events = Events();
  const auto kind = events.Kind();
  if (kind && kind->isActive && events.Record().stage == EventStage::Running && !events.HasEnded()) {
    return {{std::string(engine::ToName(kind->tools)), static_cast<float>(count)}};
  }
  const std::vector<ToolPack> packs = ReadPacks();
  if (packs.empty()) throw std::runtime_error("tools have no price: there is no pack of them");
  const float gems = static_cast<float>(count) * packs[0].price.value / static_cast<float>(packs[0].reward);
  return {{"Gem", std::ceil(gems)}};
}

void ToolPack::Describe(engine::Fields<ToolPack>& fields) {
  using T = ToolPack;
  fields.Add<&T::size>("size").Add<&T::reward>("reward").Add<&T::price>("price");
  fields.Add<&T::priceWithoutDiscount>("priceWithoutDiscount").Add<&T::discountValue>("discountValue");
}

// --- A pack ---

void ToolPackCell::Describe(engine::Fields<ToolPackCell>& fields) {
  using T = ToolPackCell;
  fields.Add<&T::_icon>("icon").Add<&T::_amount>("amount").Add<&T::_percent>("percent").Add<&T::_buy>("buy");
  fields.Add<&T::_usualPrice>("usualPrice").Add<&T::_discount>("discount");
}

void ToolPackCell::OnCreated() {
  _buy->onClick.Add({*this, [this](SimpleButton&) { Give(); }});
}

void ToolPackCell::Initialize(const ToolPack& pack) {
  _pack = pack;
  const auto kind = Events().Kind();
  const bool isWholeBox = pack.size == kBox;
  if (kind) _icon->Show(isWholeBox ? kind->toolBoxPicture : kind->tool);
  // Sizes count from 1 and the table from 0: size 1 gives 140, size 3 gives 230.
  _icon->GetNode().Need<engine::Rectangle>().size = engine::vec2(kPictures[pack.size - 1]);
  _amount->text = "x" + ToFormatNumber(static_cast<float>(pack.reward));
  _discount->SetActive(pack.HasDiscount());
  // Without a discount the usual price is hidden together with the badge, though both texts are
  // still filled in below.
  _usualPrice->GetNode().SetActive(pack.HasDiscount());
  _percent->text = ToDiscount(pack.discountValue);
  _usualPrice->text = ToFormatNumber(pack.priceWithoutDiscount.value);
  _buy->Initialize(The<GameSession>(), static_cast<int>(pack.price.value), "weapon_popup",
                   CurrencyButton::OpenSource::Weapon_Popup);
  // Nobody pays for tools of an event that is over.
  _subscriptions.Add(The<ReactiveData>().ModularEventInProcess.SubscribeWithSkip(
      {*this, [this](bool isInProcess) { _buy->SetInteractable(isInProcess); }}));
}

void ToolPackCell::Give() {
  const auto kind = Events().Kind();
  if (!kind) return;
  // Taken before the wallet changes, because the report needs the number from before the purchase.
  const int before = Events().Tools();
  The<Wallet>().Accrue({kind->tools, static_cast<float>(_pack.reward)},
                       {.place = "modular_event_shop_offer", .from = _icon->GetNode()});
  ReportToolsGot(_pack.reward, before, "hard");
  PlaySound(SoundType::perk_get);
}

// --- The card ---

void ToolPacksCard::Describe(engine::Fields<ToolPacksCard>& fields) {
  fields.Add<&ToolPacksCard::_cell>("cell").Add<&ToolPacksCard::_cells>("cells");
  fields.Add<&ToolPacksCard::_timer>("timer");
}

void ToolPacksCard::OnCreated() {
  // The timer needs the live events and the cells need the game session, so without either the
  // card stays empty.
  if (!ServiceLocator<LiveEvents>::IsRegistered() || !ServiceLocator<GameSession>::IsRegistered()) return;
  _timer->Initialize([] { return Events().TimeLeft(); });
  // The packs are read once, when the card is created; a card that already exists doesn't follow
  // later changes of the balance.
  for (const ToolPack& pack : ReadPacks()) Create<ToolPackCell>(_cell, *_cells).Initialize(pack);
}

void RegisterToolPacks() {
  engine::RegisterComponent<ToolPackCell>("EventToolPack");
  engine::RegisterComponent<ToolPacksCard>("EventToolPacks");
  RegisterShopCard({InAppShopItemType::ModularEvent, "Shop/ToolPacks", [] { return Events().IsInProcess(); }});
}

}  // namespace game::live_events
