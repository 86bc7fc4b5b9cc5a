/*
 * Lets creatures loose when the event starts, and decides in each frame which of them the player
 * is catching. `Follow` fills `_creatures`, and a new wing or a catch adds to it through
 * `LetLoose`. `OnUpdate` picks a target, passes it to `Chase` and fills its bar, until `Caught`
 * takes a tool, adds the points and sends out a replacement. A change of target goes through
 * `Chase`, which keeps the creature's state and the player's tool, sound, gesture and zones in
 * step with `_chased`.
 */
#include "features/live_events/hunt/Hunt.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/GameStateService.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/progress/HotelData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "features/live_events/Reports.h"
#include "features/live_events/hunt/MissedZones.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/money/MoneyGiver.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/PlayerAnimator.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/UpgradeUnlockVisualHandler.h"
#include "ui/Feedback.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"

namespace game::live_events {

namespace {

// seconds for which the HUD still says that a tool is missing, once the player has left the creature
constexpr double kLackShown = 2;
constexpr float kTurning = 540;   // degrees a second

PlayerCharacter* Player() { return The<GameSession>().Hotel->playerCharacter.Get(); }

/// Turkeys are fed and elves are lured; everything else is caught.
void Gesture(PlayerAnimator& animator, ModularEventType event, bool isCatching) {
  // Each call writes all three flags, so no gesture of an earlier call stays on.
  const bool isFeeding = event == ModularEventType::Thanksgiving, isLuring = event == ModularEventType::Christmas;
  animator.SetTurkeyCatching(isCatching && isFeeding);
  animator.SetElfCatching(isCatching && isLuring);
  animator.SetBugsCatching(isCatching && !isFeeding && !isLuring);
}

}  // namespace

Ways Ways::Read(HotelId hotel) {
  Ways ways;
  const std::string key = std::string(engine::ToName(hotel)) + "/CreatureWays";
  // Without the file `FindFreeWay` finds nothing, and the hotel gets no creatures.
  if (engine::App::Get().assets.FindFile("config", key)) engine::App::Get().assets.Read(key, ways);
  return ways;
}

void Hunt::OnCreated() {
  // Loaded before the subscription, since `Follow` sends the creatures out on these ways.
  _ways = Ways::Read(The<GameSession>().hotel);
  The<GameEventSystem>().Listener.Add(this, &Hunt::Events_Listener);
  _subscriptions.Add(The<ReactiveData>().ModularEventInProcess.Subscribe({this, &Hunt::Follow}));
}

void Hunt::OnDisabled() { Chase(nullptr); }

// --- Creatures ---

void Hunt::Follow(bool isInProcess) {
  // Lets go before the creatures are destroyed, so that the tool is put away and the zones notice
  // the player again.
  Chase(nullptr);
  for (const auto& creature : std::exchange(_creatures, {})) {
    if (creature) engine::Destroy(creature->GetNode());
  }
  if (!isInProcess) return;
  for (int i = CountAtStart(); i > 0; --i) LetLoose();
}

/// One for the lobby, and one for each open wing, but no more than `mostCreatures`.
int Hunt::CountAtStart() const {
  const auto wings = static_cast<int>(The<GameSession>().Hotel->Rooms->UnlockedHallway().size());
  // With three open wings this asks for 4 creatures, and a `mostCreatures` of 3 makes it 3. Fewer
  // run when the free ways give out.
  return std::clamp(wings + 1, 0, Events().Data().mostCreatures);
}

void Hunt::Events_Listener(const IEvent& evt) {
  const auto* upgrade = evt.As<ItemUpgradeEvent>();
  const bool isNewWing =
      upgrade && !upgrade->force && upgrade->item && upgrade->item->upgradeEventType == UpgradeEventType::Zone;
  if (isNewWing && Events().IsInProcess()) LetLoose();
}

const Way* Hunt::FindFreeWay() {
  std::vector<const Way*> free;
  for (const Way& way : _ways.ways) {
    const bool isTaken =
        std::ranges::any_of(_creatures, [&](const auto& creature) { return creature && creature->WayId() == way.id; });
    // A way that names no wings is open from the start.
    const bool isOpen =
        std::ranges::all_of(way.open, [](const std::string& id) { return The<HotelData>().IsUnlockedItem(id); });
    if (!isTaken && isOpen) free.push_back(&way);
  }
  if (free.empty()) return nullptr;
  return free[engine::App::Get().random.Range(0, static_cast<int>(free.size()))];
}

void Hunt::LetLoose() {
  const Way* way = FindFreeWay();
  const auto kind = Events().Kind();
  if (!kind) return;
  if (!way) return engine::LogInfo("No available path for a mob spawn");
  engine::Assets& assets = engine::App::Get().assets;
  auto& creature = assets.Clone(*assets.ReadPrefab("Events/Creature"), GetNode()).Need<RunningCreature>();
  creature.Begin(kind->creature, *way, engine::App::Get().random.Unit());
  // From here on `FindFreeWay` counts the way as taken, so the next creature gets another.
  _creatures.emplace_back(creature);
}

// --- Catching ---

/// Not while something else has the player's attention.
bool Hunt::CanCatch() const {
  const PlayerCharacter* player = Player();
  const auto* interface = ServiceLocator<UIController>::Get();
  const auto& shows = The<GameSession>().Hotel->visualUnlockHandler;
  // A missing interface, money giver or unlock handler blocks nothing, but a missing player does:
  // `FindNearest` and `TurnTo` use him without a check.
  return Events().IsInProcess() && player && !(interface && interface->PopupManager().IsAnyOpen()) &&
         !(player->moneyGiver && player->moneyGiver->InProcess()) && !(shows && shows->HasTasks()) &&
         The<GameStateService>().CurrentState() == GameStateType::Ingame;
}

RunningCreature* Hunt::FindNearest() const {
  const engine::vec3 feet = Player()->GetNode().Position();
  RunningCreature* nearest = nullptr;
  const auto distance = [&feet](const RunningCreature& one) { return glm::distance(one.GetNode().Position(), feet); };
  for (const auto& creature : _creatures) {
    if (!creature || !creature->IsInReach()) continue;
    // A switch to a closer creature would start the catch from zero again.
    if (creature == _chased) return creature.Get();  // keeps to the creature that is being caught
    if (!nearest || distance(*creature) < distance(*nearest)) nearest = creature.Get();
  }
  return nearest;
}

void Hunt::OnUpdate() {
  const double now = engine::App::Get().time.now;
  // `_lackedToolAt` is renewed as long as the player stands by a creature without a tool, so the
  // tip outlasts that by two seconds: if he last lacked it at 10, the tip ends at 12.
  const bool lacksTool = now < _lackedToolAt + kLackShown;
  if (std::exchange(_lacksTool, lacksTool) != lacksTool) The<ReactiveData>().ShowEventNoToolTip.Notify(lacksTool);
  // Returns only after the tip was handled, which must also end when no creature is left.
  if (_creatures.empty() || !ServiceLocator<GameSession>::IsRegistered()) return;
  RunningCreature* creature = CanCatch() ? FindNearest() : nullptr;
  if (creature && Events().Tools() <= 0) {
    _lackedToolAt = now;
    creature->ShowMissingTool();
    creature = nullptr;
  }
  // Also called with null, which ends the catch when the player walks off, runs out of tools or
  // opens a popup.
  Chase(creature);
  if (!creature) return;
  TurnTo(*creature);
  // This frame's part of the whole catch: with a frame of 0.02 seconds and a `catchSeconds` of 2
  // it is 0.01, so the catch takes about 100 frames. The floor of 0.1 prevents a division by zero.
  if (creature->Catch(engine::App::Get().time.delta / std::max(Events().Data().catchSeconds, 0.1f))) Caught(*creature);
}

void Hunt::Chase(RunningCreature* creature) {
  if (_chased == creature) return;
  if (_chased) _chased->SetBeingCaught(false);
  // Read before `_chased` changes. A switch from one creature straight to another leaves the tool
  // in hand.
  const bool wasChasing = static_cast<bool>(_chased), isChasing = creature != nullptr;
  _chased = creature;
  if (creature) creature->SetBeingCaught(true);
  if (wasChasing != isChasing) HoldTool(isChasing);
}

/// A player who stands still looks at what he catches; one who walks looks where he goes.
void Hunt::TurnTo(const RunningCreature& creature) {
  const PlayerCharacter& player = *Player();
  if (player.movement && player.movement->IsActiveMoving()) return;
  engine::vec3 way = creature.GetNode().Position() - player.GetNode().Position();
  // Without the height, he does not tilt towards a creature that flies.
  way.y = 0;
  player.GetNode().TurnTowards(way, kTurning * engine::App::Get().time.delta);
}

/// A player who carries something has no hand free for the tool, but catches all the same. Zones that he enters
/// meanwhile ignore him, so that he buys nothing.
void Hunt::HoldTool(bool isHeld) {
  // Removes what an earlier call left, before any of the returns below.
  if (_tool) engine::Destroy(*std::exchange(_tool, nullptr));
  auto* sounds = ServiceLocator<SoundService>::Get();
  if (sounds && _toolSound) sounds->Stop(std::exchange(_toolSound, nullptr).Get());
  // `OnDisabled` leads here too, and the session may be gone by then.
  PlayerCharacter* player =
      ServiceLocator<GameSession>::IsRegistered() && The<GameSession>().Hotel ? Player() : nullptr;
  if (!player) return;
  for (auto* person : player->GetNode().GetAllBelow<InteractionWithZone>(true)) {
    auto* zones = person->GetNode().Get<MissedZones>();
    (zones ? *zones : person->GetNode().Add<MissedZones>()).SetCatching(isHeld);
  }
  // `Chase` calls this only when a catch starts or ends, so boxes picked up in between do not
  // change what he holds.
  const bool hasFreeHands = !player->carryHandler || player->carryHandler->holder->CurrentBoxesCount() == 0;
  const auto kind = Events().Kind();
  if (player->animator) Gesture(*player->animator, Events().Record().type, isHeld && hasFreeHands);
  if (!isHeld || !kind) return;
  if (sounds) _toolSound = sounds->Play(kind->creature.catching);
  if (!hasFreeHands || !player->look) return;
  engine::Assets& assets = engine::App::Get().assets;
  _tool = assets.Clone(*assets.ReadPrefab(kind->creature.inHand.Key()), player->look->GetNode());
}

void Hunt::Caught(RunningCreature& creature) {
  const auto kind = Events().Kind();
  const engine::vec3 place = creature.GetNode().Position();
  // Taken before the points are added, because the report is given the old total.
  const int before = Events().VictoryPoints();
  The<Wallet>().TryWithdraw({kind->tools, 1}, {.place = "EventTool"});
  Events().AddVictoryPoints(Events().Data().pointsOfCatch);
  // later in this frame, once `WatchRanking` has updated his place
  engine::CallAfter(*this, 0, [before] { ReportCatch(before); }).IgnoreTimeScale();
  // The creature already counts as caught and ignores this; it is the player who puts the tool
  // away.
  Chase(nullptr);
  PlaySound(kind->creature.caught);
  LetLoose();  // the caught creature still occupies its way, so the new one takes another
  std::erase(_creatures, engine::Ref(creature));
  // Comes last, so that listeners such as the lessons find the points added and the list up to
  // date.
  Events().OnCaught.Raise(place);
}

}  // namespace game::live_events
