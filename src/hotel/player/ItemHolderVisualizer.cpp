/*
 * Switches on the visuals of nearby holders that could take what the character carries. The
 * trigger callbacks keep the list of holders in reach, and OnUpdate decides again for each of them
 * in every frame, because the carried stack can change while the character stands there.
 */
#include "hotel/player/ItemHolderVisualizer.h"

#include "core/Collections.h"
#include "engine/physics/Physics.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"

namespace game {

void ItemHolderVisualizer::Describe(engine::Fields<ItemHolderVisualizer>& fields) {
  fields.Add<&ItemHolderVisualizer::_characterItemsHolder>("characterItemsHolder")
      .Add<&ItemHolderVisualizer::_typesToActivate>("typesToActivate");
}

void ItemHolderVisualizer::OnTriggerEnter(engine::Collider& other) {
  const auto* handler = other.GetNode().Get<ItemsHoldersInteractionHandler>();
  if (!handler || !dynamic_cast<IItemHolderVisualSetter*>(handler->Holder())) return;
  // A collider that enters again replaces its old entry, so there is one entry for each.
  std::erase_if(_visualizers, [&](const Near& near) { return near.collider == &other; });
  _visualizers.push_back({other, *handler->Holder()});
}

void ItemHolderVisualizer::OnTriggerExit(engine::Collider& other) {
  std::erase_if(_visualizers, [&](const Near& near) {
    if (near.collider != &other) return false;
    // Has to happen before the entry goes, as OnUpdate no longer reaches the holder afterwards.
    near.SetVisuals(false);
    return true;
  });
}

void ItemHolderVisualizer::OnUpdate() {
  for (const Near& near : _visualizers) near.SetVisuals(near.holder && ShouldVisualize(*near.holder));
}

void ItemHolderVisualizer::OnDestroyed() {
  for (const Near& near : _visualizers) near.SetVisuals(false);
}

void ItemHolderVisualizer::Near::SetVisuals(bool active) const {
  // The cast of a null holder gives null, so an entry whose holder is gone does nothing.
  if (auto* visuals = dynamic_cast<IItemHolderVisualSetter*>(holder.Get())) visuals->SetVisuals(active);
}

bool ItemHolderVisualizer::ShouldVisualize(const ItemsHolderBase& holder) const {
  // All three must hold: something is carried, the holder's type is listed here, and that holder
  // accepts items from the character's type.
  return _characterItemsHolder && _characterItemsHolder->CurrentBoxesCount() > 0 &&
         Contains(_typesToActivate, holder.holderType) &&
         Contains(holder.canAddFromTypes, _characterItemsHolder->holderType);
}

}  // namespace game
