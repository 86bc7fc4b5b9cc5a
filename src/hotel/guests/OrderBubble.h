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
  /// Grows for a moment when the amount changes.
  void UpdateAmount(int amount);

 private:
  int _amount = 0;
};

/// Floats above a guest and shows what he has ordered.
class OrderBubble : public engine::Component {
 public:
  using Order = engine::OrderedMap<TransferableItemType, int>;

  engine::Ref<engine::Node> animationRoot;  // grows and shrinks
  engine::Ref<OrderLine> line;              // hidden; the lines of an order are its copies
  engine::Ref<engine::Node> linesRoot;

  static void Describe(engine::Fields<OrderBubble>& fields);

  void Initialize(const Order& order);
  /// Removes the lines of items that are complete.
  void UpdateOrder(const Order& itemsLeft);
  /// Shrinks, then destroys its node.
  void Deinitialize();

 private:
  engine::OrderedMap<TransferableItemType, engine::Ref<OrderLine>> _lineByType;
};

}  // namespace game
