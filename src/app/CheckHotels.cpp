#include "app/CheckHotels.h"

#include <fmt/core.h>

#include <algorithm>
#include <set>

#include "app/Boot.h"
#include "app/CheckLevels.h"
#include "app/CheckTables.h"
#include "app/CreatureGround.h"
#include "app/PlayerGround.h"
#include "app/ToolBoxGround.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelBalance.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/nav/Navigation.h"
#include "engine/physics/Physics.h"
#include "features/hotel_offers/HotelOffersController.h"
#include "hotel/BaseObject.h"
#include "hotel/GameSession.h"
#include "hotel/HotelRoot.h"
#include "hotel/HotelsController.h"
#include "hotel/guests/CustomerDuty.h"
#include "hotel/guests/Reception.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/player/ItemsHolderBase.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/BarController.h"
#include "hotel/rooms/CabinsRoomController.h"
#include "hotel/rooms/CleaningZone.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/rooms/RestingRoomController.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/staff/CarrierBase.h"
#include "hotel/staff/CleanerBasePoint.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/Upgraders.h"
#include "kit/Kit.h"

namespace game {

namespace {

using engine::vec3;

constexpr float kFromWork = 0.6f;      // metres between the edge of a price tag and where somebody stands to work
constexpr float kFromOffer = 1.5f;     // metres that a bonus offer on the floor must keep from places of work
constexpr vec3 kTag{2.1f, 0, 2.35f};   // the size of a price tag as drawn, in metres
constexpr float kOverlap = 0.15f;      // metres that two tags may overlap; both can still be read
constexpr float kFromTag = 1.5f;       // metres between the middle of a tag and what would cover it
constexpr float kBesideTag = 0.25f;    // metres beside a tag from where a player who can pay it all still pays
constexpr float kToCarpet = 1.3f;      // metres from a special guest to the middle of his carpet
constexpr float kFromCarpet = 2;       // metres between the middle of the carpet and that of an offer
constexpr float kReach = 0.8f;         // metres: how near to a place a person must get
constexpr float kToClean = 0.2f;       // the same for a cleaner, who goes to the very spot
constexpr float kBesideShelf = 0.6f;   // metres to the next shelf's reach; a player off centre must stay out of it
constexpr float kInLine = 0.3f;        // metres: how near a guest in line must get to his place
constexpr int kLongestWait = 60 * 60;  // steps
constexpr int kToSettle = 40;          // steps until a new tag has grown to its size

engine::App& App() { return engine::App::Get(); }

template <class Test>
bool StepUntil(Test holds) {
  for (int i = 0; i < kLongestWait; ++i) {
    if (holds()) return true;
    App().Step();
  }
  return false;
}

struct Work {
  std::string name;
  vec3 place;
  float reach = kReach;
};

/// Checks one hotel while everything in it is bought step by step.
class Inspection {
 public:
  Inspection(HotelId id, HotelRoot& hotel)
      : _id(id),
        _balance(ReadHotelBalance(id)),
        _hotel(hotel),
        _start(hotel.spawnPlayerPosition->Position()),
        _ground(hotel) {}

