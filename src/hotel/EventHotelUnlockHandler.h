#pragma once

#include <memory>

#include "core/ICondition.h"
#include "engine/scene/Component.h"

namespace game {
class GameSession;

/// Keeps the seasonal hotel closed until this hotel has come far enough.
class EventHotelUnlockHandler : public engine::Component {
 public:
  std::shared_ptr<ICondition> hotelUnlockCondition;  // only applies before the first prestige; null once it was met

  engine::Event<> OnUnlocked;

  static void Describe(engine::Fields<EventHotelUnlockHandler>& fields);
  void OnDisabled() override { Deinitialize(); }

  void Initialize(const GameSession& session);
  bool IsUnlocked() const { return !hotelUnlockCondition; }

 private:
  void Deinitialize();
};

}  // namespace game
