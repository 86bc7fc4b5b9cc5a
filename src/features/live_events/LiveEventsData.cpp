/*
 * Builds the table of live events from the game's own data, then lays remotely sent settings over
 * it. `Read` loads the asset, gives each kind its goals, prizes and points, and calls `FillRemote`
 * last so that sent values win. Each remote document is parsed into small structs of text fields,
 * checked and converted before it replaces anything, and an empty one keeps what is there.
 * Afterwards the lookups serve `LiveEvents`, which asks by type or by UTC time.
 */
#include "features/live_events/LiveEventsData.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <ranges>

#include "core/EnumText.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game::live_events {

namespace {

// The lower limit of 1 matters for the bar, where `ReadBar` takes a size of 0 as the sign of a
// missing stage.
constexpr Limits kPoints = {1, 1e6};
constexpr Limits kPlace = {1, 1e6};
constexpr Limits kTools = {0, 1000};
constexpr Limits kWait = {0, 86400};
constexpr std::size_t kMostRows = 100;
constexpr std::size_t kPlaceBands = 5;  // for places 1, 2 and 3, for other good places, and for all the rest

/// The remote keys of one kind.
struct RemoteKeys {
  ModularEventType type;
  int TessomGameConfig::*isEnabled;
  std::string TessomGameConfig::*start, TessomGameConfig::*finish;
  std::string TessomGameConfig::*goals, TessomGameConfig::*places;
};
using Remotes = TessomGameConfig;
// Pointers to members let one function read the settings of each kind. A new kind needs a row here
// to be switched on and dated remotely. Null for goals and places means that none are sent, and
// both must then be null, since only the first is tested.
constexpr RemoteKeys kKeys[] = {
    {ModularEventType::CockroachCatch, &Remotes::EnableEventBug, &Remotes::StartTimeEventBug,
     &Remotes::FinishTimeEventBug, &Remotes::EventGoalsSettinsBug, &Remotes::EventCompetiotionSettinsBug},
    {ModularEventType::CockroachCatchHelloween, &Remotes::EnableEventBat, &Remotes::StartTimeEventBat,
     &Remotes::FinishTimeEventBat, &Remotes::EventGoalsSettinsBat, &Remotes::EventCompetiotionSettinsBat},
    {ModularEventType::Thanksgiving, &Remotes::EnableEventTurkey, &Remotes::StartTimeEventTurkey,
     &Remotes::FinishTimeEventTurkey, &Remotes::EventGoalsSettinsTurkey, &Remotes::EventCompetiotionSettinsTurkey},
    {ModularEventType::Christmas, &Remotes::EnableEventChristmas, &Remotes::StartTimeEventChristmas,
     &Remotes::FinishTimeEventChristmas, &Remotes::EventGoalsSettinsChristmas,
     &Remotes::EventCompetiotionSettinsChristmas},
    {ModularEventType::Valentine, &Remotes::EnableEventValentine, &Remotes::StartTimeEventValentine,
     &Remotes::FinishTimeEventValentine, nullptr, nullptr},
};

struct RemoteGoal {
  // The numbers arrive as text and are converted by `Whole`; `rewardCount` can even hold the name
  // of a costume.
  std::string score, rewardType, rewardCount;
  static void Describe(engine::Fields<RemoteGoal>& fields) {
    fields.Add<&RemoteGoal::score>("score").Add<&RemoteGoal::rewardType>("rewardType");
    fields.Add<&RemoteGoal::rewardCount>("rewardCount");
  }
};
struct RemoteGoals {
  std::vector<RemoteGoal> goals;
  static void Describe(engine::Fields<RemoteGoals>& fields) { fields.Add<&RemoteGoals::goals>("goalsSettungsList"); }
};

struct RemotePlaces {
  struct Band {
    std::string from, to, skin, gems, tokens;
    static void Describe(engine::Fields<Band>& fields) {
      // The keys are matched letter by letter, so "flom" has to stay as it is, however odd it
      // looks.
      fields.Add<&Band::from>("flom").Add<&Band::to>("to").Add<&Band::skin>("skin");
      fields.Add<&Band::gems>("gem").Add<&Band::tokens>("tokens");
    }
  };
  std::vector<Band> bands;
  static void Describe(engine::Fields<RemotePlaces>& fields) {
    fields.Add<&RemotePlaces::bands>("competiotionSettungsList");
  }
};

struct RemoteBar {
  struct Stage {
    std::string stage, count;
    static void Describe(engine::Fields<Stage>& fields) {
      fields.Add<&Stage::stage>("stage").Add<&Stage::count>("count");
    }
  };
  std::vector<Stage> stages;
  static void Describe(engine::Fields<RemoteBar>& fields) { fields.Add<&RemoteBar::stages>("pointsSettungsList"); }
};

struct RemoteZone {
  std::string hotel, cost, step;
  static void Describe(engine::Fields<RemoteZone>& fields) {
    fields.Add<&RemoteZone::hotel>("hotelID").Add<&RemoteZone::cost>("zoneCost");
    fields.Add<&RemoteZone::step>("zoneCostStep");
  }
};

struct RemotePoints {
  std::string upgrade;
  float count = 0;
  static void Describe(engine::Fields<RemotePoints>& fields) {
    fields.Add<&RemotePoints::upgrade>("upgradeName").Add<&RemotePoints::count>("rewardCount");
  }
};

int Whole(const std::string& text, const Limits& limits) {
  return static_cast<int>(limits.Check(Cells({text}).Whole(0)));
}

void CheckCount(std::size_t rows) {
  // An empty list would wipe out the goals, places or bar it replaces, so it is an error here. 100
  // rows still pass, 101 don't.
  if (rows == 0 || rows > kMostRows) throw std::runtime_error("there are none, or too many");
}

/// Adds the costume with this name or number; an unknown one is left out.
void AddSkin(const std::string& text, Rewards& prizes) {
  const auto skin = ParseEnum<PlayerSkinType>(text).value_or(PlayerSkinType::None);
  // Set to 1 instead of added up: a costume named twice is still one costume.
  if (skin != PlayerSkinType::None) prizes[std::string(engine::ToName(skin))] = 1;
}

Goal ReadGoal(const RemoteGoal& remote) {
  Goal goal{Whole(remote.score, kPoints)};
  // The type decides how the count is read: as a costume for "skin", as an amount for the other
  // two. With an unknown type the goal stays, but has no prize.
  if (remote.rewardType == "skin") AddSkin(remote.rewardCount, goal.prizes);
  if (remote.rewardType == "token") goal.prizes["Token"] = Whole(remote.rewardCount, limits::kReward);
  if (remote.rewardType == "gem") goal.prizes["Gem"] = Whole(remote.rewardCount, limits::kReward);
  return goal;
}

std::vector<Goal> ReadGoals(const std::string& document) {
  std::vector<Goal> goals;
  const auto remote = engine::ParseJson<RemoteGoals>(document);
  CheckCount(remote.goals.size());
  for (const RemoteGoal& goal : remote.goals) goals.push_back(ReadGoal(goal));
  // The document may list goals in any order; this puts them by rising points, and goals with
  // equal points keep the order in which they were sent.
  std::ranges::stable_sort(goals, {}, &Goal::points);
  return goals;
}

std::vector<PlaceBand> ReadPlaces(const std::string& document) {
  std::vector<PlaceBand> places;
  const auto remote = engine::ParseJson<RemotePlaces>(document);
  CheckCount(remote.bands.size());
  // Rows after the fifth are ignored, though they count towards the limit checked above.
  for (const RemotePlaces::Band& band : remote.bands | std::views::take(kPlaceBands)) {
    PlaceBand place{Whole(band.from, kPlace), Whole(band.to, kPlace)};
    AddSkin(band.skin, place.prizes);
    // "0" stands for no such prize, and leaves no entry at all instead of one with the amount 0.
    if (band.gems != "0") place.prizes["Gem"] = Whole(band.gems, limits::kReward);
    if (band.tokens != "0") place.prizes["Token"] = Whole(band.tokens, limits::kReward);
    places.push_back(std::move(place));
  }
  return places;
}

std::vector<int> ReadBar(const std::string& document) {
  const auto remote = engine::ParseJson<RemoteBar>(document);
  CheckCount(remote.stages.size());
  // One size for each row, all 0 at first. Rows may come in any order, as each names its stage. Of
  // three rows for the stages 1, 1 and 3, the second overwrites the first, `sizes[1]` stays 0, and
  // the document is refused below.
  std::vector<int> sizes(remote.stages.size());
  for (const RemoteBar::Stage& stage : remote.stages) {
    const int number = Whole(stage.stage, {1, static_cast<double>(sizes.size())});
    sizes[number - 1] = Whole(stage.count, kPoints);
  }
  if (std::ranges::count(sizes, 0)) throw std::runtime_error("a stage is missing");
  return sizes;
}

std::vector<EndGameZoneCost> ReadZones(const std::string& document) {
  std::vector<EndGameZoneCost> costs;
  // The list is built up apart and returned complete, so a row that throws leaves the caller's
  // costs as they were.
  for (const RemoteZone& zone : engine::ParseJson<std::vector<RemoteZone>>(document)) {
    costs.push_back({NeedEnum<HotelId>(zone.hotel), Whole(zone.cost, limits::kPrice), Whole(zone.step, {0, 1e7})});
  }
  return costs;
}

/// The remote table has names of its own for the kinds of upgrades.
void SetPoints(const std::string& document, ModularEventConfig& event) {
  const std::pair<std::string_view, UpgradeEventType> names[] = {
      {"Unlock_Zone", UpgradeEventType::Zone},
      {"Unlock_Toilet", UpgradeEventType::Toilet},
      {"Upgrade_Cleaner", UpgradeEventType::Cleaner},
      {"Control_Hunt", UpgradeEventType::ModularEventEndGame},
  };
  for (const RemotePoints& row : engine::ParseJson<std::vector<RemotePoints>>(document)) {
    const int points = static_cast<int>(kTools.Check(row.count));
    // Rows with unknown names are passed over, and upgrades that aren't mentioned keep the points
    // they had. "Other" is not in the table because it sets the fallback instead of a kind of
    // upgrade.
    const auto known = std::ranges::find(names, row.upgrade, [](const auto& name) { return name.first; });
    if (known != std::end(names)) event.pointsOfUpgrades[known->second] = points;
    if (row.upgrade == "Other") event.pointsOfOtherUpgrades = points;
  }
}

/// Empty dates: nothing is planned.
std::optional<Window> ReadWindow(const std::string& start, const std::string& finish) {
  // Only when both are empty is the event unplanned; if just one is given, both are read as dates.
  if (start.empty() && finish.empty()) return {};
  return Window{ReadDate(start), ReadDate(finish)};
}

void TakeOver(const std::string& document, std::string_view problem, const std::function<void()>& read) {
  // An empty document means that nothing was sent. The readers that return a list are assigned
  // only once they succeed, so a refused document leaves the old list in place.
  if (!document.empty()) Attempt(problem, read);
}

}  // namespace

