/*
 * Connects the grand opening event to the rest of the game. Register hands over the config,
 * components, popup, goods, service, reminders and lesson in one go, while the functions passed
 * along do their work later, when they are called. Those functions share no state of their own:
 * they reach the running event through Event() whenever they need it. The developer commands
 * start, end and feed the event the same way, and one of them opens the reward popup with sample
 * prizes.
 */
#include "economy/store/Goods.h"
#include "engine/data/ConfigTypes.h"
#include "features/grand_opening/RosetteZones.h"
#include "features/grand_opening/OpeningButton.h"
#include "features/grand_opening/OpeningLesson.h"
#include "features/grand_opening/OpeningPopup.h"
#include "features/grand_opening/Reports.h"
#include "features/grand_opening/Rosettes.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/Reminders.h"
#include "hotel/hud/RewardClaimPopup.h"

namespace game::grand_opening {

namespace {

engine::Task<> FollowHotel(GameSession& hotel) {
  Event().OpenHotel(hotel);
  co_return;
}

/// Reminders of an event's last day, and of the next event.
std::vector<Reminder> FindReminders() {
  const auto& event = Event();
  std::vector<Reminder> reminders;
  if (event.State() == EventState::InProgress) {
    // With 60 hours left, the reminder is due in 36 hours.
    reminders.push_back({"notification_cascade_finish", ToDelay(event.TimeLeft() - engine::TimeSpan::FromDays(1))});
  }
  // Looked up whatever the state of the present event, so the list can hold both reminders, one of
  // them or none.
  if (const auto next = event.TimeToNext()) reminders.push_back({"notification_cascade_start", ToDelay(*next)});
  return reminders;
}

// --- For developers ---

/// Sets of prizes for trying out the reward popup; `ShowTestReward` counts them from 1.
const std::vector<Rewards>& TestRewards() {
  static const std::vector<Rewards> sets{
      {{"Gem", 5}},
      {{"Token", 10}},
      {{"Dollar", 1000}},
      {{"Gem", 20}, {"Token", 30}},
      {{"Gem", 20}, {"Token", 30}, {"Dollar", 2500}},
      {{"Pony", 10}, {"Gem", 5}},
      {{"NoAds", 1}, {"Gem", 25}, {"Token", 30}},
      {{"Pro", 1}, {"Gem", 50}},
      {{"PlayerSkinElf", 1}, {"Gem", 20}, {"Token", 30}, {"Dollar", 2500}, {"Pony", 10}, {"income_booster", 10}}};
  return sets;
}

void ShowTestReward(int number) {
  // Numbers 1 to 9 pass, and 9 reads the set at index 8. The signed size keeps the comparison with
  // a negative number correct.
  if (number < 1 || number > std::ssize(TestRewards())) return;
  GrantedRewards shown{.rewards = TestRewards()[static_cast<std::size_t>(number) - 1],
                       .titleTextKey = "ui_title_reward_window_cascade"_text};
  // This function pays nothing into the wallet, so the present amounts are passed along as the
  // values to start from.
  for (const Currency currency : {Currency::Gem, Currency::Token, Currency::Dollar}) {
    shown.overrideStartValues.push_back({currency, The<Wallet>().GetValue(currency)});
  }
  Ask(std::move(shown));
}

void TellDevelopers(Feature& feature) {
  // These tokens come from no purchase, hence the kind None, level 0 and the origin as their
  // place.
  const auto addRosettes = [](int count) { Event().AddTokens(UpgradeEventType::None, 0, count, engine::vec3(0)); };
  feature.ForDevelopers({{"AddCascadingAwardsToken", 0, addRosettes},
                         {"StartCascadingEvent", [] { Event().StartForTest(); }},
                         {"FinishCascadingEvent", [] { Event().EndForTest(); }}});
  feature.ForDevelopersInHotel({{"ShowTestReward", 0, ShowTestReward}});
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<CascadingAwardsConfig>("GrandOpening");
  engine::RegisterComponent<TokenBar>("TokenBar");
  engine::RegisterComponent<OpeningButton>("OpeningButton");
  engine::RegisterComponent<RosetteSign>("RosetteSign");
  engine::RegisterComponent<RosetteZones>("RosetteZones");
  engine::RegisterComponent<AwardCell>("AwardCell");
  engine::RegisterComponent<AwardStage>("AwardStage");
  RegisterPopup<OpeningPopup>("OpeningPopup", "Popups/Opening", PopupType::CascadingAwardsPopup);
  // The golden track counts only for the running event, so restoring purchases doesn't bring it back.
  RegisterGoods("CascadeTrack", {.grant = [](const std::string&, const std::string&) { Event().UnlockTrack(); }});
  // A function is stored here and not its result, so each call describes the event as it is at
  // that moment.
  ReportTraits::grandOpening = reports::Describe;
  feature.Service<CascadingAwardsService>();
  // FollowHotel is handed over before the two functions that read the event's state for signs and
  // zones.
  feature.WhenHotelOpens(FollowHotel);
  feature.WhenHotelOpens(ShowRosettes);
  feature.WhenHotelOpens(AddRosetteZones);
  RegisterReminders(FindReminders);
  RegisterLesson<OpeningLesson>(TutorialStateNew::CascadingAwardsStart);
  TellDevelopers(feature);
}

}  // namespace game::grand_opening
