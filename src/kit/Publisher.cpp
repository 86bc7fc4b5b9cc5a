/*
 * Turns the game's calls into reports, and answers questions about consent, payment and the device
 * from the settings, the preferences and the system. Reports pass through Send, which may hold
 * them back until the context is known, and then Finish, which adds the description, writes the
 * line to the file, raises OnReport and remembers the report. The remote document is put together
 * once, during construction, and later changes only through SetRemoteDocument.
 */
#include "kit/Publisher.h"

#include <sys/sysinfo.h>

#include <nlohmann/json.hpp>
#include <random>

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/data/Document.h"
#include "engine/prefs/Preferences.h"
#include "engine/web/Web.h"
#include "kit/Calendar.h"

namespace kit {

namespace {

constexpr std::size_t kRecentReports = 500;
constexpr const char* kPremiumKey = "KitPremium";
constexpr const char* kDeviceKey = "KitDeviceId";
constexpr const char* kConsentKey = "KitConsentRevoked";

engine::Preferences& Preferences() { return engine::App::Get().preferences; }

/// In the file, documents may be plain JSON; a remote configuration sends them as texts, so they are converted. Without
/// a readable file, the game plays with its built-in values.
std::string ReadRemoteDocument() {
  try {
    engine::Json values = *engine::Document::Read(engine::App::Get().assets.Folder() / "remote" / "remote.json").json;
    if (!values.is_object()) throw std::runtime_error("the remote values are no object");
    for (engine::Json& value : values) {
      // An object such as {"b":1} becomes the text "{\"b\":1}"; numbers, flags and plain texts
      // stay as they are.
      if (value.is_structured()) value = value.dump();
    }
    Calendar calendar;
    engine::App::Get().assets.Read("Calendar", calendar);
    for (const auto& [key, value] : calendar.RemoteValues(engine::App::Get().clock.UtcNow())) {
      // The file wins over the calendar, which fills in only the keys that the file doesn't have.
      if (!values.contains(key)) values[key] = value;
    }
    return values.dump();
  } catch (const std::exception& error) {
    engine::LogError("{}", error.what());
    return "{}";
  }
}

}  // namespace

void PublisherSettings::Describe(engine::Fields<PublisherSettings>& fields) {
  fields.Add<&PublisherSettings::privacyUrl>("privacyUrl").Add<&PublisherSettings::supportUrl>("supportUrl");
  fields.Add<&PublisherSettings::buildVersion>("buildVersion");
  fields.Add<&PublisherSettings::doConsentRulesApply>("doConsentRulesApply");
}

Publisher::Publisher(const std::filesystem::path& saveFolder)
    : _remoteDocument(ReadRemoteDocument()), _file(saveFolder) {
  engine::App::Get().assets.Read("Publisher", _settings);
}

// Reports that are still held back are finished here with an empty description, so they aren't
// lost.
Publisher::~Publisher() { SetContext(nullptr); }

void Publisher::ReportLoaded() { TrackAlone("application_loaded"); }

void Publisher::SetRemoteDocument(std::string document) {
  _remoteDocument = std::move(document);
  // Counts up even when the new text equals the old one.
  _remoteRevision = ++_lastRevision;
}

// --- Reports ---

void Publisher::WaitForContext() { _isWaiting = true; }

void Publisher::SetContext(std::function<std::string(Context)> describe) {
  _describe = std::move(describe);
  _isWaiting = false;
  // The flag is cleared and the list emptied before the loop, so a report sent by a listener of
  // OnReport meanwhile is finished at once and doesn't change the vector being walked.
  for (Waiting& each : std::exchange(_waiting, {})) Finish(std::move(each.report), each.context, each.time);
}

void Publisher::Send(Report report, Context context) {
  // Taken here and not in Finish, so that a report held back carries the time when it was sent.
  // Its line may therefore be older than lines above it in the file.
  const engine::Date now = engine::App::Get().clock.UtcNow();
  if (_isWaiting && context != Context::None) {
    _waiting.push_back({std::move(report), context, now});
  } else {
    Finish(std::move(report), context, now);
  }
}

/// An error in a report must not reach the code that reports.
std::string Publisher::Describe(Context context) const {
  try {
    return _describe ? _describe(context) : "";
  } catch (const std::exception& error) {
    engine::LogError("The player can't be described for a report: {}", error.what());
  }
  return "";
}

void Publisher::Finish(Report report, Context context, engine::Date time) {
  // An empty description is added as well, so the number of texts doesn't depend on whether the
  // player could be described.
  if (context != Context::None) report.texts.push_back(Describe(context));
  engine::Json line = {{"time", time.ToText()}, {"name", report.name}};
  if (!report.tag.empty()) line["tag"] = report.tag;
  if (!report.numbers.empty()) line["numbers"] = report.numbers;
  if (!report.texts.empty()) line["texts"] = report.texts;
  // The indent of -1 keeps the JSON on one line, as the report file needs. Invalid UTF-8 is
  // replaced, because by default the library would throw, and the exception would reach the code
  // that reports.
  const std::string text = line.dump(-1, ' ', false, engine::Json::error_handler_t::replace);
  _file.Add(text);
  // Must come before the move below, which would leave listeners an emptied report. While they
  // run, RecentReports doesn't contain it yet.
  OnReport.Raise(report, text);
  _recent.push_back(std::move(report));
  if (_recent.size() > kRecentReports) _recent.pop_front();
}

void Publisher::Track(std::string name, std::vector<std::int64_t> numbers, std::vector<std::string> texts) {
  Send({std::move(name), {}, std::move(numbers), std::move(texts)}, Context::Short);
}
void Publisher::TrackTagged(std::string name, std::string tag, std::vector<std::int64_t> numbers,
                            std::vector<std::string> texts) {
  Send({std::move(name), std::move(tag), std::move(numbers), std::move(texts)}, Context::Short);
}
void Publisher::TrackRewardedOfferShown(std::string placement) { Track("rewarded_offer", {}, {std::move(placement)}); }
void Publisher::TrackGemIncome(std::int64_t amount, std::int64_t balance, std::string place) {
  Track("hard_income", {amount, balance}, {std::move(place)});
}
void Publisher::TrackGemOutcome(std::int64_t amount, std::int64_t balance, std::string place) {
  Track("hard_outcome", {amount, balance}, {std::move(place)});
}
// Level 7 gives the numbers 7, 0, 0 and two texts: the empty one and, added by Finish, the long
// description.
void Publisher::TrackLevelStarted(int level) { Send({"level_started", "", {level, 0, 0}, {""}}, Context::Long); }
void Publisher::TrackLevelCompleted(int level) { Send({"level_completed", "", {level, 0, 0}, {""}}, Context::Long); }
void Publisher::TrackAlone(std::string name, std::vector<std::int64_t> numbers, std::vector<std::string> texts) {
  Send({std::move(name), {}, std::move(numbers), std::move(texts)}, Context::None);
}
void Publisher::TrackTutorialStep(std::string tutorial, std::string step) {
  TrackAlone("tutorial_step", {}, {std::move(tutorial), std::move(step)});
}
void Publisher::TrackPurchase(std::string productId) { TrackAlone("purchase", {}, {std::move(productId)}); }

std::optional<bool> Publisher::DoConsentRulesApply() const {
  if (!_settings.doConsentRulesApply) return std::nullopt;
  // With the setting true, the answer is true while the stored flag is 0, and false once
  // RevokeConsent has stored 1. With the setting false, the flag doesn't matter.
  return *_settings.doConsentRulesApply && !Preferences().GetInt(kConsentKey);
}

void Publisher::RevokeConsent() { Preferences().SetInt(kConsentKey, 1); }

void Publisher::OpenPrivacyPolicy() { engine::App::Get().web.OpenLink(_settings.privacyUrl); }
void Publisher::OpenSupport() { engine::App::Get().web.OpenLink(_settings.supportUrl); }

void Publisher::ShowRateApp() {
  TrackAlone("rate_app");
  if (rateAsker) rateAsker();
}

bool Publisher::IsPremium() const { return Preferences().GetInt(kPremiumKey) != 0; }
void Publisher::SetPremium(bool isPremium) { Preferences().SetInt(kPremiumKey, isPremium); }

std::string Publisher::DeviceId() {
  std::string id = Preferences().GetText(kDeviceKey);
  if (id.empty()) {
    std::random_device
        source;  // must differ between installations, even where the game's own random numbers are seeded
    // Each number gives eight digits, with leading zeros kept, so the id always has 32.
    for (int i = 0; i < 4; ++i) id += fmt::format("{:08x}", source());
    SetDeviceId(id);
  }
  return id;
}
void Publisher::SetDeviceId(std::string id) { Preferences().SetText(kDeviceKey, std::move(id)); }

Publisher::Memory Publisher::MemoryNow() const {
  struct sysinfo info {};
  sysinfo(&info);
  // The system counts in units of mem_unit bytes, and the shift by 20 divides by 1024 * 1024 after
  // the multiplication: 524288 units of 4096 bytes are 2147483648 bytes, or 2048 megabytes.
  const auto megabytes = [&info](std::uint64_t units) { return static_cast<int>(units * info.mem_unit >> 20); };
  // Buffers count as free, since the system can give them up when memory runs short.
  return {megabytes(info.freeram + info.bufferram), megabytes(info.totalram)};
}

}  // namespace kit
