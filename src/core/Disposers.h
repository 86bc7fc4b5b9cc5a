#pragma once

#include "core/Disposable.h"

namespace engine {
class Component;
class Node;
class Scene;
}  // namespace engine

namespace game {

/// Destroys a node or a component when this is disposed.
class GameObjectDisposer : public IDisposable {
 public:
  explicit GameObjectDisposer(engine::Ref<engine::Node> node) : _node(std::move(node)) {}
  explicit GameObjectDisposer(engine::Ref<engine::Component> component) : _component(std::move(component)) {}
  void Dispose() override;

 private:
  engine::Ref<engine::Node> _node;
  engine::Ref<engine::Component> _component;
};

/// Begins to unload a scene, and doesn't wait until it is gone.
class SceneDisposer : public IDisposable {
 public:
  explicit SceneDisposer(engine::Ref<engine::Scene> scene) : _scene(std::move(scene)) {}
  void Dispose() override;

 private:
  engine::Ref<engine::Scene> _scene;
};

}  // namespace game
