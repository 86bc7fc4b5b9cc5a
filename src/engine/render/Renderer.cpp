#include "engine/render/Renderer.h"

#include "engine/App.h"
#include "engine/base/Log.h"

namespace engine {

namespace {

constexpr double kLongestPreparation = 6;  // real seconds; a hitch is better than a cover that stays

}  // namespace

Task<> Renderer::Prepare() {
  co_await NextUpdate{};  // it first sees them when it draws
  if (!IsPreparing()) co_return;
  const FrameTime& time = App::Get().time;
  const double end = time.realNow + kLongestPreparation;
  co_await Until([this, &time, end] { return !IsPreparing() || time.realNow > end; });
  if (IsPreparing()) LogWarning("The scene is shown before it is ready to be drawn");
}

}  // namespace engine
