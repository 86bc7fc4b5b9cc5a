#pragma once

#include <optional>
#include <string>

#include "economy/TransportType.h"
#include "economy/balance/IngameOfferData.h"
#include "engine/base/Date.h"
#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"

namespace game {
class CharacterTransport;
class GameSession;
class PlayerCharacter;
class PlayerStatsController;

/// The character has mounted a borrowed vehicle (`wasUsed`; told once for each loan), or its time is up.
struct TransportStateChangedEvent {
  TransportType type = TransportType::None;
  bool wasUsed = false;
};

/// Puts the player on the right vehicle: the one that was borrowed for a while, or else the one that is owned for good.
/// The time of a borrowed one runs only while it is ridden, and goes on in the next hotel.
class PlayerTransportController : public engine::Mortal {
 public:
  explicit PlayerTransportController(PlayerStatsController& stats);

  /// None when the hotel closes.
  void SetSession(GameSession* session);
  void SetPlayer(PlayerCharacter* player);

  /// Call after a vehicle was bought for good.
  void TryApplyAvailableTransport();
  /// Lends a vehicle. `addOverrideTime` adds the time that was left of the last one. Does nothing for a kind that isn't
  /// configured, nor for the player's own while he rides.
  void OverrideTransport(TransportType type, float seconds, bool addOverrideTime);

  bool IsOverrideInUse() const { return _override.has_value(); }
  /// How much of the time is over, from 0 to 1.
  float GetOverrideProgress() const;
  /// The time that is left, in whole seconds.
  engine::TimeSpan GetOverrideTime() const;
  /// What the player rides now.
  CharacterTransport* ActiveTransport() const { return _active.Get(); }

 private:
  struct Override {
    TransportType type = TransportType::None;
    float total = 0, passed = 0;  // seconds
    bool isTold = false;
    float Left() const { return total - passed; }
  };

  void Tick(float frameTime);
  engine::Task<> ApplyTransport(TransportType type, float delay);
  void RemoveTransport(bool playVfx);
  void EndOverride();
  void PlaySwitch() const;
  void Tell(bool wasUsed) const;

  engine::Ref<PlayerStatsController> _stats;
  engine::Ref<GameSession> _session;
  engine::Ref<PlayerCharacter> _player;
  engine::Ref<CharacterTransport> _active;
  std::optional<Override> _override;
  int _request = 0;  // number of the latest request; vehicles loaded for earlier ones are discarded
  bool _isLoading = false;
};

}  // namespace game
