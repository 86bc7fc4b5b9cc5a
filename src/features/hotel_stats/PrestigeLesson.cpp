/*
 * Runs the lesson that takes the player from the HUD to the first hotel's prestige button. Teach
 * goes through the stages in order: wait for the world above to open, point at the hotel until its
 * popup opens, then point at the button until the popup closes. World and popup can vanish during
 * any wait, so they are held by references and checked again afterwards.
 */
#include "features/hotel_stats/PrestigeLesson.h"

#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/scene/Scene.h"
#include "features/hotel_stats/HotelStatsPopup.h"
#include "hotel/GameSession.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/tutorial/TutorialStage.h"
#include "hotel/worlds/WorldAbove.h"

namespace game::hotel_stats {

namespace {

constexpr HotelId kHotel = HotelId::Hotel_1;
constexpr float kHouseMiddle = 1.5f;  // metres above its island
constexpr double kLongestHold = 60;   // seconds; whoever can't reach the hotel gets his buttons back

HotelStatsPopup* OpenPopup() { return The<UIController>().PopupManager().FindOpen<HotelStatsPopup>(); }
// A world that exists but isn't open counts as none.
WorldAbove* OpenedWorld() {
  auto* world = engine::App::Get().scenes.FindAnywhere<WorldAbove>();
  return world && world->IsOpen() ? world : nullptr;
}

engine::Task<> LeadUp(TutorialStage& stage) {
  stage.ShowOnHud([](HudScreen& hud) {
    const auto* button = hud.GetNode().GetBelow<WorldButton>();
    return button ? PressHere(button->GetNode()) : TutorialUIInfo();
  });
  co_await engine::Until([] { return OpenedWorld() != nullptr; });
  // Blocks touches from the moment the world opens, until PointAtHotel shows what to press.
  stage.Show({.blockTouches = true});
}

engine::Task<> ComeToRest(engine::Ref<engine::Node> camera) {
  constexpr float kRest = 0.01f;  // metres in a tenth of a second; a slower camera counts as at rest
  engine::vec3 before;
  do {
    before = camera->Position();
    // Compares positions 0.1 s apart, so the limit of 0.01 m means a speed of 0.1 m per second. It
    // also ends if the camera disappears.
    co_await engine::Seconds(0.1f);
  } while (camera && glm::distance(camera->Position(), before) > kRest);
}

/// Until the player has touched the hotel, or a minute has passed.
engine::Task<> PointAtHotel(TutorialStage& stage, engine::Ref<WorldAbove> world) {
  const engine::Ref<MapClickableItem> hotel = world->LookAt(kHotel);
  world->LetOnlyAnswer(hotel.Get());
  // Registered before the first wait, so the other hotels answer again at the end of the stage,
  // however the lesson ends.
  stage.AtEnd([world] {
    if (world) world->LetOnlyAnswer(nullptr);
  });
  co_await engine::RealSeconds(1.2);                          // until the camera is there
  if (world) co_await ComeToRest(world->Camera().GetNode());  // if the game stalled, the camera is still on its way
  if (!world) co_return;
  // The points on the interface are worked out once, so the camera has to be at rest by now, or
  // finger and mask would miss the hotel.
  const engine::vec3 island = hotel->GetNode().Position();
  stage.Show({.useFade = true,
              .fingerPoint = world->Camera().OnInterface(island),
              .maskPoint = world->Camera().OnInterface(island + kHouseMiddle * engine::kUp),
              .maskScale = 2.4f});
  const double patience = engine::App::Get().time.now + kLongestHold;
  // Three ways out: the popup is open, the world is gone, or patience has run out. Teach tells
  // them apart by looking for the popup.
  co_await engine::Until([=] { return OpenPopup() || !world || engine::App::Get().time.now > patience; });
}

engine::Task<> Teach(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  co_await LeadUp(stage);
  co_await PointAtHotel(stage, OpenedWorld());
  stage.ClearScreen();
  const engine::Ref<HotelStatsPopup> popup = OpenPopup();
  // Without a popup the lesson ends here, and its main part is not reported as completed.
  if (!popup) co_return;
  // The button may still be growing into place; its position is read only after that.
  co_await engine::RealSeconds(HotelStatsPopup::kPrestigeSeconds);
  if (!popup) co_return;
  stage.Show({.fingerPoint = popup->PrestigeButtonRoot().Position()});
  lesson->SendMainPartCompleted();
  // The reference turns empty when the popup closes, whichever button was pressed.
  co_await engine::Until([popup] { return !popup; });
}

}  // namespace

void PrestigeLesson::Initialize() {
  if (CanLaunch()) SendTriggered();
}

bool PrestigeLesson::CanLaunch() const {
  const HotelId here = The<GameSession>().hotel;
  // The player must be in an ordinary hotel other than the first, with prestiges switched on and
  // the first hotel ready for one.
  return here != kHotel && !The<SpecialHotelsService>().Data().IsSpecialHotel(here) &&
         Remote().arePrestigesEnabled == 1 && The<GameData>().CanUpgradePrestige(kHotel);
}

bool PrestigeLesson::IsFinished() const { return The<GameData>().GetHotelPrestige(kHotel) > 0; }

engine::Task<> PrestigeLesson::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game::hotel_stats
