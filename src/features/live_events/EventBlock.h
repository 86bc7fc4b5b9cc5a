#pragma once

#include "core/Disposable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "ui/UIEventTimer.h"

namespace game::live_events {

/// The event on the HUD. Its bar, place in the ranking and offers have components of their own there.
class EventBlock : public engine::Component {
 public:
  static void Describe(engine::Fields<EventBlock>& fields);
  void OnCreated() override;

  engine::Node& Emblem() const { return _emblem->GetNode(); }
  engine::Node& Tools() const { return *_tools; }
  /// Opens the event's popup, or its invitation before the first catch.
  static void Open();

 private:
  void Follow(bool isInProcess);
  void MakeRoom(bool isHere) const;
  void FollowVisibility(bool isVisible);
  void Refresh();
  void ShowCatch(engine::vec3 place);
  engine::Node& Place(const engine::PrefabRef& prefab, engine::vec3 worldPlace) const;

  engine::Ref<engine::Button> _emblem;
  engine::Ref<engine::Node> _plate, _alert, _tools, _offers;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<engine::Image> _timerBack;
  engine::PrefabRef _points, _usedTool;
  float _height = 240;  // room that the column of offers below leaves for it
  Disposables _subscriptions;
};

}  // namespace game::live_events
