/*
 * Carries stations through their builds and announces what has changed. A build goes from None to
 * InProgress to BuildingComplete, and opening it raises the level. The progress lives in the saved
 * data of the hotel and not in Station, which is why its methods are const and copies of it agree.
 * Begin, Open and an unfinished Shorten end in Tell, which marks the game data as changed and
 * sends the event. WatchStations runs beside them and finishes builds whose time is up.
 */
#include "features/builder/Stations.h"

#include <algorithm>
#include <cmath>

#include "core/Collections.h"
#include "core/Deadline.h"
#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "hotel/GameSession.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/worlds/BuilderEvents.h"

namespace game::builder {

using engine::TimeSpan;

namespace {

const Saved<std::vector<std::string>> kAvailable("StationsAvailableForUpgrade");

int ToSeconds(TimeSpan span) { return static_cast<int>(std::nearbyint(span.TotalSeconds())); }

void FinishAll() {
  GameData& game = The<GameData>();
  // Goes through a copy, because a listener to the event below might unlock a hotel and change the
  // list.
  for (const HotelId id : std::vector(game.GetUnlockedHotels())) {
    const auto hotel = game.FindHotel(id);
    if (!hotel) continue;
    for (const std::string& station : FinishBuilds(*hotel, Now())) {
      game.Dirty();
      The<GameEventSystem>().Emit(BuilderSupplyUpdateEvent{id, station, SupplyStationState::BuildingComplete});
    }
  }
}

/// Announces the stations that can be built now and couldn't at the last check.
void FindAvailable(std::vector<std::string>& known) {
  std::vector<std::string> available;
  for (const SupplyStationConfig& config : The<BuilderConfig>().stations) {
    if (!The<GameData>().IsHotelUnlocked(config.hotelId)) continue;
    const Station station(config);
    if (station.State() != SupplyStationState::None || station.Next() != NextLevel::Open) continue;
    available.push_back(config.id);
    if (Contains(known, config.id)) continue;
    The<GameEventSystem>().Emit(StationAvailableEvent{config.hotelId, config.id, station.Level()});
  }
  // Stations that are no longer available drop out of the list too, so they are announced again
  // when their next level opens.
  if (available == known) return;
  known = std::move(available);
  kAvailable.Set(known);
}

}  // namespace

bool IsBuilderOn() { return Remote().IsBuilderOn == 1; }

engine::Task<> WatchStations(GameSession&) {
  if (!IsBuilderOn()) co_return;
  // Starts from the saved list, so that a restart doesn't announce the same stations again.
  auto known = kAvailable.Get();
  while (true) {
    FinishAll();
    // Until the lesson is completed, it introduces the first station itself.
    if (The<TutorialService>().WasTutorialCompleted(TutorialStateNew::BuilderTutorial)) FindAvailable(known);
    co_await engine::Seconds(0.5f);
  }
}

// --- One station ---

HotelData& Station::Hotel() const {
  const auto hotel = The<GameData>().FindHotel(_config->hotelId);
  if (!hotel) throw std::runtime_error("there is no hotel for the station " + _config->id);
  return *hotel;
}

void Station::Tell() const {
  The<GameData>().Dirty();
  The<GameEventSystem>().Emit(BuilderSupplyUpdateEvent{_config->hotelId, _config->id, State()});
}

int Station::Supply() const {
  int supply = 0;
  // With additions of 5, 8 and 12, level 2 gives 13. A level above the number of upgrades counts
  // as the last one.
  for (int i = 0; i < std::min<int>(Level(), static_cast<int>(_config->upgrades.size())); ++i) {
    supply += _config->upgrades[i].rewardAmountAdditive;
  }
  return supply;
}

Price Station::BuildPrice() const {
  return {The<HotelsData>().GetCurrencyByHotel(_config->hotelId), !isGift && Build() ? Build()->cost : 0};
}

LocalizationKeys Station::Name() const {
  return _config->type == SupplyType::Water ? "Builder_upgrade_water"_text : "Builder_upgrade_power"_text;
}

bool Station::Begin() const {
  const std::string place =
      _config->type == SupplyType::Water ? "water_suply" : "electricity_supply";  // spelt as the reports know it
  const bool canBegin = State() == SupplyStationState::None && Next() == NextLevel::Open;
  const auto reason = MoneyReason{.place = place + "_" + std::to_string(Level() + 1)};
  // The wallet comes last, so that no money is taken for a build that can't begin.
  if (!canBegin || !The<Wallet>().TryWithdraw(BuildPrice(), reason)) return false;
  StartBuild(Hotel(), *_config, Now());
  // The gift is given once, even if the lesson has ended early and can't note it any more.
  if (isGift) The<TutorialService>().SetTutorialCompleted(TutorialStateNew::BuilderTutorial);
  Tell();
  FinishAll();  // some builds take no time
  return true;
}

TimeSpan Station::TimeLeft() const { return BuildTimeLeft(Saved(), Now()); }
float Station::Progress() const { return BuildProgress(Saved(), Now()); }

// The last 30 minutes have their own rate. With rates of 2 for them and 1 before, 50 minutes cost
// 2 * 30 + 1 * 20 = 80 and 10 minutes cost 20. Fractions are rounded up.
int Station::SkipPrice() const {
  if (isGift) return 0;
  constexpr float kLastHalfHour = 30;
  const auto minutes = static_cast<float>(TimeLeft().TotalMinutes());
  const float last = std::min(minutes, kLastHalfHour);
  return static_cast<int>(
      std::ceil(Remote().TimeToHardLastHalfHourConvertCoef * last + Remote().TimeToHardConvertCoef * (minutes - last)));
}

void Station::Open() const {
  // Keeps a second call from raising the level twice. A build still in progress is let through,
  // which is what `Skip` relies on.
  if (State() == SupplyStationState::None) return;
  Hotel().LevelUpSupplyStation(_config->id);
  Tell();
}

void Station::Skip() const {
  // Noted before opening, while the time left can still be read, and added to what was skipped
  // earlier.
  Hotel().SetSupplyStationSkippedHardTime(_config->id, Saved().skippedTimeHard + ToSeconds(TimeLeft()));
  Open();
}

bool Station::Shorten(TimeSpan by) const {
  if (State() == SupplyStationState::InProgress) ShortenBuild(Hotel().GetSupplyStationInfo(_config->id), by, Now());
  // With 40 minutes left, 30 off leaves 10 and returns false; with 20 left the station opens and
  // the result is true.
  if (TimeLeft() > TimeSpan()) {
    Tell();
    return false;
  }
  Open();
  return true;
}

}  // namespace game::builder
