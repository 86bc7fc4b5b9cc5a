/*
 * Boots the whole game for a test and plays it by stepping frames and pushing pointer events. The
 * scene builder is wrapped before the boot begins, so that hotels are small trees made here unless
 * a test asks for the real ones. Waiting means running frames: `Until` steps the app until a
 * condition holds, and `Travel` relies on it. Taps take frames of their own, so the game moves on
 * during them.
 */
#include "tests/support/StartedGame.h"

#include "app/GameTypes.h"
#include "core/GameStateService.h"
#include "economy/progress/SavedGameData.h"
#include "engine/camera/Camera.h"
#include "engine/input/Pointer.h"
#include "engine/prefs/Preferences.h"
#include "engine/render/Renderer.h"
#include "hotel/HotelRoot.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/player/CameraController.h"
#include "hotel/tutorial/TutorialUIHelper.h"
#include "ui/UIController.h"

namespace tests {

using namespace game;

namespace {

engine::AppSetup SetupOf(const std::filesystem::path& saveFolder, const std::filesystem::path& contentFolder) {
  // This runs while `app` is being initialized, so the types are registered before the engine is
  // constructed.
  RegisterGameTypes();
  engine::AppSetup setup;
  setup.saveFolder = saveFolder;
  setup.contentFolder = contentFolder;
  return setup;
}

}  // namespace

StartedGame::StartedGame(const std::filesystem::path& saveFolder, const std::string& remoteDocument,
                         const std::function<void(StartedGame&)>& prepare, const std::filesystem::path& contentFolder)
    : app(SetupOf(saveFolder, contentFolder)), kit(saveFolder) {
  kit.publisher.SetRemoteDocument(remoteDocument);
  // `usual` is a copy of the former builder, which this assignment replaces. The sets are looked
  // at whenever a scene is built, so a test can still change them between two journeys.
  app.scenes.build = [this, usual = app.scenes.build](const std::string& name) {
    if (broken.contains(name)) throw std::runtime_error("no such scene");
    const HotelId* hotel = nullptr;
    // Kept in a variable because `hotel` points into it after the loop.
    const auto all = AllHotels();
    for (const HotelId& each : all) {
      if (engine::ToName(each) == name) hotel = &each;
    }
    // Scenes that aren't hotels, and furnished hotels, go to the usual builder.
    return hotel && !furnished.contains(*hotel) ? BuildHotel(*hotel) : usual(name);
  };
  if (prepare) prepare(*this);
  boot = std::make_unique<Boot>();
}

std::vector<std::unique_ptr<engine::Node>> StartedGame::BuildHotel(HotelId id) {
  auto root = std::make_unique<engine::Node>("Hotel");
  engine::Node& cameras = root->Add(std::make_unique<engine::Node>("Cameras"));
  auto& controller = cameras.Add<game::CameraController>();
  controller.camera = cameras.Add<engine::Camera>();
  controller.virtualCamera = cameras.Add<engine::VirtualCamera>();
  root->Add<GameSession>();
  auto& hotel = root->Add<game::HotelRoot>();
  hotel.id = id;
  if (!unfinished.contains(id)) hotel.spawnPlayerPosition = *root;
  hotel.worldCamera = *controller.camera;
  hotel.customersController = root->Add<game::CustomersController>();
  std::vector<std::unique_ptr<engine::Node>> nodes;
  nodes.push_back(std::move(root));
  return nodes;
}

bool StartedGame::Until(const std::function<bool()>& holds) {
  // 3600 frames are a minute at 60 frames a second. The check after the loop counts what the last
  // frame brought about.
  for (int i = 0; i < 3600; ++i) {
    if (holds()) return true;
    app.Step();
  }
  return holds();
}

bool StartedGame::IsPlaying() const {
  return boot->IsRunning() && The<GameStateService>().CurrentState() == GameStateType::Ingame;
}

bool StartedGame::Travel(HotelId hotel) {
  Hotels().LoadHotel(hotel).Detach();
  // The hotel is compared as well, because the one being left may still be playable in the first
  // frames.
  return Until([&] { return IsPlaying() && Session().hotel == hotel; });
}

// The cast to a reference throws when the app's clock isn't a virtual one.
void StartedGame::Skip(engine::TimeSpan span) { dynamic_cast<engine::VirtualClock&>(app.clock).Skip(span); }

void StartedGame::CompleteAllLessonsBut(TutorialStateNew lesson) {
  // Starting with 0 lets each later number bring its own comma: leaving out lesson 2 gives
  // "[0,1,3,4" and so on up to 49.
  std::string known = "[0";
  for (int each = 1; each < 50; ++each) {
    if (each != static_cast<int>(lesson)) known += "," + std::to_string(each);
  }
  app.preferences.SetText("TutorialCompletedStates", known + "]");
}

void StartedGame::TapScreen(engine::vec2 place) {
  // Clamping changes a place outside the screen, so the two differ: (1.2, 0.5) becomes (1, 0.5)
  // and the tap is dropped.
  if (place != glm::clamp(place, engine::vec2(0), engine::vec2(1))) return;  // no finger gets there
  for (const auto kind : {engine::Pointer::Event::Kind::Down, engine::Pointer::Event::Kind::Up}) {
    // The pointer wants pixels: (0.5, 0.5) on a screen of 800 by 600 is (400, 300).
    app.pointer.Push({kind, place * engine::vec2(app.renderer.Width(), app.renderer.Height())});
    // Frames between press and release keep the two from arriving in the same one.
    Step(2);
  }
}

void StartedGame::Tap(const engine::Node& widget) {
  TapScreen(The<UIController>().UiCamera().WorldToViewport(widget.Position()));
}

bool StartedGame::FollowHandUntil(const std::function<bool()>& holds) {
  for (int second = 0; second < 60 && !holds(); ++second) {
    Step(60);
    // Looked up anew each second, since the lesson and its hand can change or be gone after a tap.
    const auto* lesson = The<UIController>().GetNode().GetBelow<TutorialUIHelper>();
    if (lesson && lesson->Finger()) Tap(*lesson->Finger());
  }
  return holds();
}

}  // namespace tests
