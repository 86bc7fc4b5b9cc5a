/*
 * Gathers the quads of all enabled effects in each frame and hands them to the renderer in layers.
 * Effects enter and leave a shared list as they are enabled and disabled, so `Paint` never meets a
 * disabled one. It empties the layers, lets each effect fill the one for its node's mask, then
 * puts back those that the renderer's list lacks.
 */
#include "engine/effects/Effect.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/effects/Trail.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

bool IsOnScreen(unsigned layers) { return (layers & kInterfaceLayers) != 0; }

/// An effect in the interface lies in its plane; one in the world faces the camera.
FacingPlane FacingOf(const Node& node) {
  // Stays the node itself when no camera shares a layer with it; of several such cameras, the last
  // counts.
  const Node* plane = &node;
  if (!IsOnScreen(node.layers)) {
    for (const Camera* camera : App::Get().renderer.cameras) {
      if (camera->layers & node.layers) plane = &camera->GetNode();
    }
  }
  return {plane->Right(), plane->Up()};
}

}  // namespace

void Effect::OnEnabled() { App::Get().effects._active.push_back(this); }
void Effect::OnDisabled() { std::erase(App::Get().effects._active, this); }

void Effects::Paint() {
  Renderer& renderer = App::Get().renderer;
  if (!renderer.IsVisible()) return;
  for (const auto& layer : _layers) {
    // Layers are emptied but kept, since the renderer's list may still point to them.
    layer->quads.clear();
    layer->version = NextLayerVersion();
  }
  for (const Effect* effect : _active) {
    const Node& node = effect->GetNode();
    effect->Paint(FacingOf(node), LayerOf(node.layers).quads);
  }
  // the interface sometimes clears and refills this list, and the effects' layers are gone then
  auto& canvases = renderer.canvases;
  for (const auto& layer : _layers) {
    if (std::ranges::find(canvases, layer.get()) != canvases.end()) continue;
    // World layers go below the interface, the others on top: `[ui]` becomes `[world, ui,
    // effects]`.
    canvases.insert(layer->isInWorld ? canvases.begin() : canvases.end(), layer.get());
  }
}

QuadLayer& Effects::LayerOf(unsigned layers) {
  const auto it = std::ranges::find(_layers, layers, [](const auto& layer) { return layer->layers; });
  if (it != _layers.end()) return **it;
  auto& layer = *_layers.emplace_back(std::make_unique<QuadLayer>());
  layer.layers = layers;
  layer.isInWorld = !IsOnScreen(layers);
  return layer;
}

void RegisterEffectTypes() {
  RegisterComponent<ParticleSystem>("ParticleSystem");
  RegisterComponent<Trail>("Trail");
}

}  // namespace engine
