/*
 * Carries the values of the publisher's kit along with the game, in both directions. AddKitValues
 * gathers them from the preferences and from the publisher and adds them to an upload in the
 * cloud's format. ApplyKitValues goes the other way, but reads the preferences and not the cloud,
 * so the downloaded values must have been stored there before. Of all that is sent, it hands just
 * the device id and the premium state back to the publisher.
 */
#include "features/cloud/KitValues.h"

#include <array>

#include "core/ServiceLocator.h"
#include "economy/Currency.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"
#include "features/cloud/CloudValues.h"
#include "kit/Kit.h"

namespace game::cloud {

namespace {

constexpr const char* kStorageKey = "tessomStorageData";
constexpr int kUnknownLanguage = 42;

// All of these are read and sent as whole numbers. A preference of another type needs a line of
// its own in AddKitValues, as the two keys below have, or it would go out under the wrong type.
constexpr std::array kNumbers{"TESSOM_US_ATTEMPT_COUNT",
                              "TESSOM_US_AD_SPENT_SECONDS",
                              "TESSOM_US_START_SESSION_COUNT",
                              "TESSOM_US_G_TUTORIAL_FINISH",
                              "TESSOM_US_MIN_LEVEL_COUNT",
                              "TESSOM_ATTRIBUTION_FIRST_START",
                              "TESSOM_ATTRIBUTION_REQUEST_COUNT",
                              "TESSOM_GDPR_TIMESTAMP",
                              "TESSOM_REGISTER_APP_FOR_AD_NETWORK_ATTRIBUTION",
                              "TESSOM_INSTALL_REFERRER_SENT",
                              "TESSOM_FIRST_START_TIMESTAMP",
                              "SKAD_POPUP_FIRST_SHOWED",
                              "SKAD_AUTH_STATUS_SYSTEM_DENIED",
                              "SKAD_POPUP_SHOWN_COUNT",
                              "TESSOM_PLAYING_TIME"};
constexpr const char* kSentEvents = "TESSOM_US_SENT_EVENTS";
constexpr const char* kPurchaseSum = "TESSOM_FB_PURCHASE_CPM_SUM";

// The names of the fields are part of the stored format, odd spellings included: renaming one in
// Describe would make its value in existing copies unreadable. AddKitValues sets the id and the
// premium state, and the other fields go out with the defaults given here.
struct TessomStorageDataClone {
  std::string idfv;
  bool consetWasGranted = false;
  bool rateAppPopupWasShowed = false;
  int overriddenSystemLanguage = kUnknownLanguage;
  bool isPremium = false;
  static void Describe(engine::Fields<TessomStorageDataClone>& fields) {
    using T = TessomStorageDataClone;
    fields.Add<&T::idfv>("idfv").Add<&T::consetWasGranted>("consetWasGranted");
    fields.Add<&T::rateAppPopupWasShowed>("rateAppPopupWasShowed");
    fields.Add<&T::overriddenSystemLanguage>("overriddenSystemLanguage").Add<&T::isPremium>("isPremium");
  }
};

/// This value once carried a reward; now it lists every currency with an amount of 0.
std::string GetEmptyCurrencyRewardDict() {
  std::string text;
  for (const engine::EnumEntry& currency : TableOf(Currency()).Entries()) {
    // The first entry brings the opening brace and each later one a comma: two currencies A and B
    // give {"A":0.0,"B":0.0}.
    text += (text.empty() ? "{\"" : ",\"") + std::string(currency.name) + "\":0.0";
  }
  return text + "}";
}

}  // namespace

void AddKitValues(std::map<std::string, std::string, std::less<>>& values) {
  const engine::Preferences& store = engine::App::Get().preferences;
  // Assignment replaces an entry that the map already has under the same key, so what is added
  // here wins over the caller's values.
  for (const char* key : kNumbers) values[key] = ConvertToJsonString(store.GetInt(key), false);
  values[kSentEvents] = ConvertToJsonString(store.GetText(kSentEvents), false);
  values[kPurchaseSum] = ConvertToJsonString(store.GetFloat(kPurchaseSum), false);
  kit::Publisher& publisher = kit::Kit::Get().publisher;
  const TessomStorageDataClone data{.idfv = publisher.DeviceId(), .isPremium = publisher.IsPremium()};
  // JSON within JSON: the record is first turned into a text, and that text is then wrapped like
  // any other string preference. ApplyKitValues therefore parses it once more after the preference
  // has been restored.
  values[kStorageKey] = ConvertToJsonString(engine::ToJson(data), false);
  values["cloudRewardDictKey"] = ConvertToJsonString(GetEmptyCurrencyRewardDict(), false);
}

void ApplyKitValues() {
  const std::string text = engine::App::Get().preferences.GetText(kStorageKey);
  // A game that brought no such record leaves the publisher as it is.
  if (text.empty()) return;
  TessomStorageDataClone data;
  std::string problem;
  if (!engine::FromJson(text, data, &problem)) return engine::LogError("{} can't be read: {}", kStorageKey, problem);
  kit::Publisher& publisher = kit::Kit::Get().publisher;
  // Premium is only ever granted here. A copy from before the purchase must not take it away from
  // a player who has it on this device.
  if (data.isPremium && !publisher.IsPremium()) publisher.SetPremium(true);
  // An empty id in the record would wipe out the one in use.
  if (!data.idfv.empty()) publisher.SetDeviceId(data.idfv);
}

}  // namespace game::cloud
