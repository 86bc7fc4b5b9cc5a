/*
 * Shows the next gifts of the chain as a row of cells and lets the player take or buy the first.
 * `Show` fills the places, and `ShowFirst` then unlocks the front cell and brings up the button
 * that fits it. Both buttons only call the service; the row advances when the service raises
 * `OnTaken`, so free and bought gifts share the path through `MoveOn`. `_cells` keeps the order of
 * `_places`, with its front being the gift on sale. The HUD button opens the popup and reads the
 * same service for its time and dot.
 */
#include "features/endless_offer/EndlessOfferPopup.h"

#include "core/GameEventSystem.h"
#include "core/NumberFormat.h"
#include "economy/TransportType.h"
#include "economy/balance/GamePrices.h"
#include "economy/store/Purchases.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Interface.h"
#include "hotel/GameSession.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/TopPanel.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"

namespace game::endless_offer {

namespace {

constexpr float kBetweenCells = 0.15f;
// `kBeforeMove` equals the length of `GiftCell::Leave`: 0.4 + 0.3 + 0.1 + 0.3 + 0.4 = 1.5 seconds.
// Change them together, or the row moves up before the old cell is gone.
constexpr float kBeforeMove = 1.5f, kMoveSeconds = 0.5f, kBetweenMoves = 0.2f, kBeforeNewCell = 1;
constexpr float kSingleScale = 1.3f;  // of a reward that has the cell to itself

EndlessOfferService& Offer() { return The<EndlessOfferService>(); }

/// Rewards that the chain has had from the start have texts of their own here; newer ones use their general
/// description.
std::string Describe(const std::string& name, float count) {
  const auto fill = [count](LocalizationKeys key) {
    return LocalizedText::GetLocalizedText(key, ToFormatNumber(count));
  };
  // The order matters: a currency, the booster and vehicles have texts of this offer, and only
  // what is left falls through to the general description.
  if (const auto currency = engine::FromName<Currency>(name)) {
    return fill(The<GamePrices>().GetEndlessOfferLocalizationByCurrency(*currency));
  }
  if (name == "income_booster") return fill("ui_endless_offer_goldenprofit"_text);
  if (engine::FromName<TransportType>(name)) return fill("ui_endless_offer_transport"_text);
  return FindReward(name)->description(count);
}

std::string Describe(const Gift& gift) {
  std::string text;
  for (const auto& [name, count] : gift.rewards) text += (text.empty() ? "" : " + ") + Describe(name, count);
  return text;
}

}  // namespace

// --- A gift ---

void GiftCell::Describe(engine::Fields<GiftCell>& fields) {
  using T = GiftCell;
  fields.Add<&T::rewards>("rewards").Add<&T::lock>("lock").Add<&T::check>("check").Add<&T::price>("price");
  fields.Add<&T::priceText>("priceText").Add<&T::reward>("reward");
  fields.Add<&T::paidColor>("paidColor").Add<&T::readyFill>("readyFill").Add<&T::readyEdge>("readyEdge");
}

// Keeps its own copy of the gift, so what is taken or bought later is what the cell showed, even
// if the service would now work out other amounts. The source that `ReportShown` returns is kept
// for the matching report at the end.
void GiftCell::Initialize(const game::endless_offer::Gift& gift) {
  _gift = gift;
  for (const auto& [name, count] : gift.rewards) {
    auto& cell = Create<RewardCell>(reward, *rewards);
    cell.Initialize(name, count, CurrencyPlacementType::EndlessOfferPopup);
    if (gift.rewards.Size() == 1) cell.GetNode().SetLocalScale(kSingleScale);
  }
  if (!gift.IsFree()) {
    price->Need<engine::Image>().color = paidColor;
    priceText->SetValue(The<Purchases>().GetPrice(gift.productId));
  }
  _source = ReportShown(gift);
}

// A cell can reach its end in several ways: bought, popup closed or offer over. The flag lets only
// the first of them be reported.
void GiftCell::ReportEnd(const char* name) {
  if (!std::exchange(_isOver, true)) ReportSale(name, _gift, _source);
}

void GiftCell::AppearAt(const engine::Node& place) {
  GetNode().SetLocalPosition(place.LocalPosition());
  GetNode().SetLocalScale(0.0f);
}

// Takes over the scale of the place as well as its position, so the places decide how large a cell
// is. Real time is used, so the row also moves while game time is slowed.
void GiftCell::MoveTo(const engine::Node& place, float delay, engine::Ease ease) {
  engine::MoveLocalTo(GetNode(), place.LocalPosition(), kMoveSeconds).Delay(delay).With(ease).IgnoreTimeScale();
  engine::ScaleTo(GetNode(), place.LocalScale(), kMoveSeconds).Delay(delay).With(ease).IgnoreTimeScale();
}

void GiftCell::Unlock() {
  auto& back = GetNode().Need<engine::Image>();
  back.color = readyFill;
  back.edge = back.shadow = readyEdge;
  back.edgeWidth = 10;
  price->SetActive(false);
  engine::MoveLocalTo(*rewards, {0, 0, 0}, 0.3f).IgnoreTimeScale();
  engine::ScaleTo(*lock, 0, 0.3f).IgnoreTimeScale();
}

// The check is active from the start but has zero size until 0.4 seconds. The last step destroys
// the cell's own node, so the caller has to drop the cell from its list.
void GiftCell::Leave() {
  check->SetActive(true);
  check->SetLocalScale(0.0f);
  engine::Sequence leaving;
  leaving.InsertCall(0.4f, [] { PlaySound(SoundType::endless_offer_click_after_lot_chance); });
  leaving.Insert(0.4f, engine::ScaleTo(*check, 1.4f, 0.3f));
  leaving.Append(engine::ScaleTo(*check, 1, 0.1f)).AppendInterval(0.3f);
  leaving.Append(engine::ScaleTo(GetNode(), 0, 0.4f).With(engine::Ease::InBack));
  leaving.AppendCall([this] { engine::Destroy(GetNode()); }).Link(GetNode()).IgnoreTimeScale();
}

// --- The popup ---

void EndlessOfferPopup::Describe(engine::Fields<EndlessOfferPopup>& fields) {
  using T = EndlessOfferPopup;
  fields.Inherit<PopupBase>()
      .Add<&T::_topPanel>("topPanel")
      .Add<&T::_closeButton>("closeButton")
      .Add<&T::_take>("take");
  fields.Add<&T::_buy>("buy").Add<&T::_description>("description").Add<&T::_timer>("timer").Add<&T::_chain>("chain");
  fields.Add<&T::_places>("places").Add<&T::_source>("source").Add<&T::_cell>("cell");
}

void EndlessOfferPopup::OnCreated() {
  PopupBase::OnCreated();
  _closeButton->onClick.Add({*this, [this] {
                               for (const auto& cell : _cells) cell->ReportEnd("offer_closed");
                               The<UIController>().PopupManager().RemovePopupFromStack(PopupType());
                               Close();
                             }});
  // Passes on the gift of the cell and not a fresh one from the service, so that the player gets
  // the amounts he saw.
  _take->onClick.Add({*this, [this] { Offer().TakeFree(_cells.front()->Gift()); }});
  _buy->onClick.Add({*this, [this](SimpleButton&) { Buy().Detach(); }});
}

void EndlessOfferPopup::Show(const ShowEndlessOffer& question) {
  // Tells `PresentOffers` that the player has seen the chain, also when he opened it from the HUD
  // himself.
  Offer().isNew = false;
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  _timer->Initialize([] { return Offer().TimeLeft(); });
  // The cells copy the positions of the places right below, so the layout has to be final by now.
  engine::App::Get().interface.LayOutNow(GetNode());
  float delay = 0;
  for (std::size_t place = 0; place < _places.size(); ++place, delay += kBetweenCells) {
    AddCell(Offer().GiftAt(static_cast<int>(place)), *_places[place])
        .MoveTo(*_places[place], delay, engine::Ease::OutBack);
  }
  HideFirst();
  // With six places `delay` ends at 6 * 0.15 = 0.9, so the first gift unlocks after 1.05 seconds.
  // Until then neither button is visible.
  engine::CallAfter(*this, delay + kBetweenCells, [this] { ShowFirst(); }).IgnoreTimeScale();
  Offer().OnTaken.Add({*this, [this] { MoveOn().Detach(); }});
  Offer().IsActive.Subscribe({*this, [this](bool isActive) {
                                if (isActive) return;
                                for (const auto& cell : _cells) cell->ReportEnd("offer_unavailable");
                              }});
  // Set when an offer begins. The first gift is reported as ready only at the first opening; those
  // after it are reported by `MoveOn`.
  if (Offer().Record().isFirstOpen) {
    Offer().Edit([](EndlessOfferSaveData& record) { record.isFirstOpen = false; });
    ReportReady(Offer().Record().currentStep);
  }
  The<GameEventSystem>().Emit(InappPopupOpenEvent{"endless_offer", PopupType(), question.source, ""});
}

void EndlessOfferPopup::Deinitialize() {
  _topPanel->Deinitialize();
  // The node belongs to this popup. The goods registered for the offer also take an empty
  // `flightStart` as the sign that the popup is closed and that the rewards must be shown
  // elsewhere.
  Offer().flightStart = {};
}

GiftCell& EndlessOfferPopup::AddCell(const Gift& gift, const engine::Node& from) {
  auto& cell = Create<GiftCell>(_cell, *_chain);
  cell.Initialize(gift);
  cell.AppearAt(from);
  // Cells have to be added in the order of their places, as `MoveOn` pairs the two lists by index.
  _cells.push_back(cell);
  return cell;
}

// Needs at least one cell. It runs once the front cell stands in the first place, and sets the
// start of the flight to that cell's rewards before they can be granted.
void EndlessOfferPopup::ShowFirst() {
  GiftCell& first = *_cells.front();
  first.Unlock();
  Offer().flightStart = *first.rewards;
  _description->SetValue(endless_offer::Describe(first.Gift()));
  const bool isFree = first.Gift().IsFree();
  if (!isFree) _buy->Initialized(first.Gift().productId);
  engine::Node& button = isFree ? _take->GetNode() : _buy->GetNode();
  button.SetActive(true);
  button.SetLocalScale(0.0f);
  engine::ScaleTo(button, 1, 0.3f).With(engine::Ease::OutBack).IgnoreTimeScale();
}

void EndlessOfferPopup::HideFirst() {
  _take->GetNode().SetActive(false);
  _buy->GetNode().SetActive(false);
  _description->SetValue("");
}

/// The player gets what he has bought even if the popup closes before the purchase ends.
engine::Task<> EndlessOfferPopup::Buy() {
  // The cell and the popup's list may change during the purchase, as `MoveOn` removes the front
  // cell. So the gift and source are copied before the wait, and the reference is tested after it.
  const engine::Ref<GiftCell> cell = _cells.front();
  const Gift gift = cell->Gift();
  const Source source = Asked().source;
  _buy->SetInteractable(false);
  ReportSale("offer_purchase_attempt", gift, source);
  const bool isBought = co_await Offer().Buy(gift);
  ReportSale(isBought ? "offer_purchase_success" : "offer_purchase_fail", gift, source);
  _buy->SetInteractable(true);
  if (isBought && cell) cell->ReportEnd("offer_closed");
}

engine::Task<> EndlessOfferPopup::MoveOn() {
  // Fetched before any wait. The new cell comes 1 second after the row starts to move, but the
  // next gift can be taken after 0.5 seconds; asking the service only then could give a gift one
  // step too far.
  const Gift last = Offer().GiftAt(static_cast<int>(_places.size()) - 1);
  // Hidden before the first wait, so that no button acts on the front cell while the row changes.
  HideFirst();
  _cells.front()->Leave();
  _cells.erase(_cells.begin());
  co_await engine::RealSeconds(kBeforeMove);
  // The cells start 0.2 seconds apart: with five left, the last starts at 0.8 and arrives at 1.3
  // seconds.
  for (std::size_t i = 0; i < _cells.size(); ++i) {
    _cells[i]->MoveTo(*_places[i], kBetweenMoves * static_cast<float>(i), engine::Ease::InOutQuad);
  }
  engine::CallAfter(*this, kBeforeNewCell, [this, last] {
    AddCell(last, *_source).MoveTo(*_places.back(), 0, engine::Ease::OutQuad);
  }).IgnoreTimeScale();
  // Waits only for the front cell, which moves without delay; the others may still be on their way
  // when the button appears.
  co_await engine::RealSeconds(kMoveSeconds);
  ShowFirst();
  ReportReady(Offer().Record().currentStep);
}

// --- On the HUD ---

void EndlessOfferButton::OnCreated() {
  // Without the service the button follows nothing, and `OnUpdate` keeps the dot off.
  if (!ServiceLocator<EndlessOfferService>::IsRegistered()) return;
  GetNode().Need<engine::Button>().onClick.Add({*this, [] { Ask(ShowEndlessOffer{}, Opening::Once); }});
  Follow(Offer().IsActive, [] { return Offer().TimeLeft(); });
}

void EndlessOfferButton::OnUpdate() {
  const auto* offer = ServiceLocator<EndlessOfferService>::Get();
  // Reads the gift straight from the chain, without fitting its rewards to the hotel: only the
  // product decides whether it is free.
  _dot->SetActive(offer && offer->IsActive.Value() && offer->Data().chain.At(offer->Record().currentStep).IsFree());
}

}  // namespace game::endless_offer
