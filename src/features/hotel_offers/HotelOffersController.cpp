/*
 * Decides when and where an offer may appear on the floor. Initialize gathers the places of the
 * hotel, listens for offers being shown and then starts the two controllers. These are meant to
 * ask IsQuiet first, then FindPlace, and to put the offer there with Place. The offers themselves
 * are not listed here: an offer hangs below its place in the scene, and FindPlace looks there to
 * learn which places are taken.
 */
#include "features/hotel_offers/HotelOffersController.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "features/hotel_offers/IngameOfferController.h"
#include "features/hotel_offers/TransportController.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/OfferPopup.h"
#include "hotel/player/PlayerCharacter.h"
#include "ui/UIController.h"

namespace game::hotel_offers {

namespace {

constexpr const char* kPoint = "Offers/Point";
constexpr double kPause = 6;               // seconds between the appearance of two offers
constexpr float kRoomToStep = 1.8f;        // metres around the player without a new offer: he would step on it unawares
constexpr float kWidth = 10, kDepth = 20;  // metres between two offers: at least so far across, or so far in depth

/// Whether another offer is too near: the two would mostly be on the screen together.
bool IsInSight(const OfferPlace& place, const std::vector<engine::vec3>& offers) {
  return std::ranges::any_of(offers, [&place](engine::vec3 offer) {
    // Height doesn't count. An offer 8 metres across and 15 in depth is too near; at 8 and 25 it
    // is far enough.
    const engine::vec3 way = glm::abs(offer - place.GetNode().Position());
    return way.x < kWidth && way.z < kDepth;
  });
}

}  // namespace

void HotelOffersController::Describe(engine::Fields<HotelOffersController>& fields) {
  fields.Add<&HotelOffersController::ingameOfferController>("ingameOfferController");
  fields.Add<&HotelOffersController::transportController>("transportController");
}

void HotelOffersController::Initialize(GameSession& session) {
  _session = session;
  engine::App::Get().assets.Preload(kPoint);
  // Gathered once. A place may vanish later, so FindPlace checks every reference before using it.
  for (OfferPlace* place : session.Hotel->GetNode().GetAllBelow<OfferPlace>(true)) _places.emplace_back(*place);
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                         const auto* offer = evt.As<AnalyticsRewardOfferEvent>();
                                         // Any offer reported as shown restarts the pause,
                                         // whichever controller it belongs to.
                                         if (offer && offer->state == RewardOfferState::OfferShown) {
                                           _lastNews = engine::App::Get().time.now;
                                         }
                                       }});
  ingameOfferController->Initialize(session);
  transportController->Initialize(session);
}

bool HotelOffersController::IsQuiet() const {
  const auto* interface = ServiceLocator<UIController>::Get();
  // Without an interface there is no popup to wait for.
  const bool hasPopup = interface && !interface->PopupManager().ActivePopups().empty();
  return !hasPopup && engine::App::Get().time.now >= _lastNews + kPause;
}

OfferPlace* HotelOffersController::FindPlace(const OfferPoint* own) const {
  OfferPlace* nearest = nullptr;
  float shortest = 0;
  const engine::vec3 player = _session->Hotel->playerCharacter->GetNode().Position();
  std::vector<engine::vec3> others;
  // The other offers are collected before any place is judged, because one standing late in the
  // list also rules out places early in it. The asker's own offer is left out, so its present
  // place can be the result too.
  for (const auto& place : _places) {
    const OfferPoint* there = place ? place->Offer() : nullptr;
    if (there && there != own) others.push_back(place->GetNode().Position());
  }
  for (const auto& place : _places) {
    // This also rules out a place that holds another offer, as its distance to itself is 0.
    if (!place || !place->GetNode().IsActive() || IsInSight(*place, others)) continue;
    const float distance = glm::distance(place->GetNode().Position(), player);
    if (nearest && distance >= shortest) continue;
    nearest = place.Get();
    shortest = distance;
  }
  // When the player stands on the nearest place, the next one is not tried: with places at 1.5 and
  // 6 metres the result is null, and the caller has to ask again later.
  return nearest && shortest < kRoomToStep ? nullptr : nearest;
}

OfferPoint& HotelOffersController::Place(OfferPlace& place) const {
  engine::Assets& assets = engine::App::Get().assets;
  // The copy goes below the place, which is how OfferPlace::Offer finds it.
  return assets.Clone(*assets.ReadPrefab(kPoint), place.GetNode()).Need<OfferPoint>();
}

}  // namespace game::hotel_offers