void Goal::Describe(engine::Fields<Goal>& fields) {
  fields.Add<&Goal::points>("points").Required().Add<&Goal::prizes>("prizes");
}

void PlaceBand::Describe(engine::Fields<PlaceBand>& fields) {
  fields.Add<&PlaceBand::from>("From").Required().Add<&PlaceBand::to>("To").Required();
  fields.Add<&PlaceBand::prizes>("prizes");
}

void Creature::Describe(engine::Fields<Creature>& fields) {
  fields.Add<&Creature::model>("model").KeyIn("models").Required();
  fields.Add<&Creature::clip>("clip").KeyIn("config/animators").Required().Add<&Creature::inHand>("inHand").Required();
  fields.Add<&Creature::height>("height");
  fields.Add<&Creature::moving>("moving").Add<&Creature::catching>("catching").Add<&Creature::caught>("caught");
}

void EventKind::Describe(engine::Fields<EventKind>& fields) {
  using T = EventKind;
  // Goals, places, points, dates and the switch are not read here: `Read` and `FillRemote` fill
  // them in later.
  fields.Add<&T::type>("type").Required().Add<&T::emblem>("emblem").Required().Add<&T::tool>("tool").Required();
  fields.Add<&T::tools>("tools").Required().Add<&T::victoryPoints>("victoryPoints").Required();
  fields.Add<&T::name>("name").Required().Add<&T::invitation>("invitation").Required();
  fields.Add<&T::deed>("deed").Required().Add<&T::pointsText>("pointsText").Required();
  fields.Add<&T::toolName>("toolName").Required();
  fields.Add<&T::noTool>("noTool").Required().Add<&T::explanation>("explanation").Required();
  fields.Add<&T::look>("look").Required().Add<&T::portrait>("portrait").Required();
  fields.Add<&T::creature>("creature").Required();
  fields.Add<&T::goalCostume>("goalCostume").Add<&T::rankingCostume>("rankingCostume");
  fields.Add<&T::offerTitle>("offerTitle").Add<&T::offerText>("offerText").Add<&T::kits>("kits");
  fields.Add<&T::toolBox>("toolBox").KeyIn("models").Required();
  fields.Add<&T::toolBoxPicture>("toolBoxPicture").Required();
}

