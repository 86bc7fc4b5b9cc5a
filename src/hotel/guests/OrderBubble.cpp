/*
 * Builds a bubble with a line for each kind of item by cloning a hidden template line, and keeps
 * the clones by type so that later amounts find their line. Scale tweens make it pop up, bounce on
 * a change and shrink away.
 */
#include "hotel/guests/OrderBubble.h"

#include "core/ServiceLocator.h"
#include "economy/balance/ItemsTransferData.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game {

void OrderLine::Describe(engine::Fields<OrderLine>& fields) {
  fields.Add<&OrderLine::icon>("icon").Add<&OrderLine::text>("text");
}

void OrderLine::Init(const engine::SpriteRef& sprite, int amount) {
  icon->Show(sprite);
  _amount = amount;
  text->text = "x" + std::to_string(amount);
}

void OrderLine::UpdateAmount(int amount) {
  if (amount == _amount) return;
  _amount = amount;
  text->text = "x" + std::to_string(amount);
  // Finishes a running bounce first; otherwise the new one would start from a size in between and
  // return to it. One bounce goes from 1 to 1.3 and back in 0.3 seconds.
  engine::CompleteTweensOf(GetNode());
  engine::ScaleTo(GetNode(), 1.3f, 0.15f).Loop(2, engine::LoopMode::YoYo);
}

void OrderBubble::Describe(engine::Fields<OrderBubble>& fields) {
  fields.Add<&OrderBubble::animationRoot>("animationRoot")
      .Add<&OrderBubble::line>("line")
      .Add<&OrderBubble::linesRoot>("linesRoot");
}

void OrderBubble::Initialize(const Order& order) {
  const ItemsTransferData& looks = The<ItemsTransferData>();
  line->GetNode().SetActive(false);
  for (const auto& [type, amount] : order) {
    engine::Node& copy = engine::App::Get().assets.Clone(line->GetNode(), *linesRoot);
    copy.SetActive(true);
    _lineByType[type] = copy.Need<OrderLine>();
    _lineByType[type]->Init(looks.GetItemIcon(type), amount);
  }
  animationRoot->SetLocalScale(0);
  engine::ScaleTo(*animationRoot, 1, 0.25f).With(engine::Ease::OutBack);
}

void OrderBubble::UpdateOrder(const Order& itemsLeft) {
  // A type that is missing from `itemsLeft` keeps its line; only an amount of 0 or less removes
  // it.
  for (const auto& [type, amount] : itemsLeft) {
    const auto* found = _lineByType.Find(type);
    if (!found) continue;
    if (amount > 0) {
      (*found)->UpdateAmount(amount);
    } else {
      engine::Destroy((*found)->GetNode());
      _lineByType.Remove(type);
    }
  }
}

void OrderBubble::Deinitialize() {
  // Stops the growing, which would otherwise work against the shrinking.
  engine::KillTweensOf(*animationRoot);
  engine::ScaleTo(*animationRoot, 0, 0.1f).OnComplete([self = engine::Ref(this)] {
    if (self) engine::Destroy(self->GetNode());
  });
}

}  // namespace game
