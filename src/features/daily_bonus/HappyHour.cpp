/*
 * Offers a free income booster once a day and runs it once the player accepts. When a hotel opens,
 * PresentHappyHour waits for the unlock, fills in the first date if none is saved and, if that
 * date is over, hands on to OfferHappyHourNow, which waits for its turn and for the popup's
 * answer. Showing the popup already moves the saved date on. Only an answer with a non-empty `how`
 * reaches DailyIncomeBooster::Start, which creates the booster and has it ticked from then on.
 */
#include "features/daily_bonus/HappyHour.h"

#include "core/Deadline.h"
#include "core/GameStateService.h"
#include "core/Saved.h"
#include "core/TimeService.h"
#include "core/Today.h"
#include "economy/balance/GamePrices.h"
#include "economy/balance/TessomGameConfig.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/Unlocked.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/FlightLayer.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/money/IncomeBooster.h"
#include "ui/Feedback.h"

namespace game::daily_bonus {

namespace {

struct IncomeBoosterSaveData {
  std::int64_t nextTicks = 0;  // since 0001-01-01, local; 0: it hasn't been set yet
  bool unlocked = false;

  static void Describe(engine::Fields<IncomeBoosterSaveData>& fields) {
    using T = IncomeBoosterSaveData;
    // The quoted names are the keys in the player's save: members can be renamed freely, but a
    // changed key loses the stored date.
    fields.Add<&T::nextTicks>("_nextResetTimeInTicks").Add<&T::unlocked>("Unlocked");
  }
};
struct BonusesSaveData {
  IncomeBoosterSaveData incomeBooster;
  static void Describe(engine::Fields<BonusesSaveData>& fields) {
    fields.Add<&BonusesSaveData::incomeBooster>("IncomeBoosterSaveData");
  }
};

const Saved<BonusesSaveData> kSaved{"BonusesSaveData"};

// kFlight is both the length of the rocket's tween and the wait in OfferHappyHourNow, so the two
// stay equal.
constexpr float kFlight = 0.6f, kSizeAtTimer = 0.25f;

}  // namespace

// --- When ---

DailyIncomeBooster::DailyIncomeBooster() = default;
// Defined here because the header only declares IncomeBooster, and unique_ptr needs the full type
// to delete it.
DailyIncomeBooster::~DailyIncomeBooster() = default;

bool DailyIncomeBooster::IsDue(const DailyBonus& bonus) const {
  const engine::Date next{kSaved.Get().incomeBooster.nextTicks};
  // The furthest ahead that a date is set: ActiveDay days for the first offer, one day for the
  // later ones.
  const auto longest = engine::TimeSpan::FromDays(std::max(bonus.ActiveDay, 1));
  return !_booster && IsOver(next, Now(kBonusDay), longest);
}

void DailyIncomeBooster::SetNextResetTime(const DailyBonus& bonus, int days) const {
  const engine::TimeSpan begin = engine::TimeSpan::FromMinutes(bonus.ResetTime);
  engine::Date day = Now(kBonusDay).Midnight();
  // With a ResetTime of 480 (08:00) and `days` 1, a call at 07:00 gives today 08:00 and a call at
  // 10:00 gives tomorrow 08:00. At 10:00 both 0 and -1 give yesterday 08:00, which is already
  // past.
  if (Now(kBonusDay) - day > begin) day = day + engine::TimeSpan::FromDays(days == 0 ? -1 : days);
  // The whole record is read and written back so that `unlocked` keeps its value.
  BonusesSaveData record = kSaved.Get();
  record.incomeBooster.nextTicks = (day + begin).ticks;
  kSaved.Set(record);
}

engine::Task<> PresentHappyHour(GameSession& hotel) {
  if (Remote().IsDailyIncomeBoosterActive == 0 || !IsTimeKnown()) co_return;
  // `bonus` points into this local copy, which lives in the coroutine and so outlasts the waits
  // below.
  const DailyBonuses data = The<DailyBonuses>();
  const DailyBonus* bonus = data.Find(DailyBonusType::IncomeBooster);
  if (!bonus) co_return;
  co_await Unlocked(hotel, FeatureType::DailyIncomeBooster);
  auto& booster = The<DailyIncomeBooster>();
  // Set only after the unlock, so ActiveDay counts from that day and not from the first start of
  // the game.
  if (kSaved.Get().incomeBooster.nextTicks == 0) booster.SetNextResetTime(*bonus, bonus->ActiveDay);
  if (booster.IsDue(*bonus)) co_await OfferHappyHourNow(hotel, *bonus);
}

engine::Task<> OfferHappyHourNow(GameSession& hotel, DailyBonus bonus) {
  // The turn is held until the coroutine ends: through the popup and the flight, or just through
  // the popup if the player declines.
  const Turn turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::DailyBonus, hotel);
  const HappyHourStart start = co_await Ask(OfferHappyHour{bonus.RewardValue, bonus.DoubleTime}, Opening::Once);
  if (start.how.empty()) co_return;
  The<DailyIncomeBooster>().Start(bonus, start);
  co_await engine::RealSeconds(kFlight);  // the next popup comes when the rocket has landed
}

