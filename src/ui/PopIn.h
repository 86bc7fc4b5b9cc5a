#pragma once

#include "engine/App.h"
#include "engine/assets/Assets.h"

namespace game {

/// Creates a piece of the interface below a node, at once.
template <class T>
T& Create(const engine::PrefabRef& prefab, engine::Node& parent) {
  engine::Assets& assets = engine::App::Get().assets;
  return assets.Clone(*assets.ReadPrefab(prefab.Key()), parent).template Need<T>();
}

/// Lets the active children of a node appear one after another.
void PopIn(engine::Node& parent, float delay = 0, float seconds = 0.3f, float between = 0.06f);

}  // namespace game
