#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"

namespace game {
class GameSession;
class HotelsController;

class PlayerCharacter;
class PlayerSkinController;
class PlayerStatsController;
class PlayerTransportController;

/// Creates the player's character in each hotel, and keeps its level, skins and vehicle for the whole run.
class PlayerService : public engine::Mortal {
 public:
  engine::Event<> OnPlayerUpgradesUnlocked;  // raised only once, at the moment of unlocking

  explicit PlayerService(HotelsController& hotelsController);
  ~PlayerService() override;

  /// Call once, at start-up.
  void Initialize();
  void Deinitialize();

  /// Throws when the character can't be made: no hotel opens without one.
  engine::Task<engine::Ref<PlayerCharacter>> CreatePlayer(engine::Ref<engine::Node> parent, engine::vec3 position,
                                                          engine::Ref<GameSession> session);
  void ReleasePlayer();

  PlayerCharacter* Player() const { return _player.Get(); }
  bool ArePlayerUpgradesUnlocked() const { return _areUpgradesUnlocked; }
  PlayerStatsController& StatsController() const { return *_statsController; }
  PlayerSkinController& SkinController() const { return *_skinController; }
  PlayerTransportController& TransportController() const { return *_transportController; }

 private:
  engine::Task<> UnlockUpgrades();
  void HotelsController_OnHotelLoaded(GameSession& session);
  void HotelsController_OnHotelClosed(GameSession& session);

  engine::Ref<HotelsController> _hotelsController;
  bool _areUpgradesUnlocked = false;
  std::unique_ptr<PlayerStatsController> _statsController;
  std::unique_ptr<PlayerSkinController> _skinController;
  std::unique_ptr<PlayerTransportController> _transportController;
  engine::Ref<PlayerCharacter> _player;
};

}  // namespace game
