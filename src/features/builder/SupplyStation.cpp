/*
 * Turns the saved state of a supply station into what the player sees on the map. SupplyStation
 * finds its configuration by hotel, type and place, then switches its models, its line and its
 * sign according to level and build state. The sign holds its own copy of the Station and shows
 * one of five panels. Nothing here watches the build state, so UpdateState has to be called after
 * a change; only the price follows the wallet by itself.
 */
#include "features/builder/SupplyStation.h"

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "engine/tween/Tween.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "ui/Brick.h"
#include "ui/Feedback.h"
#include "ui/VfxService.h"

namespace game::builder {

// --- The sign ---

void SupplyIndicator::Describe(engine::Fields<SupplyIndicator>& fields) {
  using T = SupplyIndicator;
  fields.Add<&T::_supply>("supply").Add<&T::_price>("price").Add<&T::_locked>("locked");
  fields.Add<&T::_building>("building").Add<&T::_complete>("complete").Add<&T::_amount>("amount");
  fields.Add<&T::_cost>("cost").Add<&T::_level>("level").Add<&T::_newAmount>("newAmount");
  fields.Add<&T::_currency>("currency").Add<&T::_icons>("icons").Add<&T::_steps>("steps");
  fields.Add<&T::_star>("star").Add<&T::_ring>("ring").Add<&T::_timer>("timer");
}

void SupplyIndicator::Initialize(const Station& station) {
  _station = station;
  const bool isWater = station.Config().type == SupplyType::Water;
  for (std::size_t i = 0; i < _icons.size(); ++i) _icons[i]->SetActive((i % 2 == 0) == isWater);
  _currency->Initialize(station.BuildPrice().currency, CurrencyPlacementType::StarsPopup);
  // Money affects nothing but the price, so a wallet change doesn't need the full UpdateState.
  The<Wallet>().OnChange.Add({*this, [this](Currency, float) { ShowPrice(); }});
  engine::TweenFloat(1, 1.08f, 0.5f, [this](float size) { _complete->SetLocalScale(size); })
      .Link(*this)
      .Loop(-1, engine::LoopMode::YoYo);
  UpdateState();
}

// A build that runs or waits to be opened comes before everything else. After that the price wins
// if a level can be built now; otherwise a station without levels shows the locked sign and a
// built one shows its supply.
engine::Node& SupplyIndicator::ChooseSign() {
  switch (_station->State()) {
    case SupplyStationState::InProgress: return *_building;
    case SupplyStationState::BuildingComplete: return *_complete;
    default: break;
  }
  const NextLevel next = _station->Next();
  if (next == NextLevel::Open) return *_price;
  return _station->Level() == 0 ? *_locked : *_supply;
}

void SupplyIndicator::UpdateState() {
  const engine::Node& chosen = ChooseSign();
  for (const auto& sign : {_supply, _price, _locked, _building, _complete}) sign->SetActive(sign.Get() == &chosen);
  // The timer gets its own copy of the station, so it doesn't reach into this component.
  if (&chosen == _building.Get()) _timer->Initialize([station = *_station] { return station.TimeLeft(); });
  const int level = _station->Level();
  _star->SetActive(_station->Next() == NextLevel::WaitsForHotel);
  _amount->SetValue("+" + ToFormatNumber(_station->Supply()));
  // At level 2 the marks 0 and 1 are lit.
  for (int i = 0; i < std::ssize(_steps); ++i) _steps[i]->SetActive(i < level);
  const UpgradeInfo* build = _station->Build();
  // Without a further level there is no price, required hotel level or gain to fill in.
  if (!build) return;
  ShowPrice();
  _level->SetValue(std::to_string(build->hotelLevelToUnlock));
  _newAmount->SetValue("+" + ToFormatNumber(build->rewardAmountAdditive));
}

void SupplyIndicator::ShowPrice() {
  // Has to come before BuildPrice, because a gift costs nothing and the price decides what is
  // shown below.
  _station->isGift = The<RoomResourcesManagementService>().IsGift(_station->Config());
  const Price price = _station->BuildPrice();
  _currency->GetNode().SetActive(price.value > 0);
  _cost->SetValue(price.value > 0 ? ToFormatNumber(price.value)
                                  : LocalizedText::GetLocalizedText("Builder_build_head"_text));
  const bool canPay = The<Wallet>().HasResouces({{price}, {}});
  _price->Need<Brick>().look = canPay ? BrickLook::Buy : BrickLook::NotEnough;
}

void SupplyIndicator::OnUpdate() {
  // The station is empty until Initialize has run, and the ring matters only while the building
  // sign is up.
  if (_station && _building->IsActiveSelf()) _ring->fillAmount = _station->Progress();
}

// --- The station ---

void SupplyStation::Describe(engine::Fields<SupplyStation>& fields) {
  using T = SupplyStation;
  fields.Add<&T::type>("type").Add<&T::place>("place").Add<&T::_lockedState>("lockedState");
  fields.Add<&T::_buildingState>("buildingState").Add<&T::_openState>("openState");
  fields.Add<&T::_upgradeState>("upgradeState").Add<&T::_openStages>("openStages");
  fields.Add<&T::_freePlace>("freePlace").Add<&T::_laterPlace>("laterPlace");
  fields.Add<&T::_supplyIndicatorRoot>("supplyIndicatorRoot").Add<&T::_indicator>("indicator").Add<&T::_line>("line");
}

void SupplyStation::Initialize(HotelId hotel) {
  const auto stations = The<BuilderConfig>().StationsOf(hotel, type);
  // With two stations of this type, places 0 and 1 exist and place 2 hides itself. Its station
  // then stays empty, which makes UpdateState do nothing.
  const bool exists = place < std::ssize(stations);
  GetNode().SetActive(exists);
  // Switched off directly, since a line that was never shown ignores a request to hide.
  _line->GetNode().SetActive(false);
  if (!exists) return;
  _station.emplace(*stations[place]);
  _indicator->Initialize(*_station);
  UpdateState();
}

// Level and build state together choose the models. A first build shows only the building site,
// while an upgrade from level 1 shows the open station and the upgrade site at once. A finished
// build that isn't opened yet still counts as not resting.
void SupplyStation::UpdateState() {
  if (!_station) return;
  const int level = _station->Level();
  const bool isResting = _station->State() == SupplyStationState::None;
  _lockedState->SetActive(level == 0 && isResting);
  _freePlace->SetActive(_station->Next() == NextLevel::Open);
  _laterPlace->SetActive(!_freePlace->IsActiveSelf());
  _buildingState->SetActive(level == 0 && !isResting);
  _upgradeState->SetActive(level > 0 && !isResting);
  _openState->SetActive(level > 0);
  const auto& stages = _openStages->Children();
  // One stage is visible at a time: level 2 shows the child at index 1, and level 0 shows none.
  for (int i = 0; i < std::ssize(stages); ++i) stages[i]->SetActive(level == i + 1);
  _indicator->UpdateState();
  using Look = SupplyLine::Look;
  // An upgrade doesn't interrupt the flow; the line is dry only while the first level is built.
  _line->Show(level > 0 ? Look::Flowing : isResting ? Look::Hidden : Look::Dry);
}

void SupplyStation::Celebrate() {
  PlaySound(SoundType::upgrade_worker);
  The<VfxService>().PlayVfx(VfxType::SmokeExplosionGlobalMapBig, GetNode(), GetNode().Position());
  // The stages grow from 40 percent back to the scale they have now, so an authored scale is kept.
  engine::ScaleTo(*_openStages, _openStages->LocalScale() * 0.4f, 0.45f).With(engine::Ease::OutBack).From();
}

}  // namespace game::builder