  std::vector<std::string> Run() {
    ComparePrices();
    std::vector<const HotelBalance::Object*> order;
    for (const HotelBalance::Object& object : _balance.objects) order.push_back(&object);
    std::ranges::stable_sort(order, {}, [](const auto* object) {
      return std::pair(object->from.front(), object->kind != UpgradeEventType::Zone);
    });
    RebuildFloor();
    _ground.NoteFloor("");
    WalkEverywhere();
    for (const HotelBalance::Object* object : order) Buy(*object);
    RebuildFloor();
    _ground.NoteFloor("all");
    WalkEverywhere();
    if (const auto stuck = PlayerGround::Explore(_hotel).StuckBesideDoors(); !stuck.empty()) {
      Complain("the player", fmt::format("gets stuck beside a door at {:.1f}, {:.1f}", stuck[0].x, stuck[0].y));
    }
    for (const Work& work : PlacesOfWork()) CheckWay("the place of work", work.name, work.place, work.reach);
    for (const auto* offer : _hotel.GetNode().GetAllBelow<hotel_offers::OfferPlace>()) {
      CheckWay("the offer", offer->GetNode().Path(), offer->GetNode().Position());
    }
    CheckVipCarpet();
    CheckShelves();
    CheckMachines();
    CheckLines<BarController>();
    CheckLines<Restaurant>();
    CheckLines<RestingRoomController>();
    for (std::size_t step = 1; step < 4; ++step) {  // then raises all objects together, level by level
      for (const auto& upgrader : _hotel.UpgradableObjects) Raise(*upgrader);
      CheckTags();
      WalkEverywhere();
    }
    for (const Work& work : PlacesOfWork()) _ground.NoteWork(work.place);
    for (const std::string& problem : _ground.Check(live_events::Ways::Read(_id))) Complain(problem, "");
    CheckToolBox();
    return std::move(_problems);
  }
  /// Finds places for live events; call it after `Run`.
  EventGround PlanEvents() const {
    EventGround events{.ways = _ground.Plan()};
    events.toolBox = ToolBoxGround(_hotel, _ground, events.ways).Plan();
    return events;
  }

 private:
  void CheckToolBox() {
    const auto place = live_events::ToolBoxPlace::Read(_id);
    if (!place) return Complain("the box with tools", "has no place; build/ways finds one");
    const ToolBoxGround ground(_hotel, _ground, live_events::Ways::Read(_id));
    for (const std::string& problem : ground.Check(*place)) Complain(problem, "");
    for (const auto* offer : _hotel.GetNode().GetAllBelow<hotel_offers::OfferPlace>()) {
      const vec3 at = offer->GetNode().Position();
      if (ground.IsInTheWay({at.x, at.z})) Complain(offer->GetNode().Path(), "offers something where people pass");
    }
  }

  /// Checks that the player can't leave the house, enter what is closed, or get caught in what he has bought.
  void WalkEverywhere() {
    const auto ground = PlayerGround::Explore(_hotel);
    for (const auto& [id, places] : std::exchange(_buyers, {})) {
      const auto trap = ground.FindTrap(places);
      if (trap) Complain(id, fmt::format("traps its buyer at {:.1f}, {:.1f}", trap->x, trap->y));
    }
    if (const auto outside = ground.Outside(); !outside.empty()) {
      Complain("the player", fmt::format("can leave the hotel at {:.1f}, {:.1f}", outside[0].x, outside[0].y));
    }
    constexpr float kRoom = 1, kHall = 2.5f;  // metres from a room's middle that count as being inside it
    const auto check = [&](const std::string& soldAs, const BaseObject& room, float size) {
      const bool isOpen = FindUpgrader(_hotel, soldAs)->IsUnlocked();
      if (isOpen || !ground.IsReachedNear(room.GetNode().Position(), size)) return;
      Complain(room.id, "can be entered before it is bought");
    };
    for (const auto& wing : _hotel.Rooms->Hallways()) {
      for (const auto& room : wing->appartments) check(wing->id, *room, kRoom);
    }
    for (const auto* room : _hotel.GetNode().GetAllBelow<RestingRoomController>()) check(room->id, *room, kHall);
  }

  /// Offers must keep off the special guest's carpet: he comes to it regardless.
  void CheckVipCarpet() {
    for (const auto* vips : _hotel.GetNode().GetAllBelow<VipCustomerController>()) {
      const vec3 carpet = vips->vipComePoint->Position() + vips->vipComePoint->Forward() * kToCarpet;
      for (const auto* offer : _hotel.GetNode().GetAllBelow<hotel_offers::OfferPlace>()) {
        if (glm::distance(offer->GetNode().Position(), carpet) >= kFromCarpet) continue;
        Complain(offer->GetNode().Path(), "offers something on the carpet of the special guest");
      }
    }
  }

