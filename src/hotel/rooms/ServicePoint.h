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

/// What every place has in common where guests are served and pay.
namespace game {

class Customer;
class StackOfMoney;

/// What is saved of an object that is either bought or not, for its upgrader.
std::shared_ptr<BaseUpgrader::BaseUpgradeData> SavedUpgrade(BaseObject& object);

/// Lays out what lay on the stack when the hotel was last open, and stores every change from now on.
void OpenStack(StackOfMoney& stack, const BaseObject& owner, BaseUpgrader& upgrader, MoneySourceTarget placement,
               GameSession& session);

/// An amount in the money of this hotel.
Price PriceInHotel(const GameSession& session, float value);

/// Whoever of these guests comes by pays, and is off the list.
void TakePayments(std::vector<engine::Ref<Customer>>& guests, const engine::Node& payPoint, float distance, int reward,
                  StackOfMoney& stack, GameSession& session);

/// The sound of waiting, as long as it is played.
class ProgressSound {
 public:
  ProgressSound() = default;
  ProgressSound(const ProgressSound&) = delete;
  ProgressSound& operator=(const ProgressSound&) = delete;
  ~ProgressSound() { Stop(); }

  /// Does nothing while it sounds.
  void Play(engine::vec3 position);
  void Stop();

 private:
  engine::Ref<SoundWrapper> _sound;
};

}  // namespace game
