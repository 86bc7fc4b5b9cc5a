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

  /// No further item is to be had in this exchange.
  engine::Event<> OnItemsEnded;

  void OnUpdate() override;

  struct Exchange {
    std::function<ItemToCarry*()> getNewItem;  // none when no further one is to be had
    std::function<engine::vec3(const ItemToCarry&)> getPosition;
    ItemCall onStart, onFinish;           // of each flight
    engine::Ref<engine::Node> itemsRoot;  // they fly below it
    float delay = 0;                      // seconds from one to the next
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