  /// Shelves must not stand too close together: whoever fetches something from one would also take from the next.
  void CheckShelves() {
    const auto shelves = _hotel.GetNode().GetAllBelow<StorageShelf>();
    const auto reachOf = [](const StorageShelf& shelf) {
      return shelf.interactionHandler->GetNode().Need<engine::Collider>().WorldBounds();
    };
    for (const StorageShelf* shelf : shelves) {
      for (const StorageShelf* other : shelves) {
        const engine::Bounds reach = reachOf(*other);
        const vec3 way = glm::abs(reachOf(*shelf).Center() - reach.Center()) - reach.Size() / 2.0f;
        if (shelf == other || std::max(way.x, way.z) >= kBesideShelf) continue;
        Complain(shelf->GetNode().Path(), "is so close that people also take from " + other->GetNode().Path());
      }
    }
  }

  void CheckMachines() {
    for (const auto* machine : _hotel.GetNode().GetAllBelow<CabinsRoomController>()) {
      const TransferableItemType goods = machine->cabinsType;
      if (std::ranges::find(kCabinDuties, goods, &CabinDuty::cabinsType) != std::end(kCabinDuties)) continue;
      Complain(machine->id, fmt::format("sells nothing: kCabinDuties has no duty for {}", engine::ToName(goods)));
    }
  }

  template <class Room>
  void CheckLines() {
    for (const Room* room : _hotel.GetNode().GetAllBelow<Room>()) {
      for (const auto& place : room->queuePoints) CheckWay("a place in line", room->id, place->Position(), kInLine);
    }
  }

  void ComparePrices() {
    std::set<std::string> priced;
    for (const HotelBalance::Object& object : _balance.objects) {
      priced.insert(object.id);
      if (!FindUpgrader(_hotel, object.id)) Complain(object.id, "has a price, but is nowhere in the scene");
    }
    for (const auto& upgrader : _hotel.UpgradableObjects) {
      const auto* object = upgrader->GetNode().Get<BaseObject>();
      // A storage room isn't sold: it opens with the first object that needs its goods.
      const bool isSold = !dynamic_cast<const StorageRoom*>(object);
      if (isSold && !priced.contains(object->id)) Complain(object->id, "has no price");
    }
  }

  void Buy(const HotelBalance::Object& object) {
    BaseUpgrader* upgrader = FindUpgrader(_hotel, object.id);
    if (!upgrader) return;
    if (!upgrader->IsUnlocked()) {
      if (upgrader->activateZone) CheckWay("its price tag", object.id, upgrader->activateZone->GetNode().Position());
      Raise(*upgrader);
      RebuildFloor();
    }
    if (object.kind == UpgradeEventType::Zone) {
      _ground.NoteFloor(object.id);
      WalkEverywhere();
    }
    CheckTags();
  }

  void Raise(BaseUpgrader& upgrader) {
    if (upgrader.IsFullyUpgraded()) return;
    if (upgrader.activateZone) {
      engine::Bounds tag = FloorOf(upgrader);
      tag.min -= kBesideTag;
      tag.max += kBesideTag;
      _buyers.emplace_back(upgrader.Id(), PlayerGround(_hotel).PlacesIn(tag));
    }
    upgrader.Upgrade(true, true);
  }

  static void RebuildFloor() {
    const engine::Task<> rebuilding = App().navigation.Rebuild();
    StepUntil([&rebuilding] { return rebuilding.IsDone(); });
  }

  void CheckWay(std::string_view what, const std::string& id, vec3 place, float reach = kReach) {
    place.y = 0;
    const auto near = App().navigation.FindNear(place, reach);
    const auto way = near ? App().navigation.FindPath(_start, *near) : std::vector<vec3>();
    if (way.empty() || glm::distance(way.back(), *near) > reach) {
      Complain(id, fmt::format("can't be reached: {} is at {:.1f}, {:.1f}", what, place.x, place.z));
    }
  }

