/*
 * Moves items to a holder one at a time, at the pace of `delay`. `Initialize` launches the first,
 * `OnUpdate` counts down to each further one, and `LaunchNext` ends the exchange when `getNewItem`
 * returns null. Flights don't wait for each other: with a delay shorter than the flight, several
 * items are in the air at once.
 */
#include "hotel/player/TransferAnimationHandler.h"

#include "economy/balance/ItemsTransferData.h"
#include "engine/App.h"
#include "engine/scene/Node.h"
#include "engine/tween/Tween.h"
#include "hotel/player/ItemToCarry.h"

namespace game {

namespace {

// An item that flies in an arc rises first, and lands a little before its horizontal movement ends.
constexpr float kRiseShare = 0.35f;
constexpr float kFallShare = 0.55f;

}  // namespace

void TransferAnimationHandler::Initialize(Exchange exchange) {
  _exchange = std::move(exchange);
  LaunchNext();
}

void TransferAnimationHandler::StopBoxesFlight() { _currentItemWaitTime = -1; }

void TransferAnimationHandler::OnUpdate() {
  // Exactly 0 isn't idle: with a `delay` of 0 the next item starts in the next update, one per
  // frame.
  if (_currentItemWaitTime < 0) return;
  _currentItemWaitTime -= engine::App::Get().time.delta;
  if (_currentItemWaitTime <= 0) LaunchNext();
}

void TransferAnimationHandler::LaunchNext() {
  ItemToCarry* item = _exchange.getNewItem();
  if (!item) {
    StopBoxesFlight();
    OnItemsEnded.Raise();
    return;
  }
  _currentItemWaitTime = _exchange.delay;  // set first: `onStart` may stop the transfer
  TransferItem(*item, _exchange.getPosition(*item));
}

void TransferAnimationHandler::TransferItem(ItemToCarry& item, engine::vec3 position) {
  _exchange.onStart(item);
  engine::Node& node = item.GetNode();
  // The parent is set first, since the tweens below move the node within its parent's space.
  node.SetParent(_exchange.itemsRoot.Get(), true);
  node.SetLocalScale(1);
  node.SetLocalRotation(engine::quat(1, 0, 0, 0));

  const float duration = _exchange.data->boxFlightDuration;
  for (const int axis : {0, 2}) {
    engine::MoveLocalAxisTo(node, axis, position[axis], duration).With(_exchange.data->flightCurveXZ);
  }
  const auto land = [self = engine::Ref(this), item = engine::Ref(item)] { self->_exchange.onFinish(*item); };
  const auto fall = [data = _exchange.data, &node, land, height = position.y](float seconds) {
    engine::Tween way = engine::MoveLocalAxisTo(node, 1, height, seconds).OnComplete(land);
    if (!data->flightCurveY.IsEmpty()) way.With(data->flightCurveY);
  };
  // The landing hangs on the vertical movement. In an arc of 1 second the item rises for 0.35,
  // falls for 0.55 and calls `onFinish` at about 0.9, while x and z still move.
  if (!_exchange.useYCurve) return fall(duration);
  engine::MoveLocalAxisTo(node, 1, node.LocalPosition().y + _exchange.data->flightYAddition, duration * kRiseShare)
      .OnComplete([fall, duration] { fall(duration * kFallShare); });
}

}  // namespace game
