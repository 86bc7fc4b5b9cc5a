#pragma once

#include <string>

#include "economy/TransferableItemType.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// An object of the hotel with an identity: a room, an amenity, a piece of furniture. The id is unique in its hotel and
/// a key of saved data and price lists.
class BaseObject : public engine::Component {
 public:
  std::string id;

  static void Describe(engine::Fields<BaseObject>& fields) { fields.Add<&BaseObject::id>("id"); }

  /// Called when the hotel starts anew: the object then discards its saved state in `Initialize`.
  void ResetProgress() { needReset = true; }
  virtual void ResetSavedProgress() { needReset = false; }
  /// The kinds of items that guests use up here, and that the staff or the player bring.
  virtual std::vector<TransferableItemType> UsedItems() const { return {}; }
  /// Whether the player's character can clean here: it is open, and guests soil it.
  virtual bool IsCleanedByPlayer() const { return false; }

 protected:
  bool needReset = false;
};

}  // namespace game