void EndGameZoneCost::Describe(engine::Fields<EndGameZoneCost>& fields) {
  using T = EndGameZoneCost;
  fields.Add<&T::hotel>("hotel").Required().Add<&T::zoneCost>("cost").Required().Add<&T::zoneCostStep>("step");
}

void LiveEventsData::Describe(engine::Fields<LiveEventsData>& fields) {
  using T = LiveEventsData;
  fields.Add<&T::kinds>("kinds").Required().Add<&T::barSizes>("barSizes").Required();
  // Goals and places are written once for all hunts, and `Read` deals them out.
  fields.Add<&T::goals>("goals").Required().Add<&T::places>("places").Required();
  fields.Add<&T::points>("points").Required().Add<&T::otherPoints>("otherPoints");
  fields.Add<&T::zoneTag>("zoneTag").Required().Add<&T::zoneCosts>("zoneCosts").Required();
  fields.Add<&T::mostCreatures>("mostCreatures").Add<&T::catchSeconds>("catchSeconds");
  fields.Add<&T::participants>("participants");
  fields.Add<&T::offers>("offers").Required();
}

LiveEventsData LiveEventsData::Read() {
  LiveEventsData data;
  engine::App::Get().assets.Read("LiveEvents", data);
  for (const auto& kind : data.kinds) {
    if (kind->IsHunt()) {
      // Each hunt gets a list of its own, so the costume added below goes to this kind alone.
      kind->goals = data.goals;
      kind->places = data.places;
    }
    // The goal costume goes to the last goal of the list, the ranking costume to the first band of
    // places. Goals or places sent remotely replace the whole list later, so they have to name
    // their costumes themselves.
    if (!kind->goals.empty()) AddSkin(std::string(engine::ToName(kind->goalCostume)), kind->goals.back().prizes);
    if (!kind->places.empty()) AddSkin(std::string(engine::ToName(kind->rankingCostume)), kind->places[0].prizes);
    kind->pointsOfUpgrades = data.points;
    kind->pointsOfOtherUpgrades = data.otherPoints;
  }
  data.FillRemote(Remote());
  return data;
}

