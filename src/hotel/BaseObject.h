#pragma once

#include <string>
#include <string_view>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace hotel {

/// A thing of the hotel with an identity: a room, an amenity, a piece of furniture. The id is unique in its hotel and a
/// key of saved data and price lists.
class BaseObject : public engine::Component {
 public:
  std::string id;

  static void Describe(engine::Fields<BaseObject>& fields) { fields.Add<&BaseObject::id>("id"); }

  /// The hotel starts anew: what is saved of this object no longer counts.
  void ResetProgress() { needReset = true; }
  virtual void ResetSavedProgress() { needReset = false; }

  /// The money that lies on an object's stack while nobody is there.
  static float GetStoredMoney(std::string_view id, std::string_view hotelId);
  static void SetStoredMoney(std::string_view id, std::string_view hotelId, float value);

 protected:
  bool needReset = false;
};

}  // namespace hotel
