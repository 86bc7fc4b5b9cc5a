/*
 * Turns purchases, level-ups and other gains into points, pays tools for full bars, and shows this
 * on the HUD. BarPoints alone changes the event's record: Gain adds points and PayFullBars takes
 * them off again. It raises OnBarGained and OnBarPaying, to which ScoreBar answers with flying
 * stars and an emptying bar. ScoreBar otherwise reads the record in each update, so the points
 * count even when no HUD is there to show them.
 */
#include "features/live_events/bar/ScoreBar.h"

#include <algorithm>

#include "economy/LevelUpRewardsCollected.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/WorldAnchor.h"
#include "features/live_events/Reports.h"
#include "hotel/Hotel.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/PeeksOut.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"

namespace game::live_events {

namespace {

// Limit for the points kept in the record: 990 and a gain of 20 make 1000.
constexpr int kMostPoints = 1000;
constexpr int kMostStars = 10;      // for one gain
constexpr float kUntilPaid = 1.3f;  // seconds, so that the bar is seen full
constexpr float kFlight = 0.6f;

bool IsFull() { return Events().Record().points >= Events().Data().BarSize(Events().Record().barStage); }

}  // namespace

// --- Counting ---

void BarPoints::OnCreated() {
  The<GameEventSystem>().Listener.Add(this, &BarPoints::Events_Listener);
  _subscriptions.Add(The<ReactiveData>().AddEventPoints.SubscribeWithSkip(
      {*this,
       [this](CollectedEventPointsData gain) { Gain(gain.additionalCount, gain.position, gain.analyticsSource); }}));
  // a bar may have been left full in the last hotel, or when the game was closed
  _subscriptions.Add(
      The<ReactiveData>().ModularEventInProcess.Subscribe({*this, [this](bool) { PayFullBars().Detach(); }}));
}

/// Purchases and level-ups earn points once the player has taken part in the event.
void BarPoints::Events_Listener(const IEvent& evt) {
  const auto kind = Events().Kind();
  if (!kind || !Events().IsInProcess() || !Events().HasBegunToPlay()) return;
  // Forced upgrades earn nothing.
  if (const auto* upgrade = evt.As<ItemUpgradeEvent>(); upgrade && !upgrade->force && upgrade->item) {
    const BaseUpgrader& item = *upgrade->item;
    const engine::Node* place = item.UnlockZoneRoot();
    Gain(kind->GetRewardForUpgradeByType(item.upgradeEventType), (place ? place : &item.GetNode())->Position(),
         std::string(engine::ToName(item.upgradeEventType)));
  }
  if (const auto* level = evt.As<LevelUpRewardsCollected>()) {
    const auto& player = The<GameSession>().Hotel->playerCharacter;
    // Halves go to the even number: 2.5 gives 2 points, 3.5 gives 4. Without a character the stars
    // start from the origin.
    Gain(static_cast<int>(engine::RoundHalfEven(level->pointsCount)),
         player ? player->GetNode().Position() : engine::vec3(0), level->isRw ? "level_up_rv" : "level_up");
  }
}

void BarPoints::Gain(int points, engine::vec3 from, const std::string& source) {
  if (points <= 0 || !Events().IsInProcess()) return;
  // Reported before the edit, so the second number is the total without this gain.
  ReportBarPoints(points, Events().Record().points, source);
  Events().Edit(
      [points](ModularEventsSaveData& record) { record.points = std::min(record.points + points, kMostPoints); });
  Events().OnBarGained.Raise(points, from);
  PayFullBars().Detach();
}

/// Pays full bars one after another, even when several gains come at once.
engine::Task<> BarPoints::PayFullBars() {
  // A call during a payment returns at once. Its points aren't lost, since the running loop checks
  // the record again after each bar.
  if (std::exchange(_isPaying, true)) co_return;
  while (Events().IsInProcess() && IsFull()) {
    co_await engine::Seconds(kUntilPaid);
    // The event may have ended during the wait, so both conditions are checked again before
    // anything is paid.
    if (!Events().IsInProcess() || !IsFull()) break;
    // Read before the edit, which moves on to the next stage and perhaps another size.
    const int size = Events().Data().BarSize(Events().Record().barStage), tools = Events().Data().toolsInBar;
    ReportBarPaid(size, Events().Record().points, tools);
    Events().Edit([size](ModularEventsSaveData& record) {
      // What is over the size stays for the next bar: 130 points in a bar of 100 leave 30. The
      // stage stops at the number of sizes, so with five of them stage 5 remains 5.
      record.points -= size;
      record.barStage = std::min(record.barStage + 1, static_cast<int>(Events().Data().barSizes.size()));
    });
    MoneyReason reason{.place = "EventBar"};
    // Without an open HUD the tools are still paid, just with no icon to fly from.
    if (const auto* hud = HudScreen::FindOpen()) {
      if (const auto* bar = hud->GetNode().GetBelow<ScoreBar>()) reason.from = bar->Reward();
    }
    The<Wallet>().Accrue({Events().Kind()->tools, static_cast<float>(tools)}, reason);
    Events().OnBarPaying.Raise();
  }
  _isPaying = false;
}

// --- On the HUD ---

void ScoreBar::Describe(engine::Fields<ScoreBar>& fields) {
  using T = ScoreBar;
  fields.Add<&T::_bar>("bar").Add<&T::_points>("points").Add<&T::_toolsInBar>("toolsInBar");
  fields.Add<&T::_ring>("ring").Add<&T::_star>("star").Add<&T::_reward>("reward");
  fields.Add<&T::_flyingStar>("flyingStar");
}

void ScoreBar::OnCreated() {
  if (!ServiceLocator<LiveEvents>::IsRegistered()) return;
  Events().OnBarGained.Add(this, &ScoreBar::FlyStars);
  Events().OnBarPaying.Add(this, &ScoreBar::Empty);
}

void ScoreBar::OnUpdate() {
  // A running tween is left to finish, so the texts also wait until it is over.
  if (!engine::IsTweened(*_bar)) ShowNow();
}

void ScoreBar::ShowNow() {
  const auto& record = Events().Record();
  // The bar never shows more than full: 130 points of 100 read as 100/100.
  const int size = Events().Data().BarSize(record.barStage), points = std::min(record.points, size);
  const float wanted = static_cast<float>(points) / static_cast<float>(size);
  _points->text = fmt::format("{}/{}", points, size);
  _toolsInBar->text = fmt::format("x{}", Events().Data().toolsInBar);
  // The first time, the bar jumps to its value instead of growing from the prefab's.
  if (_shown < 0) SetBar(wanted);
  // A new tween starts only when the value has changed, not in each update.
  if (std::exchange(_shown, wanted) == wanted) return;
  // Waits while the stars are on their way. The link to the bar lets OnUpdate notice this tween
  // and Empty stop it.
  engine::TweenFloat([this] { return _bar->Value(); }, [this](float value) { SetBar(value); }, wanted, 0.8f)
      .Delay(kFlight)
      .Link(*_bar);
}

/// The ring around the emblem shows the same value while the bar is hidden.
void ScoreBar::SetBar(float value) {
  _bar->SetValue(value);
  _ring->fillAmount = value;
}

void ScoreBar::Empty() {
  PlaySound(SoundType::arrival_points);
  // A filling tween would otherwise pull against the emptying one. With `_shown` at 0, the next
  // ShowNow fills the bar from empty up to the points left over.
  engine::KillTweensOf(*_bar);
  _shown = 0;
  engine::TweenFloat([this] { return _bar->Value(); }, [this](float value) { SetBar(value); }, 0, 0.3f).Link(*_bar);
}

/// The stars rise a little before they fly to the bar.
void ScoreBar::FlyStars(int points, engine::vec3 from) {
  if (!IsActive() || !engine::WorldCamera()) return;
  _bar->GetNode().Need<PeeksOut>().Come();
  engine::Node& canvas = GetNode().GetAbove<engine::Canvas>()->GetNode();
  engine::Random& random = engine::App::Get().effectsRandom;
  // A gain of 25 points sends 10 stars, one of 3 points sends 3. They leave 0.05 s apart.
  for (int i = 0; i < std::min(points, kMostStars); ++i) {
    engine::Node& star = Create<engine::Rectangle>(_flyingStar, canvas).GetNode();
    const engine::vec2 start = engine::PlaceOnCanvas(canvas, from) + 90.0f * random.InUnitCircle();
    star.SetLocalPosition(engine::vec3(start, 0));
    engine::Sequence flight;
    flight.AppendInterval(0.05f * static_cast<float>(i));
    flight.Append(engine::MoveLocalTo(star, {start.x, start.y + 260, 0}, kFlight / 3).With(engine::Ease::OutQuad));
    flight.Append(engine::MoveTo(star, _star->Position(), kFlight).With(engine::Ease::InOutQuad));
    // Joined to the flight, so the star shrinks while it moves, not afterwards.
    flight.Join(engine::ScaleTo(star, 0.6f, kFlight));
    // Holds its own reference to the icon instead of `this`, because the stars fly on the canvas
    // and may arrive after the HUD is gone.
    flight.AppendCall([aim = _star, i] {
      if (!aim) return;  // the HUD is gone
      if (i == 0) PlaySound(SoundType::arrival_points);
      // The previous star's pulse is brought to its end first, so that quick arrivals don't add up
      // or leave the icon at an odd size.
      engine::CompleteTweensOf(*aim);
      engine::ScaleTo(*aim, 1.06f, 0.08f).OnComplete([aim] { engine::ScaleTo(*aim, 1, 0.12f); });
    });
    flight.Link(star).OnComplete([&star] { engine::Destroy(star); });
  }
}

}  // namespace game::live_events
