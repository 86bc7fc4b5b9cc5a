/*
 * Lets holders stand near each other and checks how items pass between them: who gives, what is
 * taken, in which order and after what time. An item belongs to its new holder from the moment it
 * sets off, while its flight goes on, and several tests depend on that difference. Storage
 * supplies the carriers, targets and shelves, and WhatIsWrong compares their lists with the items
 * in the scene. Items lie in a holder's list from the bottom of the stack to its top.
 */
#include <doctest/doctest.h>

#include <map>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/ItemsTransferData.h"
#include "hotel/player/ItemTransferEvents.h"
#include "hotel/rooms/TrashBin.h"
#include "kit/Kit.h"
#include "kit/Publisher.h"
#include "tests/hotel/player/Storage.h"

using namespace game;
using engine::Ref;
using engine::vec3;
using tests::kFarAway;
using tests::Storage;
using enum TransferableItemType;

namespace {

std::vector<TransferableItemType> Kinds(const ItemsHolderBase& holder) {
  std::vector<TransferableItemType> kinds;
  for (const auto& item : holder.CurrentItems()) kinds.push_back(item->ItemType);
  return kinds;
}
using KindList = std::vector<TransferableItemType>;

/// Checks that every item is held by exactly one living holder and lies in its hands. Empty when all is well.
std::string WhatIsWrong(Storage& storage) {
  std::map<std::uint64_t, int> owners;
  for (const auto& holder : storage.holders) {
    // Tests destroy holders in between, and the references to these turn empty but stay in the
    // list.
    if (!holder) continue;
    for (const auto& item : holder->CurrentItems()) {
      if (!item) return "a holder has an item that is gone";
      if (!item->GetNode().IsChildOf(*holder->itemsRoot)) return "an item lies elsewhere than with its holder";
      ++owners[item.Id()];
    }
  }
  // The second pass starts from the items in the scene and so finds those that no holder lists.
  // For them the map yields 0, a lost item; 2 means that it is held twice.
  for (const ItemToCarry* item : storage.session->GetNode().GetAllBelow<ItemToCarry>(true)) {
    if (const int count = owners[item->Id()]; count != 1) return fmt::format("an item has {} holders", count);
  }
  return "";
}

}  // namespace

TEST_CASE("a stack is handed over from the top, one by one, and everybody is told in order") {
  Storage storage;
  auto& carrier = storage.AddCarrier();
  auto& table = storage.AddTarget({}, ItemsHolderType::Table);
  // A table has to be told from which types it accepts items, here from a player.
  table.canAddFromTypes = {ItemsHolderType::Player};
  table.SetTargetItems(std::vector<game::TransferableItemSet>{{Towel, 3}});
  storage.Fill(carrier, {Towel, Towel, Towel});
  // A copy of the list, made before the items leave, so that the checks can name each item and not
  // just its kind.
  const auto items = carrier.CurrentItems();

  std::string told;
  carrier.OnItemsCountUpdated.Add([&](int count) { told += fmt::format("gave:{} ", count); });
  table.OnItemsCountUpdated.Add([&](int count) { told += fmt::format("took:{} ", count); });
  The<GameEventSystem>().Listener.Add([&](const game::IEvent& evt) {
    if (evt.As<PlayerRemoveItemEvent>()) told += "removed ";
    const auto* transfer = evt.As<ItemTransferEvent>();
    // A question mark in the text would show a transfer between other holders or in the wrong
    // direction.
    if (transfer) told += transfer->fromHolder == &carrier && transfer->toHolder == &table ? "passed " : "? ";
  });
  Storage::Put(carrier, {});
  storage.run.Step();
  // One step moves one item. The giver's count falls first, then the removal is told, then the
  // taker's count rises, and the transfer comes last, when both lists are already right.
  CHECK(told == "gave:2 removed took:1 passed ");
  CHECK(table.CurrentItems() == ItemsHolderBase::Items{items[2]});
  storage.run.Step();
  // The next item waits for a pause, so the second step moves nothing.
  CHECK(carrier.CurrentBoxesCount() == 2);
  storage.Wait(0.2);
  CHECK(table.CurrentItems() == ItemsHolderBase::Items{items[2], items[1], items[0]});
  CHECK(table.IsFilled());
  // Already filled, as the items count from the moment they set off, though they are still in
  // flight.
  CHECK(table.HasItemsInTransition());
  storage.Wait(1);
  CHECK(!table.HasItemsInTransition());
  // Once there is nothing left to hand over, both sides let go of each other.
  CHECK(!carrier.CurrentInteractionObject());
  CHECK(!table.CurrentInteractionObject());
  CHECK(table.LastHolderType == ItemsHolderType::Player);
  CHECK(carrier.LastHolderType == ItemsHolderType::Table);
}