void LiveEventsData::FillRemote(const TessomGameConfig& remote) {
  const auto take = [](int& amount, int sent) {
    // The check comes before the assignment, and each amount has its own attempt: one that is
    // refused keeps its old value and doesn't stop the others.
    Attempt("An amount of the live events is refused: ", [&] { amount = static_cast<int>(kTools.Check(sent)); });
  };
  take(toolsAtStart, remote.InitialPoisonOnStartEvent);
  take(toolsInBar, remote.PoisonInScoreBar);
  take(pointsOfCatch, remote.PointsForCatchingMob);
  Attempt("The box with tools is refused: ", [&] {
    // Collected apart and assigned at the end, so that a refused number can't leave a mixture of
    // old and new terms.
    ToolBoxTerms terms{.isOffered = remote.EnablePoisonBox != 0};
    terms.tools = static_cast<int>(kTools.Check(remote.CountInPoisonBox));
    terms.delay = static_cast<int>(kWait.Check(remote.ReastartTimePoisonBox));
    terms.pause = static_cast<int>(kWait.Check(remote.UpdateTimePoisonBox));
    toolBox = terms;
  });
  TakeOver(remote.SettingScoreBar,
           "The bar of the live events is refused: ", [&] { barSizes = ReadBar(remote.SettingScoreBar); });
  TakeOver(remote.HundEventEndGameZoneCostList, "The zones of the live events are refused: ", [&] {
    zoneCosts = ReadZones(remote.HundEventEndGameZoneCostList);
  });
  for (const auto& kind : kinds) FillRemote(remote, *kind);
}

