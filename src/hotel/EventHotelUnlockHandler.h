#pragma once

#include <memory>

#include "core/ICondition.h"
#include "engine/scene/Component.h"

namespace game {
class GameSession;

/// Lets a hotel hold the one of the season back until it has come far enough itself.
class EventHotelUnlockHandler : public engine::Component {
 public:
  std::shared_ptr<ICondition> hotelUnlockCondition;  // in the hotel's first life; none once it was met

  engine::Event<> OnUnlocked;

  static void Describe(engine::Fields<EventHotelUnlockHandler>& fields);
  void OnDisabled() override { Deinitialize(); }

  void Initialize(const GameSession& session);
  bool IsUnlocked() const { return !hotelUnlockCondition; }

 private:
  void Deinitialize();
};

}  // namespace game
