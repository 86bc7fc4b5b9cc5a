/*
 * Keeps one vehicle standing in the hotel and lends it to the player when he accepts. OnUpdate
 * counts up to a cooldown, and CreateOffer then picks a vehicle and a place and swaps the standing
 * offer for a new one. Activating the offer's zone starts OfferRide, and a yes there leads to
 * UseTransport, which hands the vehicle over. Upgrades widen the choice through
 * CheckTransportUnlock. Initialize has to run first, since updates do nothing without a session.
 */
#include "features/hotel_offers/TransportController.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/Rewards.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Random.h"
#include "hotel/GameSession.h"
#include "hotel/OfferPopup.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerTransportController.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "ui/Feedback.h"
#include "ui/LocalizedText.h"

namespace game::hotel_offers {

namespace {

constexpr float kTurn = 205;  // degrees: the vehicle looks past the camera

/// The vehicles that the player may borrow: not his own, which he rides anyway.
std::vector<TransportType> FindVehicles() {
  // Works on its own list, so erasing here leaves the progress data alone. The result is empty
  // when the permanent vehicle is the only one unlocked.
  const GameData& game = The<GameData>();
  std::vector<TransportType> vehicles = game.GetUnlockedTransport();
  std::erase(vehicles, game.GetPermanentTransport());
  return vehicles;
}

// The hotel needs an entry in the balance data, because the pointer is dereferenced unchecked. It
// reads the registered session, not _session, which is why OnUpdate checks for the registration
// first.
const IngameOfferData::IngameOfferInfo& Settings() {
  return *The<IngameOfferData>().FindHotel(The<GameSession>().hotel);
}

}  // namespace

void TransportController::Initialize(GameSession& session) {
  // Returning before _session is set switches the whole feature off, as OnUpdate stops at an empty
  // session.
  if (Remote().isTransportEnabled == 0) return;
  _session = session;
  _offers = GetNode().Parent()->Need<HotelOffersController>();
  // Starts with the cooldown already served, so the first offer can come as soon as the hotel is
  // quiet.
  _timer = Settings().transportOfferCooldown;
  CheckTransportUnlock();
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                         if (evt.As<ItemUpgradeEvent>()) CheckTransportUnlock();
                                       }});
}

void TransportController::CheckTransportUnlock() {
  GameData& data = The<GameData>();
  for (const auto& [hotel, vehicle, item] : The<IngameOfferData>().transportUnlock) {
    // Only items of the open hotel can be checked, since their upgraders are looked up in this
    // session.
    if (hotel != _session->hotel || Contains(data.GetUnlockedTransport(), vehicle)) continue;
    const BaseUpgrader* upgrader = FindUpgrader(*_session, item);
    if (upgrader && upgrader->IsUnlocked()) data.UnlockTransport(vehicle);
  }
  // Runs after the loop above, so that a vehicle unlocked just now is preloaded too, before
  // CreateOffer needs its prefab.
  for (const TransportType vehicle : data.GetUnlockedTransport()) {
    const auto* info = The<IngameOfferData>().FindTransport(vehicle);
    if (info) engine::App::Get().assets.Preload(info->ingameTransport.Key());
  }
}

void TransportController::OnUpdate() {
  const bool isOpen = _session && ServiceLocator<GameSession>::IsRegistered();
  // The timer stands still while a borrowed vehicle is in use.
  if (!isOpen || The<PlayerService>().TransportController().IsOverrideInUse()) return;
  _timer += engine::App::Get().time.delta;
  if (_timer < Settings().transportOfferCooldown) return;
  // An offer is not swapped while its popup is open or the player stands in its zone. The timer
  // stays past the cooldown meanwhile, so the attempt repeats every frame until it succeeds.
  const bool isInUse = _isAsking || (_offer && _offer->zone->HasPlayer());
  if (!isInUse && _offers->IsQuiet()) CreateOffer();
}

void TransportController::CreateOffer() {
  OfferPlace* place = _offers->FindPlace(_offer.Get());
  // Leaves before the timer is reset, so the next frame tries again. ChooseOffer also relies on
  // this check: it needs at least one vehicle.
  if (!place || FindVehicles().empty()) return;
  _timer = 0;
  const TransportType vehicle = ChooseOffer();
  const auto* info = The<IngameOfferData>().FindTransport(vehicle);
  // The same vehicle in the same place stays as it is. The timer is already at 0 here, so the next
  // attempt waits a full cooldown.
  if (!info || (_offer && _offered == vehicle && _offer->GetNode().Parent() == &place->GetNode())) return;
  const bool isNew = !_offer;
  if (_offer) std::exchange(_offer, nullptr)->Hide();
  _offered = vehicle;
  _offer = _offers->Place(*place);
  engine::Assets& assets = engine::App::Get().assets;
  _offer->scaleRoot->SetLocalRotation(engine::FromEuler({0, kTurn, 0}));
  assets.Clone(*assets.ReadPrefab(info->ingameTransport.Key()), *_offer->scaleRoot);
  _offer->Show();
  _offer->zone->OnActivated.Add({*this, [this] { OfferRide().Detach(); }});
  // Only an offer that appears where none stood makes a sound; one that replaces another comes
  // silently.
  if (isNew) PlaySound(SoundType::appear_new_bonus);
  ReportOffer(OfferKind::Transport, RewardOfferState::OfferShown);
}

engine::Task<> TransportController::OfferRide() {
  // The zone can be activated again while the popup is open; the flag turns such calls away. It
  // also keeps OnUpdate from changing _offered during the wait.
  if (std::exchange(_isAsking, true)) co_return;
  const GameData& game = The<GameData>();
  const auto& info = *The<IngameOfferData>().FindTransport(_offered);
  const bool isTaken = co_await Ask(HotelOffer{
      .kind = OfferKind::Transport,
      .title = "transport_popup_header"_text,
      .text = "transport_popup_body"_text,
      .reward = LocalizedText::GetLocalizedText("offer_popup_faster"_text, ToShortDecimal(info.speedIncreaseValue)),
      .time = Settings().transportUseDuration,
      .picture = info.icon,
      .isFree = game.IsPremiumEnabled() || game.GetPermanentTransport() != TransportType::None});
  _isAsking = false;
  if (isTaken) UseTransport();
}

void TransportController::UseTransport() {
  if (_offer) std::exchange(_offer, nullptr)->Hide();
  // The cooldown counts as served, but OnUpdate waits while the ride lasts, so a new offer can
  // follow soon after it ends.
  _timer = Settings().transportOfferCooldown;
  PlaySound(SoundType::receive_transport);
  Hand({{std::string(engine::ToName(_offered)), Settings().transportUseDuration / 60}}, {.place = "hotel_offer"})
      .Detach();
}

// Draws at random from the vehicles not yet offered in this round. With A, B and C all used and C
// the last, _used shrinks to C and the draw is between A and B.
TransportType TransportController::ChooseOffer() {
  const std::vector<TransportType> pool = FindVehicles();
  const auto unused = [&] {
    std::vector<TransportType> left;
    std::ranges::copy_if(pool, std::back_inserter(left), [&](TransportType one) { return !Contains(_used, one); });
    return left;
  };
  std::vector<TransportType> left = unused();
  if (left.empty()) {
    _used.erase(_used.begin(), _used.end() - 1);  // not the same one twice running, if there is another
    left = unused();
  }
  // Still empty means that the last vehicle is the only one in the pool. It is returned without a
  // second entry in _used.
  if (left.empty()) return _used.back();
  _used.push_back(left[engine::App::Get().random.Range(0, static_cast<int>(left.size()))]);
  return _used.back();
}

}  // namespace game::hotel_offers
