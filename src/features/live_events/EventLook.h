#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "ui/Awning.h"
#include "ui/LocalizedText.h"

namespace game::live_events {

/// The texts and pictures that differ from event to event.
#define LIVE_EVENT_WORDS(X) \
  X(Name, 0) X(Invitation, 1) X(PointsText, 2) X(ToolName, 3) X(NoTool, 4) X(Explanation, 5) X(Deed, 6)
ENGINE_ENUM(EventWord, LIVE_EVENT_WORDS)
#define LIVE_EVENT_PICTURES(X) X(Emblem, 0) X(Portrait, 1) X(Tool, 2) X(Cloth, 3) X(Pale, 4)
ENGINE_ENUM(EventPicture, LIVE_EVENT_PICTURES)

/// On an awning, text or image: shows what belongs to the event that runs, so that one prefab serves all of them.
class EventLook : public engine::Component {
 public:
  EventWord word = EventWord::Name;
  int line = 0;  // which line of `EventKind::explanation`, counted from 0
  EventPicture picture = EventPicture::Emblem;

  static void Describe(engine::Fields<EventLook>& fields) {
    fields.Add<&EventLook::word>("word").Add<&EventLook::line>("line").Add<&EventLook::picture>("picture");
  }
  void OnEnabled() override;
};

/// Shows some nodes in the hunts, and others in the days of the heart.
class EventVariant : public engine::Component {
 public:
  static void Describe(engine::Fields<EventVariant>& fields) {
    fields.Add<&EventVariant::_hunt>("hunt").Add<&EventVariant::_hearts>("hearts");
  }
  void OnEnabled() override;

 private:
  std::vector<engine::Ref<engine::Node>> _hunt, _hearts;
};

}  // namespace game::live_events
