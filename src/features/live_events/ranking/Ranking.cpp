/*
 * Simulates the rivals of a hunt and ranks the player among them. Each rival carries a list of
 * planned steps, a time and points, in the event's record; `Advance` takes the steps that are due
 * and adds their points. Some rivals are planned in full at the start, while `Follows` and
 * `Answers` get new steps during `Advance`, from the player's own points. `RankingPart` fills the
 * record at the start and settles place and prizes at the end, and `WatchRanking` keeps the place
 * up to date in between.
 */
#include "features/live_events/ranking/Ranking.h"

#include <algorithm>

#include "core/ServerTimeService.h"
#include "economy/ReactiveData.h"
#include "economy/balance/SkinsConfig.h"
#include "engine/App.h"
#include "engine/render/Renderer.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Interface.h"
#include "hotel/GameSession.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"

namespace game::live_events {

namespace {

constexpr float kUpdateEvery = 20;       // seconds
constexpr std::size_t kMostSteps = 300;  // planned gains of points per rival, however long the event

// The `+ 1` lets `most` itself be drawn.
int Draw(engine::Random& random, int least, int most) { return random.Range(least, most + 1); }
engine::TimeSpan DrawMinutes(engine::Random& random, int least, int most) {
  return engine::TimeSpan::FromMinutes(Draw(random, least, most));
}
engine::TimeSpan DrawPause(engine::Random& random, const RivalRow& row) {
  // At least one minute, so that time moves on with every draw; otherwise `Plan` could pile up its
  // steps at a single moment. A maximum below the minimum is raised to it.
  const int least = std::max(row.recalculationTimeMinutesMin, 1);
  return DrawMinutes(random, least, std::max(row.recalculationTimeMinutesMax, least));
}

/// Rounds to the points of whole catches.
int InCatches(int points) {
  const int step = std::max(Events().Data().pointsOfCatch, 1);
  // Goes to the nearest multiple, and exactly half goes down. With 10 points per catch, 15 becomes
  // (15 + 4) / 10 * 10 = 10, and 16 becomes 20.
  return (points + (step - 1) / 2) / step * step;
}

/// The time from which a rival gains no points, except for his first ones. Rivals without a time of their own have that
/// of their row.
engine::Date LastChange(const LiveEventRecord& event, const Rival& rival, const RivalRow& row) {
  // Minutes before the end, so the larger number gives the earlier time: with 90 for the rival and
  // 60 for the row, he stops 90 minutes before the end.
  return event.end - engine::TimeSpan::FromMinutes(std::max(rival.lastRecalculationTime, row.lastRecalculationTimeMin));
}

/// Loads the letters of all rivals' names in advance: some are in other alphabets, and the list shows them all at once.
void GetLettersReady(const LiveEventRecord& event) {
  engine::App& app = engine::App::Get();
  if (!app.renderer.IsVisible()) return;
  for (const Rival& rival : event.rivals) app.interface.Fonts().Preload(rival.name);
}

}  // namespace

// --- Rivals ---

void Ranking::AddRivals(LiveEventRecord& event, engine::Random& random) const {
  std::vector<std::string> names = _data.names;
  random.Shuffle(names);
  for (const auto* rows : {&_data.type1, &_data.type2, &_data.type3}) {
    for (const RivalRow& row : *rows) {
      for (int i = 0; i < row.botsAmount; ++i) {
        const std::size_t number = event.rivals.size();
        Rival rival{.id = row.id, .name = "Guest " + std::to_string(number + 1), .skin = DrawSkin(random)};
        // The names are shuffled and dealt out in order, so no entry of the list is used twice.
        // When they run out, the numbered name stays: with 5 names the sixth rival is "Guest 6".
        if (number < names.size()) rival.name = names[number];
        Plan(rival, row, event, random);
        event.rivals.push_back(std::move(rival));
      }
    }
  }
}

int Ranking::CountRivals(const LiveEventRecord& event, RivalKind kind) const {
  return static_cast<int>(std::ranges::count_if(event.rivals, [&](const Rival& rival) {
    RivalKind his{};
    // A rival whose row is no longer in the data belongs to no kind and isn't counted.
    return _data.Find(rival.id, his) && his == kind;
  }));
}

/// Plans the rival's first points, and all further ones unless they depend on the player's.
void Ranking::Plan(Rival& rival, const RivalRow& row, const LiveEventRecord& event, engine::Random& random) const {
  engine::Date time = event.start;
  if (!random.Chance(row.immediateAppearProbability)) {
    time = time + DrawMinutes(random, row.appearTimeMinMinutes, row.appearTimeMaxMinutes);
  }
  rival.steps.push_back({time, InCatches(Draw(random, row.firstScoreMin, row.firstScoreMax))});
  if (row.lastRecalculationTimeMax > row.lastRecalculationTimeMin) {
    rival.lastRecalculationTime = Draw(random, row.lastRecalculationTimeMin, row.lastRecalculationTimeMax);
  }
  // Without points to add, the rival gets only his first step here; `Advance` adds more for the
  // kinds that depend on the player.
  if (row.addScoreMax <= 0) return;
  // The pause is added before the check, so a step is kept only if it lies before the last change.
  // The first step counts towards `kMostSteps`.
  while ((time = time + DrawPause(random, row)) < LastChange(event, rival, row) && rival.steps.size() < kMostSteps) {
    rival.steps.push_back({time, InCatches(Draw(random, row.addScoreMin, row.addScoreMax))});
  }
}

// A draw by weight. With weights 1 and 3 and 2.5 drawn from 0 to 4, the first skin leaves 1.5 and
// the second takes it below zero, so the second is chosen. A skin without data weighs nothing and
// can't be the one that crosses zero. If none does, the default skin is used.
PlayerSkinType Ranking::DrawSkin(engine::Random& random) const {
  float total = 0;
  const auto weightOf = [](const auto& skin) { return The<SkinsConfig>().GetSkinData(skin.first) ? skin.second : 0; };
  for (const auto& skin : _data.skins) total += weightOf(skin);
  float drawn = random.Range(0.0f, total);
  for (const auto& skin : _data.skins) {
    drawn -= weightOf(skin);
    if (drawn < 0) return skin.first;
  }
  return PlayerSkinType::PlayerSkinDefault;
}

void Ranking::Advance(LiveEventRecord& event, engine::Date until, engine::Random& random) const {
  for (Rival& rival : event.rivals) Advance(rival, event, std::min(until, event.end), random);
}

void Ranking::Advance(Rival& rival, const LiveEventRecord& event, engine::Date until, engine::Random& random) const {
  RivalKind kind{};
  const RivalRow* row = _data.Find(rival.id, kind);
  const auto wanted = [&] {
    return InCatches(static_cast<int>(random.Range(row->scoreCoefMin, row->scoreCoefMax) *
                                      static_cast<float>(Events().VictoryPoints())));
  };
  engine::Date time = until;
  // Steps are taken from the front, the earliest first. For a rival who follows the player, a step
  // added in this loop may be due as well, so one call catches up on a long absence.
  while (!rival.steps.empty() && rival.steps.front().addingTime <= until) {
    time = rival.steps.front().addingTime;
    const int points = rival.steps.front().scoreAmount;
    rival.steps.erase(rival.steps.begin());
    rival.score += points;
    // A rival without a row still gets the points already planned, but no new steps.
    if (!row || kind != RivalKind::Follows) continue;
    // A step without points means: catch up with the player now. If the player has 200 points and
    // the coefficient is 0.9, a rival with 150 rises to 180, while one with 190 keeps his score,
    // as it never falls here.
    if (points == 0) rival.score = std::max(rival.score, wanted());
    const engine::Date next = time + DrawPause(random, *row);
    if (next < LastChange(event, rival, *row)) rival.steps.push_back({next});
  }
  // A rival who answers has at most one answer waiting. The missing points are fixed now and
  // arrive after a pause: with 100 points for the player, a coefficient of 1.2 and catches of 10,
  // a rival with 90 gets 30 later. If he is already ahead nothing is planned, and the next call
  // draws a new coefficient.
  if (!row || kind != RivalKind::Answers || !rival.steps.empty()) return;
  const int missing = wanted() - rival.score;
  const engine::Date next = until + DrawPause(random, *row);
  if (missing > 0 && next < LastChange(event, rival, *row)) rival.steps.push_back({next, missing});
}

// --- Places ---

std::vector<Participant> Ranking::Participants(const LiveEventRecord& event) const {
  std::vector<Participant> all{{The<ReactiveData>().PlayerName.Value(),
                                The<PlayerService>().SkinController().ActiveSkin(), Events().VictoryPoints(), true}};
  for (const Rival& rival : event.rivals) {
    // The limit includes the player: with 50 participants, 49 rivals are listed. Further rivals
    // still gain points but take no place.
    if (std::ssize(all) < Events().Data().participants) all.push_back({rival.name, rival.skin, rival.score});
  }
  std::ranges::stable_sort(all, std::greater(),
                           &Participant::points);  // stable: with equal points the player comes first
  // Places start at 1 and aren't shared, even with equal points.
  for (std::size_t i = 0; i < all.size(); ++i) all[i].place = static_cast<int>(i) + 1;
  return all;
}

int Ranking::PlaceOfPlayer(const LiveEventRecord& event) const {
  const auto all = Participants(event);
  // The search can't fail, because `Participants` always puts the player in.
  return std::ranges::find_if(all, &Participant::isPlayer)->place;
}

const PlaceBand* Ranking::FindBand(const LiveEventRecord& event, int place) {
  const auto band = std::ranges::find_if(
      event.places, [place](const PlaceBand& each) { return each.from <= place && place <= each.to; });
  return band == event.places.end() ? nullptr : &*band;
}

// The bands must be in ascending order, and the last one counts as having no prize. With 1 to 1, 2
// to 10 and 11 to 50, the places 1 to 10 are prize places. Place 0 means that there is no ranking.
bool Ranking::IsPrizePlace(const LiveEventRecord& event, int place) {
  return place > 0 && !event.places.empty() && place < event.places.back().from;
}

engine::Task<> WatchRanking(GameSession&) {
  GetLettersReady(Events().Record());
  for (;;) {
    // Without this question `Until` would wait for the next frame even while the event runs, and a catch, which is
    // reported in this one, would be reported with the place before it.
    if (!Events().IsInProcess()) co_await engine::Until([] { return Events().IsInProcess(); });
    // Advancing can't be undone, since steps are erased as they are taken. With a clock that runs
    // ahead, rivals would keep points from the future.
    if (The<ServerTimeService>().IsCertain()) {
      Events().Edit([](ModularEventsSaveData& record) {
        The<Ranking>().Advance(record, ServerNow(), engine::App::Get().random);
      });
    }
    const int points = Events().VictoryPoints();
    const double next = engine::App::Get().time.now + kUpdateEvery;
    const auto& event = Events().Record();
    const bool isRanked = !event.places.empty();
    The<ReactiveData>().PlayerPlaceInLeaderBoard.SetValue(isRanked ? The<Ranking>().PlaceOfPlayer(event) : 0);
    // Wakes after 20 seconds for the rivals' sake, or at once when the player's points change or
    // the event stops.
    co_await engine::Until([points, next] {
      return engine::App::Get().time.now >= next || Events().VictoryPoints() != points || !Events().IsInProcess();
    });
  }
}

EventPart RankingPart() {
  return {[](LiveEventRecord& event, const EventKind& kind) {
            if (!kind.IsHunt()) return;
            const auto isEmpty = [](const PlaceBand& band) { return band.prizes.IsEmpty(); };
            // True for an empty list as well, so missing bands and bands without prizes are both
            // replaced by those of the kind.
            if (std::ranges::all_of(event.places, isEmpty)) event.places = kind.places;
            // Rivals that are already in the record keep their scores and plans when this runs
            // again for the same event.
            if (!event.rivals.empty()) return;
            The<Ranking>().AddRivals(event, engine::App::Get().random);
            GetLettersReady(event);
            // Rivals who appear at once have their first step exactly at the start, so this gives
            // them their points before the list is first seen.
            The<Ranking>().Advance(event, event.start, engine::App::Get().random);
          },
          [](LiveEventRecord& event, Owed& owed) {
            if (event.places.empty()) return;
            // The rivals' remaining steps up to the end must count before the place is fixed, also
            // those that fell due while nobody was playing.
            The<Ranking>().Advance(event, event.end, engine::App::Get().random);
            event.place = The<Ranking>().PlaceOfPlayer(event);
            const PlaceBand* band = Ranking::FindBand(event, event.place);
            // A place outside the bands stays in the record but earns nothing.
            if (!band) return;
            Owe(band->prizes, owed["hunt_reward"]);
            for (const PrizeStep step : {PrizeStep::Earned, PrizeStep::Paid}) {
              TellPrize("place " + std::to_string(event.place), step);
            }
          }};
}

}  // namespace game::live_events