TEST_CASE("only what is missing is taken, and an offer that nobody wants moves nothing") {
  Storage storage;
  auto& carrier = storage.AddCarrier();
  auto& zone = storage.AddTarget({});
  zone.SetTargetItems(engine::OrderedMap<TransferableItemType, int>{{Towel, 2}, {Pillow, 1}});
  storage.Fill(carrier, {Towel, Can, Pillow, Towel, Towel});
  Storage::Put(carrier, {});
  storage.Wait(1);
  // Wanted are two towels and one pillow. From the top go towel, towel and pillow; the can and the
  // lowest towel stay.
  CHECK(Kinds(carrier) == KindList{Towel, Can});
  CHECK(zone.IsFilled());
  // Targets that are met stay in the list with 0 and aren't removed.
  CHECK(zone.GetItemsLeft() == engine::OrderedMap<TransferableItemType, int>{{Towel, 0}, {Pillow, 0}});

  zone.ClearItems();
  CHECK(!zone.HasItemsInTransition());
  storage.Wait(0.5);
  // The carrier is still standing there with a towel and a can, but gets rid of neither until new
  // targets are set.
  CHECK(carrier.CurrentBoxesCount() == 2);
  zone.SetTargetItems(std::vector<game::TransferableItemSet>{{Can, 5}});
  storage.Wait(0.5);
  CHECK(Kinds(carrier) == KindList{Towel});
  // The only can is taken from above the towel, and four of the five are still missing.
  CHECK(zone.GetItemsLeft() == engine::OrderedMap<TransferableItemType, int>{{Can, 4}});
  CHECK(WhatIsWrong(storage) == "");
}

TEST_CASE("a holder without targets takes one kind up to what fits") {
  Storage storage;
  auto& carrier = storage.AddCarrier();
  auto& cabin = storage.AddTarget({});
  // Without targets the limit and the one kind say what is missing: two rolls here.
  cabin.maxItemsAmount = 2;
  cabin.itemType = ToiletPaper;
  CHECK(cabin.GetItemsLeft() == engine::OrderedMap<TransferableItemType, int>{{ToiletPaper, 2}});
  storage.Fill(carrier, {ToiletPaper, ToiletPaper, ToiletPaper, Can});
  Storage::Put(carrier, {});
  storage.Wait(1);
  // The can on top isn't wanted and doesn't block the rolls beneath it. Two of the three go, and
  // one stays below the can.
  CHECK(Kinds(carrier) == KindList{ToiletPaper, Can});
  // Unlike with targets, a full holder of this sort lists nothing at all, not a 0.
  CHECK(cabin.GetItemsLeft().IsEmpty());
}

TEST_CASE("whoever walks away keeps the items that haven't left his hands") {
  Storage storage;
  auto& carrier = storage.AddCarrier();
  auto& zone = storage.AddTarget({});
  zone.SetTargetItems(std::vector<game::TransferableItemSet>{{Towel, 5}});
  storage.Fill(carrier, {Towel, Towel, Towel, Towel, Towel});
  Storage::Put(carrier, {});
  // The count rises when an item sets off, so at this moment two have left the hands and three
  // haven't.
  REQUIRE(storage.run.Until("two have set off", 60, [&] { return zone.CurrentBoxesCount() == 2; }));
  Storage::Put(carrier, kFarAway);
  storage.Wait(1);
  CHECK(zone.CurrentBoxesCount() == 2);
  // The two on their way still land, although their giver is gone.
  CHECK(!zone.HasItemsInTransition());
  CHECK(carrier.CurrentBoxesCount() == 3);
  CHECK(!carrier.CurrentInteractionObject());
  CHECK(WhatIsWrong(storage) == "");
}

