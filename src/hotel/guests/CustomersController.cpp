/*
 * Brings guests into the hotel, sends them from one duty to the next and leads them out. An
 * ordinary guest can be given a shuffled list of duties, and `ReleaseCustomerFromDuty` takes them
 * from the front until a place accepts him; when none is left, he goes to the door and is
 * destroyed. Machines and toilets are looked up in his own hallway, which is learned from the
 * event that he was served, so that event must come before his duties. `_guests` keeps those made
 * here, so that they can make way for others each frame.
 */
#include "hotel/guests/CustomersController.h"

#include <algorithm>
#include <iterator>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/MakingWay.h"
#include "hotel/rooms/CabinsRoomController.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/rooms/RestingRoomController.h"

namespace game {

namespace {

constexpr float kAppearing = 0.25f;  // seconds to grow or shrink at the door, which the player can see
constexpr float kOtherSide = 0.9f;   // metres beside the door: leaving guests don't walk into arriving ones

/// What an ordinary guest may do after his sleep, in an order that is drawn for him.
constexpr CustomerDuty kDuties[] = {CustomerDuty::Toilet,       CustomerDuty::Vending,   CustomerDuty::Restaurant,
                                    CustomerDuty::Pool,         CustomerDuty::Fireplace, CustomerDuty::Coffee,
                                    CustomerDuty::Cauldron,     CustomerDuty::Smoothie,  CustomerDuty::Blaster,
                                    CustomerDuty::DivingBallon, CustomerDuty::GrapeWine, CustomerDuty::ChocolateBox};
constexpr bool IsUsed(const CabinDuty& cabin) { return std::ranges::find(kDuties, cabin.duty) != std::end(kDuties); }
static_assert(std::ranges::all_of(kCabinDuties, IsUsed), "a cabin that is in no guest's list would earn nothing");

/// What the cabins of a duty hand out.
TransferableItemType CabinsOf(CustomerDuty duty) {
  // Duties without a row, such as the restaurant, give `None`.
  for (const CabinDuty& row : kCabinDuties) {
    if (row.duty == duty) return row.cabinsType;
  }
  return TransferableItemType::None;
}

}  // namespace

void CustomersController::Describe(engine::Fields<CustomersController>& fields) {
  fields.Add<&CustomersController::customerReferences>("customerReferences")
      .Add<&CustomersController::vipSkin>("vipSkin");
}

void CustomersController::Initialize(GameSession& session) {
  _session = session;
  The<GameEventSystem>().Listener.Add(this, &CustomersController::Events_OnEmit);
}

void CustomersController::Deinitialize() {
  // The listener is added together with the session, so without a session there is nothing to
  // remove. The looks are released in both cases.
  if (_session) The<GameEventSystem>().Listener.Remove(this, &CustomersController::Events_OnEmit);
  engine::Assets& assets = engine::App::Get().assets;
  for (const engine::PrefabRef& look : customerReferences) assets.Release(look);
  assets.Release(vipSkin);
}

// --- Coming ---

engine::Ref<Customer> CustomersController::Make(const engine::Prefab& look, engine::Node& parent,
                                                engine::vec3 position) {
  engine::Node& guest = engine::App::Get().assets.Clone(look, parent);
  guest.SetPosition(position);
  guest.SetRotation({1, 0, 0, 0});
  // He starts at scale zero so that the tween below can let him grow at the door.
  guest.SetLocalScale(0);
  engine::ScaleTo(guest, 1, kAppearing).With(engine::Ease::OutBack);
  Customer& customer = guest.Need<Customer>();
  customer.Initialize(*_session);
  // A destroyed guest doesn't take himself off this list, so dead references are cleared whenever
  // a new guest is added.
  std::erase_if(_guests, [](const auto& each) { return !each; });
  _guests.emplace_back(customer);
  return customer;
}

engine::Task<engine::Ref<Customer>> CustomersController::CreateCustomer(engine::Ref<engine::Node> parent,
                                                                        engine::vec3 position, bool fillDuties) {
  engine::App& app = engine::App::Get();
  std::vector<std::shared_ptr<engine::Prefab>> looks;
  for (std::size_t i = 0; i < customerReferences.size(); ++i) {
    looks.push_back(co_await app.assets.Load(customerReferences[i]));
  }
  // The parent is checked after the loading, because it may have been destroyed during the waits.
  if (looks.empty() || !parent) co_return nullptr;
  const engine::Ref<Customer> customer = Make(*looks[app.random.Range(0, std::ssize(looks))], *parent, position);
  if (fillDuties) {
    customer->CustomerDutySequecne.assign(std::begin(kDuties), std::end(kDuties));
    app.random.Shuffle(customer->CustomerDutySequecne);
  }
  co_return customer;
}

engine::Task<engine::Ref<Customer>> CustomersController::CreateVipCustomer(engine::Ref<engine::Node> parent,
                                                                           engine::vec3 position) {
  const std::shared_ptr<engine::Prefab> look = co_await engine::App::Get().assets.Load(vipSkin);
  if (!parent) co_return nullptr;
  // A VIP gets no duties; `ReleaseCustomerFromDuty` would skip them for him in any case.
  co_return Make(*look, *parent, position);
}

// --- Going around ---

void CustomersController::OnUpdate() {
  if (_session && _session->Hotel) LetGuestsMakeWay(*_session->Hotel, _guests);
}

void CustomersController::Events_OnEmit(const IEvent& evt) {
  const auto* served = evt.As<ServeCustomerCompleteEvent>();
  // The entry stays until `ReleaseCustomer` removes it.
  if (served) _hallwayByCustomer[served->customer] = served->chosenRoom->ApartmentZone();
}

Hallway* CustomersController::GetHallwayForCustomer(const Customer& customer) const {
  // The map's keys refer to non-const guests; the cast only serves the lookup, and the guest isn't
  // changed.
  const auto* hallway = _hallwayByCustomer.Find(const_cast<Customer*>(&customer));
  return hallway ? hallway->Get() : nullptr;
}

void CustomersController::ReleaseCustomerFromDuty(Customer& customer) {
  std::vector<CustomerDuty>& duties = customer.CustomerDutySequecne;
  while (!customer.isVip && !duties.empty()) {
    const CustomerDuty next = duties.front();
    // A duty is removed before it is tried, so a refused one doesn't come back. With Pool, Toilet
    // and Coffee in a hotel without a pool, Pool is dropped and Toilet is tried; if that accepts
    // him, Coffee remains for the next call.
    duties.erase(duties.begin());
    if (TrySend(customer, next)) return;
  }
  ReleaseCustomer(customer);
}

bool CustomersController::TrySend(Customer& customer, CustomerDuty duty) const {
  const Hotel& hotel = *_session->Hotel;
  if (duty == CustomerDuty::Restaurant) {
    // The chance is drawn last here and in the cases below, so no random number is spent on a
    // place that can't take him.
    if (!hotel.restaurant || !hotel.restaurant->HasSparePlaces() || !ShouldSendCustomerToDuty(duty)) return false;
    hotel.restaurant->SendCustomerToRestaurant(customer);
    return true;
  }
  if (duty == CustomerDuty::Pool || duty == CustomerDuty::Fireplace) {
    const auto& room = duty == CustomerDuty::Pool ? hotel.pool : hotel.firezone;
    if (!room || !room->CanSendCustomer() || !ShouldSendCustomerToDuty(duty)) return false;
    room->SendCustomerToPool(customer);
    return true;
  }
  const Hallway* hallway = GetHallwayForCustomer(customer);
  // A guest with no hallway on record is refused every cabin duty, and so is one whose hallway
  // lacks cabins of this kind.
  CabinsRoomController* cabins = hallway ? hallway->GetCabinsControllerByType(CabinsOf(duty)) : nullptr;
  if (!cabins || !cabins->CanSendCustomer() || !ShouldSendCustomerToDuty(duty)) return false;
  cabins->SendCustomerToCabin(customer);
  return true;
}

bool CustomersController::ShouldSendCustomerToDuty(CustomerDuty type) const {
  const RemoteData& balance = The<RemoteData>();
  const auto roll = [](float probability) { return engine::App::Get().random.Unit() <= probability; };
  switch (type) {
    case CustomerDuty::None:
    case CustomerDuty::RoomRent: return false;
    case CustomerDuty::Toilet: return roll(balance.customerWantToiletPossibility);
    case CustomerDuty::Restaurant: return roll(balance.customerWantRestaurantPossibility);
    case CustomerDuty::Pool: return roll(balance.customerWantPoolPossibility);
    case CustomerDuty::Fireplace: return roll(balance.customerWantFireplacePossibility);
    // The machines share one chance, so Coffee and GrapeWine are as likely as Vending, and a
    // further machine needs no case of its own.
    default: return roll(balance.customerWantVendingPossibility);
  }
}

// --- Going ---

void CustomersController::ReleaseCustomer(Customer& customer) {
  // Removed before he sets off, so that the map keeps no entry for a guest who is about to be
  // destroyed.
  _hallwayByCustomer.Remove(customer);
  LeadOut(customer).Detach();
}

engine::Task<> CustomersController::LeadOut(engine::Ref<Customer> customer) {
  const engine::Node& door = *_session->Hotel->mainEntrance;
  // With the door at x = 4 and its right along x, he heads for x = 4.9.
  co_await customer->GoAway(door.Position() + door.Right() * kOtherSide);
  // He may have been destroyed during the walk.
  if (!customer) co_return;
  // His node is destroyed only once the shrinking has finished, so the player doesn't see him
  // vanish at full size.
  engine::ScaleTo(customer->GetNode(), 0, kAppearing).OnComplete([customer] { engine::Destroy(customer->GetNode()); });
}

}  // namespace game
