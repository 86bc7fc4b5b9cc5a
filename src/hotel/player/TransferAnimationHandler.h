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

  /// Launches the first item inside this call, the others `addDelay` seconds apart. They fly below `spawnRoot`.
  void Initialize(std::function<ItemToCarry*()> getNewItem,
                  std::function<engine::vec3(const ItemToCarry&)> getPositionAction, ItemCall itemFlightStartAction,
                  engine::Node& spawnRoot, ItemCall boxFlightFinishAction, float addDelay, bool useYCurve,
                  std::shared_ptr<const ItemsTransferData> data);
  /// Launches nothing more; what is in the air still arrives.
  void StopBoxesFlight();
  void TransferItem(ItemToCarry& item, engine::vec3 position);

 private:
  void LaunchNext();

  std::function<ItemToCarry*()> _getNewItem;
  std::function<engine::vec3(const ItemToCarry&)> _getPositionAction;
  ItemCall _itemFlightStartAction, _itemFlightFinishAction;
  engine::Ref<engine::Node> _spawnRoot;
  std::shared_ptr<const ItemsTransferData> _transferData;
  float _addDelay = 0;
  float _currentItemWaitTime = -1;  // below 0 while idle
  bool _useYCurve = false;
};

}  // namespace game