TEST_CASE("an item can be passed on before it has landed") {
  Storage storage;
  auto& first = storage.AddCarrier();
  auto& second = storage.AddCarrier({}, ItemsHolderType::Supplier);
  // The type lists leave one way open, from the first to the supplier and from there to the zone;
  // the zone doesn't accept the first carrier.
  second.canGiveToTypes = {ItemsHolderType::UpgradeUnlockZone};
  second.canAddFromTypes = {ItemsHolderType::Player};
  first.canGiveToTypes = {ItemsHolderType::Supplier};
  auto& zone = storage.AddTarget({});
  zone.canAddFromTypes = {ItemsHolderType::Supplier};
  zone.SetTargetItems(std::vector<game::TransferableItemSet>{{Towel, 1}});
  storage.Fill(first, {Towel});
  int landed = 0;
  second.ItemFlightEnded.Add([&](ItemToCarry&) { ++landed; });
  zone.ItemFlightEnded.Add([&](ItemToCarry&) { ++landed; });
  Storage::Put(first, {});
  // Twelve steps are too few for the first flight to end, so the item leaves the supplier while
  // still in the air.
  REQUIRE(storage.run.Until("it is passed on", 12, [&] { return zone.CurrentBoxesCount() == 1; }));
  CHECK(!second.HasItemsInTransition());
  storage.Wait(1);
  // The first flight is replaced by the second and never reported as ended, so one landing is
  // counted for two transfers.
  CHECK(landed == 1);
  CHECK(zone.CurrentItems()[0]->GetNode().LocalPosition() == vec3(0));
  CHECK(WhatIsWrong(storage) == "");
}

TEST_CASE("no item is lost or doubled, whoever comes, goes or is destroyed meanwhile") {
  Storage storage;
  // A fixed seed makes each run the same, so a failure comes back at the same frame.
  engine::Random random(7);
  // Range leaves out its upper bound: the places are 0, 1.5, 3 and 4.5. Three of them have a shelf
  // beside them, the last has none, and guests often share one.
  const auto somewhere = [&] { return vec3(random.Range(0, 4) * 1.5f, 0, 0); };
  const std::vector kinds{Towel, Pillow, Can};
  for (int i = 0; i < 3; ++i) storage.AddShelf({i * 1.5f, 0, 0.5f}, kinds[i]);
  std::vector<Ref<ItemsHolderBase>> guests;
  int passed = 0;
  The<GameEventSystem>().Listener.Add([&](const game::IEvent& evt) { passed += evt.As<ItemTransferEvent>() ? 1 : 0; });

  for (int frame = 0; frame < 6000; ++frame) {
    // A newcomer arrives every 90 frames: a carrier, a supplier, a bin or a zone with targets.
    if (frame % 90 == 0) {
      const int what = random.Range(0, 4);
      if (what == 0) guests.emplace_back(storage.AddCarrier(somewhere()));
      if (what == 1) guests.emplace_back(storage.AddCarrier(somewhere(), ItemsHolderType::Supplier));
      if (what == 2) guests.emplace_back(storage.Add<game::TrashBin>("Hotel/TrashBin", somewhere()));
      if (what == 3) {
        auto& zone = storage.AddTarget(somewhere());
        zone.SetTargetItems(std::vector<game::TransferableItemSet>{{Towel, 3}, {Can, 2}});
        guests.emplace_back(zone);
      }
    }
    // Every 17 frames one guest is picked. It is sent elsewhere or, about one time in six,
    // destroyed.
    if (frame % 17 == 0 && !guests.empty()) {
      const auto guest = guests[random.Range(0, static_cast<int>(guests.size()))];
      if (!guest) continue;
      if (random.Range(0, 6) == 0) {
        // The parent is the whole guest, so its items disappear with it, including those it is
        // about to give or has just been given.
        engine::Destroy(*guest->GetNode().Parent());
      } else {
        Storage::Put(*guest, somewhere());
      }
    }
    storage.run.Step();
    const std::string problem = WhatIsWrong(storage);
    // Checked after each step and not just at the end, so the message names the first frame at
    // which the lists and the scene disagree.
    REQUIRE_MESSAGE(problem == "", "frame ", frame);
  }
  // Makes sure that there was traffic at all; with idle holders the checks above would pass
  // without proving anything.
  CHECK(passed > 500);
  CHECK(storage.Errors() == 0);

  storage.CloseHotel();  // in the middle of everything
  storage.run.Step(5);
  CHECK(storage.Errors() == 0);
}

