/*
 * Carries out what a running lesson asks for and remembers each change, so that it can be undone.
 * Camera, arrows, popups and music each have a member that tells whether there is something to
 * give back. Requests for the screen go through ClearScreen, which raises a number; a running
 * FollowHud compares it to learn that it was replaced. End sets _hasEnded first, and from then on
 * the requests change nothing, while the calls that give back still work.
 */
#include "hotel/tutorial/TutorialStage.h"

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "hotel/Hotel.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/player/CameraController.h"
#include "ui/Feedback.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"

namespace game {

namespace {

// The whole offset is scaled, so the direction of view stays: an offset 23 long becomes 19 long.
constexpr float kCloser = 19.0f / 23;  // share of the camera's normal distance
constexpr int kCameraPriority = 5;     // above the camera that follows the player, below that of short flights

engine::Node& Clone(std::string_view prefab, engine::Node& parent) {
  engine::Assets& assets = engine::App::Get().assets;
  return assets.Clone(*assets.ReadPrefab(prefab), parent);
}

}  // namespace

TutorialStage::TutorialStage(Hotel& hotel) : _hotel(hotel) {}
TutorialStage::~TutorialStage() { End(); }

void TutorialStage::End() {
  // The destructor calls End too, so a stage that was ended earlier must not run the calls in
  // _atEnd twice.
  if (std::exchange(_hasEnded, true)) return;
  ToMainCamera();
  RemoveArrows();
  ClearScreen();
  if (_arePopupsForbidden) SetPopupsAllowed(true);
  if (_isMusicChanged) SetMusicLevel(1);
  for (const auto& call : _atEnd) call();
  EndBoundWork();
  EndLife();
}

// --- Camera ---

void TutorialStage::Follow(engine::Node& target, bool zoomIn) {
  if (_hasEnded || !_hotel->cameraController) return;
  const engine::VirtualCamera& main = *_hotel->cameraController->virtualCamera;
  // A second Follow without a return between them only turns the same camera to the new target.
  if (!_camera) {
    engine::Node& node = _hotel->GetNode().CreateChild("LessonCamera");
    node.SetPosition(main.GetNode().Position());
    node.SetRotation(main.GetNode().Rotation());
    _camera = node.Add<engine::VirtualCamera>();
    _camera->priority = kCameraPriority;
  }
  // Taken from the main camera each time, not from the last value, so that repeated zooming
  // doesn't add up.
  _camera->followOffset = main.followOffset * (zoomIn ? kCloser : 1);
  _camera->lookAtOffset = main.lookAtOffset;
  _camera->fieldOfView = main.fieldOfView;
  _camera->follow = target;
  _camera->lookAt = target;
  The<UIController>().SetGameTouchState(false);
  PlaySound(SoundType::motion_camera);
}

void TutorialStage::ToMainCamera() {
  if (!_camera) return;
  engine::Destroy(_camera->GetNode());
  _camera = nullptr;
  // The stage may outlive the interface, and then there are no touches to give back.
  if (ServiceLocator<UIController>::Get()) The<UIController>().SetGameTouchState(true);
  PlaySound(SoundType::motion_camera);
}

// --- Arrows ---

void TutorialStage::AddArrow(engine::vec3 place) {
  if (_hasEnded) return;
  engine::Node& arrow = Clone("TutorialArrow", _hotel->GetNode());
  arrow.SetPosition(place);
  arrow.SetLocalScale(0.0f);  // grows from nothing, so one that is removed at once is never seen
  engine::ScaleTo(arrow, 1, 0.2f).IgnoreTimeScale();
  _arrows.emplace_back(arrow);
}

void TutorialStage::RemoveArrows() {
  for (const auto& arrow : std::exchange(_arrows, {})) {
    if (arrow) engine::Destroy(*arrow);
  }
}

// --- Interface ---

void TutorialStage::Show(TutorialUIInfo info) {
  // Runs even after the end, when it only clears.
  ClearScreen();
  if (!_hasEnded) Make(std::move(info));
}

void TutorialStage::ShowOnHud(DescribeOnHud describe) {
  ClearScreen();
  if (!_hasEnded) FollowHud(*this, std::move(describe)).Detach();
}

/// Shows the hint again with each new HUD: the player may visit another world before he has done what he is shown.
engine::Task<> TutorialStage::FollowHud(TutorialStage& stage, DescribeOnHud describe) {
  // If the number is 5 when the hint starts, the next Show or ClearScreen makes it 6, and this
  // task stops.
  const auto isOver = [&stage, number = stage._screenNumber] { return stage._screenNumber != number; };
  while (!isOver()) {
    if (const engine::Ref<HudScreen> hud = HudScreen::FindOpen()) {
      stage.Make(describe(*hud));
      co_await engine::Until([=] { return isOver() || HudScreen::FindOpen() != hud.Get(); });
      // When the hint is over, whoever raised the number has already removed its screen. What
      // stands there now may belong to a newer request and must stay.
      if (!isOver()) stage.TakeAway();
    } else {
      co_await engine::Until([=] { return isOver() || HudScreen::FindOpen(); });
    }
  }
}

void TutorialStage::ClearScreen() {
  ++_screenNumber;
  TakeAway();
}

// Overwrites _screen without destroying the old one, so callers have to take that away first.
void TutorialStage::Make(TutorialUIInfo info) {
  _screen = Clone("Ui/Lesson", The<UIController>().GetNode()).Need<TutorialUIHelper>();
  _screen->Show(std::move(info));
}

void TutorialStage::TakeAway() {
  if (_screen) engine::Destroy(_screen->GetNode());
  _screen = nullptr;
}

void TutorialStage::SetPopupsAllowed(bool areAllowed) {
  // End calls this with true after _hasEnded is set, so only the forbidding may be refused.
  if (_hasEnded && !areAllowed) return;
  _arePopupsForbidden = !areAllowed;
  if (auto* interface = ServiceLocator<UIController>::Get())
    interface->PopupManager().SetPopupCreationAllowed(areAllowed);
}

void TutorialStage::SetMusicLevel(float level) {
  if (_hasEnded && level < 1) return;
  _isMusicChanged = level < 1;
  if (auto* sounds = ServiceLocator<SoundService>::Get()) sounds->UpdateCategotyLevel(SoundCategory::Music, level);
}

}  // namespace game
