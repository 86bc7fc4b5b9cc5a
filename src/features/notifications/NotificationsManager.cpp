/*
 * Keeps the phone's local notifications in step with whether the player is in the game. At start
 * it reports what was delivered from the saved plan, clears the phone and asks for permission. On
 * a pause it gathers reminders, fits them into time slots, hands them to the phone and saves the
 * plan; on return it cancels them. The saved plan links one run to the next: clicks and deliveries
 * are reported against the list written when the player last left.
 */
#include "features/notifications/NotificationsManager.h"

#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/SupplyStations.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "features/notifications/NotificationReports.h"
#include "hotel/Feature.h"
#include "hotel/HotelsController.h"
#include "kit/Kit.h"
#include "ui/LocalizedText.h"

namespace game::notifications {

namespace {

const Saved<std::vector<NotificationToSend>> kPlanned{"save_notif_list"};  // planned when the player last left

kit::Notifications& Phone() { return kit::Kit::Get().notifications; }
engine::Clock& Clock() { return engine::App::Get().clock; }

// Goes through all hotels in the save, not just the open one, and makes one reminder for each
// station of this type still being built, delayed by the build time left. Two unfinished stations
// give two reminders with the same id.
std::vector<Reminder> FindBuilds(SupplyType type, const char* id) {
  std::vector<Reminder> reminders;
  for (const auto& hotel : The<GameData>().savedGameData->hotelData) {
    for (const SupplyStationConfig* config : The<BuilderConfig>().StationsOf(hotel->id, type)) {
      const SupplyStationInfo station = FindStation(*hotel, config->id);
      if (station.supplyStationState != SupplyStationState::InProgress) continue;
      reminders.push_back({id, ToDelay(BuildTimeLeft(station, Clock().LocalNow()))});
    }
  }
  return reminders;
}

std::vector<Reminder> FindOwnReminders() {
  std::vector<Reminder> reminders;
  // Only for players who haven't brought Zone_3 of Hotel_1 to level 1; the four below are added
  // for everybody. None of these sets a delay, unlike those for builds.
  if (!The<GameData>().IsUpgradeLevelReached(HotelId::Hotel_1, "Zone_3", 1)) {
    reminders.push_back({"notification_completed_tutorial"});
  }
  for (const char* id : {"notification_after_one_day", "notification_after_two_day", "notification_after_five_day",
                         "notification_default"}) {
    reminders.push_back({id});
  }
  return reminders;
}

std::string TextOf(const std::string& key) { return kit::Kit::Get().texts.Get(key); }

}  // namespace

void NotificationsManager::OnCreated() {
  if (Remote().IsLocalNotificationsEnabled != 1) return;
  // The plan is read at the moment of the click, not when the handler is added, so it is the
  // latest one saved.
  Phone().OnClicked.Add({*this, [](int id) { ReportClicked(id, kPlanned.Get()).Detach(); }});
  Initialize().Detach();
}

// The steps are awaited one after another, so the phone is cleared only once the delivery report
// is done.
engine::Task<> NotificationsManager::Initialize() {
  Phone().Initialise({"NotifChannelID", "NotifChannelName", "NotifChannelDiscription"});
  co_await ReportDelivered(kPlanned.Get());
  Phone().CancelAll();
  co_await Phone().RequestPermission();
}

void NotificationsManager::OnPaused(bool isPaused) {
  if (!Phone().IsInitialised()) return;
  if (isPaused) {
    CreateNotificationShedule();
    The<HotelsController>().SaveNow();  // the game may not come back
  } else {
    Phone().CancelAll();  // the player is back
  }
}

void NotificationsManager::CreateNotificationShedule() const {
  try {
    // Parsing and planning come before the phone is touched. If they throw on a bad remote text,
    // the notifications scheduled earlier and the saved plan stay as they were, and the error is
    // only logged.
    const auto kinds = engine::ParseJson<std::vector<Notification>>(Remote().Notifications);
    const auto slots = FindSlots(Clock().DeviceNow(), Remote().NotificationShedule, Remote().NotificationsNightTime);
    const auto draw = [](int count) { return engine::App::Get().effectsRandom.Range(0, count); };
    const auto planned = Plan(Clock().DeviceNow(), slots, kinds, FindReminders(), draw);
    Phone().CancelAll();
    for (const NotificationToSend& note : planned) {
      Phone().Schedule({note.UniqueID, TextOf(note.TitleText), TextOf(note.BodyText), note.ImageID, note.TimeToSend});
    }
    // Saved last, so the list is replaced only after each of its notes was handed to the phone.
    kPlanned.Set(planned);
  } catch (const std::exception& error) {
    engine::LogError("The notifications can't be planned: {}", error.what());
  }
}

void Register(Feature& feature) {
  // Registered as functions, so the builds are looked up when a function is called, not here.
  RegisterReminders([] { return FindBuilds(SupplyType::Electricity, "notification_build_power_station"); });
  RegisterReminders([] { return FindBuilds(SupplyType::Water, "notification_build_water_station"); });
  RegisterReminders(FindOwnReminders);
  feature.Service<NotificationsManager>();
  feature.ForDevelopers({{"ShowNotificationsQueue", [] { The<NotificationsManager>().CreateNotificationShedule(); }}});
}

}  // namespace game::notifications
