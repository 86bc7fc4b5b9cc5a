#include "core/GameEventSystem.h"
#include "economy/BoosterUsedEvent.h"
#include "economy/ReactiveData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/OfferPopup.h"
#include "hotel/hud/HudCountdown.h"
#include "hotel/money/IncomeBooster.h"
#include "hotel/money/Money.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/player/PlayerService.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/Upgraders.h"
#include "ui/Feedback.h"

/// A booster is offered on the HUD now and then. Once the player takes it, it puts the staff on roller skates or
/// doubles the income for a while.
namespace game::boosters {
namespace {

using Type = TimeLimitedOfferType;
using Booster = IngameOfferData::TimeOfferInfo;

/// What is left of a booster when the player leaves the hotel: it goes on in the next one.
struct RunningBooster {
  Type type = Type::None;
  float timeLeft = 0;
};

constexpr float kWorthResuming = 3;  // seconds

// --- When it is offered ---

/// Waits until the player runs: only somebody on his way somewhere is in the mood for a booster.
engine::Task<> PlayerRuns(GameSession&) {
  constexpr float kRunningSpeed = 4;
  constexpr int kFrames = 6;
  for (int frames = 0; frames < kFrames;) {
    co_await engine::NextUpdate();
    const PlayerCharacter* player = The<PlayerService>().Player();
    frames = player && player->movement->Speed() >= kRunningSpeed ? frames + 1 : 0;
  }
}

bool IsOfUse(Type type) { return type != Type::IncomeBoost || !The<ReactiveData>().PremiumIncomeActive.Value(); }

// --- The offer ---

HotelOffer CardOf(const Booster& booster) {
  const bool isStaff = booster.offerType == Type::WorkersBoost;
  return {
      .kind = isStaff ? OfferKind::WorkersBoost : OfferKind::MoneyBoost,
      .title = booster.boosterText,
      .text = booster.boosterOfferText,
      .reward = fmt::format("x{:g}", isStaff ? booster.scaler : Money::kPremiumIncome),
      .time = booster.activeDuration,
      .picture = booster.icon,
  };
}

/// True when the player takes the booster. The offer doesn't run out while its popup is open.
engine::Task<bool> Offer(GameSession&, Booster booster) {
  bool isAsked = Remote().autoShowLimitedBooster == 1;
  HudCountdown time(booster.offerType == Type::WorkersBoost ? NotificationType::WorkersBoostOffer
                                                            : NotificationType::IncomeBoostOffer,
                    booster.showOfferDuration, [&isAsked] { isAsked = true; });
  time.Show();
  PlaySound(SoundType::appear_new_bonus);
  ReportOffer(CardOf(booster).kind, RewardOfferState::OfferShown);
  std::optional<engine::Completion<HotelOffer::Answer>> answer;
  while (answer || !time.IsOver()) {
    co_await engine::NextUpdate();
    time.Tick(engine::App::Get().time.delta);
    if (std::exchange(isAsked, false) && !answer) answer = Ask(CardOf(booster));
    if (!answer || !answer->IsSet()) continue;
    if (answer->Value()) co_return true;
    answer.reset();
  }
  co_return false;
}

// --- While it runs ---

engine::Task<> Run(GameSession&, Booster booster, float timeLeft) {
  const auto income = booster.offerType == Type::IncomeBoost ? PremiumIncome::Begin() : nullptr;
  The<GameEventSystem>().Emit(BoosterUsedEvent{booster.offerType, booster, true});
  HudCountdown time(
      booster.offerType == Type::WorkersBoost ? NotificationType::WorkersBoost : NotificationType::IncomeBoost,
      booster.activeDuration);
  time.Tick(booster.activeDuration - timeLeft);
  PlaySound(SoundType::appear_new_bonus);
  while (!time.IsOver()) {
    The<RunningBooster>() = {booster.offerType, time.Left()};
    co_await engine::NextUpdate();
    time.Tick(engine::App::Get().time.delta);
  }
  The<RunningBooster>() = {};
  The<GameEventSystem>().Emit(BoosterUsedEvent{booster.offerType, booster, false});
}

engine::Task<> OfferBoosters(GameSession& hotel) {
  const IngameOfferData::IngameOfferInfo settings = *The<IngameOfferData>().FindHotel(hotel.hotel);
  if (Remote().areTimeBoostersEnabled == 0 || settings.offersSequence.empty()) co_return;

  // looked up once, as `areUnlocked` runs in each frame
  const engine::Ref<BaseUpgrader> opener(FindUpgrader(hotel, settings.boostersFrom));
  const auto areUnlocked = [opener] { return !opener || opener->IsUnlocked(); };
  if (The<HotelData>().prestigeLevel == 0) co_await engine::Until(areUnlocked);
  const RunningBooster left = The<RunningBooster>();
  const bool isResumed = left.timeLeft > kWorthResuming;
  if (isResumed) co_await Run(hotel, *settings.FindTimeOffer(left.type), left.timeLeft);

  co_await engine::Seconds(isResumed ? settings.betweenBoostersDelay : settings.sessionStartDelay);
  for (Type next = settings.GetNextOfferType(Type::None);; next = settings.GetNextOfferType(next)) {
    co_await engine::Until([&] {
      if (!IsOfUse(next)) next = settings.GetNextOfferType(next);
      return areUnlocked() && IsOfUse(next);
    });
    co_await PlayerRuns(hotel);
    const Booster booster = *settings.FindTimeOffer(next);
    if (co_await Offer(hotel, booster)) co_await Run(hotel, booster, booster.activeDuration);
    co_await engine::Seconds(settings.betweenBoostersDelay);
  }
}

}  // namespace

void Register(Feature& feature) {
  feature.Service<RunningBooster>();
  feature.WhenHotelOpens(OfferBoosters);
}

}  // namespace game::boosters
