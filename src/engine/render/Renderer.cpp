#include "engine/render/Renderer.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/camera/Camera.h"

namespace engine {

namespace {

constexpr double kLongestPreparation = 6;  // real seconds; after that, a hitch is better than a longer wait

constexpr float kNear = 1.3f;  // how far from the middle still counts as near; 1 is the edge of the picture

}  // namespace

bool Renderer::IsNearPicture(const Node& node) {
  if (std::exchange(_sightsFrame, App::Get().time.frame) != App::Get().time.frame) {
    _sights.clear();
    for (const Camera* camera : cameras) {
      _sights.push_back({camera->layers, camera->ProjectionMatrix() * camera->ViewMatrix()});
    }
  }
  if (_sights.empty()) return true;
  return std::ranges::any_of(_sights, [&](const Sight& sight) {
    const vec4 seen = sight.toPicture * vec4(node.Position(), 1);
    const float edge = kNear * std::abs(seen.w);
    return (sight.layers & node.layers) != 0 && std::abs(seen.x) < edge && std::abs(seen.y) < edge;
  });
}

Task<> Renderer::Prepare() {
  co_await NextUpdate{};  // the renderer only notices new models when it draws
  if (!IsPreparing()) co_return;
  const FrameTime& time = App::Get().time;
  const double end = time.realNow + kLongestPreparation;
  co_await Until([this, &time, end] { return !IsPreparing() || time.realNow > end; });
  if (IsPreparing()) LogWarning("The scene is shown before it is ready to be drawn");
}

}  // namespace engine
