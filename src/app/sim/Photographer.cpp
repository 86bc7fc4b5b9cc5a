/*
 * Draws just the frames that lead up to a picture and skips the rest. A frame is due either by the
 * clock, every `_stepsBetween` steps, or because a kind of popup not yet photographed has been
 * open long enough. In both cases a few frames are drawn first and the last of them is saved as a
 * PNG.
 */
#include "app/sim/Photographer.h"

#include <fmt/core.h>

#include <cstdlib>
#include <set>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/render/PictureFile.h"
#include "ui/UIController.h"

namespace sim {

namespace {

constexpr int kStepsToOpen = 50;   // until a popup has fully opened
constexpr int kStepsToSettle = 3;  // frames drawn before a picture is taken, since shadows and new textures need a few

class ShotRenderer : public engine::GlRenderer {
 public:
  // Seconds become steps at 60 a second. The minimum of 10 leaves room for the settling frames and
  // keeps the modulo in `DrawFrame` from dividing by zero.
  ShotRenderer(engine::Window& window, std::filesystem::path folder, double seconds)
      : GlRenderer(window), _folder(std::move(folder)), _stepsBetween(std::max(static_cast<int>(seconds * 60), 10)) {}

  void DrawFrame() override {
    const auto step = engine::App::Get().time.frame;
    // Shifted so that drawing starts ahead of the picture: with 1800 steps between pictures, steps
    // 1797 to 1800 give 0 to 3, and the picture is taken at 3, as `00030.0s.png`.
    const auto next = (step + kStepsToSettle) % _stepsBetween;
    // Comes before the early return, since the steps of a popup must be counted in undrawn frames
    // too.
    FollowPopup();
    const bool isPopupDue = !_taken.contains(_popup) && _stepsOpen >= kStepsToOpen - kStepsToSettle;
    if (next > kStepsToSettle && !isPopupDue) return;
    GlRenderer::DrawFrame();
    if (next == kStepsToSettle && step > 0) Take(fmt::format("{:07.1f}s", static_cast<double>(step) / 60));
    if (isPopupDue && _stepsOpen >= kStepsToOpen) Take(std::string(engine::ToName(*_taken.insert(_popup).first)));
  }
  bool IsPreparing() const override { return false; }  // otherwise loading would wait for frames that are never drawn

 private:
  void Take(const std::string& name) { engine::WritePng(Capture(), _folder / (name + ".png")); }

  void FollowPopup() {
    const auto* root = game::ServiceLocator<game::UIController>::Get();
    const bool isOpen = root && !root->PopupManager().ActivePopups().empty();
    const auto popup = isOpen ? root->PopupManager().ActivePopups().back()->PopupType() : game::PopupType::None;
    // Counts by kind: a change of kind starts again at 0.
    _stepsOpen = std::exchange(_popup, popup) == popup ? _stepsOpen + 1 : 0;
  }

  game::PopupType _popup = game::PopupType::None;
  int _stepsOpen = 0;
  // Holds `None` from the start, so that no picture is due while no popup is open.
  std::set<game::PopupType> _taken{game::PopupType::None};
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

// Members are initialised in the order of their declaration, so `Prepared` has set the video
// driver before `_window` is created. Moving `_window` above `_folder` in the class would break
// this.
Photographer::Photographer(std::filesystem::path folder, double seconds)
    : _seconds(seconds), _folder(Prepared(std::move(folder))), _window("hotel_sim", 585, 1266) {}

// Each renderer starts with its own empty record of popups, so after a new start of the game a
// kind is photographed again under the same name.
std::unique_ptr<engine::Renderer> Photographer::MakeRenderer() {
  return std::make_unique<ShotRenderer>(_window, _folder, _seconds);
}

}  // namespace sim
