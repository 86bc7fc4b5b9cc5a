#include "features/hotel_offers/TransportController.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Random.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerTransportController.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/SoundService.h"

namespace game::hotel_offers {

namespace {

constexpr float kRoomToStep = 1.8f;  // metres: no vehicle appears under the player, who would ride it unasked

const IngameOfferData::IngameOfferInfo& Settings() {
  return *The<IngameOfferData>().FindHotel(The<GameSession>().hotel);
}

template <class List, class Value>
bool Contains(const List& list, const Value& value) {
  return std::ranges::find(list, value) != list.end();
}

}  // namespace

// --- The vehicle that waits ---

void TransportOfferPoint::Describe(engine::Fields<TransportOfferPoint>& fields) {
  fields.Add<&TransportOfferPoint::scaleRoot>("scaleRoot").Add<&TransportOfferPoint::zone>("zone");
}

void TransportOfferPoint::Show(const IngameOfferData::TransportInfo& vehicle) {
  engine::Assets& assets = engine::App::Get().assets;
  assets.Clone(*assets.ReadPrefab(vehicle.ingameTransport.Key()), *scaleRoot);
  engine::ScaleTo(GetNode(), 0, 0.5f).With(engine::Ease::OutBack).From();
}

void TransportOfferPoint::Hide() {
  zone->GetNode().SetActive(false);
  engine::KillTweensOf(GetNode());
  engine::ScaleTo(GetNode(), 0, 0.4f).With(engine::Ease::InBack).OnComplete([this] { Destroy(GetNode()); });
}

// --- Who lends it ---

void TransportController::Describe(engine::Fields<TransportController>& fields) {
  fields.Add<&TransportController::places>("places");
}

void TransportController::Initialize(GameSession& session) {
  if (Remote().isTransportEnabled == 0) return;
  _session = session;
  _timer = Settings().transportOfferCooldown;
  CheckTransportUnlock();
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                         if (evt.As<ItemUpgradeEvent>()) CheckTransportUnlock();
                                       }});
}

void TransportController::CheckTransportUnlock() {
  GameData& data = The<GameData>();
  for (const auto& [hotel, vehicle, item] : The<IngameOfferData>().transportUnlock) {
    if (hotel != _session->hotel || Contains(data.GetUnlockedTransport(), vehicle)) continue;
    const BaseUpgrader* upgrader = _session->FindUpgrader(item);
    if (upgrader && upgrader->IsUnlocked()) data.UnlockTransport(vehicle);
  }
}

void TransportController::OnUpdate() {
  const bool isOpen = _session && ServiceLocator<GameSession>::IsRegistered();
  if (!isOpen || The<PlayerService>().TransportController().IsOverrideInUse()) return;
  _timer += engine::App::Get().time.delta;
  const bool isInUse = _offer && _offer->zone->HasPlayer();
  if (_timer >= Settings().transportOfferCooldown && !isInUse) CreateOffer();
}

void TransportController::CreateOffer() {
  engine::Node* place = FindNearestPlace();
  if (!place || The<GameData>().GetUnlockedTransport().empty()) return;
  _timer = 0;
  const TransportType vehicle = ChooseOffer();
  const auto* info = The<IngameOfferData>().FindTransport(vehicle);
  if (!info || (_offer && _offered == vehicle && _offer->GetNode().Parent() == place)) return;
  if (_offer) _offer->Hide();
  _offered = vehicle;
  engine::Assets& assets = engine::App::Get().assets;
  _offer = assets.Clone(*assets.ReadPrefab("Offers/Vehicle"), *place).Need<TransportOfferPoint>();
  _offer->Show(*info);
  _offer->zone->OnActivated.Add(this, &TransportController::UseTransport);
}

void TransportController::UseTransport() {
  std::exchange(_offer, nullptr)->Hide();
  _timer = Settings().transportOfferCooldown;
  if (auto* sounds = ServiceLocator<SoundService>::Get()) sounds->Play(SoundType::receive_transport);
  The<PlayerService>().TransportController().OverrideTransport(_offered, Settings().transportUseDuration, true);
}

TransportType TransportController::ChooseOffer() {
  const std::vector<TransportType>& pool = The<GameData>().GetUnlockedTransport();
  const auto unused = [&] {
    std::vector<TransportType> left;
    std::ranges::copy_if(pool, std::back_inserter(left), [&](TransportType one) { return !Contains(_used, one); });
    return left;
  };
  std::vector<TransportType> left = unused();
  if (left.empty()) {
    _used.erase(_used.begin(), _used.end() - 1);  // never the same one twice running
    left = unused();
  }
  if (left.empty()) return _used.back();
  _used.push_back(left[engine::App::Get().random.Range(0, static_cast<int>(left.size()))]);
  return _used.back();
}

engine::Node* TransportController::FindNearestPlace() const {
  engine::Node* nearest = nullptr;
  float shortest = 0;
  for (const auto& place : places) {
    if (!place || !place->IsActive()) continue;
    const float distance = glm::distance(place->Position(), _session->Hotel->playerCharacter->GetNode().Position());
    if (nearest && distance >= shortest) continue;
    nearest = place.Get();
    shortest = distance;
  }
  return nearest && shortest < kRoomToStep ? nullptr : nearest;
}

}  // namespace game::hotel_offers