TEST_CASE("a character takes what its hands allow, and only at rest") {
  struct Case {
    std::string name;
    KindList held;
    bool isStopped;
    KindList expected;
  };
  // The hands hold three. One can leaves room for two towels, three cans for nothing. On the run
  // nothing is taken, and a kind that may be carried only once isn't taken a second time.
  const Case cases[] = {
      {"mixed kinds", {Can}, true, {Can, Towel, Towel}},
      {"full hands", {Can, Can, Can}, true, {Can, Can, Can}},
      {"on the run", {}, false, {}},
      {"of some kinds only one", {Towel}, true, {Towel}},
  };
  for (const Case& c : cases) {
    CAPTURE(c.name);
    Storage storage;
    // Set after the storage is built, as the settings are looked up as a service, and before the
    // shelf can offer a towel.
    if (c.name.starts_with("of some")) The<ItemsTransferData>().singleOnlyItems = {Towel};
    auto& carrier = storage.AddCarrier();
    carrier.SetMaxItems(3);
    carrier.IsStopped = [&] { return c.isStopped; };
    storage.Fill(carrier, c.held);
    storage.AddShelf({}, Towel);
    Storage::Put(carrier, {});
    storage.Wait(3);
    CHECK(Kinds(carrier) == c.expected);
  }
}

TEST_CASE("a shelf keeps bringing out items while somebody waits for them, whoever else leaves") {
  Storage storage;
  auto& shelf = storage.AddShelf({}, Towel);
  storage.Wait(2);
  // With nobody there, the shelf brings out nothing in two seconds.
  CHECK(shelf.CurrentBoxesCount() == 0);
  auto& carrier = storage.AddCarrier();
  auto& supplier = storage.AddCarrier({}, ItemsHolderType::Supplier);
  carrier.SetMaxItems(20);
  Storage::Put(carrier, {});
  REQUIRE(storage.run.Until("somebody gets one", 60, [&] { return supplier.CurrentBoxesCount() > 0; }));
  // The supplier leaves as soon as it has an item. The shelf must go on for the carrier, who is
  // still waiting.
  Storage::Put(supplier, kFarAway);
  const int before = carrier.CurrentBoxesCount();
  storage.Wait(2.6);
  // Four or five items in 2.6 seconds mean about one each half second. The lower bound notices a
  // shelf that stops, the upper one a shelf that runs twice as fast.
  CHECK(carrier.CurrentBoxesCount() - before >= 4);
  CHECK(carrier.CurrentBoxesCount() - before <= 5);
}

TEST_CASE("a bin swallows everything, and is pointed out to full hands") {
  Storage storage;
  auto& bin = storage.Add<game::TrashBin>("Hotel/TrashBin", {});
  auto& hands = storage.AddPlayer({2.5f, 0, 0});
  const engine::Node& indication = *bin.GetNode().Find("Indication");
  storage.run.Step(2);
  CHECK(!indication.IsActive());
  storage.Fill(*hands.holder, {Towel, Can, DishSteak, Towel});
  CHECK(hands.ItemsInHands() == engine::OrderedMap<TransferableItemType, int>{{Towel, 2}, {Can, 1}, {DishSteak, 1}});
  storage.run.Step(2);
  // At 2.5 metres the bin is pointed out but takes nothing yet.
  CHECK(hands.holder->CurrentBoxesCount() == 4);
  CHECK(indication.IsActive());
  hands.GetNode().Parent()->SetPosition({1, 0, 0});  // beside its ring, as a player at the shelves would be
  storage.Wait(1);
  CHECK(hands.holder->CurrentBoxesCount() == 4);
  // The ring is entered somewhere between 1 and 0.5 metres, and from there the bin takes every
  // kind.
  hands.GetNode().Parent()->SetPosition({0.5f, 0, 0});
  storage.Wait(1);
  CHECK(hands.ItemsInHands().IsEmpty());
  CHECK(bin.CurrentBoxesCount() == 0);
  // The items don't gather in the bin but are destroyed: neither its count nor the scene shows
  // them.
  CHECK(storage.session->GetNode().GetAllBelow<ItemToCarry>(true).empty());
  CHECK(!indication.IsActive());
}

