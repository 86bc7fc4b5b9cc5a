#pragma once

#include "economy/TransferableItemType.h"
#include "engine/assets/Assets.h"
#include "engine/base/OrderedMap.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

/// One kind of item in an order, and how many of it are still to come.
class OrderLine : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Text> text;

  static void Describe(engine::Fields<OrderLine>& fields);
  void Init(const engine::SpriteRef& sprite, int amount);
  /// Hops when it changes.
  void UpdateAmount(int amount);

 private:
  int _amount = 0;
};

/// Floats above a guest and shows what he has ordered.
class OrderBubble : public engine::Component {
 public:
  using Order = engine::OrderedMap<TransferableItemType, int>;

  engine::Ref<engine::Node> animationRoot;  // grows and shrinks
  engine::Ref<OrderLine> line;              // the first one; the others are its copies
  engine::Ref<engine::Node> linesRoot;

  static void Describe(engine::Fields<OrderBubble>& fields);

  void Initialize(const Order& order);
  /// What is complete goes.
  void UpdateOrder(const Order& itemsLeft);
  /// Shrinks, and is gone.
  void Deinitialize();

 private:
  engine::OrderedMap<TransferableItemType, engine::Ref<OrderLine>> _lineByType;
};

}  // namespace game
