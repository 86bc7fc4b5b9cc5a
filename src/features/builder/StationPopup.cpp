/*
 * Shows one station with one of three parts: the offer to build, the running build, or the reason
 * why nothing can be built. Show fills in the texts and prices, then UpdateParts picks the part
 * from the station's state. While a build runs, OnUpdate refreshes the ways to skip it and closes
 * the popup once it is over. The buttons lead to Begin, Skip and Shorten, which leave the change
 * itself to Station. While an advert plays, OnUpdate does nothing, so the popup stays open beneath
 * it.
 */
#include "features/builder/StationPopup.h"

#include <cmath>

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/StationIcons.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "kit/Kit.h"
#include "ui/Feedback.h"

namespace game::builder {

using engine::TimeSpan;

namespace {

constexpr auto kTooLate = TimeSpan::FromSeconds(5);  // with less time left, the build ends before anybody could pay

// Serves both as the time one advert takes off and as the limit below which the button offers to
// finish the build.
TimeSpan AdvertTime() { return TimeSpan::FromSeconds(Remote().BuilderSkipRwButtonTime); }

}  // namespace

// --- A level ---

void StationLevelCell::Describe(engine::Fields<StationLevelCell>& fields) {
  using T = StationLevelCell;
  fields.Add<&T::_picture>("picture").Add<&T::_amount>("amount").Add<&T::_built>("built").Add<&T::_next>("next");
  fields.Add<&T::_later>("later");
}

// `supply` is what this level adds, not the total so far. One of the three marks is shown at a
// time, and a later level is also dimmed.
void StationLevelCell::Show(const engine::SpriteRef& picture, int supply, Look look) {
  _picture->Show(picture);
  _picture->color.a = look == Look::Later ? 0.4f : 1.0f;
  _amount->SetValue("+" + ToFormatNumber(supply));
  _built->SetActive(look == Look::Built);
  _next->SetActive(look == Look::Next);
  _later->SetActive(look == Look::Later);
}

// --- The popup ---

void StationPopup::Describe(engine::Fields<StationPopup>& fields) {
  using T = StationPopup;
  fields.Inherit<PopupBase>().Add<&T::_name>("stationName").Add<&T::_cost>("cost").Add<&T::_lock>("lock");
  fields.Add<&T::_water>("water").Add<&T::_electricity>("electricity");
  fields.Add<&T::_levels>("levels").Add<&T::_offerRoot>("offerRoot");
  fields.Add<&T::_buildingRoot>("buildingRoot").Add<&T::_lockRoot>("lockRoot").Add<&T::_duration>("duration");
  fields.Add<&T::_timer>("timer").Add<&T::_build>("build").Add<&T::_currency>("currency");
  fields.Add<&T::_progress>("progress").Add<&T::_skip>("skip").Add<&T::_advert>("advert");
  fields.Add<&T::_closeButton>("closeButton");
}

void StationPopup::OnCreated() {
  PopupBase::OnCreated();
  SetStackable(true);  // comes back after a visit to the shop
  _closeButton->onClick.Add({*this, [this] { CloseWith(false); }});
  _build->onClick.Add({*this, [this](SimpleButton&) { Begin(); }});
  _skip->onClick.Add({*this, [this](SimpleButton&) { Skip(); }});
  _advert->onClick.Add({*this, [this](SimpleButton&) { Shorten(); }});
  // Set as soon as an advert is tried. A failed launch clears it on the next line, a click that
  // counts clears it in `Shorten`; left set, it would stop `OnUpdate` for good.
  _advert->OnTryLaunchAd.Add({*this, [this] { _isAdvertPlaying = true; }});
  _advert->OnAdLaunchFailed.Add({*this, [this] { _isAdvertPlaying = false; }});
}

void StationPopup::Show(const StationOffer& offer) {
  const auto& stations = The<BuilderConfig>();
  const SupplyStationConfig* config = offer.station.empty()
                                          ? stations.StationsOf(The<GameSession>().hotel, SupplyType::Water).at(0)
                                          : stations.FindStation(offer.station);
  if (!config) throw std::runtime_error("there is no station " + offer.station);
  _station.emplace(*config);
  // Has to be known before any price is shown, because a gift makes both the build price and the
  // skip price 0.
  _station->isGift = The<RoomResourcesManagementService>().IsGift(*config);
  _name->SetValue(_station->Name());
  _water->SetActive(config->type == SupplyType::Water);
  _electricity->SetActive(config->type == SupplyType::Electricity);
  // The station may belong to another hotel than the open one, so the counters follow the
  // station's hotel.
  for (MoneyCounter* counter : GetNode().GetAllBelow<MoneyCounter>()) counter->ShowMoneyOf(config->hotelId);
  ShowLevels();
  ShowPrice();
  ShowLock();
  _skip->Initialize(The<GameSession>(), _station->SkipPrice(), "skip_supply_timer",
                    CurrencyButton::OpenSource::Builder);
  _advert->Initialize(nullptr, AdPlacement::AD_REWARDED_BUILDER_TIME_SKIP);
  // Comes after both buttons are initialized, since a running build changes their price and text
  // right away.
  UpdateParts();
}

void StationPopup::ShowLevels() {
  const auto& upgrades = _station->Config().upgrades;
  const int level = _station->Level();
  for (int i = 0; i < std::ssize(_levels); ++i) {
    _levels[i]->GetNode().SetActive(i < std::ssize(upgrades));
    if (i >= std::ssize(upgrades)) continue;
    using Look = StationLevelCell::Look;
    // At level 2 of 4, cells 0 and 1 are Built, cell 2 is Next and cell 3 is Later; a fifth cell
    // would be hidden above. At the top level no cell is Next.
    const Look look = i < level ? Look::Built : i == level ? Look::Next : Look::Later;
    _levels[i]->Show(The<StationIcons>().Find(_station->Config(), i), upgrades[i].rewardAmountAdditive, look);
  }
}

void StationPopup::ShowPrice() {
  const UpgradeInfo* build = _station->Build();
  // At the top level there is no price. The old texts can stay, as the offer is hidden then.
  if (!build) return;
  const Price price = _station->BuildPrice();
  _currency->GetNode().SetActive(price.value > 0);
  _currency->Initialize(price.currency, CurrencyPlacementType::StarsPopup);
  // Stands in for the number when the price is 0, as with a gift. A station at level 0 is built, a
  // higher one upgraded.
  const auto free = _station->Level() > 0 ? "Builder_upgrade_head"_text : "Builder_build_head"_text;
  _cost->SetValue(price.value > 0 ? ToFormatNumber(price.value) : LocalizedText::GetLocalizedText(free));
  _duration->GetNode().SetActive(build->time > 0);
  _duration->ShowTimeWithFormat(TimeSpan::FromMinutes(build->time));
  // Only decides how the button looks. `Station::Begin` does the withdrawal and has the last word.
  const bool canPay = The<Wallet>().HasResouces({{price}, {}});
  _build->SetState(canPay ? SimpleButton::ButtonState::Active : SimpleButton::ButtonState::Inactive);
}

/// Says why no level can be built now.
void StationPopup::ShowLock() {
  const UpgradeInfo* build = _station->Build();
  if (!build) return _lock->SetValue("ui_level_max"_text);
  if (_station->Next() == NextLevel::WaitsForHotel) {
    const auto text = _station->Level() > 0 ? "Builder_upgrade_lock"_text : "Builder_build_lock"_text;
    return _lock->SetValue(text, LocalizedText::NumberParams{build->hotelLevelToUnlock});
  }
  // Reached when the hotel's level isn't the obstacle. With prestige 1, a station at level 2 asks
  // for prestige first; with prestige 2 it points to the other station instead.
  const bool isTooPlain = The<GameData>().GetHotelPrestige(_station->Config().hotelId) < _station->Level();
  _lock->SetValue(isTooPlain ? "builder_prestige_first"_text : "builder_other_first"_text);
}

void StationPopup::UpdateParts() {
  // A build may have ended while the popup made room for the shop; `OnUpdate` then closes it.
  const bool isBuilding = _station->State() != SupplyStationState::None;
  const bool canBuild = !isBuilding && _station->Next() == NextLevel::Open;
  // The three conditions exclude each other, so one part is visible at a time.
  _offerRoot->SetActive(canBuild);
  _buildingRoot->SetActive(isBuilding);
  _lockRoot->SetActive(!isBuilding && !canBuild);
  if (!isBuilding) return;
  const bool hasAdvert = Remote().BuilderSkipRwButtonEnabled == 1;
  _advert->GetNode().SetActive(hasAdvert);
  // Reported here and not in `UpdateSkips`, which would repeat it on each update.
  if (hasAdvert) kit::Kit::Get().publisher.TrackRewardedOfferShown(AdPlacement::AD_REWARDED_BUILDER_TIME_SKIP);
  // The timer gets its own copy of the station and so doesn't depend on `_station`.
  _timer->Initialize([station = *_station] { return station.TimeLeft(); });
  UpdateSkips();
}

void StationPopup::OnUpdate() {
  // Without the check for the building part, a station that is merely on offer would look like a
  // finished build, and the popup would close at once.
  if (!_station || _isAdvertPlaying || !_buildingRoot->IsActiveSelf()) return;
  if (_station->State() != SupplyStationState::InProgress) return CloseWith(true);
  UpdateSkips();
}

void StationPopup::UpdateSkips() {
  const TimeSpan left = _station->TimeLeft();
  _progress->SetValue(_station->Progress());
  _skip->UpdateCurrencyValue(_station->SkipPrice());
  // If an advert takes off 30 minutes, the button says -30 with 45 minutes left, but offers to
  // skip the rest with 20 left.
  if (left > AdvertTime()) {
    const auto minutes = std::to_string(std::lrint(AdvertTime().TotalMinutes()));
    _advert->UpdateText("-" + minutes + LocalizedText::GetLocalizedText("halloween_popup_time_min"_text));
  } else {
    _advert->UpdateText(LocalizedText::GetLocalizedText("Builder_upgrade_skip"_text));
  }
  // In the last seconds both ways to skip go off; the build ends by itself and `OnUpdate` closes
  // the popup.
  if (left > kTooLate) return;
  _skip->SetInteractable(false);
  _advert->SetState(SimpleButton::ButtonState::Inactive);
  _advert->StopAdLoad();
}

// --- What the player decides ---

void StationPopup::Begin() {
  if (!_station->Begin()) return PlaySound(SoundType::purchase_inability);
  PlaySound(SoundType::open_upgrade);
  // A build that takes no time is finished inside `Station::Begin`, so there is no progress to
  // show.
  if (_station->State() != SupplyStationState::InProgress) return CloseWith(true);
  UpdateParts();
  // Needs `UpdateParts` first, which makes the building part visible.
  engine::ScaleTo(*_buildingRoot, 0.6f, 0.35f).With(engine::Ease::OutBack).From();
}

void StationPopup::Skip() {
  _station->Skip();
  CloseWith(true);
}

void StationPopup::Shorten() {
  _isAdvertPlaying = false;
  // True means that nothing was left and the level has been opened. Otherwise the popup stays, and
  // `OnUpdate` carries on with the shorter time.
  if (_station->Shorten(AdvertTime())) CloseWith(true);
}

}  // namespace game::builder
