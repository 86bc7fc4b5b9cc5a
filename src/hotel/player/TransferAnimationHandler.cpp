#include "hotel/player/TransferAnimationHandler.h"

#include "economy/balance/ItemsTransferData.h"
#include "engine/App.h"
#include "engine/scene/Node.h"
#include "engine/tween/Tween.h"
#include "hotel/player/ItemToCarry.h"

namespace game {

namespace {

// An arc rises first; it lands a little before the way across is done.
constexpr float kRiseShare = 0.35f;
constexpr float kFallShare = 0.55f;

}  // namespace

void TransferAnimationHandler::Initialize(std::function<ItemToCarry*()> getNewItem,
                                          std::function<engine::vec3(const ItemToCarry&)> getPositionAction,
                                          ItemCall itemFlightStartAction, engine::Node& spawnRoot,
                                          ItemCall boxFlightFinishAction, float addDelay, bool useYCurve,
                                          std::shared_ptr<const ItemsTransferData> data) {
  _getNewItem = std::move(getNewItem);
  _getPositionAction = std::move(getPositionAction);
  _itemFlightStartAction = std::move(itemFlightStartAction);
  _itemFlightFinishAction = std::move(boxFlightFinishAction);
  _spawnRoot = spawnRoot;
  _addDelay = addDelay;
  _useYCurve = useYCurve;
  _transferData = std::move(data);
  LaunchNext();
}

void TransferAnimationHandler::StopBoxesFlight() { _currentItemWaitTime = -1; }

void TransferAnimationHandler::OnUpdate() {
  if (_currentItemWaitTime < 0) return;
  _currentItemWaitTime -= engine::App::Get().time.delta;
  if (_currentItemWaitTime <= 0) LaunchNext();
}

void TransferAnimationHandler::LaunchNext() {
  ItemToCarry* item = _getNewItem();
  if (!item) {
    StopBoxesFlight();
    OnItemsEnded.Raise();
    return;
  }
  _currentItemWaitTime = _addDelay;  // first: whoever hears of the launch may stop the rest
  TransferItem(*item, _getPositionAction(*item));
}

void TransferAnimationHandler::TransferItem(ItemToCarry& item, engine::vec3 position) {
  _itemFlightStartAction(item);
  engine::Node& node = item.GetNode();
  node.SetParent(_spawnRoot.Get(), true);
  node.SetLocalScale(1);
  node.SetLocalRotation(engine::quat(1, 0, 0, 0));

  const float duration = _transferData->boxFlightDuration;
  for (const int axis : {0, 2}) {
    engine::MoveLocalAxisTo(node, axis, position[axis], duration).With(_transferData->flightCurveXZ);
  }
  const auto land = [self = engine::Ref(this), item = engine::Ref(item)] { self->_itemFlightFinishAction(*item); };
  const auto fall = [data = _transferData, &node, land, height = position.y](float seconds) {
    engine::Tween way = engine::MoveLocalAxisTo(node, 1, height, seconds).OnComplete(land);
    if (!data->flightCurveY.IsEmpty()) way.With(data->flightCurveY);
  };
  if (!_useYCurve) return fall(duration);
  engine::MoveLocalAxisTo(node, 1, node.LocalPosition().y + _transferData->flightYAddition, duration * kRiseShare)
      .OnComplete([fall, duration] { fall(duration * kFallShare); });
}

}  // namespace game
