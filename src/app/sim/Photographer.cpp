#include "app/sim/Photographer.h"

#include <fmt/core.h>

#include <cstdlib>

#include "engine/App.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/render/PictureFile.h"

namespace sim {

namespace {

constexpr int kStepsToSettle = 3;  // drawn before the picture: shadows and new textures come in their time

class ShotRenderer : public engine::GlRenderer {
 public:
  ShotRenderer(engine::Window& window, std::filesystem::path folder, double seconds)
      : GlRenderer(window), _folder(std::move(folder)), _stepsBetween(std::max(static_cast<int>(seconds * 60), 10)) {}

  void DrawFrame() override {
    const auto step = engine::App::Get().time.frame;
    const auto next = (step + kStepsToSettle) % _stepsBetween;
    if (next > kStepsToSettle) return;
    GlRenderer::DrawFrame();
    if (next == kStepsToSettle && step > 0) {
      engine::WritePng(Capture(), _folder / fmt::format("{:07.1f}s.png", static_cast<double>(step) / 60));
    }
  }
  bool IsPreparing() const override { return false; }  // who draws so seldom would keep the game waiting

 private:
  std::filesystem::path _folder;
  int _stepsBetween;
};

/// The window must not open on a screen, if there is one.
std::filesystem::path Prepared(std::filesystem::path folder) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  std::filesystem::create_directories(folder);
  return folder;
}

}  // namespace

Photographer::Photographer(std::filesystem::path folder, double seconds)
    : _seconds(seconds), _folder(Prepared(std::move(folder))), _window("hotel_sim", 585, 1266) {}

std::unique_ptr<engine::Renderer> Photographer::MakeRenderer() {
  return std::make_unique<ShotRenderer>(_window, _folder, _seconds);
}

}  // namespace sim
