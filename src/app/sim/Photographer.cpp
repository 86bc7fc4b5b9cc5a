#include "app/sim/Photographer.h"

#include <fmt/core.h>

#include <algorithm>
#include <cstdlib>

#include "engine/App.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/render/PictureFile.h"

namespace sim {

namespace {

constexpr int kStepsBetween = 30 * 60;
constexpr int kFirstSteps[] = {60, 20 * 60};  // what a new player sees
constexpr int kStepsToSettle = 3;  // drawn before the picture: shadows and new textures come in their time

class ShotRenderer : public engine::GlRenderer {
 public:
  ShotRenderer(engine::Window& window, std::filesystem::path folder) : GlRenderer(window), _folder(std::move(folder)) {}

  void DrawFrame() override {
    const auto step = engine::App::Get().time.frame;
    auto left = kStepsBetween - 1 - (step + kStepsBetween - 1) % kStepsBetween;
    for (const auto first : kFirstSteps) {
      if (step <= first) left = std::min<decltype(left)>(left, first - step);
    }
    if (left > kStepsToSettle || step == 0) return;
    GlRenderer::DrawFrame();
    if (left == 0) engine::WritePng(Capture(), _folder / fmt::format("{:05}s.png", step / 60));
  }

 private:
  std::filesystem::path _folder;
};

/// The window must not open on a screen, if there is one.
std::filesystem::path Prepared(std::filesystem::path folder) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  std::filesystem::create_directories(folder);
  return folder;
}

}  // namespace

Photographer::Photographer(std::filesystem::path folder)
    : _folder(Prepared(std::move(folder))), _window("hotel_sim", 585, 1266) {}

std::unique_ptr<engine::Renderer> Photographer::MakeRenderer() {
  return std::make_unique<ShotRenderer>(_window, _folder);
}

}  // namespace sim