  /// Where people stand to clean, serve, fetch and bring. Whatever is still for sale is inactive, and left out.
  std::vector<Work> PlacesOfWork() const {
    std::vector<Work> works;
    for (const CleaningZone* spot : _hotel.GetNode().GetAllBelow<CleaningZone>()) {
      works.push_back({spot->GetNode().Path(), spot->TargetPoint(), kToClean});
    }
    for (const ActivateZone* zone : _hotel.GetNode().GetAllBelow<ActivateZone>()) {
      const bool isServed =
          dynamic_cast<const SimpleInteractiveZone*>(zone) || dynamic_cast<const ReceptionZone*>(zone);
      if (isServed) works.push_back({zone->GetNode().Path(), zone->GetNode().Position()});
    }
    for (const ItemsHolderBase* holder : _hotel.GetNode().GetAllBelow<ItemsHolderBase>()) {
      const bool isPerson =
          holder->holderType == ItemsHolderType::Player || holder->holderType == ItemsHolderType::Supplier ||
          holder->holderType == ItemsHolderType::Waiter || holder->holderType == ItemsHolderType::Customer;
      const bool isTag = holder->holderType == ItemsHolderType::UpgradeUnlockZone;
      if (isPerson || isTag || !holder->interactionHandler) continue;
      const engine::Node& reach = holder->interactionHandler->GetNode();
      const auto* collider = reach.Get<engine::Collider>();
      works.push_back({holder->GetNode().Path(), collider ? collider->WorldBounds().Center() : reach.Position()});
    }
    return works;
  }

  void CheckTags() {
    for (int i = 0; i < kToSettle; ++i) App().Step();
    const std::vector<Work> works = PlacesOfWork();
    for (const auto& upgrader : _hotel.UpgradableObjects) {
      if (!upgrader->activateZone || upgrader->IsFullyUpgraded() || !upgrader->GetNode().IsActive()) continue;
      _ground.NoteTag(upgrader->activateZone->GetNode().Position(), FloorOf(*upgrader).Size().x / 2);
      const auto* zone = dynamic_cast<const UnlockZone*>(upgrader->activateZone.Get());
      if (zone && zone->IsShown()) CheckOtherTags(*upgrader);
      for (const Work& work : works) {
        if (FromTag(*upgrader, work.place) >= kFromWork) continue;
        Complain(upgrader->Id(), fmt::format("has its price tag where people work: {}", work.name));
      }
      for (const auto* offer : _hotel.GetNode().GetAllBelow<hotel_offers::OfferPlace>()) {
        CheckCover(*upgrader, "offers appear", offer->GetNode());
      }
      for (const CleanerBasePoint* post : _hotel.GetNode().GetAllBelow<CleanerBasePoint>()) {
        CheckCover(*upgrader, "staff waits", *post->cleanerWaitPoint);
      }
      for (const CarrierBase* post : _hotel.GetNode().GetAllBelow<CarrierBase>()) {
        for (const auto& place : post->waitPoints) CheckCover(*upgrader, "staff waits", *place);
      }
    }
    CheckOffers(works);
  }

  /// The floor on which the object's price tag takes money, at full size even while the tag still grows.
  static engine::Bounds FloorOf(const BaseUpgrader& upgrader) {
    const engine::Node& tag = upgrader.activateZone->GetNode();
    const auto* area = tag.Get<engine::Collider>();
    if (!area) return {tag.Position(), tag.Position()};
    const float size = upgrader.ActiveZoneCachedTransform()->LocalScale().x;
    const vec3 middle = tag.Position() + area->center * size;
    return {middle - area->size * size / 2.0f, middle + area->size * size / 2.0f};
  }

  static float FromTag(const BaseUpgrader& upgrader, vec3 place) {
    const engine::Bounds floor = FloorOf(upgrader);
    const vec3 way = place - glm::clamp(place, floor.min, floor.max);
    return glm::length(engine::vec2(way.x, way.z));
  }

