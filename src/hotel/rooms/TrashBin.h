#pragma once

#include "hotel/player/ItemHolderVisualizer.h"

namespace game {
class Hotel;

/// Swallows whatever it is given.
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

/// Where the player has to go before any shelf gives him something; none while he can take more.
TrashBin* FindBinForFullHands(const Hotel& hotel);

}  // namespace game
