/*
 * Fills one card for a room design and turns its clicks into events. OnCreated wires the picture
 * and the three buttons; Initialize then stores the offer and decides which buttons, prices and
 * supply signs are shown. A click changes nothing in the cell itself: whoever listens to OnPreview
 * and OnChosen has to act on it and call SetChosenState, whose flag in turn silences further
 * clicks on the picture.
 */
#include "hotel/upgrades/PopupOptionCell.h"

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/GamePrices.h"
#include "engine/ui/Rectangle.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/RewardedButton.h"
#include "ui/PopIn.h"

namespace game {

namespace {

constexpr float kHeightWithGems = 800;  // taller, since the gems button lies below the advert button

}  // namespace

void PopupOptionCell::Describe(engine::Fields<PopupOptionCell>& fields) {
  using T = PopupOptionCell;
  fields.Add<&T::_icon>("icon").Add<&T::_picture>("picture").Add<&T::_selected>("selected");
  fields.Add<&T::_stars>("stars").Add<&T::_money>("money").Add<&T::_okButton>("okButton");
  fields.Add<&T::_rwButton>("rwButton").Add<&T::_gemsButton>("gemsButton");
  fields.Add<&T::_needs>("needs").Add<&T::_need>("need");
}

void PopupOptionCell::OnCreated() {
  // A picture already chosen raises nothing, so the same preview isn't started twice in a row.
  _picture->GetNode().Need<engine::Button>().onClick.Add({*this, [this] {
                                                            if (!_isChosen) OnPreview.Raise(*this);
                                                          }});
  // The type tells the listener which button was used: Room for the plain one, RoomRw for the
  // advert, RoomHard for gems.
  const auto choose = [this](UpgradeEventType type) { OnChosen.Raise(*this, type); };
  _okButton->onClick.Add({*this, [choose] { choose(UpgradeEventType::Room); }});
  _rwButton->onClick.Add({*this, [choose](SimpleButton&) { choose(UpgradeEventType::RoomRw); }});
  _gemsButton->onClick.Add({*this, [choose](SimpleButton&) { choose(UpgradeEventType::RoomHard); }});
}

void PopupOptionCell::Initialize(const Offer& offer, GameSession& session) {
  _offer = offer;
  // Gems are only asked for once the player knows them; until then a design for gems alone is free.
  const bool costsGems = offer.option.isHard && CurrencyData::WasHardButtonUnlocked();
  // An option with both isRw and a gems price shows both of those buttons; the plain one appears
  // only if neither applies.
  _okButton->GetNode().SetActive(!offer.option.isRw && !costsGems);
  _rwButton->GetNode().SetActive(offer.option.isRw);
  _gemsButton->GetNode().SetActive(costsGems);
  if (offer.option.isRw) _rwButton->Initialize(nullptr, Ads::AD_REWARDED_ROOM_UPGRADE);
  if (costsGems) {
    GetNode().Need<engine::Rectangle>().size.y = kHeightWithGems;
    const auto price = HardPricePointType::upgrade_room_price;
    _gemsButton->Initialize(session, The<GamePrices>().GetHardPriceForPlacement(price), offer.placement,
                            InappPopupOpenEvent::OpenSource::Room_Upgrade_Popup);
  }
  _icon->Show(offer.option.iconAsset);
  _picture->color = offer.option.selectionColor;
  _stars->text = "+" + std::to_string(offer.starsReward);
  _money->text = "x" + ToShortDecimal(offer.moneyMultiplier);
  ShowNeeds(offer.needs);
  SetChosenState(false);
}

void PopupOptionCell::ShowNeeds(const std::vector<SupplyNeed>& needs) {
  for (const SupplyNeed& need : needs) {
    engine::Node& sign = game::Create<engine::Image>(_need, *_needs).GetNode();
    // The prefab must have children named Icon and Amount, since both are used without a check.
    sign.Find("Icon")->Need<engine::Image>().Show(The<CurrencyData>().GetResourceIcon(need.type));
    auto& amount = sign.Find("Amount")->Need<engine::Text>();
    amount.text = ToFormatNumber(need.amount);
    // A shortage only colours the number; the buttons stay as they were set.
    if (!need.isThere) amount.color = The<CurrencyData>().notEnoughResourcesColor;
  }
}

void PopupOptionCell::SetChosenState(bool isChosen) {
  _isChosen = isChosen;
  _selected->SetActive(isChosen);
}

}  // namespace game
