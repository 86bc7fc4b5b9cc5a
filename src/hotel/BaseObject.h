#pragma once

#include <string>

#include "economy/TransferableItemType.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// A thing of the hotel with an identity: a room, an amenity, a piece of furniture. The id is unique in its hotel and a
/// key of saved data and price lists.
class BaseObject : public engine::Component {
 public:
  std::string id;

  static void Describe(engine::Fields<BaseObject>& fields) { fields.Add<&BaseObject::id>("id"); }

  /// The hotel starts anew: what is saved of this object no longer counts.
  void ResetProgress() { needReset = true; }
  virtual void ResetSavedProgress() { needReset = false; }
  /// What guests use up here and somebody has to bring.
  virtual std::vector<TransferableItemType> UsedItems() const { return {}; }
  /// Whether the character has something to clean here.
  virtual bool IsCleanedByPlayer() const { return false; }

 protected:
  bool needReset = false;
};

}  // namespace game
