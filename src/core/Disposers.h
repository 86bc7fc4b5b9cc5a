#pragma once

#include "core/Disposable.h"

namespace engine {
class Component;
class Node;
class Scene;
}  // namespace engine

namespace game {

/// Destroys a node, or one component, with its owner.
class GameObjectDisposer : public IDisposable {
 public:
  explicit GameObjectDisposer(engine::Ref<engine::Node> node) : _node(std::move(node)) {}
  explicit GameObjectDisposer(engine::Ref<engine::Component> component) : _component(std::move(component)) {}
  void Dispose() override;

 private:
  engine::Ref<engine::Node> _node;
  engine::Ref<engine::Component> _component;
};

/// Begins to unload a scene, without waiting for its end.
class SceneDisposer : public IDisposable {
 public:
  explicit SceneDisposer(engine::Ref<engine::Scene> scene) : _scene(std::move(scene)) {}
  void Dispose() override;

 private:
  engine::Ref<engine::Scene> _scene;
};

}  // namespace game
