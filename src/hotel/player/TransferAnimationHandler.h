#pragma once

#include <functional>
#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace game {
struct ItemsTransferData;

class ItemToCarry;

/// Fetches items for a holder, one after the other, and flies each to its place. Every holder has its own.
class TransferAnimationHandler : public engine::Component {
 public:
  using ItemCall = std::function<void(ItemToCarry&)>;

  /// Raised when there is no further item in this exchange.
  engine::Event<> OnItemsEnded;

  void OnUpdate() override;

  struct Exchange {
    std::function<ItemToCarry*()> getNewItem;  // returns null when there is no further item
    std::function<engine::vec3(const ItemToCarry&)> getPosition;
    ItemCall onStart, onFinish;           // of each flight
    engine::Ref<engine::Node> itemsRoot;  // the parent of the items that fly
    float delay = 0;                      // seconds from one item's launch to the next
    bool useYCurve = false;
    std::shared_ptr<const ItemsTransferData> data;
  };
  /// Launches the first item inside this call.
  void Initialize(Exchange exchange);
  /// Launches nothing more; what is in the air still arrives.
  void StopBoxesFlight();
  void TransferItem(ItemToCarry& item, engine::vec3 position);

 private:
  void LaunchNext();

  Exchange _exchange;
  float _currentItemWaitTime = -1;  // below 0 while idle
};

}  // namespace game
