/*
 * Loads the rows that describe rivals, with their names and skins, from an asset, and lets the
 * remote settings replace the three lists of rows. The remote lists are parsed, checked and
 * renumbered on the side and moved in together at the end, so a refused document leaves the
 * asset's lists whole. Names and skins come from the asset alone. Find later looks a row up by its
 * number across all three lists, which is why the numbers of different lists are kept apart.
 */
#include "features/live_events/ranking/RivalsData.h"

#include <algorithm>

#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/Records.h"

namespace game::live_events {

namespace {

constexpr Limits kRivals = {0, 100};
constexpr Limits kMinutes = {0, 1e6};
// Unlike kMinutes, this starts at 1, since a pause of zero would mean no time between two changes.
constexpr Limits kPause = {1, 1e6};  // minutes from one change of a rival's points to the next
constexpr Limits kScore = {0, 1e6};

// The remote document has its own names for the lists, but its rows are read by the same
// RivalRow::Describe as those of the asset. All three lists are required: a document that lacks
// one is refused as a whole.
struct RemoteRivals {
  std::vector<RivalRow> type1, type2, type3;
  static void Describe(engine::Fields<RemoteRivals>& fields) {
    fields.Add<&RemoteRivals::type1>("BotConfigsType1")
        .Required()
        .Add<&RemoteRivals::type2>("BotConfigsType2")
        .Required();
    fields.Add<&RemoteRivals::type3>("BotConfigsType3").Required();
  }
};

// The results of the checks are dropped, so a bad value counts only through the exception that
// ends the attempt in Read. One bad row therefore refuses all the remote lists.
void Check(const std::vector<RivalRow>& rows) {
  for (const RivalRow& row : rows) {
    kRivals.Check(row.botsAmount);
    for (const int minutes : {row.appearTimeMinMinutes, row.appearTimeMaxMinutes}) kMinutes.Check(minutes);
    for (const int minutes : {row.lastRecalculationTimeMin, row.lastRecalculationTimeMax}) kMinutes.Check(minutes);
    for (const int pause : {row.recalculationTimeMinutesMin, row.recalculationTimeMinutesMax}) kPause.Check(pause);
    for (const int score : {row.firstScoreMin, row.firstScoreMax, row.addScoreMin, row.addScoreMax}) {
      kScore.Check(score);
    }
    // A share of 1 means as many points as the player has, so the upper limit allows ten times his
    // points.
    for (const float share : {row.scoreCoefMin, row.scoreCoefMax}) Limits{0, 10}.Check(share);
  }
}

/// Gives the rows numbers that `others` don't have: rivals know their row only by its number, but a server numbers the
/// rows of each kind from 1.
void TellApart(std::vector<RivalRow>& rows, const std::vector<RivalRow>& others) {
  // Steps by 1000 until the number is free: 1 becomes 1001, or 2001 if `others` has both 1 and
  // 1001. The same document gives the same numbers at each reading, so rivals find their rows
  // again.
  for (RivalRow& row : rows) {
    while (std::ranges::count(others, row.id, &RivalRow::id)) row.id += 1000;
  }
}

}  // namespace

void RivalRow::Describe(engine::Fields<RivalRow>& fields) {
  using T = RivalRow;
  // Only the number and the amount are required. Other fields keep the defaults of the struct when
  // absent, such as 60 minutes between changes.
  fields.Add<&T::id>("ID").Required().Add<&T::botsAmount>("BotsAmount").Required();
  fields.Add<&T::immediateAppearProbability>("ImmediateAppearProbability");
  fields.Add<&T::appearTimeMinMinutes>("AppearTimeMinMinutes").Add<&T::appearTimeMaxMinutes>("AppearTimeMaxMinutes");
  fields.Add<&T::firstScoreMin>("FirstScoreMin").Add<&T::firstScoreMax>("FirstScoreMax");
  fields.Add<&T::recalculationTimeMinutesMin>("RecalculationTimeMinutesMin");
  fields.Add<&T::recalculationTimeMinutesMax>("RecalculationTimeMinutesMax");
  fields.Add<&T::scoreCoefMin>("ScoreCoefMin").Add<&T::scoreCoefMax>("ScoreCoefMax");
  fields.Add<&T::lastRecalculationTimeMin>("LastRecalculationTimeMin");
  fields.Add<&T::lastRecalculationTimeMax>("LastRecalculationTimeMax");
  fields.Add<&T::addScoreMin>("AddScoreMin").Add<&T::addScoreMax>("AddScoreMax");
}

void RivalsData::Describe(engine::Fields<RivalsData>& fields) {
  using T = RivalsData;
  fields.Add<&T::type1>("type1").Required().Add<&T::type2>("type2").Required().Add<&T::type3>("type3").Required();
  fields.Add<&T::names>("names").Required().Add<&T::skins>("skins").Required();
}

RivalsData RivalsData::Read() {
  RivalsData data;
  // Read first, so that there is something to fall back on when the remote document is empty or
  // refused.
  engine::App::Get().assets.Read("Rivals", data);
  const std::string& document = Remote().EventBotSettings;
  if (document.empty()) return data;
  Attempt("The rivals of the live events are refused: ", [&] {
    auto remote = engine::ParseJson<RemoteRivals>(document);
    for (const auto* rows : {&remote.type1, &remote.type2, &remote.type3}) Check(*rows);
    // The second list needs its final numbers before the third is compared with it. If each list
    // has a row 1, the second's becomes 1001. The third's becomes 1001 against the first list and
    // then 2001 against the second.
    TellApart(remote.type2, remote.type1);
    TellApart(remote.type3, remote.type1);
    TellApart(remote.type3, remote.type2);
    // Nothing above touches `data`, so a failure there can't leave a mix of old and new lists.
    data.type1 = std::move(remote.type1);
    data.type2 = std::move(remote.type2);
    data.type3 = std::move(remote.type3);
  });
  return data;
}

// Sets `kind` only when a row is found and leaves it alone otherwise. The pointer leads into this
// object's own list, so it is valid only while that list lives unchanged.
const RivalRow* RivalsData::Find(int id, RivalKind& kind) const {
  const std::pair<RivalKind, const std::vector<RivalRow>*> lists[] = {
      {RivalKind::Follows, &type1}, {RivalKind::Answers, &type2}, {RivalKind::Plans, &type3}};
  for (const auto& [each, rows] : lists) {
    const auto row = std::ranges::find(*rows, id, &RivalRow::id);
    if (row == rows->end()) continue;
    kind = each;
    return &*row;
  }
  return nullptr;
}

}  // namespace game::live_events
