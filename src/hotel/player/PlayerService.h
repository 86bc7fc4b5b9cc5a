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

/// The player's character for the whole run: creates it in each hotel, and keeps what it has learnt.
class PlayerService : public engine::Mortal {
 public:
  engine::Event<> OnPlayerUpgradesUnlocked;  // once, when it happens

  explicit PlayerService(HotelsController& hotelsController);
  ~PlayerService() override;

  /// At start-up, before it is registered.
  void Initialize();
  void Deinitialize();

  /// Throws to the hotel that waits when the character can't be made.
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
