/*
 * Checks guests in at the desks and follows them through their stay. Each desk has its own line;
 * the frame loop in Working pairs a free room with a free concierge, takes the head of his line
 * and starts Serve, which brings the guest to the desk, takes the rent and hands him to
 * SendCustomerToAppartment. MoveQueue then closes the gap and tops the line up. Guests can vanish
 * during a wait, so they are held as `Ref` and tested again afterwards. Initialize has to come
 * first, since it sets the session that the tasks read.
 */
#include "hotel/guests/Reception.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "engine/App.h"
#include "engine/anim/Animator.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/money/Bills.h"
#include "hotel/money/MoneyCollector.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/Orienting.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/ServicePoint.h"
#include "hotel/staff/Concierge.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "ui/Feedback.h"
#include "ui/Indicator.h"

namespace game {

namespace {

constexpr float kCheckInSeconds = 1.5f;
constexpr float kIndicatorHeight = 4;
constexpr float kBetweenServed = 1;  // metres between guests who are served side by side
constexpr float kFirstStay = 2.8f;   // seconds; short, since the player waits for this guest to get up

}  // namespace

void Reception::QueueEndPosition::Describe(engine::Fields<QueueEndPosition>& fields) {
  fields.Add<&QueueEndPosition::Id>("Id").Add<&QueueEndPosition::transform>("transform");
}

void Reception::Describe(engine::Fields<Reception>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&Reception::maxQueueLength>("maxQueueLength")
      .Add<&Reception::distanceBetweenCustomer>("distanceBetweenCustomer")
      .Add<&Reception::concierges>("concierges")
      .Add<&Reception::zone>("zone")
      .Add<&Reception::lobbyBorderAnimator>("lobbyBorderAnimator")
      .Add<&Reception::positions>("positions")
      .Add<&Reception::moneyCollector>("moneyCollector")
      .Add<&Reception::stack>("stack")
      .Add<&Reception::upgrader>("upgrader");
}

void Reception::Initialize(GameSession& gameSession) {
  _session = gameSession;
  zone->reception = *this;
  OpenStack(*stack, *this, *upgrader, MoneySourceTarget::Reception, gameSession);
  if (moneyCollector) moneyCollector->Initialize(false);

  const auto upgrade = std::make_shared<BaseUpgrader::BaseUpgradeData>();
  upgrade->target = *this;
  // The level is the number of concierges unlocked so far: with two in `unlockConcierge` it starts
  // at 2.
  upgrade->level = static_cast<int>(The<HotelData>().unlockConcierge.size());
  upgrade->costs = GetRoomUnlockData(id);
  upgrader->Initialize(upgrade);
  upgrader->CheckCanAutoUpgrade();
  upgrader->CheckUpgradeLimited();

  // Only the first desk opens here; AddConcierge opens the others. The line may form early, as
  // only Working waits until the hotel is initialized.
  AddIndicator(ConciergeId::Reception_1);
  FillQueue(ConciergeId::Reception_1).Detach();
  Working().Detach();
}

bool Reception::WasFirstCustomerServed() const {
  // Without a tutorial service the first guest counts as served, so the line opens at full length.
  return !ServiceLocator<TutorialService>::IsRegistered() ||
         The<TutorialService>().WasTutorialCompleted(TutorialStateNew::FirstCustomerServe);
}

// --- Lines ---

const Reception::QueueEndPosition* Reception::QueueEnd(ConciergeId desk) const {
  // Null when `positions` has no entry for the desk. The callers dereference the result at once,
  // so a desk needs its entry before it gets a line or an indicator.
  const auto found = std::ranges::find(positions, desk, &QueueEndPosition::Id);
  return found == positions.end() ? nullptr : &*found;
}

/// Does nothing when the guest has left the line.
void Reception::WalkToPlace(ConciergeId desk, const engine::Ref<Customer>& customer) {
  const Line& line = _generalQueue[desk];
  const auto place = std::ranges::find(line, customer);
  if (place == line.end()) return;
  const engine::Node& head = *QueueEnd(desk)->transform;
  const Line& served = _served[desk];
  // While someone stands on the front spot, the line starts one place further back. With a
  // distance of 2, the guest at index 2 waits 6 metres from the head, or 4 once the spot is free.
  // A guest served beside the spot doesn't count.
  const int taken = !served.empty() && served.front() ? 1 : 0;
  const float distance = static_cast<float>(place - line.begin() + taken) * distanceBetweenCustomer;
  customer->WalkTo(head.Position() - head.Right() * distance).Detach();
  customer->SetStay(CustomerStay::ReceptionLine);
}

/// Returns the spot at the front of the line, or the one beside whoever is served there already.
engine::vec3 Reception::TakePlaceAtDesk(ConciergeId desk, const engine::Ref<Customer>& customer) {
  Line& served = _served[desk];
  // An empty slot is used again before a new one is added. Slot 0 is the head of the line itself,
  // slot 1 lies one metre from it, against its Forward.
  auto place = std::ranges::find_if(served, [](const auto& guest) { return !guest; });
  if (place == served.end()) place = served.emplace(place);
  *place = customer;
  const engine::Node& head = *QueueEnd(desk)->transform;
  return head.Position() - head.Forward() * (static_cast<float>(place - served.begin()) * kBetweenServed);
}

engine::Task<> Reception::AddCustomers(ConciergeId desk, int length, engine::vec3 entrance, float delayBetween) {
  float delay = 0;
  while (std::ssize(_generalQueue[desk]) < length) {
    const engine::Ref<Customer> customer =
        co_await _session->Hotel->customersController->CreateCustomer(_session->Hotel->GetNode(), entrance, true);
    if (!customer) co_return;
    _generalQueue[desk].push_back(customer);
    if (delay <= 0) {
      WalkToPlace(desk, customer);
    } else {
      // He is in the line already but sets off later. By then he may have moved up or been called,
      // so WalkToPlace works out his place at that moment.
      engine::CallAfter(*customer, delay, [self = engine::Ref(this), desk, customer] {
        if (self) self->WalkToPlace(desk, customer);
      }).IgnoreTimeScale();
    }
    // With 0.5 the guests get delays of 0, 0.5, 1 and so on; with 0 they all set off as soon as
    // they are created.
    delay += delayBetween;
  }
}

engine::Task<> Reception::FillQueue(ConciergeId desk) {
  // Until the first guest has been served, the line holds just him, and he comes in by the
  // tutorial's entrance. MoveQueue later fills it to `maxQueueLength`.
  const bool isFirst = !WasFirstCustomerServed();
  const Hotel& hotel = *_session->Hotel;
  const engine::vec3 entrance = (isFirst ? hotel.tutorialEntrance : hotel.mainEntrance)->Position();
  co_await AddCustomers(desk, isFirst ? 1 : maxQueueLength, entrance, 0.5f);
  AnnounceHead(desk, true).Detach();
}

engine::Task<> Reception::MoveQueue(ConciergeId desk) {
  // Loops over a copy, so that a change to the line while guests are sent off can't invalidate the
  // iteration.
  for (const auto& customer : Line(_generalQueue[desk])) WalkToPlace(desk, customer);
  co_await AddCustomers(desk, maxQueueLength, _session->Hotel->mainEntrance->Position(), 0);
  co_await AnnounceHead(desk, false);
}

engine::Task<> Reception::AnnounceHead(ConciergeId desk, bool isNewLine) {
  const auto head = [this, desk] {
    const Line& line = _generalQueue[desk];
    return line.empty() ? engine::Ref<Customer>() : line.front();
  };
  const engine::Ref<Customer> customer = head();
  if (!customer) co_return;
  co_await customer->Movement().WaitStopped();
  if (!customer) co_return;
  // Set before the next test, so a guest already called to the desk counts as well.
  _hasHadGuest = true;
  if (head() != customer) co_return;  // a hired concierge has called him on his way
  if (isNewLine) The<GameEventSystem>().Emit(CustomerAtReception{desk, customer});
  The<GameEventSystem>().Emit(ZoneStateEvent{.isAlertActive = true, .type = UpgradeEventType::Reception});
}

// --- Check-in ---

bool Reception::HasFreeApartment() const { return _session->Hotel->Rooms->GetFreeApartment() != nullptr; }

Concierge* Reception::GetFreeConcierge() const {
  // Goes by list order, so the desks' own concierges come before the player, who is appended when
  // he enters the zone.
  const auto free =
      std::ranges::find_if(concierges, [](const auto& concierge) { return concierge && concierge->IsFree; });
  return free == concierges.end() ? nullptr : free->Get();
}

/// Checks guests in once the hotel has opened: only then are the rooms back in their saved states.
engine::Task<> Reception::Working() {
  co_await engine::Until([this] { return _session->Hotel->IsInitialized(); });
  for (;;) {
    if (!_isStopped) {
      StartNextCheckIn();
      UpdateVisibilityIndicators();
    }
    co_await engine::EndOfFrame{};
  }
}

void Reception::StartNextCheckIn() {
  // Room and concierge are found before the line is touched, so a guest keeps his place while
  // there is nobody to serve him or nowhere to put him. At most one check-in starts per call.
  Apartment* room = _session->Hotel->Rooms->GetFreeApartment();
  Concierge* concierge = room ? GetFreeConcierge() : nullptr;
  if (!concierge) return;
  Line& line = _generalQueue[concierge->id];
  std::erase_if(line, [](const auto& customer) { return !customer; });
  if (line.empty()) return;
  const engine::Ref<Customer> customer = line.front();
  line.erase(line.begin());
  Serve(room, concierge, customer).Detach();
}

engine::Task<> Reception::Serve(engine::Ref<Apartment> room, engine::Ref<Concierge> concierge,
                                engine::Ref<Customer> customer) {
  const ConciergeId desk = concierge->id;
  // Both are claimed before the first wait, since the loop looks for a free room and a free
  // concierge again in the next frame.
  concierge->IsFree = false;
  room->SetReserved();
  const bool isFirst = !WasFirstCustomerServed();  // read before check-in, which completes the lesson
  if (isFirst) {
    customer->Movement().maxSpeed = The<RemoteData>().firstCustomerMovementSpeed;
    customer->Movement().UpdateSpeed(customer->Movement().maxSpeed);
  }
  co_await customer->WalkTo(TakePlaceAtDesk(desk, customer));
  if (customer) {
    customer->SetStay(CustomerStay::CheckIn);
    customer->Movement().Rotate(QueueEnd(desk)->transform->Right()).Detach();  // towards the desk
    co_await WaitAtDesk(desk);
  }
  // The slot is emptied, not erased: erasing slot 0 would move a guest served beside him to index
  // 0, and WalkToPlace would then hold the front spot for someone who isn't on it.
  std::ranges::replace(_served[desk], customer, engine::Ref<Customer>());
  // Whoever is left is released, and the line moves up as after a normal check-in. No rent has
  // been taken yet.
  if (!customer || !room) {
    if (concierge) concierge->IsFree = true;
    if (room) room->SetFree();
    MoveQueue(desk).Detach();
    co_return;
  }

  TakeRent(*room, *customer, desk);
  const auto letNextCome = [self = engine::Ref(this), concierge, desk] {
    if (concierge) concierge->IsFree = true;
    if (self) self->MoveQueue(desk).Detach();
  };
  // An ordinary guest frees the desk as soon as he has paid. The first one holds it until he has
  // slept 2.8 seconds and two more have passed, so nobody follows him at this desk before that.
  if (!isFirst) letNextCome();
  SendCustomerToAppartment(
      room, customer, isFirst ? kFirstStay : The<RemoteData>().roomBusyTime,
      [this, room, customer, isFirst, letNextCome] {
        DropTips(*room, *customer);
        if (isFirst) engine::CallAfter(*this, 2, letNextCome).IgnoreTimeScale();
      },
      [this, customer] { _session->Hotel->customersController->ReleaseCustomerFromDuty(*customer); })
      .Detach();
}

engine::Task<> Reception::WaitAtDesk(ConciergeId desk) {
  ProgressSound sound;
  // The ring may still be loading, so only the display depends on it; the wait below lasts 1.5
  // seconds either way.
  if (const engine::Ref<Indicator> ring = GetIndicator(desk)) {
    if (zone->HasPlayer()) sound.Play(ring->GetNode().Position());
    engine::TweenFloat(0, 1, kCheckInSeconds, [ring](float now) { ring->SetProgress(now); })
        .Link(*ring)
        .OnComplete([ring] { ring->SetProgress(0); });
  }
  co_await engine::Seconds(kCheckInSeconds);
}

bool Reception::IsServedByPlayer() const {
  return std::ranges::any_of(concierges, [](const auto& concierge) { return concierge && concierge->IsPlayer(); });
}

void Reception::TakeRent(Apartment& room, const Customer& customer, ConciergeId desk) {
  const bool isPlayerHere = zone->HasPlayer();
  const bool isHiredHere = std::ranges::any_of(
      concierges, [](const auto& concierge) { return concierge && concierge->GetNode().IsActive(); });
  // With no active concierge, the service is put down to the player even if he has just stepped
  // out of the zone.
  The<GameEventSystem>().Emit(
      ZoneStateEvent{.player = isPlayerHere || !isHiredHere, .type = UpgradeEventType::Reception});
  if (isPlayerHere) {
    PlaySound(SoundType::reception_bell);
    Vibrate(HapticType::LightImpact);
  }

  Hotel& hotel = *_session->Hotel;
  Price rent = GetUpgradeRoomData(room.Level(), room.IsPremium()).rentPrice;
  // The reward check works on the full rent, and missing supplies then cut its result: with a
  // coefficient of 0.5, a result of 100 goes onto the stack as 50.
  rent.value = hotel.bills->CheckServeReward(rent.value);
  const RoomUpgrader& supplies = *room.roomUpgrader;
  if (!supplies.SufficientResources) rent.value *= supplies.IncomeDecreaseCoeff;
  hotel.bills->StackMoney(*stack, customer.GetNode().Position() + engine::kUp * 2.0f, rent, true);

  const bool wasServedByPlayer = IsServedByPlayer();
  The<GameEventSystem>().Emit(
      ServeCustomerCompleteEvent{desk, const_cast<Customer*>(&customer), room, wasServedByPlayer, HasFreeApartment()});
  The<GameEventSystem>().Emit(ClientServedEvent{upgrader, wasServedByPlayer, rent});
}

// --- The stay ---

void Reception::DropTips(const Apartment& room, const Customer& customer) {
  // Level and premium are read as he wakes, not at check-in, so an upgrade during his sleep would
  // count.
  Hotel& hotel = *_session->Hotel;
  Price tips = GetUpgradeRoomData(room.Level(), room.IsPremium()).tips;
  tips.value = hotel.bills->CheckTipsReward(tips.value);
  hotel.bills->DropMoneyTips({.price = tips,
                              .from = customer.GetNode().Position() + customer.GetNode().Up(),
                              .source = MoneySourceTarget::Tips,
                              .collectDelay = 1,
                              .triggersPiggyBank = true});
}

// Expects a room that the caller has reserved and takes it through busy to dirty. The second
// action runs only if the guest is still there after getting up, so a caller who waits for it must
// watch the guest too.
engine::Task<> Reception::SendCustomerToAppartment(engine::Ref<Apartment> room, engine::Ref<Customer> customer,
                                                   float seconds, std::function<void()> afterSleepAction,
                                                   std::function<void()> completeRoomVisitAction) {
  co_await customer->MoveToApartment(room->BedPosition(), room->bedEnterPosition->Forward());
  if (const auto wishes = _session->Hotel->wishesController) co_await wishes->RunWish(customer);
  // The bed hasn't been used yet, so the room goes back to free rather than dirty.
  if (!customer) {
    room->SetFree();
    co_return;
  }
  room->SetBusy();
  customer->SetAsleep();
  customer->SetStay(CustomerStay::Sleeps);
  co_await engine::Seconds(seconds);
  // Comes before the test, so a slept-in room needs cleaning even if its guest has vanished.
  room->SetDitry();
  if (!customer) co_return;
  if (afterSleepAction) afterSleepAction();
  co_await customer->StandUpFromBed();
  if (!customer) co_return;
  The<GameEventSystem>().Emit(CustomerLeaveRoomEvent{customer, room});
  if (completeRoomVisitAction) completeRoomVisitAction();
}

engine::Task<> Reception::SendVipCustomer(engine::Ref<Customer> customer, std::function<void()> completeAction) {
  const Rooms& rooms = *_session->Hotel->Rooms;
  // Stops new check-ins, so no guest from the lines can take the room that becomes free or is
  // cleaned in the loop.
  _isStopped = true;
  engine::Ref<Apartment> room;
  while (customer && !(room = rooms.GetFreeApartment())) {
    if (Apartment* dirty = rooms.GetDirtyApartment()) dirty->ForceSetClean();
    co_await engine::NextUpdate{};
  }
  // Lifted before the test, or a vanished guest would leave the reception closed. Nothing waits
  // between here and SetReserved, so the check-in loop can't take the room first.
  _isStopped = false;
  if (!customer) co_return;
  room->SetReserved();
  SendCustomerToAppartment(room, customer, The<RemoteData>().roomBusyTime, {}, std::move(completeAction)).Detach();
}

// --- Desks ---

void Reception::AddConcierge(ConciergeId id) {
  // Initialize has opened the first desk; filling it again would start a second task that adds
  // guests to the same line.
  if (id != ConciergeId::Reception_1) {
    AddIndicator(id);
    FillQueue(id).Detach();
  }
  // `IsFree` lets GetFreeConcierge choose him, and his active node makes him count in
  // HasConcierges and TakeRent.
  const auto hired = std::ranges::find_if(concierges, [id](const auto& concierge) { return concierge->id == id; });
  if (hired == concierges.end()) return;
  (*hired)->IsFree = true;
  (*hired)->GetNode().SetActive(true);
  AnnounceConcierges();
}

engine::Node& Reception::GetConciergePosition(ConciergeId id) const {
  const auto found = std::ranges::find_if(concierges, [id](const auto& concierge) { return concierge->id == id; });
  return found == concierges.end() ? GetNode() : (*found)->GetNode();
}

void Reception::RegisterConcierge(Concierge& concierge) {
  if (Contains(concierges, engine::Ref(concierge))) return;
  concierges.emplace_back(concierge);
  AnnounceConcierges();
}

void Reception::UnRegisterConcierge(Concierge& concierge) {
  // A check-in he has begun still finishes, because Serve holds its own reference to him.
  std::erase(concierges, engine::Ref(concierge));
  AnnounceConcierges();
}

void Reception::AnnounceConcierges() const {
  The<GameEventSystem>().Emit(OnConciergesCountChanged{static_cast<int>(std::ssize(concierges))});
}

bool Reception::HasConcierges() const {
  return std::ranges::any_of(
      concierges, [](const auto& concierge) { return concierge->IsPlayer() || concierge->GetNode().IsActiveSelf(); });
}

void Reception::SetZoneBounce(bool isBouncing) {
  if (lobbyBorderAnimator) lobbyBorderAnimator->SetBool("isBouncing", isBouncing);
}

void Reception::AddIndicator(ConciergeId desk) {
  if (_indicators.Contains(desk)) return;
  // The empty entry marks the desk as taken while the asset loads, so a second call doesn't create
  // another indicator. GetIndicator returns null until then.
  _indicators[desk] = nullptr;
  engine::App::Get().assets.Instantiate("CustomerIndicator", GetNode(),
                                        engine::Handler<engine::Node*>(*this, [this, desk](engine::Node* made) {
                                          if (!made) return;
                                          const engine::vec3 place = QueueEnd(desk)->transform->Position();
                                          made->SetPosition({place.x, kIndicatorHeight, place.z});
                                          if (_session->Hotel->worldCamera)
                                            AddFollowing(*made, _session->Hotel->worldCamera->GetNode(), false);
                                          made->SetActive(false);
                                          _indicators[desk] = made->Need<Indicator>();
                                        }));
}

Indicator* Reception::GetIndicator(ConciergeId id) const {
  const auto* indicator = _indicators.Find(id);
  return indicator ? indicator->Get() : nullptr;
}

void Reception::UpdateVisibilityIndicators() const {
  for (const auto& [desk, indicator] : _indicators) {
    // Before any guest has reached a desk, an indicator shows only while its ring is running.
    if (indicator) indicator->GetNode().SetActive(indicator->InProcess() || _hasHadGuest);
  }
}

// --- The player's place ---

void ReceptionZone::OnTriggerEnter(engine::Collider& other) {
  InteractionWithZone* character = Admit(other);
  if (!character) return;
  if (!Contains(characters, engine::Ref(character))) characters.emplace_back(character);
  auto* concierge = character->GetNode().GetAbove<Concierge>();
  if (!concierge || !reception) return;
  // Set before he registers, so that the check-in loop can choose him in its next pass.
  concierge->IsFree = true;
  reception->RegisterConcierge(*concierge);
}

void ReceptionZone::OnTriggerExit(engine::Collider& other) {
  auto* character = other.GetNode().Get<InteractionWithZone>();
  if (!character) return;
  std::erase(characters, engine::Ref(character));
  auto* concierge = character->GetNode().GetAbove<Concierge>();
  if (concierge && reception) reception->UnRegisterConcierge(*concierge);
}

}  // namespace game
