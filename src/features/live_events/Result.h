#pragma once

#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game {
class GameSession;
}
namespace game::live_events {

/// Shows the player's place and what he won. False when the player hasn't seen it to its end.
engine::Task<bool> ShowResult(GameSession& hotel);

/// Stands over the result: a medal with the place, or the event's emblem.
class ResultCrown : public engine::Component {
 public:
  static void Describe(engine::Fields<ResultCrown>& fields);
  void OnStarted() override;

 private:
  engine::Ref<engine::Image> _medal;
  engine::Ref<engine::Text> _place;
  engine::Ref<engine::Node> _emblem, _left, _right;
};

}  // namespace game::live_events