  /// Where two tags overlap, nobody can read the lower one.
  void CheckOtherTags(const BaseUpgrader& upgrader) {
    const engine::Node& tag = upgrader.activateZone->GetNode();
    for (const auto& other : _hotel.UpgradableObjects) {
      const auto* zone = dynamic_cast<const UnlockZone*>(other->activateZone.Get());
      if (!zone || !zone->IsShown() || other->IsFullyUpgraded() || other->Id() <= upgrader.Id()) continue;
      const vec3 way = glm::abs(zone->GetNode().Position() - tag.Position());
      const vec3 room = kTag * (tag.LocalScale().x + zone->GetNode().LocalScale().x) / 2.0f - way;
      if (room.x < kOverlap || room.z < kOverlap) continue;
      Complain(upgrader.Id(), fmt::format("has its price tag on top of that of {}", other->Id()));
    }
  }

  void CheckCover(const BaseUpgrader& upgrader, std::string_view what, const engine::Node& place) {
    const vec3 way = place.Position() - upgrader.activateZone->GetNode().Position();
    if (glm::length(engine::vec2(way.x, way.z)) >= kFromTag && FromTag(upgrader, place.Position()) > 0) return;
    Complain(upgrader.Id(), fmt::format("has its price tag where {}: {}", what, place.Path()));
  }

  void CheckOffers(const std::vector<Work>& works) {
    for (const auto* offer : _hotel.GetNode().GetAllBelow<hotel_offers::OfferPlace>()) {
      for (const Work& work : works) {
        const vec3 way = work.place - offer->GetNode().Position();
        if (glm::length(engine::vec2(way.x, way.z)) >= kFromOffer) continue;
        Complain(offer->GetNode().Path(), fmt::format("offers something where people work: {}", work.name));
      }
    }
  }

  void Complain(const std::string& id, const std::string& what) {
    std::string problem = fmt::format("{}: {} {}", engine::ToName(_id), id, what);
    if (std::ranges::find(_problems, problem) == _problems.end()) _problems.push_back(std::move(problem));
  }

  HotelId _id;
  HotelBalance _balance;
  HotelRoot& _hotel;
  vec3 _start;
  CreatureGround _ground;
  std::vector<std::pair<std::string, std::vector<engine::vec2>>> _buyers;  // by purchase id: where the buyer may stand
  std::vector<std::string> _problems;
};

HotelRoot* Open(HotelId id) {
  const engine::Task<> opening = The<HotelsController>().LoadHotel(id);
  if (!StepUntil([&opening] { return opening.IsDone(); })) return nullptr;
  const auto& session = The<HotelsController>().Session;
  return session && session->hotel == id ? dynamic_cast<HotelRoot*>(session->Hotel.Get()) : nullptr;
}

struct NewGame {
  engine::App app{engine::AppSetup()};
  kit::Kit kit;
  Boot boot;
  bool isRunning = StepUntil([this] { return boot.IsRunning(); });
};

}  // namespace

std::vector<std::string> CheckHotels(const std::vector<HotelId>& hotels, const TakeGround& takeGround) {
  const engine::LogCapture quiet;
  std::vector<std::string> problems;
  const auto add = [&problems](const auto& found) { problems.insert(problems.end(), found.begin(), found.end()); };
  {
    const NewGame game;
    if (!game.isRunning) return {"the game doesn't start"};
    add(CheckTables());
    for (const HotelId id : hotels) {
      if (HotelRoot* hotel = Open(id)) add(CheckLevels(*hotel));
    }
  }
  const NewGame game;  // a second game, in which nothing has been bought yet
  for (const HotelId id : hotels) {
    The<GameData>().UpdateHotelLevel(id, The<GameData>().GetHotelMaxLevel(id, true));  // so that everything is for sale
    HotelRoot* hotel = Open(id);
    if (!hotel) {
      problems.push_back(fmt::format("{} can't be opened", engine::ToName(id)));
      continue;
    }
    Inspection inspection(id, *hotel);
    add(inspection.Run());
    if (takeGround) takeGround(id, inspection.PlanEvents());
  }
  return problems;
}

}  // namespace game
