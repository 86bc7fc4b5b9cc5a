/*
 * Runs an amenity that launches clients after a cooldown and serves the waiting one while its zone
 * is activated. Initialize restores the money and the saved level; work starts there if the room
 * is already unlocked, otherwise with the upgrader's level event. From then on OnUpdate drives two
 * separate timers, one for launching and one for serving. Reporting an arrival with
 * OnClientReachedPoint, and laying down money with TakePayment, is left to the subclass.
 */
#include "hotel/rooms/SimpleQueueRoomController.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/progress/HotelData.h"
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/money/Bills.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/Orienting.h"
#include "hotel/rooms/ParkerBase.h"
#include "hotel/rooms/ServicePoint.h"
#include "hotel/upgrades/ActivateZone.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "ui/Indicator.h"

namespace game {

void SimpleQueueRoomController::Describe(engine::Fields<SimpleQueueRoomController>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&SimpleQueueRoomController::upgrader>("upgrader")
      .Add<&SimpleQueueRoomController::interactiveZone>("interactiveZone")
      .Add<&SimpleQueueRoomController::moneyStack>("moneyStack")
      .Add<&SimpleQueueRoomController::queuePoints>("queuePoints")
      .Add<&SimpleQueueRoomController::indicatorRoot>("indicatorRoot")
      .Add<&SimpleQueueRoomController::indicatorAsset>("indicatorAsset")
      .Add<&SimpleQueueRoomController::clientServeTime>("clientServeTime")
      .Add<&SimpleQueueRoomController::parker>("parker");
}

void SimpleQueueRoomController::OnEnabled() {
  if (upgrader) upgrader->OnItemLevelChanged.Add(this, &SimpleQueueRoomController::Upgrader_OnItemLevelChanged);
}

void SimpleQueueRoomController::OnDisabled() {
  if (upgrader) upgrader->OnItemLevelChanged.Remove(this, &SimpleQueueRoomController::Upgrader_OnItemLevelChanged);
  // Apart from the destructor, only OnUpdate stops the sound otherwise.
  _sound.Stop();
}

void SimpleQueueRoomController::Initialize(GameSession& session) {
  _session = session;
  const ServiceParams params = FillStartParams();
  _clientCooldown = params.cooldown;
  // Halves go to the even neighbour: a reward of 2.5 becomes 2, and 3.5 becomes 4.
  _clientServeReward = static_cast<int>(engine::RoundHalfEven(params.reward));
  OpenStack(*moneyStack, *this, *upgrader, params.stack, session);

  upgrader->Initialize(SavedUpgrade(*this));
  if (parker) parker->Initialize(session, upgrader->ApartmentZone.Get());
  // If the level event has already started the work, `_isWorking` is set and this does nothing.
  if (upgrader->IsUnlocked() && !_isWorking) StartWork(false).Detach();
}

void SimpleQueueRoomController::Upgrader_OnItemLevelChanged(int level, bool force) {
  // Only an unforced change asks for a filled line. Further levels don't start the work again.
  if (level > 0 && !_isWorking) StartWork(!force).Detach();
}

engine::Task<> SimpleQueueRoomController::StartWork(bool) {
  // Set before the co_await, so that a level change while the prefab loads can't start the work
  // twice.
  _isWorking = true;
  if (_indicator || !indicatorRoot || !indicatorAsset.IsSet()) co_return;
  const engine::Ref<engine::Node> made =
      co_await engine::App::Get().assets.Instantiate(indicatorAsset.Key(), indicatorRoot);
  if (!made) co_return;
  _indicator = made->Need<Indicator>();
  if (_session->Hotel->worldCamera) AddFollowing(*made, _session->Hotel->worldCamera->GetNode(), false);
  // A client may have arrived while the prefab was loading, so the indicator takes up the current
  // state.
  UpdateIndicatorVisibility(_isClientWaiting);
}

void SimpleQueueRoomController::UpdateIndicatorVisibility(bool isVisible) {
  if (!_indicator) return;
  _indicator->SetProgress(_activationTimer / clientServeTime);
  _indicator->GetNode().SetActive(isVisible);
}

void SimpleQueueRoomController::OnClientReachedPoint() {
  _isClientWaiting = true;
  UpdateIndicatorVisibility(true);
  The<GameEventSystem>().Emit(ZoneStateEvent{
      .isAlertActive = true, .player = interactiveZone->HasPlayer(), .type = upgrader->upgradeEventType});
}

void SimpleQueueRoomController::OnUpdate() {
  if (!_isWorking) return _sound.Stop();
  const float delta = engine::App::Get().time.delta;
  // The timer stands still while the line is full. With a cooldown of 5 s, a place freed after a
  // minute is therefore filled up to 5 s later, not at once.
  if (HasRoom() && (_currentDelayBetweenClients += delta) >= _clientCooldown) {
    _currentDelayBetweenClients = 0;
    LaunchNewClient();
  }
  // Leaving the zone ends the sound but keeps `_activationTimer`: after 1 s of 1.5 s, whoever
  // returns needs only 0.5 s more.
  if (!_isClientWaiting || !interactiveZone->IsActivated) return _sound.Stop();

  if (_indicator) _sound.Play(_indicator->GetNode().Position());
  _activationTimer += delta;
  if (_indicator) _indicator->SetProgress(_activationTimer / clientServeTime);
  if (_activationTimer < clientServeTime) return;
  _sound.Stop();
  // Reset before ServeClient, so that a subclass that updates the indicator there shows it empty.
  _activationTimer = 0;
  // This class only ever sets `_isClientWaiting` to true; clearing it once nobody waits is up to
  // the subclass.
  ServeClient();
  The<GameEventSystem>().Emit(
      ZoneStateEvent{.player = interactiveZone->HasPlayer(), .type = upgrader->upgradeEventType});
}

void SimpleQueueRoomController::TakePayment(engine::vec3 from) {
  Hotel& hotel = *_session->Hotel;
  // Worked out once, so that the event and the stack get the same amount.
  const Price payment = PriceInHotel(*_session, hotel.bills->CheckServeReward(static_cast<float>(_clientServeReward)));
  The<GameEventSystem>().Emit(ClientServedEvent{upgrader, interactiveZone->HasPlayer(), payment});
  hotel.bills->StackMoney(*moneyStack, from, payment, true);
}

}  // namespace game
