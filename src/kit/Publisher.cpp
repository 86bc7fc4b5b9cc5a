#include "kit/Publisher.h"

#include <sys/sysinfo.h>

#include <fstream>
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
constexpr std::uintmax_t kLargestReportFile = 4 << 20;
constexpr const char* kPremiumKey = "KitPremium";
constexpr const char* kDeviceKey = "KitDeviceId";
constexpr const char* kConsentKey = "KitConsentRevoked";

engine::Preferences& Preferences() { return engine::App::Get().preferences; }

/// In the file documents may stand as they are; a remote configuration sends them as texts. Without a file that can be
/// read the game plays with its built-in values.
std::string ReadRemoteDocument() {
  try {
    engine::Json values = *engine::Document::Read(engine::App::Get().assets.Folder() / "remote" / "remote.json").json;
    if (!values.is_object()) throw std::runtime_error("the remote values are no object");
    for (engine::Json& value : values) {
      if (value.is_structured()) value = value.dump();
    }
    Calendar calendar;
    engine::App::Get().assets.Read("Calendar", calendar);
    for (const auto& [key, value] : calendar.RemoteValues(engine::App::Get().clock.UtcNow())) {
      if (!values.contains(key)) values[key] = value;
    }
    return values.dump();
  } catch (const std::exception& error) {
    engine::LogError("{}", error.what());
    return "{}";
  }
}

}  // namespace

Publisher::Publisher(const std::filesystem::path& saveFolder) : _remoteDocument(ReadRemoteDocument()) {
  engine::App::Get().assets.Read("Publisher", _settings);
  if (!saveFolder.empty()) _reportFile = saveFolder / "analytics.log";
}

void Publisher::ReportLoaded() { Track("application_loaded"); }

void Publisher::SetRemoteDocument(std::string document) {
  _remoteDocument = std::move(document);
  _remoteRevision = ++_lastRevision;
}

void Publisher::Send(Report report) {
  WriteReport(report);
  _recent.push_back(std::move(report));
  if (_recent.size() > kRecentReports) _recent.pop_front();
}

void Publisher::WriteReport(const Report& report) {
  if (_reportFile.empty()) return;
  std::error_code error;
  if (std::filesystem::file_size(_reportFile, error) > kLargestReportFile && !error) {
    std::filesystem::rename(_reportFile, _reportFile.string() + ".old", error);
  }
  engine::Json line = {{"time", engine::App::Get().clock.UtcNow().ToText()}, {"name", report.name}};
  if (!report.tag.empty()) line["tag"] = report.tag;
  if (!report.numbers.empty()) line["numbers"] = report.numbers;
  if (!report.texts.empty()) line["texts"] = report.texts;
  std::ofstream(_reportFile, std::ios::app)
      << line.dump(-1, ' ', false, engine::Json::error_handler_t::replace) << '\n';
}

void Publisher::Track(std::string name, std::vector<std::int64_t> numbers, std::vector<std::string> texts) {
  Send({std::move(name), {}, std::move(numbers), std::move(texts)});
}
void Publisher::TrackTagged(std::string name, std::string tag, std::vector<std::int64_t> numbers,
                            std::vector<std::string> texts) {
  Send({std::move(name), std::move(tag), std::move(numbers), std::move(texts)});
}
void Publisher::TrackTutorialStep(std::string tutorial, std::string step) {
  Track("tutorial_step", {}, {std::move(tutorial), std::move(step)});
}
void Publisher::TrackLevelStarted(std::string tag, int level, int score, std::string text, std::int64_t number,
                                  std::string context) {
  TrackTagged("level_started", std::move(tag), {level, score, number}, {std::move(text), std::move(context)});
}
void Publisher::TrackLevelCompleted(std::string tag, int level, int score, std::string text, std::int64_t number,
                                    std::string context) {
  TrackTagged("level_completed", std::move(tag), {level, score, number}, {std::move(text), std::move(context)});
}
void Publisher::TrackGemIncome(std::int64_t amount, std::int64_t balance, std::string place, std::string context) {
  Track("hard_income", {amount, balance}, {std::move(place), std::move(context)});
}
void Publisher::TrackGemOutcome(std::int64_t amount, std::int64_t balance, std::string place, std::string context) {
  Track("hard_outcome", {amount, balance}, {std::move(place), std::move(context)});
}
void Publisher::TrackRewardedOfferShown(std::string placement, std::string context) {
  Track("rewarded_offer", {}, {std::move(placement), std::move(context)});
}
void Publisher::TrackPurchase(std::string productId) { Track("purchase", {}, {std::move(productId)}); }

std::optional<bool> Publisher::DoConsentRulesApply() const {
  if (!_settings.doConsentRulesApply) return std::nullopt;
  return *_settings.doConsentRulesApply && !Preferences().GetInt(kConsentKey);
}

void Publisher::RevokeConsent() { Preferences().SetInt(kConsentKey, 1); }

void Publisher::OpenPrivacyPolicy() { engine::App::Get().web.OpenLink(_settings.privacyUrl); }
void Publisher::OpenSupport() { engine::App::Get().web.OpenLink(_settings.supportUrl); }

void Publisher::ShowRateApp() { Track("rate_app"); }

bool Publisher::IsPremium() const { return Preferences().GetInt(kPremiumKey) != 0; }
void Publisher::SetPremium(bool isPremium) { Preferences().SetInt(kPremiumKey, isPremium); }

std::string Publisher::DeviceId() {
  std::string id = Preferences().GetText(kDeviceKey);
  if (id.empty()) {
    std::random_device source;  // must differ between installations, also where the game's own numbers are seeded
    for (int i = 0; i < 4; ++i) id += fmt::format("{:08x}", source());
    SetDeviceId(id);
  }
  return id;
}
void Publisher::SetDeviceId(std::string id) { Preferences().SetText(kDeviceKey, std::move(id)); }

Publisher::Memory Publisher::MemoryNow() const {
  struct sysinfo info {};
  sysinfo(&info);
  const auto megabytes = [&info](std::uint64_t units) { return static_cast<int>(units * info.mem_unit >> 20); };
  return {megabytes(info.freeram + info.bufferram), megabytes(info.totalram)};
}

}  // namespace kit
