#pragma once

#include <optional>

#include "core/HotelId.h"
#include "engine/data/Fields.h"
#include "engine/model/ModelView.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"
#include "hotel/OfferPoint.h"

namespace game {
class GameSession;
}
namespace game::live_events {

/// content/hotels/HOTEL/config/ToolBox.json, which `build/ways` generates from the finished hotel.
struct ToolBoxPlace {
  engine::vec2 place{0};  // on the ground
  static void Describe(engine::Fields<ToolBoxPlace>& fields) { fields.Add<&ToolBoxPlace::place>("place").Required(); }
  /// None when the hotel has no such file.
  static std::optional<ToolBoxPlace> Read(HotelId hotel);
};

/// A box in the hotel with some tools of the event, for an advert or a few gems.
class ToolBox : public engine::Component {
 public:
  static void Describe(engine::Fields<ToolBox>& fields) {
    fields.Add<&ToolBox::_point>("point").Add<&ToolBox::_box>("box");
  }
  void OnCreated() override;
  bool WasTaken() const { return _wasTaken; }
  bool IsAsking() const { return _isAsking; }
  void Leave() const { _point->Hide(); }

 private:
  engine::Task<> Offer();
  void Give(bool wasWatched);

  engine::Ref<OfferPoint> _point;
  engine::Ref<engine::ModelView> _box;
  bool _isAsking = false, _wasTaken = false;
};

/// One at a time, once the player has taken part in the event.
engine::Task<> PlaceToolBoxes(GameSession& hotel);

}  // namespace game::live_events
