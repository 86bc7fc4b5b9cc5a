/*
 * Drives the HUD button: a click emits a `BuilderVisit`, and a check about once a second decides
 * what the button shows. `Check` walks the stations of the open hotel and keeps one of them, and
 * between checks `OnUpdate` only moves the ring for that one. Until the button is known it stays
 * at scale zero, and each check tests whether it is time to reveal it.
 */
#include "features/builder/BuilderButton.h"

#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/RoomSupply.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "hotel/HotelsController.h"
#include "hotel/worlds/BuilderEvents.h"

namespace game::builder {

namespace {

constexpr float kUpdatePeriod = 1;  // seconds
const Saved<int> kWasShown("WasBuilderButtonShow");

bool NeedsSupply() {
  for (const auto& [type, amount] : SumRoomNeeds(The<HotelData>(), The<RemoteData>())) {
    if (amount > 0) return true;
  }
  return false;
}

}  // namespace

void BuilderButton::Describe(engine::Fields<BuilderButton>& fields) {
  using T = BuilderButton;
  fields.Add<&T::_progressRoot>("progressRoot").Add<&T::_doneRoot>("doneRoot").Add<&T::_ring>("ring");
}

void BuilderButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [] { The<GameEventSystem>().Emit(BuilderVisit{}); }});
  _isKnown = HotelsController::WasNewHotelVisited() || kWasShown.Get() == 1;
  // Scale zero hides the button but leaves its node active, so that `ShowIfNeeded` can grow it
  // later.
  GetNode().SetLocalScale(_isKnown && IsBuilderOn() ? 1.0f : 0.0f);
  if (!IsBuilderOn()) return GetNode().SetActive(false);
  engine::TweenFloat(1, 1.08f, 0.75f, [this](float size) { _doneRoot->SetLocalScale(size); })
      .Link(*this)
      .Loop(-1, engine::LoopMode::YoYo);
  Check();
}

void BuilderButton::OnUpdate() {
  // The ring empties as the progress grows: 0.25 leaves it 0.75 full.
  if (_building) _ring->fillAmount = 1 - _building->Progress();
  _untilCheck -= engine::App::Get().time.delta;
  if (_untilCheck <= 0) Check();
}

void BuilderButton::Check() {
  _untilCheck = kUpdatePeriod;
  if (!_isKnown) ShowIfNeeded();
  // Chosen afresh each time, or a station that is no longer in progress would keep its ring.
  _building.reset();
  bool isDone = false;
  for (const SupplyStationConfig& config : The<BuilderConfig>().stations) {
    if (config.hotelId != The<HotelData>().id) continue;
    const Station station(config);
    isDone |= station.State() == SupplyStationState::BuildingComplete;
    // With a level 2 station and a level 0 one both in progress, the level 0 one is kept in either
    // order; among equals the first in the config stays.
    if (station.State() != SupplyStationState::InProgress) continue;
    // a new station takes precedence over an upgrade
    if (!_building || (station.Level() == 0 && _building->Level() > 0)) _building = station;
  }
  _doneRoot->SetActive(isDone);
  // A finished station hides the ring even while another is still being built.
  _progressRoot->SetActive(!isDone && _building);
}

void BuilderButton::ShowIfNeeded() {
  if (!NeedsSupply()) return;
  // Set before the animation, so that later checks don't start it again.
  _isKnown = true;
  kWasShown.Set(1);
  engine::ScaleTo(GetNode(), 1, 0.4f).With(engine::Ease::OutBack);
}

}  // namespace game::builder
