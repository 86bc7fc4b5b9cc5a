#pragma once

#include "engine/base/Math.h"
#include "hotel/BaseObject.h"
#include "ui/Cost.h"
#include "ui/MoneySourceTarget.h"

namespace progression {
class BaseUpgrader;
}
namespace startup {
class GameSession;
}
namespace ui {
class SoundWrapper;
}

/// What every place has in common where guests are served and pay.
namespace hotel {

class StackOfMoney;

/// Lays out what lay on the stack when the hotel was last open, and stores every change from now on.
void OpenStack(StackOfMoney& stack, const BaseObject& owner, progression::BaseUpgrader& upgrader,
               ui::MoneySourceTarget placement, startup::GameSession& session);

/// An amount in the money of this hotel.
ui::Price PriceInHotel(const startup::GameSession& session, float value);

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
  engine::Ref<ui::SoundWrapper> _sound;
};

}  // namespace hotel
