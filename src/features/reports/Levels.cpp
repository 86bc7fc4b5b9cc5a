/*
 * Keeps the open levels, one for each upgrade on offer, and reports their start, their end and
 * their lack of supplies. StartLevel adds an entry under a key made of hotel and upgrade,
 * CountTime adds play time to it, and CompleteLevel reports that time and removes the entry.
 * CheckSupply compares the needs of open levels with the hotel's balance and remembers which are
 * short. All state lies in saved values: a function loads a copy, edits it and stores it back.
 * StartFirstLevel has to come before StartLevel, because it brings the counters into line.
 */
#include "features/reports/Levels.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/Saved.h"
#include "economy/progress/UpgradeCounter.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "engine/tween/Tween.h"
#include "features/reports/Telling.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/Upgraders.h"

namespace game::reports {

using engine::Json, engine::ToName;
using enum UpgradeEventType;

namespace {

// The timer grows in whole steps, so a level that was open for 10 seconds is reported with 9 or
// 12.
constexpr float kTimeStep = 3;  // seconds: time is counted in steps

struct OpenLevel {
  int itemNumber = 0;  // in the order in which they began
  float timer = 0;     // seconds of play
  static void Describe(engine::Fields<OpenLevel>& fields) {
    fields.Add<&OpenLevel::itemNumber>("itemNumber").Add<&OpenLevel::timer>("timer");
  }
};
using OpenLevels = engine::OrderedMap<std::string, OpenLevel>;  // "Hotel_2_Zone_14"

// Shared by kOpenLevels and CountTime, which writes under the same key by another way. Both must
// keep the same JSON form.
constexpr const char* kOpenLevelsKey = "SavedCustomLevels";
const Saved<OpenLevels> kOpenLevels{kOpenLevelsKey};
const Saved<std::vector<std::string>> kShortOfSupply{"RoomsInNeedOfSupply"};
// -1 means that no first level was reported yet; StartFirstLevel moves it to 0.
const Saved<int> kCompleted{"Level", -1};

RoomResourcesManagementService& Supplies() { return The<RoomResourcesManagementService>(); }

// The underscore at the end matters when keys are compared by prefix: without it "Hotel_1" would
// also match keys of a "Hotel_10".
std::string HotelPart() { return std::string(ToName(The<GameSession>().hotel)) + "_"; }
std::string KeyOf(const BaseUpgrader& item) { return HotelPart() + item.Id(); }

/// A room counts as `Room`, however its design was paid for.
UpgradeEventType KindOf(const BaseUpgrader& item) {
  return IsRoom(item.upgradeEventType) ? Room : item.upgradeEventType;
}

/// The design that was chosen, and how it was paid: "2_hard".
std::string ChoiceOf(const BaseUpgrader& item) {
  const auto* room = dynamic_cast<const RoomUpgrader*>(&item);
  // Level 1 is the mere unlocking of the room, so there is no choice of design to report until
  // level 2.
  if (!room || room->Level() <= 1) return "";
  const UpgradeEventType kind = room->upgradeEventType;
  const char* payment = kind == RoomHard ? "_hard" : kind == RoomRw ? "_rewarded" : kind == Room ? "_common" : "";
  return std::to_string(room->LastUpgradeType()) + payment;
}

std::string Describe(const BaseUpgrader& item, bool isUpgrade, const std::string& choice, const Json& payment,
                     const std::string& supply) {
  return Json{{"action", isUpgrade ? "upgrade" : "unlock"},
              {"type", ToName(KindOf(item))},
              {"choice", choice},
              {"levelCounterType", HotelsController::AwaitedHotel() == HotelId::None ? "main" : "reserve"},
              {"payment", payment},
              {"supply", supply}}
      .dump();
}

// --- Water and electricity ---

/// How much is missing for these needs.
SupplyAmounts Missing(const SupplyAmounts& needs, const SupplyAmounts& balance) {
  SupplyAmounts missing;
  for (const auto& [type, need] : needs) {
    const int* left = balance.Find(type);
    // A type without a balance counts as 0. With a need of 5 and 3 left, 2 are missing. A need of
    // 0 is still short when the balance is negative: with -2 left, 2 are missing.
    if (left ? *left < need : need > 0) missing[type] = need - (left ? *left : 0);
  }
  return missing;
}

SupplyAmounts Balance() { return Supplies().GetResourcesBalanceForHotel(The<GameSession>().hotel); }

/// Whether water and electricity are enough for the next level of a room: for any design, only for those paid by advert
/// or gems, which need less, or for none.
std::string SupplyForNext(const BaseUpgrader& item) {
  if (KindOf(item) != Room) return "";
  // The balance is read once, when the lambda is made, so both questions below are answered from
  // the same numbers.
  const auto isShort = [&, balance = Balance()](bool isVip) {
    return !Missing(Supplies().GetNextUpgradeRequirements(item.Id(), isVip), balance).IsEmpty();
  };
  if (!isShort(false)) return "full";
  // If a common design needs 5 and a paid one 3, a balance of 4 gives "full_premium" and a balance
  // of 2 gives "partial".
  return isShort(true) ? "partial" : "full_premium";
}

std::string SupplyOfRooms(const BaseUpgrader& item) {
  if (KindOf(item) != Room) return "";
  const SupplyAmounts balance = Balance();
  // Looks at the hotel's balance as a whole, not at this room's needs: one negative supply is
  // enough for "partial".
  return std::ranges::any_of(balance, [](const auto& left) { return left.second < 0; }) ? "partial" : "full";
}

void TellShortage(const BaseUpgrader& item, const SupplyAmounts& missing) {
  Json amounts = Json::object();
  for (const auto& [type, amount] : missing) amounts[std::string(ToName(type))] = amount;
  // The type is sent as it is, without KindOf, so here a room paid with gems stays apart from a
  // common one.
  const Json extra = {{"action", item.Level() > 0 ? "upgrade" : "unlock"},
                      {"type", ToName(item.upgradeEventType)},
                      {"supply", amounts}};
  Publisher().TrackTagged("level_custom_supply_needed", item.Id(), {item.Level(), 0}, {ToLower(extra.dump())});
}

/// Time alone is no reason to write to the disk.
void CountTime() {
  OpenLevels levels = kOpenLevels.Get();
  if (levels.IsEmpty()) return;
  // Levels of other hotels age too, since the list holds the open levels of all hotels.
  for (auto& [key, level] : levels) level.timer += kTimeStep;
  engine::App::Get().preferences.SetMinorText(kOpenLevelsKey, engine::ToJson(levels));
}

}  // namespace

void StartFirstLevel() {
  // StartLevel numbers new levels from kUpgradeCounter, so the counter must not lag behind the
  // levels already completed.
  if (kUpgradeCounter.Get() < kCompleted.Get()) kUpgradeCounter.Set(kCompleted.Get());
  if (kCompleted.Get() >= 0) return;
  kCompleted.Set(0);
  Publisher().TrackLevelStarted(1);
}

void FollowLevels(GameSession& hotel) {
  for (const auto& item : hotel.Hotel->UpgradableObjects) {
    // Levels that are still open from an earlier visit come by here again; StartLevel ignores them
    // and their timers go on.
    if (item && item->CanUpgrade()) StartLevel(*item);
  }
  engine::CallEvery(hotel, kTimeStep, CountTime);
}

bool IsLevel(const BaseUpgrader& item, bool wasForced) {
  // An upgrade without a linked object passes the cast as null and counts as a level, unless it
  // was forced.
  return !wasForced && !dynamic_cast<const StorageRoom*>(item.LinkedObject());
}

void StartLevel(const BaseUpgrader& item) {
  OpenLevels levels = kOpenLevels.Get();
  if (levels.Contains(KeyOf(item))) return;
  kUpgradeCounter.Set(kUpgradeCounter.Get() + 1);
  Publisher().TrackTagged("level_started_custom", item.Id(), {0, item.Level()},
                          {Describe(item, item.Level() > 0, "", nullptr, SupplyForNext(item))});
  levels[KeyOf(item)] = {kUpgradeCounter.Get(), 0};
  kOpenLevels.Set(levels);
  // Must follow the Set above: CheckSupply loads the open levels afresh and would otherwise miss
  // this one.
  CheckSupply();
}

int CompleteLevel(const BaseUpgrader& item) {
  OpenLevels levels = kOpenLevels.Get();
  // An upgrade whose start was never recorded gets no report of its own here, but it still raises
  // the count of completed levels below.
  if (const OpenLevel* level = levels.Find(KeyOf(item))) {
    const auto seconds = static_cast<std::int64_t>(engine::RoundHalfEven(level->timer));
    const auto payment = item.PriceZone() ? item.PriceZone()->LastUpgradeType : UpgradePaymentType::None;
    // The purchase has already raised Level(), so 1 is taken off to match the start. An item just
    // unlocked has Level() 1 and is sent with 0 and "unlock", as it was when its level began.
    Publisher().TrackTagged("level_completed_custom", item.Id(), {seconds, item.Level() - 1},
                            {Describe(item, item.Level() > 1, ChoiceOf(item), ToName(payment), SupplyOfRooms(item))});
    levels.Remove(KeyOf(item));
    kOpenLevels.Set(levels);
  }
  // The first completion turns 0 into 1, which ends the level that StartFirstLevel reported as 1.
  kCompleted.Set(kCompleted.Get() + 1);
  Publisher().TrackLevelCompleted(kCompleted.Get());
  return kCompleted.Get();
}

void CheckSupply() {
  const SupplyAmounts balance = Balance();
  const OpenLevels levels = kOpenLevels.Get();
  const std::vector<std::string> known = kShortOfSupply.Get();
  std::vector<std::string> shortOnes;
  for (const auto& [key, level] : levels) {
    if (!key.starts_with(HotelPart())) {  // levels of other hotels stay as they were
      // The balance is that of the current hotel and says nothing about others. Dropping their
      // keys here would report the same shortage again on the next visit.
      if (Contains(known, key)) shortOnes.push_back(key);
      continue;
    }
    // "Hotel_2_Zone_14" becomes "Zone_14", the id that the supply service and FindUpgrader expect.
    const std::string id = key.substr(HotelPart().size());
    // Asks for the needs of a common design, so a room that could only be had by advert or gems
    // counts as short.
    const SupplyAmounts missing = Missing(Supplies().GetNextUpgradeRequirements(id, false), balance);
    if (missing.IsEmpty()) continue;
    shortOnes.push_back(key);
    // A known shortage isn't looked up or told again. Once a check finds it gone, its key leaves
    // the list, and a later shortage is news.
    const BaseUpgrader* item = Contains(known, key) ? nullptr : FindUpgrader(*The<GameSession>().Hotel, id);
    if (item) TellShortage(*item, missing);
  }
  if (shortOnes != known) kShortOfSupply.Set(shortOnes);
}

}  // namespace game::reports
