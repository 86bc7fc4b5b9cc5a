#pragma once

#include <vector>

#include "economy/Cost.h"
#include "economy/MoneySourceTarget.h"
#include "engine/base/Math.h"
#include "hotel/BaseObject.h"
#include "hotel/upgrades/BaseUpgrader.h"

namespace game {
class GameSession;
class SoundWrapper;
}  // namespace game

/// Helpers for all places where guests are served and pay.
namespace game {

class Customer;
class StackOfMoney;

/// The saved level (0 or 1) and the price of an object, for its upgrader.
std::shared_ptr<BaseUpgrader::BaseUpgradeData> SavedUpgrade(BaseObject& object);

/// Lays the stored money out on the stack: what lay there when the hotel closed, and what came in since. Stores every
/// change from now on.
void OpenStack(StackOfMoney& stack, const BaseObject& owner, BaseUpgrader& upgrader, MoneySourceTarget placement,
               GameSession& session);

/// An amount in the currency of this hotel.
Price PriceInHotel(const GameSession& session, float value);

/// Guests who come near `payPoint` pay, and are removed from the list.
void TakePayments(std::vector<engine::Ref<Customer>>& guests, const engine::Node& payPoint, float distance, int reward,
                  StackOfMoney& stack, GameSession& session);

/// The sound of a progress bar that fills up. It ends with this object.
class ProgressSound {
 public:
  ProgressSound() = default;
  ProgressSound(const ProgressSound&) = delete;
  ProgressSound& operator=(const ProgressSound&) = delete;
  ~ProgressSound() { Stop(); }

  /// Does nothing while the sound is playing.
  void Play(engine::vec3 position);
  void Stop();

 private:
  engine::Ref<SoundWrapper> _sound;
};

}  // namespace game
