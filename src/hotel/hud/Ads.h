#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace game {
class GameSession;
class TimeService;

/// The placements of adverts; the publisher and the reports know them by these names.
struct AdPlacement {
  static constexpr const char* AD_INTERSTITIAL_UP = "ad_interstitial_up";
  static constexpr const char* AD_INTERSTITIAL_CARS_SERVED = "ad_interstitial_cars_served";
  static constexpr const char* AD_INTERSTITIAL_CLIENTS_SERVED = "ad_interstitial_clients_served";
  static constexpr const char* AD_INTERSTITIAL_GAVE_ALL_ITEMS = "ad_interstitial_gave_all_items";
  static constexpr const char* AD_INTERSTITIAL_INACTIVITY = "ad_interstitial_inactivity";
  static constexpr const char* AD_INTERSTITIAL_ITEMS_MAX = "ad_interstitial_items_max";
  static constexpr const char* AD_INTERSTITIAL_MONEY_STACK_CLEANED = "ad_interstitial_money_stack_cleaned";
  static constexpr const char* AD_INTERSTITIAL_OFFER_POPUP_CLOSED = "ad_interstitial_offer_popup_closed";
  static constexpr const char* AD_INTERSTITIAL_ROOM_CLEARED = "ad_interstitial_room_cleared";
  static constexpr const char* AD_INTERSTITIAL_ROOM_UPGRADE = "ad_interstitial_room_upgrade";
  static constexpr const char* AD_INTERSTITIAL_DAY_RESULTS = "ad_interstitial_day_results";
  static constexpr const char* AD_INTERSTITIAL_SETTINGS_CLOSE = "ad_interstitial_settings_close";
  static constexpr const char* AD_INTERSTITIAL_DAILY_QUESTS = "ad_interstitial_daily_quests";
  static constexpr const char* AD_INTERSTITIAL_STARS_POPUP = "ad_interstitial_stars_popup";
  static constexpr const char* AD_INTERSTITIAL_PLAYER_POPUP_CLOSE = "ad_interstitial_player_popup_close";
  static constexpr const char* REWARD_UPGRAGE_ID = "ad_rewarded_upgrade";
  static constexpr const char* AD_REWARDED_WORKER_POPUP_MONEY = "ad_rewarded_worker_popup_money";
  static constexpr const char* AD_REWARDED_ROOM_UPGRADE = "ad_rewarded_room_upgrade";
  static constexpr const char* AD_REWARDED_STARS_POPUP = "ad_rewarded_stars_popup";
  static constexpr const char* AD_REWARDED_INSTANT_REWARD = "ad_rewarded_instant_reward";
  static constexpr const char* AD_REWARDED_EVENT_INSTANT_REWARD = "ad_rewarded_event_instant_reward";
  static constexpr const char* AD_REWARDED_VIP_CUSTOMER = "ad_rewarded_vip_customer";
  static constexpr const char* AD_REWARDED_INCOME_BOOST = "ad_rewarded_income_boost";
  static constexpr const char* AD_REWARDED_WORKERS_SPEED_UP = "ad_rewarded_workers_speed_up";
  static constexpr const char* AD_REWARDED_TRANSPORT_OFFER = "ad_rewarded_transport_offer";
  static constexpr const char* AD_REWARDED_MAP_INCOME_COLLECT = "ad_rewarded_map_income_collect";
  static constexpr const char* AD_REWARDED_DAILY_QUEST_CLAIM = "ad_rewarded_daily_quest_claim";
  static constexpr const char* AD_REWARDED_BUILDER_TIME_SKIP = "ad_rewarded_builder_time_skip";
  static constexpr const char* AD_REWARDED_DAILY_BOOSTER_DOUBLE_OFFER = "ad_rewarded_daily_reward";
  static constexpr const char* AD_REWARDED_DAILY_BANK_REWARD = "ad_rewarded_bank_reward";
  static constexpr const char* AD_REWARDED_MULTI_OFFER = "ad_rewarded_multi_offer_reward";
  static constexpr const char* AD_DAILY_MARATHON = "ad_rewarded_daily_marathon";
  static constexpr const char* AD_REWARDED_ZONE_RESOURCES_UNLOCK = "ad_rewarded_zone_resources_unlock";
  static constexpr const char* AD_REWARDED_LOTTERY_TICKET = "ad_rewarded_lottery_ticket";
};

/// All adverts go through this class. It shows interstitials at certain moments of play, but none until the player has
/// watched a rewarded advert or played long enough, and none while a blocker is set.
class Ads : public AdPlacement {
 public:
  /// Called when a hotel opens; `Deinitialize` when it closes.
  static void Initialize(GameSession& session, std::shared_ptr<TimeService> time);
  static void Deinitialize();

  /// True once an interstitial was shown and has closed; false at once when none is available or may be shown now.
  static engine::Task<bool> ShowInterstitialAd(std::string id);
  /// True when the advert was watched to its end.
  static engine::Task<bool> ShowRewardsAd(std::string id);
  static void ShowRewardedAd(std::string id, std::function<void(bool wasWatched)> onComplete);
  /// An advert covers the game now.
  static bool IsShowing();
  static bool IsRewardedAvailable(const std::string& placement);

  /// There are no interstitials until every blocker has been removed.
  static void AddInterBlocker(const std::string& id);
  static void RemoveInterBlocker(const std::string& id);

  static bool WasRewardedWatched();
  static void SetRewardedWatched();
  /// Seconds played before the first rewarded advert was watched; saved. Counting stops once interstitials are allowed.
  static int SecondsRewardedNotWatched();
  static bool CheckRwWaitingTimeElapsed();
};

/// Counts the seconds without a touch.
class InactivityTracker : public engine::Component {
 public:
  static void Describe(engine::Fields<InactivityTracker>&) {}
  void OnUpdate() override;

  /// Once `inactivitySeconds` have passed without a touch, calls `onTimeElapsed` in each frame until the next touch.
  void Initialize(std::function<void()> onTimeElapsed, int inactivitySeconds);
  void Reset() { _currentTime = 0; }

 private:
  std::function<void()> _onTimeElapsed;
  int _inactivityTime = 30;
  float _currentTime = 0;
};

}  // namespace game
