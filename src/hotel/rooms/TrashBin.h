#pragma once

#include "hotel/player/ItemHolderVisualizer.h"

namespace game {
class Hotel;

/// Destroys every item that is put into it.
class TrashBin : public ItemsHolderBase, public IItemHolderVisualSetter {
 public:
  static void Describe(engine::Fields<TrashBin>& fields);
  void OnCreated() override;
  void OnUpdate() override;
  void SetVisuals(bool active) override;

 protected:
  void OnItemFlightEnded(ItemToCarry& item) override;

 private:
  engine::Ref<engine::Node> _indicationRoot;
};

/// Where a player with full hands can throw something away, so that a shelf gives him things again; null while he can
/// take more.
TrashBin* FindBinForFullHands(const Hotel& hotel);

}  // namespace game
