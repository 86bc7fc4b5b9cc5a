#include "app/sim/Interruptions.h"

#include <algorithm>
#include <cmath>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/hud/AdvertPanel.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/UnlockZone.h"
#include "ui/UIController.h"

namespace sim {

namespace {

/// Who asks for something gets it without a turn, so all others are told by theirs.
std::string FindInterruption() {
  if (game::The<game::UIController>().GetNode().GetBelow<game::AdvertPanel>()) return "Advert";
  const auto& turns = game::The<game::GameEventsService>();
  if (!turns.IsBusy()) return "";
  const auto lesson = game::The<game::TutorialService>().CurrentTutorialState();
  const bool isLesson = turns.CurrentEventType() == game::GameEventType::Tutorial;
  return std::string(isLesson ? engine::ToName(lesson) : engine::ToName(turns.CurrentEventType()));
}

std::string FindWork() {
  const auto* session = game::ServiceLocator<game::GameSession>::Get();
  if (!session || !session->Hotel || !session->Hotel->playerCharacter) return "";
  const game::Hotel& hotel = *session->Hotel;
  for (const game::UnlockZone* zone : hotel.GetNode().GetAllBelow<game::UnlockZone>()) {
    if (zone->IsShown() && zone->Character()) return "paying";
  }
  const auto& carrying = hotel.playerCharacter->carryHandler;
  return carrying && carrying->holder->CurrentBoxesCount() > 0 ? "carrying" : "";
}

}  // namespace

void Interruption::Describe(engine::Fields<Interruption>& fields) {
  fields.Add<&Interruption::second>("second").Add<&Interruption::what>("what").Add<&Interruption::during>("during");
}

void InterruptionWatch::Look(std::vector<Interruption>& found) {
  std::string now = FindInterruption();
  if (std::exchange(_last, now) == now || now.empty()) return;
  found.push_back({std::round(engine::App::Get().time.now), std::move(now), FindWork()});
}

}  // namespace sim