// --- While it runs ---

void DailyIncomeBooster::Start(const DailyBonus& bonus, const HappyHourStart& start) {
  // _booster is never set back to null, so this subscribes once, however many boosters follow. It
  // has to come before the assignment below.
  if (!_booster) The<TimeService>().SubscribeOnUpdate({this, &DailyIncomeBooster::Tick});
  // 15 minutes become 30 when doubled.
  _booster = std::make_unique<IncomeBooster>(bonus.RewardValue * (start.isDoubled ? 2 : 1), start.how, start.isDoubled);
  _booster->Activate();
  PlaySound(SoundType::appear_new_bonus);
}

/// The booster's time stands still on the map, while a hotel loads, and behind the popups of the pass and of the
/// character.
void DailyIncomeBooster::Tick(float seconds) {
  if (!_booster || _booster->IsExpired()) return;
  const bool isPlaying = The<GameStateService>().CurrentState() == GameStateType::Ingame;
  isPlaying ? _booster->ResumeTimer() : _booster->PauseTimer();
  _booster->Tick(seconds);
}

// --- The popup ---

void DailyBonusPopup::Describe(engine::Fields<DailyBonusPopup>& fields) {
  using T = DailyBonusPopup;
  fields.Inherit<PopupBase>()
      .Add<&T::_topPanel>("topPanel")
      .Add<&T::_duration>("duration")
      .Add<&T::_offerView>("offerView");
  fields.Add<&T::_double>("double").Add<&T::_start>("start").Add<&T::_rocket>("rocket");
}

void DailyBonusPopup::OnCreated() {
  PopupBase::OnCreated();
  _start->onClick.Add({*this, [this] { Begin({.how = "free"}); }});
  _double->onClick.Add({*this, [this](RewardedButtonWithCurrency&, bool wasWatched) {
                          Begin({.isDoubled = true, .how = wasWatched ? "ad_reward" : "hard"});
                        }});
}

void DailyBonusPopup::Begin(const HappyHourStart& start) {
  CloseWith(start);
  Launch();
}

/// The popup's rocket flies to the timer on the HUD that now counts down the booster.
void DailyBonusPopup::Launch() {
  // Without a HUD, a timer or a rocket only the flight is left out; the booster is started by
  // OfferHappyHourNow in any case.
  const auto* hud = HudScreen::FindOpen();
  const auto* timer = hud ? hud->FindNotification(NotificationType::IncomeBooster) : nullptr;
  if (!timer || !_rocket) return;
  engine::Node& rocket = *_rocket;
  engine::Node& layer = CreateFlightLayer(rocket, timer->GetNode());
  rocket.SetParent(&layer, true);
  const engine::vec3 start = rocket.Position();
  // The timer's position is read anew at each step, so the rocket follows it if it moves, and
  // stays where it is if the timer goes away during the flight.
  const auto fly = [&rocket, start, target = engine::Ref(timer->GetNode())](float way) {
    if (target) rocket.SetPosition(glm::mix(start, target->Position(), way));
  };
  engine::Sequence flight;
  flight.Append(engine::TweenFloat(0, 1, kFlight, fly).With(engine::Ease::InCubic));
  flight.Join(engine::ScaleTo(rocket, kSizeAtTimer, kFlight).With(engine::Ease::InCubic));
  flight.IgnoreTimeScale().Link(layer).OnComplete([&layer] { engine::Destroy(layer); });
}

/// Counts as today's offer even if the player closes it.
void DailyBonusPopup::Show(const OfferHappyHour& offer) {
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  const DailyBonus* bonus = The<DailyBonuses>().Find(DailyBonusType::IncomeBooster);
  // Shown at 10:00 with a reset at 08:00, the next offer is due tomorrow at 08:00; shown at 07:00,
  // it is due today at 08:00.
  if (bonus) The<DailyIncomeBooster>().SetNextResetTime(*bonus, 1);
  _duration->SetValue("ui_min"_text, LocalizedText::NumberParams{static_cast<int>(offer.minutes)});
  _offerView->SetActive(offer.canDouble);
  if (!offer.canDouble) return;
  const int gems = The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::daily_bonus_price);
  _double->Initialize(The<GameSession>(), Ads::AD_REWARDED_DAILY_BOOSTER_DOUBLE_OFFER,
                      {Currency::Gem, static_cast<float>(gems)}, "daily_reward",
                      InappPopupOpenEvent::OpenSource::DailyBoosterDoubleOffer);
}

void DailyBonusPopup::Deinitialize() {
  _topPanel->Deinitialize();
  // Show initializes the button only when it has activated the offer, so the same flag decides
  // here.
  if (_offerView->IsActiveSelf()) _double->Deinitialize();
}

}  // namespace game::daily_bonus
