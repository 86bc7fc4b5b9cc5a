/*
 * Switches a hotel on the map between its locked and unlocked looks, refreshes its sign and plays
 * the sequence that reveals a new hotel. `Initialize` has to come first, because it stores the
 * icons and the unlocked flag that `UpdateIndicator` reads; `AddIndicator` then creates the sign.
 * From there `OnUpdate` refreshes it on a timer, and the map can ask for a refresh in between.
 */
#include "features/map/MapIsland.h"

#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/anim/Animator.h"
#include "ui/Feedback.h"
#include "ui/VfxService.h"

namespace game::map {

namespace {

constexpr float kUpdateDelay = 3;  // seconds

}  // namespace

void MapIsland::Describe(engine::Fields<MapIsland>& fields) {
  using T = MapIsland;
  fields.Add<&T::hotelType>("hotelType").Add<&T::_indicationRoot>("indicationRoot");
  fields.Add<&T::_enabledRoot>("enabledRoot").Add<&T::_disabledRoot>("disabledRoot").Add<&T::_lockIcon>("lockIcon");
  fields.Add<&T::_hotelObject>("hotelObject").Add<&T::_props>("props").Add<&T::_clouds>("clouds");
  fields.Add<&T::_flag>("flag").Add<&T::_ribbon>("ribbon");
}

void MapIsland::Initialize(const std::vector<IndicatorsIcons>& icons) {
  // Keeps the address alone, so the vector must outlive the island. `MapLocation` passes one of
  // its own members.
  _icons = &icons;
  const GameData& game = The<GameData>();
  ShowUnlocked(game.IsHotelUnlocked(hotelType));
  const auto* info = The<HotelsData>().GetHotelInfo(hotelType);
  if (auto* name = _lockIcon->GetBelow<LocalizedText>(true); name && info) name->SetValue(info->description);
}

void MapIsland::ShowUnlocked(bool isUnlocked) {
  _isUnlocked = isUnlocked;
  _indicationRoot->SetActive(isUnlocked);
  _enabledRoot->SetActive(isUnlocked);
  _disabledRoot->SetActive(!isUnlocked);
  _lockIcon->SetActive(!isUnlocked);
  // Flag and ribbon exclude each other: exactly one of them is on.
  const bool isNew = IsNewHotel(hotelType);
  _flag->SetActive(!isNew);
  _ribbon->SetActive(isNew);
}

// --- The sign ---

void MapIsland::AddIndicator(const engine::Prefab& indicator) {
  _indicator = engine::App::Get().assets.Clone(indicator, *_indicationRoot).Need<MapIndicator>();
  _indicator->Initialize(hotelType);
}

void MapIsland::OnUpdate() {
  _untilUpdate += engine::App::Get().time.delta;
  if (_untilUpdate < kUpdateDelay) return;
  // Starts again from zero and drops the excess: 2.9 s plus a frame of 0.2 s triggers a refresh,
  // and the 0.1 s over is not carried on.
  _untilUpdate = 0;
  UpdateIndicator();
}

void MapIsland::UpdateIndicator() {
  // Does nothing until the sign exists and the hotel is unlocked.
  if (_indicator && _isUnlocked) _indicator->UpdateIndicatorType(*_icons, ChooseIndication(hotelType));
}

// --- A new hotel ---

void MapIsland::ShowHotelUnlock(std::function<void()> onComplete, float delay) {
  using engine::Ease;
  // Must be read before the house is flattened below, since the tween later grows it back to this
  // height.
  const float height = _hotelObject->LocalScale().y;
  // Puts the locked look back, whatever `ShowUnlocked` chose, so that the sequence has something
  // to clear away.
  _disabledRoot->SetActive(true);
  _lockIcon->SetActive(true);
  _indicationRoot->SetActive(false);
  _hotelObject->SetLocalScale({_hotelObject->LocalScale().x, 0, _hotelObject->LocalScale().z});
  for (const auto& prop : _props->Children()) prop->SetActive(false);
  _ribbon->SetActive(false);

  engine::Sequence show;
  show.AppendInterval(delay);
  show.AppendCall([this] {
    PlaySound(SoundType::appear_room);
    The<VfxService>().PlayVfx(VfxType::SmokeExplosionGlobalMapBig, GetNode(), _hotelObject->Position());
    _clouds->Need<engine::Animator>().SetBool("IsOpen", true);
  });
  show.AppendInterval(0.04f);
  show.Append(engine::ScaleTo(*_lockIcon, 0, 0.1f));
  for (const auto& part : _disabledRoot->Children()) {
    if (part.get() == _clouds.Get()) continue;  // they drift apart by themselves
    // Multiplies by the scale of each part, so their proportions hold: a part of scale 2 ends at
    // 1.4 in width and depth, and at 0 in height.
    show.Join(engine::ScaleTo(*part, engine::vec3(0.7f, 0, 0.7f) * part->LocalScale(), 0.2f).With(Ease::Linear));
  }
  show.Join(engine::ScaleAxisTo(*_hotelObject, 1, height, 0.45f).With(Ease::OutBack));
  // The sign is switched on and shrunk to nothing in the same call, so it doesn't flash at full
  // size before it grows.
  show.AppendCall([this] {
    _indicationRoot->SetActive(true);
    _indicationRoot->SetLocalScale(0.0f);
  });
  show.Append(engine::ScaleTo(*_indicationRoot, 1, 0.3f).With(Ease::OutBack));
  show.AppendInterval(0.5f);
  // The puffs start 0.22 s before the props are switched on, so the props appear inside the smoke.
  show.AppendCall([this] { PuffAtProps(); });
  show.AppendInterval(0.22f);
  show.AppendCall([this] {
    _disabledRoot->SetActive(false);
    _lockIcon->SetActive(false);
    _ribbon->SetActive(true);
    for (const auto& prop : _props->Children()) prop->SetActive(true);
  });
  // Holds the finished view for a second before `onComplete` lets the map move on.
  show.AppendInterval(1);
  show.Link(*this).OnComplete(std::move(onComplete));
}

void MapIsland::PuffAtProps() {
  for (const auto& prop : _props->Children()) {
    The<VfxService>().PlayVfx(VfxType::SmokeExplosionGlobalMapSmall, GetNode(), prop->Position());
  }
}

}  // namespace game::map
