/*
 * Puts the character on a vehicle, either the one owned for good or one borrowed for a time, which
 * takes precedence. Choosing one starts a coroutine that loads it and then attaches it with a
 * hidden speed bonus. A request number shared by all these coroutines lets the newest cancel the
 * rest. Tick runs down the borrowed time, after which the owned vehicle returns. SetPlayer has to
 * come before SetSession, because nothing is loaded without a player.
 */
#include "hotel/player/PlayerTransportController.h"

#include <algorithm>
#include <cmath>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "hotel/GameSession.h"
#include "hotel/player/CharacterTransport.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerStatsController.h"
#include "ui/VfxService.h"

namespace game {

namespace {

constexpr float kTicksFor = 10;      // seconds for which a borrowed vehicle ticks before it goes
constexpr float kSpawnDelay = 0.3f;  // seconds until the vehicle appears, hidden by the cloud of the effect

}  // namespace

PlayerTransportController::PlayerTransportController(PlayerStatsController& stats) : _stats(stats) {
  if (auto* time = ServiceLocator<TimeService>::Get()) {
    time->SubscribeOnUpdate({this, &PlayerTransportController::Tick});
  }
}

void PlayerTransportController::SetPlayer(PlayerCharacter* player) { _player = player; }

void PlayerTransportController::SetSession(GameSession* session) {
  _session = session;
  if (session) return TryApplyAvailableTransport();
  // Cancels a load that is still under way. That coroutine then returns without clearing
  // `_isLoading`, so it is cleared here. The override stays, and resumes in the next hotel.
  ++_request;
  _isLoading = false;
  RemoveTransport(false);
  _player = nullptr;
}

// --- Which one ---

void PlayerTransportController::TryApplyAvailableTransport() {
  const TransportType wanted = _override ? _override->type : The<GameData>().GetPermanentTransport();
  if (wanted == TransportType::None || (_active && _active->Type == wanted)) return;
  ApplyTransport(wanted, 0).Detach();
}

void PlayerTransportController::OverrideTransport(TransportType type, float seconds, bool addOverrideTime) {
  if (!The<IngameOfferData>().FindTransport(type)) return;
  if (_active && The<GameData>().GetPermanentTransport() == type) return;
  RemoveTransport(true);
  // Read before the override is replaced: 30 seconds left and 60 new ones make 90, even if the
  // vehicle differs.
  if (addOverrideTime && _override) seconds += _override->Left();
  _override = {type, seconds};
  PlaySwitch();
  ApplyTransport(type, kSpawnDelay).Detach();
}

engine::Task<> PlayerTransportController::ApplyTransport(TransportType type, float delay) {
  const IngameOfferData::TransportInfo* info = The<IngameOfferData>().FindTransport(type);
  if (!info || !_player) co_return;
  const int request = ++_request;
  // Tick waits while this is set, so loading doesn't use up borrowed time.
  _isLoading = true;
  if (delay > 0) co_await engine::Seconds(delay);
  if (request != _request) co_return;
  const auto made =
      co_await engine::App::Get().assets.Instantiate(info->ingameTransport.Key(), engine::Ref(_player->GetNode()));
  // Another request may have started during the load, so this instance has no owner and must be
  // destroyed.
  if (request != _request) {
    if (made) Destroy(*made);
    co_return;
  }
  _isLoading = false;
  if (!_player) co_return;
  // The previous vehicle stays until the new one has loaded; its speed bonus goes with it, so
  // bonuses don't stack.
  RemoveTransport(false);
  if (!made) {
    if (_override) EndOverride();  // its time only runs while it is ridden, so it would never end
    co_return;
  }
  _active = made->Need<CharacterTransport>();
  _active->Type = type;
  _player->SetTransport(_active.Get());
  _stats->AddModifier(PlayerStatsType::Speed, {PlayerStatsType::Speed, info->speedIncreaseValue}, Id(), true);
  // An override is announced once, though its vehicle may be loaded again in a later hotel.
  if (_override && !std::exchange(_override->isTold, true)) Tell(true);
}

void PlayerTransportController::RemoveTransport(bool playVfx) {
  _stats->RemoveModifier(PlayerStatsType::Speed, Id());
  if (!_active) return;
  if (playVfx) PlaySwitch();
  if (_player) _player->SetTransport(nullptr);
  Destroy(std::exchange(_active, nullptr)->GetNode());
}

void PlayerTransportController::PlaySwitch() const {
  auto* effects = ServiceLocator<VfxService>::Get();
  if (effects && _player) effects->PlayVfx(VfxType::VfxPlayerSwitch, _player->GetNode());
}

// --- For a while ---

void PlayerTransportController::Tick(float frameTime) {
  if (!_player || _isLoading || !_override || !_active) return;
  _active->ticking.Set(_override->Left() <= kTicksFor);
  _override->passed += frameTime;
  if (_override->Left() > 0) return;
  // Removed first, because without an owned vehicle TryApplyAvailableTransport would leave this
  // one in place.
  RemoveTransport(true);
  EndOverride();
}

void PlayerTransportController::EndOverride() {
  // Tell reads the type from the override, so it comes before the reset, and the reset before the
  // new choice, which would otherwise pick the override again.
  Tell(false);
  _override.reset();
  TryApplyAvailableTransport();
}

void PlayerTransportController::Tell(bool wasUsed) const {
  if (_session) The<GameEventSystem>().Emit(TransportStateChangedEvent{_override->type, wasUsed});
}

float PlayerTransportController::GetOverrideProgress() const {
  return _override ? std::clamp(_override->passed / _override->total, 0.0f, 1.0f) : 1;
}

engine::TimeSpan PlayerTransportController::GetOverrideTime() const {
  // Rounded to whole seconds and never negative: 9.6 gives 10, 0.4 gives 0.
  return engine::TimeSpan::FromSeconds(_override ? std::max(0.0f, std::round(_override->Left())) : 0);
}

}  // namespace game