void LiveEventsData::FillRemote(const TessomGameConfig& remote, EventKind& kind) {
  // Negative counts become 0.
  kind.eventPointsCountInOffers = std::max(remote.EventTokenInInstant, 0);
  kind.levelUpEventPointsCountInOffers = std::max(remote.EventTokenInLvlUp, 0);
  TakeOver(remote.HuntEventTokenCount,
           "The points for upgrades are refused: ", [&] { SetPoints(remote.HuntEventTokenCount, kind); });
  const auto keys = std::ranges::find(kKeys, kind.type, &RemoteKeys::type);
  // A kind without a row in `kKeys` keeps its switch and dates, but has already received the
  // points above.
  if (keys == std::end(kKeys)) return;
  kind.isActive = remote.*keys->isEnabled == 1;
  // Cleared first, so that unreadable dates leave the kind without a plan instead of with an older
  // one. `TakeOver` wouldn't do here, because empty dates have a meaning of their own.
  kind.window.reset();
  try {
    kind.window = ReadWindow(remote.*keys->start, remote.*keys->finish);
  } catch (const std::exception& error) {
    engine::LogError("{} can't be planned, its dates can't be read: {}", engine::ToName(kind.type), error.what());
  }
  if (!keys->goals) return;
  TakeOver(remote.*keys->goals,
           "The goals of an event are refused: ", [&] { kind.goals = ReadGoals(remote.*keys->goals); });
  TakeOver(remote.*keys->places,
           "The prizes of a ranking are refused: ", [&] { kind.places = ReadPlaces(remote.*keys->places); });
}

std::shared_ptr<EventKind> LiveEventsData::Find(ModularEventType type) const {
  // Gives the first kind of this type, or null if the table has none, which is how `LiveEvents`
  // finds that there is no event.
  const auto found = std::ranges::find(kinds, type, [](const auto& kind) { return kind->type; });
  return found == kinds.end() ? nullptr : *found;
}

std::shared_ptr<EventKind> LiveEventsData::FindDue(engine::Date universalTime) const {
  // When windows overlap, the kind listed first wins. One that is switched off or has no dates is
  // passed over.
  const auto due = std::ranges::find_if(
      kinds, [&](const auto& kind) { return kind->isActive && kind->window && kind->window->Contains(universalTime); });
  return due == kinds.end() ? nullptr : *due;
}

int LiveEventsData::BarSize(int stage) const {
  if (barSizes.empty()) return 1;
  // Stages count from 1, and those past the end repeat the last size: with sizes of 50 and 80,
  // stage 0 gives 50, and stages 2 and 3 give 80. The result is at least 1, even for an empty
  // list, so it can serve as a divisor.
  return std::max(barSizes[std::clamp(stage, 1, static_cast<int>(barSizes.size())) - 1], 1);
}

}  // namespace game::live_events
