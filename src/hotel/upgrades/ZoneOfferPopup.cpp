/*
 * Fills the two popups that hang over an unlock zone: one sells the rest of a price for gems, the
 * other lists what is due and offers an advert or gems for it. Both find their zone through the
 * shared template and close at once if it is missing. In the list, `Show` builds the cells, then
 * `UpdateValues` runs once directly and again on the zone's value event, reading the price anew
 * each time. The popups take no payment themselves: clicks on the offer, the advert and the cells
 * are passed on to the zone, which has to outlive nothing here but is looked up again at each
 * click.
 */
#include "hotel/upgrades/ZoneOfferPopup.h"

#include <algorithm>

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/Wallet.h"
#include "economy/balance/ItemsTransferData.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/WorldAnchor.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/upgrades/UnlockZonePricesCalculator.h"
#include "kit/Kit.h"
#include "ui/PopIn.h"

namespace game {

namespace {

engine::SpriteRef IconOf(Currency currency) {
  return The<CurrencyData>().GetCurrencyIconByPlacement(CurrencyPlacementType::HotelStatsPopup, currency);
}

// An item without balance info gets an empty sprite, so the caller needs no check of its own.
engine::SpriteRef IconOf(TransferableItemType item) {
  const auto* info = The<ItemsTransferData>().GetItemInfo(item);
  return info ? info->floorIcon : engine::SpriteRef();
}

// Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4. The cells and the advert's
// totals both use this, so they show the same number for the same price.
int Whole(float value) { return static_cast<int>(engine::RoundHalfEven(value)); }

}  // namespace

// --- Over the zone ---

template <class Question>
void ZonePopup<Question>::FollowZone() {
  if (Zone()) _bubble->target = Zone()->PopupRoot();
  _bubble->Follow();
}

template <class Question>
void ZonePopup<Question>::OnHide() {
  this->CanvasGroup()->isInteractable = false;  // a second payment for a level that is paid already would buy nothing
  Popup<Question>::OnHide();
}

// --- Gems for the rest ---

void UnlockZoneOfferPopup::Describe(engine::Fields<UnlockZoneOfferPopup>& fields) {
  fields.Inherit<ZonePopup>().Add<&UnlockZoneOfferPopup::_button>("button");
}

void UnlockZoneOfferPopup::Show(const UnlockZoneOffer& offer) {
  if (!offer.zone) return Close();
  FollowZone();
  // Worked out once, so the label, the comparison with the wallet and the click all use the same
  // number, even if the zone's price changes while the popup is open.
  const auto gems = static_cast<float>(offer.zone->Prices().GenerateUnlockOfferPrice());
  _button->label->SetValue(ToFormatNumber(gems));
  // This is only a hint to the player. The click handler doesn't look at the wallet, so a click
  // with too few gems still reaches the zone.
  if (gems > The<Wallet>().GetValue(Currency::Gem)) _button->GetNode().Need<Brick>().look = BrickLook::NotEnough;
  _button->onClick.Add({*this, [this, gems](SimpleButton& button) {
                          // Comes before the call to the zone, so that a quick second tap can't
                          // send the same payment again.
                          button.SetInteractable(false);
                          if (Zone()) Zone()->OnUnlockZoneOfferClick(gems);
                        }});
}

// --- A part of the price ---

void ZonePriceCell::Describe(engine::Fields<ZonePriceCell>& fields) {
  using T = ZonePriceCell;
  fields.Add<&T::_icon>("icon").Add<&T::_amount>("amount").Add<&T::_lens>("lens").Add<&T::_check>("check");
}

// Passes the button's click on as the cell's own event, so the popup can listen to a cell without
// knowing its button.
void ZonePriceCell::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [this] { OnClick.Raise(); }});
}

// Keeps a callback instead of a number, so that later updates read the price as it is then. It
// must be stored before the lens is chosen and `UpdateAmount` runs, since both call it.
void ZonePriceCell::Initialize(const engine::SpriteRef& icon, std::function<int()> getAmount, bool isClickable) {
  _icon->Show(icon);
  _getAmount = std::move(getAmount);
  _isClickable = isClickable;
  _lens->SetActive(isClickable && _getAmount() > 0);
  UpdateAmount();
}

// With 3 due, the cell shows the number; with 0 or less it shows the check mark and its button is
// off. It must not run before `Initialize`, as calling an empty `std::function` throws.
void ZonePriceCell::UpdateAmount(bool isPaying) {
  const int amount = _getAmount();
  GetNode().Need<engine::Button>().isInteractable = _isClickable && amount > 0;
  _check->SetActive(amount <= 0);
  _amount->GetNode().SetActive(amount > 0);
  if (amount > 0) _amount->text = ToFormatNumber(amount, isPaying);
}

// --- All that is due ---

void ZoneUnlockResourcesInfoPopup::Describe(engine::Fields<ZoneUnlockResourcesInfoPopup>& fields) {
  using T = ZoneUnlockResourcesInfoPopup;
  fields.Inherit<ZonePopup>().Add<&T::_cellTemplate>("cellTemplate").Add<&T::_worthTemplate>("worthTemplate");
  fields.Add<&T::_cellsRoot>("cellsRoot").Add<&T::_worthRoot>("worthRoot").Add<&T::_advertPaysAll>("advertPaysAll");
  fields.Add<&T::_advert>("advert").Add<&T::_gems>("gems");
}

