/*
 * Ties the player's lasting controllers to the hotel that is currently open. Initialize subscribes
 * to the hotel events; loading hands the session to the stats, skin and transport controllers, and
 * closing takes it away again. The character itself is shorter-lived: CreatePlayer makes and
 * dresses it, ReleasePlayer destroys it, and the controllers live on.
 */
#include "hotel/player/PlayerService.h"

#include <stdexcept>

#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/PlayerData.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/Unlocked.h"
#include "hotel/money/MoneyCollector.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/player/PlayerStatsController.h"
#include "hotel/player/PlayerTransportController.h"
#include "ui/UIController.h"

namespace game {

using engine::Ref;

// The skin and transport controllers take the stats controller by reference, so it must be built
// first. Members are initialized in the order of their declaration in the class, which has to stay
// that way.
PlayerService::PlayerService(HotelsController& hotelsController)
    : _hotelsController(hotelsController),
      _statsController(std::make_unique<PlayerStatsController>(The<PlayerData>())),
      _skinController(std::make_unique<PlayerSkinController>(*_statsController)),
      _transportController(std::make_unique<PlayerTransportController>(*_statsController)) {}

// Defined here, where the controllers are complete types: the header only declares them, and
// unique_ptr can't delete an incomplete type.
PlayerService::~PlayerService() = default;

void PlayerService::Initialize() {
  _hotelsController->OnHotelLoaded.Add(this, &PlayerService::HotelsController_OnHotelLoaded);
  _hotelsController->OnHotelClosed.Add(this, &PlayerService::HotelsController_OnHotelClosed);
  UnlockUpgrades().Detach();
}

void PlayerService::Deinitialize() {
  _hotelsController->OnHotelLoaded.Remove(this, &PlayerService::HotelsController_OnHotelLoaded);
  _hotelsController->OnHotelClosed.Remove(this, &PlayerService::HotelsController_OnHotelClosed);
}

// --- Unlocking ---

engine::Task<> PlayerService::UnlockUpgrades() {
  const engine::Task<> unlocked = Unlocked(*this, FeatureType::PlayerUpgrade);
  // Must be read before the wait. A feature that was unlocked earlier is done at once and raises
  // no event; only one that unlocks during this run does.
  const bool isNew = !unlocked.IsDone();
  co_await unlocked;
  _areUpgradesUnlocked = true;
  if (isNew) OnPlayerUpgradesUnlocked.Raise();
}

// --- In the hotel ---

void PlayerService::HotelsController_OnHotelLoaded(GameSession& session) {
  _statsController->SetSession(&session);
  _skinController->SetSession(&session);
  _transportController->SetSession(&session);
}

void PlayerService::HotelsController_OnHotelClosed(GameSession& session) {
  // Comes first, while the controllers still have their session. They then lose it in the reverse
  // order of loading, the stats last, because the others build on them.
  PayAllLooseMoney(session);
  _skinController->SetSession(nullptr);
  _transportController->SetSession(nullptr);
  _statsController->SetSession(nullptr);
}

engine::Task<Ref<PlayerCharacter>> PlayerService::CreatePlayer(Ref<engine::Node> parent, engine::vec3 position,
                                                               Ref<GameSession> session) {
  const Ref<engine::Node> made = co_await engine::App::Get().assets.Instantiate("PlayerCharacter", parent);
  if (!made) throw std::runtime_error("the player's character can't be made");
  made->SetPosition(position);
  _player = made->Need<PlayerCharacter>();
  // The character's parts are set up before the skin and the vehicle are put on it.
  _player->Initialize(*session, The<UIController>().InputManager());
  _skinController->InitPlayerSkin(*_player);
  _transportController->SetPlayer(_player.Get());
  co_return _player;
}

void PlayerService::ReleasePlayer() {
  if (!_player) return;
  // Unsubscribes the character from the game state and ends its effects before its node goes. A
  // second call returns above, as `_player` is cleared.
  _player->Deinitialize();
  Destroy(_player->GetNode());
  _player = nullptr;
}

}  // namespace game