TEST_CASE("the player serves a table only after standing there for the set time") {
  Storage storage;
  kit::Kit kit;
  kit.publisher.SetRemoteDocument(R"({"restaurantDelayBeforeServe": 1.5})");
  auto& table = storage.AddTarget({}, ItemsHolderType::Table);
  table.SetTargetItems(std::vector<game::TransferableItemSet>{{DishSteak, 2}});
  auto& hands = storage.AddPlayer(kFarAway);
  storage.Fill(*hands.holder, {DishSteak, DishSteak});
  engine::Node& player = *hands.GetNode().Parent();
  const auto come = [&] { player.SetPosition({0.5f, 0, 0}); };
  // Two visits of 1.2 and 1.4 seconds, each below the 1.5 that are set. Together they would be
  // 2.6, so the empty table proves that leaving starts the wait again.
  come();
  storage.Wait(1.2);
  player.SetPosition(kFarAway);
  storage.Wait(0.5);
  come();
  storage.Wait(1.4);
  CHECK(table.CurrentBoxesCount() == 0);
  // Now 1.7 seconds of the second visit are over, enough for the wait and for both dishes.
  storage.Wait(0.3);
  CHECK(table.IsFilled());
}

TEST_CASE("a stack lags behind, stands upright at rest, and keeps its order") {
  Storage storage;
  auto& carrier = storage.AddCarrier({});
  storage.Fill(carrier, {Towel, Towel, Towel, Towel, Towel});
  const auto at = [&](int i) { return carrier.CurrentItems()[i]->GetNode().Position(); };
  const float base = carrier.itemsRoot->Position().y;
  storage.run.Step(2);
  // Each item lies 0.15 above the one below, so the fifth is 0.6 above the base.
  for (int i = 0; i < 5; ++i) CHECK(at(i).y == doctest::Approx(base + 0.15f * i));
  for (int i = 1; i <= 30; ++i) {
    // Runs forward by 0.09 a step, 2.7 in all, to make the stack lean.
    Storage::Put(carrier, {0, 0, i * 0.09f});
    storage.run.Step();
  }
  // The lowest item is ahead of the top one while he runs, and the heights still rise from item to
  // item.
  CHECK(at(0).z - at(4).z > 0.02f);
  for (int i = 1; i < 5; ++i) CHECK(at(i).y > at(i - 1).y);
  storage.Wait(4);
  CHECK(at(4).z == doctest::Approx(at(0).z).epsilon(0.001));
}

TEST_CASE("the item settings take their remote values, and keep what they have when these are broken") {
  struct Case {
    std::string text;
    int least;
    std::vector<float> discounts;
  };
  // The first number is the least amount, cut to a whole one, so 2.5 gives 2; the others are
  // discounts. A discount of 1 is accepted, 1.1 isn't, and then the whole text is refused,
  // including its valid first number. An empty list, broken text and no text are refused likewise.
  const Case cases[] = {{"[1,0.1,0.25,0.4]", 1, {0.1f, 0.25f, 0.4f}},
                        {"[2.5]", 2, {}},
                        {"[2,0.1,1]", 2, {0.1f, 1}},
                        {"[2,1.1]", 7, {9}},
                        {"[]", 7, {9}},
                        {"[1,", 7, {9}},
                        {"", 7, {9}}};
  for (const Case& c : cases) {
    CAPTURE(c.text);
    const engine::LogCapture log;
    game::ItemsTransferData data;
    // None of the valid cases gives 7 or 9, so finding them again shows that the old values were
    // kept.
    data.minPiceInResources = 7;
    data.resourcesPricesDiscounts = {9};
    data.FillRemoteBalance(c.text);
    CHECK(data.minPiceInResources == c.least);
    CHECK(data.resourcesPricesDiscounts == c.discounts);
    // The amount 7 stands for a refused text here, and each of these logs exactly one message.
    CHECK(log.Count("Exception filling transfer items discounts: ") == (c.least == 7 ? 1 : 0));
  }
}

TEST_CASE("a player who rests at a shelf with full hands keeps nobody from it") {
  Storage storage;
  storage.AddShelf({}, Towel);
  auto& carrier = storage.AddCarrier({});
  carrier.SetMaxItems(1);
  REQUIRE(storage.run.Until("his hands are full", 300, [&] { return carrier.CurrentBoxesCount() == 1; }));
  // Two more seconds at the shelf with full hands, so the supplier arrives when the player has
  // long been resting there.
  storage.Wait(2);
  auto& supplier = storage.AddCarrier({}, ItemsHolderType::Supplier);
  CHECK(storage.run.Until("the supplier gets one", 300, [&] { return supplier.CurrentBoxesCount() > 0; }));
}
