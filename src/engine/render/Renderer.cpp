#include "engine/render/Renderer.h"

namespace engine {

Task<> Renderer::Prepare() {
  co_await NextUpdate{};  // it first sees them when it draws
  if (IsPreparing()) co_await Until([this] { return !IsPreparing(); });
}

}  // namespace engine
