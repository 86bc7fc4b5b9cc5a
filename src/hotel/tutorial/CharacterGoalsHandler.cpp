#include "hotel/tutorial/CharacterGoalsHandler.h"

#include <algorithm>
#include <chrono>

#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/GamePrices.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/SupplyStations.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "hotel/tutorial/GoalButton.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/worlds/BuilderEvents.h"

namespace game {

namespace {

constexpr int kLast = 100;  // rank of the goals that come after all others
constexpr float kArrowSeconds = 5;
// metres by which this arrow hangs lower than those of lessons: at their height, it would seem to point at the tag
// behind
constexpr float kArrowLower = 1.1f;

bool IsCandidate(const BaseUpgrader& upgrader) {
  return upgrader.GetNode().IsActive() && (upgrader.IsEndGameCompass || upgrader.CanUpgrade());
}

/// Kinds that aren't on the priority list come first.
int RankOf(const BaseUpgrader& upgrader) {
  if (!upgrader.CanUpgrade()) return kLast;
  const auto& kinds = The<GamePrices>().goalsPriority;
  const auto place = std::ranges::find(kinds, upgrader.upgradeEventType);
  return place == kinds.end() ? -1 : static_cast<int>(place - kinds.begin());
}

/// Also false when the money is paid and only items are still to be brought: the shelf they come from may not be bought
/// yet.
bool CanPay(const BaseUpgrader& upgrader) {
  const auto cost = upgrader.NextUpgradeCost();
  if (!cost || cost->prices.empty()) return cost != nullptr;
  const Price& price = cost->prices[0];
  if (price.value <= 0 && !cost->IsZeroResources()) return false;
  return price.value <= The<Wallet>().GetValue(price.currency);
}

/// A supply that the hotel lacks, and whose station the player can build now, or has built and only needs to open.
std::optional<SupplyType> FindUsefulStation() {
  const HotelData& hotel = The<HotelData>();
  const auto* supplies = ServiceLocator<RoomResourcesManagementService>::Get();
  if (!supplies) return std::nullopt;
  const SupplyAmounts balance = supplies->GetResourcesBalanceForHotel(hotel.id);
  for (const SupplyStationConfig& station : The<BuilderConfig>().stations) {
    const int* left = balance.Find(station.type);
    const bool isLacking = station.hotelId == hotel.id && left && *left < 0;
    const SupplyStationState state = FindStation(hotel, station.id).supplyStationState;
    if (isLacking && state == SupplyStationState::BuildingComplete) return station.type;
    if (!isLacking || state != SupplyStationState::None) continue;
    if (FindNextLevel(station, hotel) != NextLevel::Open) continue;
    const Price price{The<HotelsData>().GetCurrencyByHotel(hotel.id),
                      supplies->IsGift(station) ? 0 : FindNextBuild(station, hotel)->cost};
    if (The<Wallet>().GetValue(price.currency) >= price.value) return station.type;
  }
  return std::nullopt;
}

engine::Node* PlaceOf(const BaseUpgrader& goal) {
  engine::Node* zone = goal.UnlockZoneRoot();
  return zone ? zone : goal.ActiveZoneCachedTransform();
}

}  // namespace

void CharacterGoalsHandler::OnCreated() {
  _upgraders = The<GameSession>().Hotel->UpgradableObjects;
  The<GameEventSystem>().Listener.Add(this, &CharacterGoalsHandler::Events_Listener);
}

void CharacterGoalsHandler::AddEndGamePoint(BaseUpgrader& upgrader) {
  upgrader.IsEndGameCompass = true;
  _upgraders.emplace_back(upgrader);
}

void CharacterGoalsHandler::RemoveEndGamePoint(BaseUpgrader& upgrader) {
  upgrader.IsEndGameCompass = false;
  std::erase(_upgraders, engine::Ref(upgrader));
}

BaseUpgrader* CharacterGoalsHandler::CalculateNearestGoal() const {
  std::vector<std::pair<int, BaseUpgrader*>> goals;
  for (const auto& upgrader : _upgraders) {
    if (upgrader && IsCandidate(*upgrader)) goals.emplace_back(RankOf(*upgrader), upgrader.Get());
  }
  if (goals.empty()) return nullptr;
  std::ranges::stable_sort(goals, {}, &std::pair<int, BaseUpgrader*>::first);
  const auto affordable = std::ranges::find_if(goals, [](const auto& goal) { return CanPay(*goal.second); });
  return (affordable == goals.end() ? goals.front() : *affordable).second;
}

engine::Node* CharacterGoalsHandler::FindPayableGoal() const {
  const BaseUpgrader* goal = CalculateNearestGoal();
  return goal && goal->CanUpgrade() && CanPay(*goal) ? PlaceOf(*goal) : nullptr;
}

void CharacterGoalsHandler::Events_Listener(const IEvent& evt) {
  if (!evt.As<ShowCurrentGoalEvent>()) return;
  if (const auto supply = FindUsefulStation()) {
    The<GameEventSystem>().Emit(AnalyticsGoalHintUsed{"station"});
    return The<GameEventSystem>().Emit(BuilderVisit{.lacking = {*supply}});
  }
  const auto start = std::chrono::steady_clock::now();
  const BaseUpgrader* goal = CalculateNearestGoal();
  const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
  engine::LogInfo("goal calculated in: {:.2f}", time.count());
  GameEventSystem& events = The<GameEventSystem>();
  if (!goal) {
    events.Emit(AnalyticsGoalHintUsed{});
    return events.Emit(BuilderVisit{});
  }
  events.Emit(AnalyticsGoalHintUsed{goal->LinkedObject() ? goal->Id() : "endGamePoint"});
  engine::Node* place = PlaceOf(*goal);
  events.Emit(SimpleShowEvent{.target = place, .ignoreByGameEventsSystem = true});
  if (place) PointAt(place->Position());
}

/// An arrow marks the goal, since several tags may be in view there.
void CharacterGoalsHandler::PointAt(engine::vec3 place) {
  if (_arrow) engine::Destroy(*_arrow);
  engine::Assets& assets = engine::App::Get().assets;
  _arrow = assets.Clone(*assets.ReadPrefab("TutorialArrow"), GetNode());
  _arrow->SetName("GoalArrow");  // simulated players follow any "TutorialArrow", but may lack the money here
  _arrow->SetPosition(place - engine::kUp * kArrowLower);
  engine::CallAfter(*_arrow, kArrowSeconds, [arrow = _arrow] { engine::Destroy(*arrow); });
}

}  // namespace game
