/*
 * Plays as someone who acts only on what the screen has shown. In each step FindButton first calls
 * Look, which records new arrows and the price tags that the camera has pointed to; ChooseChore
 * then draws on those two lists, and on goods, money and signs, to pick where to walk. Because
 * ChooseChore is const and records nothing itself, it sees only what earlier calls of FindButton
 * have gathered.
 */
#include "app/sim/Stranger.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Reception.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/tutorial/GoalButton.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/UpgradeUnlockVisualHandler.h"
#include "ui/Indicator.h"
#include "ui/UIController.h"

namespace sim {

using namespace engine;

namespace {

// in steps (60 a second): the pause before he presses the goal button again, and how long he keeps trying
constexpr int kBetweenQuestions = 60 * 25, kQuestion = 60 * 2;
constexpr double kFirstLook = 4, kReaction = 1;  // seconds before he first sets out, or follows a hint
constexpr float kAroundShownPlace = 1.5f;

const game::Hotel* OpenHotel() {
  const auto* session = game::ServiceLocator<game::GameSession>::Get();
  return session ? session->Hotel.Get() : nullptr;
}

// To be called only while a hotel is open. The picture spans 0 to 1 on both axes, with the edges
// themselves left out.
bool IsInPicture(vec3 place) {
  const vec3 point = OpenHotel()->worldCamera->WorldToViewport(place);
  return point.x > 0 && point.x < 1 && point.y > 0 && point.y < 1;
}

vec3 MiddleOfPicture() {
  const auto ray = OpenHotel()->worldCamera->RayThrough({0.5f, 0.5f});
  return ray.from - ray.direction * (ray.from.y / ray.direction.y);
}

/// Adds the chores that signs call for: the reception while its bell rings, even out of sight, since he knows where it
/// is; and visible dirt in rooms that a broom icon marks.
void AddSigns(const game::Hotel& hotel, std::vector<Chore>& chores) {
  const Ref<game::Reception> desk = hotel.reseption;
  // Holds the reference by value, since the chore keeps this test after the function has returned
  // and asks it again later.
  const auto rings = [desk] {
    const auto* bell = desk ? desk->GetIndicator(game::ConciergeId::Reception_1) : nullptr;
    return bell && bell->GetNode().IsActive() && desk->HasFreeApartment();
  };
  if (rings()) chores.push_back({desk->zone->GetNode().Position(), rings});
  for (const game::Apartment* room : hotel.GetNode().GetAllBelow<game::Apartment>()) {
    if (!room->cleaningSign || !room->cleaningSign->IsActive()) continue;
    for (const auto& spot : room->GetCleaningZones()) {
      if (spot->IsReady() || !IsInPicture(spot->TargetPoint())) continue;
      chores.push_back({spot->TargetPoint(), [spot] { return spot && !spot->IsReady(); }});
    }
  }
}

/// Whether a lesson has shown him where goods for a wing lie.
bool KnowsGoods() {
  return game::The<game::TutorialService>().WasTutorialCompleted(
      game::TutorialStateNew::ResourceZoneUnlockShowTutorial);
}

}  // namespace

Mind Stranger::MakeMind() {
  return {[this](vec3 from, const std::vector<vec3>& butNotAt) { return ChooseChore(from, butNotAt); },
          [this] { return FindButton(); }};
}

void Stranger::Look() {
  const game::Hotel* hotel = OpenHotel();
  if (!hotel) return;
  // Drops arrows whose nodes are gone, so the search for known arrows below compares only with
  // living nodes.
  std::erase_if(_arrows, [](const Arrow& arrow) { return !arrow.node; });
  for (const auto& child : hotel->GetNode().Children()) {
    const bool isNew =
        child->Name() == "TutorialArrow" && std::ranges::find(_arrows, child.get(), &Arrow::node) == _arrows.end();
    // An arrow out of the picture stays unrecorded and is tried again in the next step, so its
    // reaction time starts when it first comes into view.
    if (isNew && IsInPicture(child->Position())) _arrows.push_back({*child, App::Get().time.now});
  }
  const auto& flights = hotel->visualUnlockHandler;
  const bool isShown = flights && flights->upgradeCamera && flights->upgradeCamera->GetNode().IsActive();
  // Overwritten in each step of the flight, so that afterwards it holds the last place the camera
  // pointed to.
  if (isShown) _shownPlace = MiddleOfPicture();
  // Gets past this line only in the first step after the flight has ended, so the tags around the
  // shown place are gathered once per flight.
  if (!std::exchange(_isShown, isShown) || isShown) return;
  for (game::UnlockZone* zone : hotel->GetNode().GetAllBelow<game::UnlockZone>()) {
    if (distance(zone->GetNode().Position(), _shownPlace) < kAroundShownPlace) _shownZones.emplace_back(*zone);
  }
}

// Tries the sources in a fixed order and takes the nearest chore of the first that has one:
// arrows, then shown tags he can pay for, goods, money and signs in the picture, and last money
// out of sight. A distant arrow therefore beats money at his feet.
std::optional<Chore> Stranger::ChooseChore(vec3 from, const std::vector<vec3>& butNotAt) const {
  const game::Hotel* hotel = OpenHotel();
  if (!hotel || App::Get().time.now < kFirstLook) return std::nullopt;
  const auto nearest = [&](std::vector<Chore>& chores) -> std::optional<Chore> {
    std::erase_if(chores, [&](const Chore& chore) {
      // Places to avoid are matched within half a unit rather than exactly.
      return std::ranges::any_of(butNotAt, [&](vec3 place) { return distance(place, chore.place) < 0.5f; });
    });
    const auto found = std::ranges::min_element(chores, {}, [from](const Chore& c) { return distance(from, c.place); });
    return found == chores.end() ? std::nullopt : std::optional(*found);
  };

  std::vector<Chore> chores;
  for (const auto& [arrow, seenAt] : _arrows) {
    if (!arrow || App::Get().time.now < seenAt + kReaction) continue;
    chores.push_back({arrow->Position(), [arrow] { return static_cast<bool>(arrow); }});
  }
  if (auto next = nearest(chores)) return next;
  chores.clear();
  for (const auto& zone : _shownZones) {
    // Serves both as the filter now and as the chore's own test later, so the chore lapses when
    // the tag disappears or the money runs out.
    const auto canPay = [zone] { return zone && CanPay(*zone); };
    if (canPay()) chores.push_back({zone->GetNode().Position(), canPay});
  }
  if (auto next = nearest(chores)) return next;
  chores.clear();
  if (KnowsGoods()) AddGoodsOfPrices(*hotel, chores);
  if (auto next = nearest(chores)) return next;
  chores.clear();
  AddMoney(*hotel, chores);
  std::vector<Chore> remembered = chores;  // also money out of sight, since he has learnt where it lies
  std::erase_if(chores, [](const Chore& money) { return !IsInPicture(money.place); });
  AddSigns(*hotel, chores);
  const auto next = nearest(chores);
  return next ? next : nearest(remembered);
}

std::optional<vec2> Stranger::FindButton() {
  Look();
  if (const auto popup = FindPopupButton()) return popup;
  const auto hand = FindLessonButton();
  _stepsOfHand = hand ? _stepsOfHand + 1 : 0;
  // The hand must stay for more than 60 steps before he presses. Until then this returns nothing
  // at all, so the goal button isn't pressed during a lesson either.
  if (hand) return _stepsOfHand > kReaction * 60 ? hand : std::nullopt;
  const auto* goal = game::The<game::UIController>().GetNode().GetBelow<game::GoalButton>();
  const bool hasGoal = std::ranges::any_of(_shownZones, [](const auto& zone) { return zone && CanPay(*zone); });
  // Stops asking after a while: the goal may lie in the world above.
  if (_isShown || _patience < -kQuestion) _patience = kBetweenQuestions;
  // The countdown moves only in steps that get as far as its test, that is with a goal button and
  // no affordable shown tag. It starts at 0, so he asks at once, and goes on pressing down to
  // -121; the next call then sets it back to 1500.
  if (!goal || hasGoal || --_patience > 0) return std::nullopt;
  return PixelOf(goal->GetNode());
}

}  // namespace sim
