#pragma once

#include "engine/assets/Assets.h"
#include "engine/data/Fields.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

/// One kind of item that a zone asks for: its picture with the number that is due, or a check mark.
class UnlockZonePriceLayoutCell : public engine::Component {
 public:
  engine::Ref<engine::Image> picture;
  engine::Ref<engine::Text> amountText;
  engine::Ref<engine::Node> checkMark;

  static void Describe(engine::Fields<UnlockZonePriceLayoutCell>& fields);

  void SetIcon(const engine::SpriteRef& icon);
  void UpdateValues(int amount);
};

}  // namespace game
