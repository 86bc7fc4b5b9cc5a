/*
 * A holder that is also its own visual setter: it shows or hides its optional indication node, and
 * disposes of items once they have landed.
 */
#pragma once

#include "player/ItemHolderVisualizer.h"

namespace hotel {

/// Swallows whatever it is given.
class TrashBin : public player::ItemsHolderBase, public player::IItemHolderVisualSetter {
 public:
  static void Describe(engine::Fields<TrashBin>& fields);
  void OnCreated() override;
  void OnUpdate() override;
  void SetVisuals(bool active) override;

 protected:
  void OnItemFlightEnded(player::ItemToCarry& item) override;

 private:
  engine::Ref<engine::Node> _indicationRoot;
};

}  // namespace hotel
