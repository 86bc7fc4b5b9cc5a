/*
 * Slows down another mind and makes it err. The choice of chores still comes from the usual mind,
 * but passes through a filter that hides some trifles for a while. Popups, lessons and choices
 * each push `_pauseEnd` into the future, and the bot hesitates until that time has passed. Along
 * the way, payments are compared with the present and the last reached chore to find the unwanted
 * ones.
 */
#include "app/sim/Person.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "ui/PopupManager.h"

namespace sim {

using namespace engine;

namespace {

constexpr float kSamePlace = 0.5f, kArrived = 1.5f;  // metres
constexpr float kOverlooking = 0.25f;
constexpr double kUntilNoticed = 20;  // seconds

bool IsAt(vec3 place, vec3 other) { return distance(place, other) < kSamePlace; }

double Now() { return App::Get().time.now; }

game::UnlockZone* FindPaidTag() {
  const auto* session = game::ServiceLocator<game::GameSession>::Get();
  if (!session || !session->Hotel) return nullptr;
  for (const auto& object : session->Hotel->UpgradableObjects) {
    game::UnlockZone* tag = object ? object->PriceZone() : nullptr;
    if (tag && tag->IsPaying()) return tag;
  }
  return nullptr;
}

// Looks at the first price alone; a tag without a cost or prices counts as free.
float PriceOf(const game::UnlockZone& tag) {
  return tag.Cost() && !tag.Cost()->prices.empty() ? tag.Cost()->prices[0].value : 0;
}

}  // namespace

// The lambdas keep `this`, so the person must stay at its address for as long as the mind is used.
// `hesitates` of the usual mind is replaced, not asked.
Mind Person::MakeMind(Mind usual) {
  Mind mind = usual;
  mind.chooseChore = [this, usual](vec3 from, const std::vector<vec3>& butNotAt) {
    return ChooseChore(usual, from, butNotAt);
  };
  mind.hesitates = [this] { return Hesitates(); };
  mind.detour = 1;
  return mind;
}

std::optional<Chore> Person::ChooseChore(const Mind& usual, vec3 from, std::vector<vec3> butNotAt) {
  // A purchase that is no longer open is taken as made.
  if (_chore && _chore->kind == Chore::Kind::Purchase && !_chore->isOpen()) {
    Pause(2, 4);  // looks at what he has bought
  } else {
    Pause(0.4f, 0.8f);
  }
  std::erase_if(_overlooked, [](const Overlooked& thing) { return thing.until < Now(); });
  for (const Overlooked& thing : _overlooked) butNotAt.push_back(thing.place);
  // Must come before `_chore` is replaced, or the chore just reached would be lost to
  // `WatchPurse`.
  if (_chore && distance(_chore->place, from) < kArrived) _lastChore = _chore;  // only a chore that he reached counts
  _chore = usual.chooseChore(from, butNotAt);
  // Each overlooked place is excluded before the usual mind is asked again. The loop ends at the
  // latest when a place comes up twice, since by then it is among the noticed ones.
  while (_chore && Overlooks(*_chore)) {
    butNotAt.push_back(_chore->place);
    _chore = usual.chooseChore(from, butNotAt);
  }
  return _chore;
}

// The dice are thrown once for a trifle, when it is first noticed. One overlooked at second 100 is
// hidden until 120 and then accepted, as its place is still in `_noticed`. That list keeps 20
// places, so a trifle pushed out by newer ones is judged afresh.
bool Person::Overlooks(const Chore& chore) {
  const auto isHere = [&](vec3 place) { return IsAt(place, chore.place); };
  if (chore.kind != Chore::Kind::Trifle || std::ranges::any_of(_noticed, isHere)) return false;
  _noticed.push_back(chore.place);
  if (_noticed.size() > 20) _noticed.erase(_noticed.begin());
  if (!_random.Chance(kOverlooking)) return false;
  _overlooked.push_back({chore.place, Now() + kUntilNoticed});
  return true;
}

// Both watches run before the clock is read, so a popup that has just opened holds the bot back at
// once.
bool Person::Hesitates() {
  WatchScreen();
  WatchPurse();
  return Now() < _pauseEnd;
}

void Person::WatchScreen() {
  const game::PopupBase* popup = OpenPopup();
  const std::uint64_t seen = popup ? popup->GetNode().Id() : 0;
  // A popup that opens or replaces another takes time to read; one that closes leaves him looking
  // around.
  if (std::exchange(_popup, seen) != seen) popup ? Pause(1, 2.5f) : Pause(2, 4);
  const auto lesson = game::The<game::TutorialService>().CurrentTutorialState();
  if (std::exchange(_lesson, lesson) != lesson && lesson != game::TutorialStateNew::None) Pause(4, 8);
}

void Person::WatchPurse() {
  game::UnlockZone* tag = FindPaidTag();
  // Stored even when no tag is paying, so that a tag which pauses and takes money again counts as
  // a new payment.
  const Ref<game::UnlockZone> before = std::exchange(_paid, tag ? Ref(*tag) : nullptr);
  if (!tag || before.Get() == tag) return;
  const auto isHere = [tag](const std::optional<Chore>& chore) {
    return chore && IsAt(chore->place, tag->GetNode().Position());
  };
  // His last chore may have been to bring goods to this tag.
  const bool isMeant = isHere(_chore) || isHere(_lastChore);
  if (!isMeant && PriceOf(*tag) > 0) _unwanted.push_back(fmt::format("{} at {:.0f} s", tag->TargetId(), Now()));
}

// Pauses overlap instead of adding up: with one lasting until second 14, another of 2 seconds
// begun at 11 changes nothing.
void Person::Pause(float shortest, float longest) {
  _pauseEnd = std::max<double>(_pauseEnd, Now() + _random.Range(shortest, longest));
}

}  // namespace sim