// The cells have to exist before `UpdateValues`, which goes through them. A zone without a cost
// has nothing to list, so the popup closes before it listens to anything.
void ZoneUnlockResourcesInfoPopup::Show(const ZoneResourcesInfo& info) {
  if (!info.zone || !info.zone->Cost()) return Close();
  FollowZone();
  FillCells();
  UpdateValues();
  info.zone->onValuesUpdatedEvent.Add(this, &ZoneUnlockResourcesInfoPopup::UpdateValues);
  _advert->onClick.Add({*this, [this](SimpleButton&) {
                          if (Zone()) Zone()->ReducePriceByPercent();
                        }});
  _gems->onClick.Add({*this, [this](SimpleButton&) {
                        if (Zone()) Zone()->UnlockForGemsWithResources();
                      }});
}

// The event belongs to the zone, so the popup has to take itself off the list when it goes.
void ZoneUnlockResourcesInfoPopup::Deinitialize() {
  if (Zone()) Zone()->onValuesUpdatedEvent.Remove(this, &ZoneUnlockResourcesInfoPopup::UpdateValues);
  _gems->Deinitialize();
}

// Each cell's callback holds the zone and an index, not a price. This is what lets a cell follow a
// falling price, and it relies on the cost keeping the order and number of its entries while the
// popup is open.
void ZoneUnlockResourcesInfoPopup::FillCells() {
  const engine::Ref<UnlockZone> zone = Zone();
  const auto add = [&](const engine::SpriteRef& icon, std::function<int()> getAmount, bool isClickable) {
    auto& cell = Create<ZonePriceCell>(_cellTemplate, *_cellsRoot);
    cell.Initialize(icon, std::move(getAmount), isClickable);
    _cells.push_back(cell);
    return engine::Ref(cell);
  };
  for (std::size_t i = 0; i < zone->Cost()->prices.size(); ++i) {
    // Money has no source room to show, so these cells aren't clickable and get no lens.
    add(IconOf(zone->Cost()->prices[i].currency), [zone, i] { return Whole(zone->Cost()->prices[i].value); }, false);
  }
  for (std::size_t i = 0; i < zone->Cost()->transferItems.size(); ++i) {
    const TransferableItemType item = zone->Cost()->transferItems[i].type;
    // Item counts are whole already and need no rounding. The cell is returned so that its click
    // can be led to the room where the item is found.
    const auto cell = add(IconOf(item), [zone, i] { return zone->Cost()->transferItems[i].value; }, true);
    cell->OnClick.Add({*this, [zone, item] {
                         if (zone) zone->ShowSourceRoomForItem(item);
                       }});
  }
}

void ZoneUnlockResourcesInfoPopup::UpdateValues() {
  if (GetNode().IsDestroyed()) return;  // its tag may still change while the game ends
  for (const auto& cell : _cells) cell->UpdateAmount(Zone()->IsPaying());
  // The button is set up anew at each change of the price, so the load from the round before is
  // stopped first.
  _advert->StopAdLoad();
  _advert->Initialize(nullptr, AdPlacement::AD_REWARDED_ZONE_RESOURCES_UNLOCK);
  // Runs at each refresh, so one popup can report several offers, but none once nothing is due.
  if (!Zone()->Cost()->IsZero()) {
    kit::Kit::Get().publisher.TrackRewardedOfferShown(AdPlacement::AD_REWARDED_ZONE_RESOURCES_UNLOCK);
  }
  _gems->Initialize(The<GameSession>(), Zone()->Prices().GenerateGemsPrice(), "resources",
                    InappPopupOpenEvent::OpenSource::Resources);
  FillAdvertWorth();
}

// From a discount of 100 percent on, a single sign replaces the list; at 99 the list is still
// shown.
void ZoneUnlockResourcesInfoPopup::FillAdvertWorth() {
  const bool paysAll = Zone()->Prices().GenerateRwDiscount() >= 100;
  _worthRoot->SetActive(!paysAll);
  _advertPaysAll->SetActive(paysAll);
  // Without this, each refresh would add its rows below the old ones.
  engine::DestroyChildren(*_worthRoot);
  const auto worth = Zone()->Prices().GenerateDiscountedValues();
  // Walks through the cost rather than the discount, so the rows keep the order of the cells, and
  // a part that the advert doesn't lower gets no row.
  for (const Price& price : Zone()->Cost()->prices) {
    if (const int* money = worth.money.Find(price.currency)) {
      AddAdvertWorth(IconOf(price.currency), *money, Whole(price.value));
    }
  }
  for (const TransferableItemSet& items : Zone()->Cost()->transferItems) {
    if (const int* count = worth.items.Find(items.type)) AddAdvertWorth(IconOf(items.type), *count, items.value);
  }
}

// The advert can't take off more than is due: a worth of 50 against a total of 30 is shown as
// 30/30. `total` must not be negative, since `std::clamp` needs its lower bound to be no greater
// than the upper one.
void ZoneUnlockResourcesInfoPopup::AddAdvertWorth(const engine::SpriteRef& icon, int worth, int total) {
  auto& cell = Create<RewardCell>(_worthTemplate, *_worthRoot);
  cell.icon->Show(icon);
  cell.amount->text = ToFormatNumber(std::clamp(worth, 0, total)) + "/" + ToFormatNumber(total);
}

// The template's bodies are in this source file, so other files can link only to the versions made
// here. A popup with a new question type needs its own line.
template class ZonePopup<UnlockZoneOffer>;
template class ZonePopup<ZoneResourcesInfo>;

}  // namespace game
