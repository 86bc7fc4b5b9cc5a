/*
 * Loads the event's stages, rosette counts and zone prices from the game's own asset, then lets
 * remote values replace them. Remote text is parsed into the small Remote structs, checked, and
 * only then assigned, so a refused value leaves the earlier one in place. The stage rules are
 * shared by both sources. GetTokenCount later turns a purchase into a key of the token table.
 */
#include "features/grand_opening/CascadingAwardsConfig.h"

#include <nlohmann/json.hpp>

#include "core/EnumText.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/SavedGameData.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/Records.h"

namespace game::grand_opening {

namespace {

using Stage = CascadingAwardsConfig::Stage;

// A stage may cost nothing to skip here, because the price asked of the player has one added to
// it. A cost in rosettes starts at 1.
constexpr Limits kCost = {1, 10000}, kSkipCost = {0, 1000};

struct RemoteReward {
  Track track = Track::None;
  std::string currency, value;
  static void Describe(engine::Fields<RemoteReward>& fields) {
    fields.Add<&RemoteReward::track>("track").Add<&RemoteReward::currency>("currency");
    fields.Add<&RemoteReward::value>("value");
  }
};

// The numbers arrive as text and are converted in ReadStages.
struct RemoteStage {
  std::string stage, cost, skipCost;
  std::vector<RemoteReward> rewards;
  static void Describe(engine::Fields<RemoteStage>& fields) {
    fields.Add<&RemoteStage::stage>("stage").Add<&RemoteStage::cost>("costInBalloon");
    fields.Add<&RemoteStage::skipCost>("skipCost").Add<&RemoteStage::rewards>("rewards");
  }
};

struct RemoteStages {
  std::vector<RemoteStage> stages;
  static void Describe(engine::Fields<RemoteStages>& fields) { fields.Add<&RemoteStages::stages>("rewardItemsList"); }
};

struct RemoteTokens {
  std::string name;
  float count = 0;
  static void Describe(engine::Fields<RemoteTokens>& fields) {
    fields.Add<&RemoteTokens::name>("upgradeName").Add<&RemoteTokens::count>("rewardCount");
  }
};

struct RemoteZone {
  std::string hotel, cost, step;
  static void Describe(engine::Fields<RemoteZone>& fields) {
    fields.Add<&RemoteZone::hotel>("hotelID").Add<&RemoteZone::cost>("zoneCost").Add<&RemoteZone::step>("zoneCostStep");
  }
};

// Throws at the first problem. ReadStages passes that on, so the remote list is refused as a
// whole, while the member Check turns it into a log entry.
void Check(const std::vector<Stage>& stages) {
  if (stages.empty()) throw std::runtime_error("there are no stages");
  for (const Stage& stage : stages) {
    // The first stage is open from the start, so its cost may be 0; comparing addresses singles it
    // out.
    if (&stage != stages.data()) kCost.Check(stage.cost);
    kSkipCost.Check(stage.skipCost);
    CheckRewards(stage.free);
    CheckRewards(stage.pro);
  }
}

/// The stages may be listed in any order, but none may be missing.
std::vector<Stage> ReadStages(const std::string& document) {
  const auto rows = engine::ParseJson<RemoteStages>(document).stages;
  // There are as many slots as rows, so three rows must carry the numbers 1 to 3. A 0 or a 4 makes
  // `at` throw.
  std::vector<Stage> stages(rows.size());
  for (const RemoteStage& row : rows) {
    const Cells numbers({row.stage, row.cost, row.skipCost});
    Stage& stage = stages.at(static_cast<std::size_t>(numbers.Whole(0) - 1));
    // A cost of 0 can't reveal a repeat here. But a repeat leaves some other slot unfilled, so a
    // stage after the first ends up with cost 0, which the final Check refuses.
    if (stage.cost != 0) throw std::runtime_error("a stage is listed twice");
    stage.cost = numbers.Whole(1);
    stage.skipCost = numbers.Whole(2);
    // Rows for the same currency on the same track add up: 50 and 30 give 80.
    for (const RemoteReward& reward : row.rewards) {
      (reward.track == Track::Free ? stage.free : stage.pro)[reward.currency] += Cells({reward.value}).Decimal(0);
    }
    stage.free = FromServer(stage.free);
    stage.pro = FromServer(stage.pro);
  }
  Check(stages);
  return stages;
}

}  // namespace

void Stage::Describe(engine::Fields<Stage>& fields) {
  fields.Add<&Stage::cost>("cost").Add<&Stage::skipCost>("skipCost");
  fields.Add<&Stage::free>("free").Required().Add<&Stage::pro>("pro").Required();
}

void CascadingAwardsConfig::ZoneCost::Describe(engine::Fields<ZoneCost>& fields) {
  fields.Add<&ZoneCost::first>("first").Required().Add<&ZoneCost::step>("step").Required();
}

void CascadingAwardsConfig::Describe(engine::Fields<CascadingAwardsConfig>& fields) {
  using T = CascadingAwardsConfig;
  fields.Add<&T::stages>("stages").Required().Add<&T::tokens>("tokens").Required().Add<&T::zones>("zones").Required();
}

// Problems are logged instead of thrown, so a fault in the stages doesn't hide the hotels that
// lack a price.
void CascadingAwardsConfig::Check(engine::ReadLog& log) const {
  try {
    grand_opening::Check(stages);
  } catch (const std::exception& error) {
    log.Error(error.what());
  }
  for (const HotelId hotel : AllHotels()) {
    if (!zones.Find(hotel)) log.Error(fmt::format("{} has no price for its zones", engine::ToName(hotel)));
  }
}

CascadingAwardsConfig CascadingAwardsConfig::Read() {
  CascadingAwardsConfig config;
  engine::App::Get().assets.Read("GrandOpening", config);
  config.FillRemote(Remote());
  return config;
}

void CascadingAwardsConfig::FillRemote(const TessomGameConfig& remote) {
  if (!remote.CascadingAwardsBalance.empty()) {
    Attempt("The stages of the grand opening are refused: ",
            [&] { stages = ReadStages(remote.CascadingAwardsBalance); });
  }
  if (!remote.CascadingAwardsTokenCount.empty()) {
    Attempt("The rosettes of the grand opening are refused: ", [&] {
      // Filled apart and moved in at the end, so one bad row refuses the whole list. An accepted
      // list replaces the old table entirely: a kind it leaves out brings no rosettes. Fractions
      // are cut off, so 2.9 counts as 2.
      engine::OrderedMap<std::string, int> read;
      for (const auto& row : engine::ParseJson<std::vector<RemoteTokens>>(remote.CascadingAwardsTokenCount)) {
        read[row.name] = static_cast<int>(limits::kExtra.Check(row.count));
      }
      tokens = std::move(read);
    });
  }
  // Prices are merged hotel by hotel, unlike the two lists above: a hotel that isn't named keeps
  // its price. Both numbers are checked before the assignment, so a refused row changes nothing.
  ForEachRow(remote.CascadeEndGameCostList, "The price of a zone of the grand opening is refused: ",
             [this](const std::string&, const engine::Json& json) {
               const auto row = engine::ReadJson<RemoteZone>(json);
               const Cells numbers({row.cost, row.step});
               limits::kPrice.Check(numbers.Whole(0));
               limits::kStock.Check(numbers.Whole(1));
               zones[NeedEnum<HotelId>(row.hotel)] = {numbers.Whole(0), numbers.Whole(1)};
             });
}

// Builds the table's key from the purchase. Room at level 1 gives "Build_Room", and RoomRw at
// level 3 gives "Upgrade_Room_to_3_lvl_(Premium)". CascadingEndGame has one key for whatever
// level.
int CascadingAwardsConfig::GetTokenCount(UpgradeEventType kind, int level) const {
  using enum UpgradeEventType;
  const bool isPaidDesign = kind == RoomRw || kind == RoomHard;
  std::string name;
  if (kind == Room && level == 1) name = "Build_Room";
  if ((kind == Room || isPaidDesign) && (level == 2 || level == 3)) name = fmt::format("Upgrade_Room_to_{}_lvl", level);
  // A paid design at level 1 has no name yet and must not turn into a bare suffix.
  if (isPaidDesign && !name.empty()) name += "_(Premium)";
  if (kind == CascadingEndGame) name = "Control_Cascade";
  const int* count = tokens.Find(name);
  // A key without an entry counts as 0, which AddTokens ignores.
  return count ? *count : 0;
}

}  // namespace game::grand_opening
