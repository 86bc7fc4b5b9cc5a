#include "app/sim/Interruptions.h"

#include <algorithm>
#include <cmath>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "kit/Kit.h"

namespace sim {

namespace {

/// The name of what interrupts the player now; empty when nothing does. Whatever appears by itself (a lesson, an offer,
/// a camera flight) first waits for its turn, but what the player asks for doesn't.
std::string FindInterruption() {
  const auto& turns = game::The<game::GameEventsService>();
  if (!turns.IsBusy()) return "";
  const auto lesson = game::The<game::TutorialService>().CurrentTutorialState();
  const bool isLesson = turns.CurrentEventType() == game::GameEventType::Tutorial;
  return std::string(isLesson ? engine::ToName(lesson) : engine::ToName(turns.CurrentEventType()));
}

/// The last advert that came by itself.
const kit::Report* FindAdvert(const std::deque<kit::Report>& reports) {
  const auto last = std::ranges::find(reports.rbegin(), reports.rend(), "advert_interstitial", &kit::Report::name);
  return last == reports.rend() ? nullptr : &*last;
}

std::string FindWork() {
  const auto* session = game::ServiceLocator<game::GameSession>::Get();
  if (!session || !session->Hotel || !session->Hotel->playerCharacter) return "";
  const game::Hotel& hotel = *session->Hotel;
  for (const auto& object : hotel.UpgradableObjects) {
    const game::UnlockZone* zone = object ? object->PriceZone() : nullptr;
    if (zone && zone->IsShown() && zone->Character()) return "paying";
  }
  const auto& carrying = hotel.playerCharacter->carryHandler;
  return carrying && carrying->holder->CurrentBoxesCount() > 0 ? "carrying" : "";
}

}  // namespace

void Interruption::Describe(engine::Fields<Interruption>& fields) {
  fields.Add<&Interruption::second>("second").Add<&Interruption::what>("what").Add<&Interruption::during>("during");
}

void InterruptionWatch::Look(std::vector<Interruption>& found) {
  LookForAdvert(found);
  std::string now = FindInterruption();
  if (std::exchange(_last, now) == now || now.empty()) return;
  found.push_back({std::round(engine::App::Get().time.now), std::move(now), FindWork()});
}

void InterruptionWatch::LookForAdvert(std::vector<Interruption>& found) {
  const auto& reports = kit::Kit::Get().publisher.RecentReports();
  const kit::Report* last = reports.empty() ? nullptr : &reports.back();
  if (std::exchange(_lastReport, last) == last) return;
  const kit::Report* advert = FindAdvert(reports);
  if (!advert || std::exchange(_lastAdvert, advert) == advert) return;
  found.push_back({std::round(engine::App::Get().time.now), "Advert", FindWork()});
}

}  // namespace sim
