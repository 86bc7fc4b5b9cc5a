#pragma once

#include <cstdint>
#include <deque>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

namespace kit {

/// What the game tells the publisher: a name, sometimes a tag, whole numbers and texts.
struct Report {
  std::string name;
  std::string tag;
  std::vector<std::int64_t> numbers;
  std::vector<std::string> texts;
};

/// Installation settings, read from content/config/Publisher.json.
struct PublisherSettings {
  std::string privacyUrl;
  std::string supportUrl;
  std::string buildVersion;                 // empty: the game shows its own
  std::optional<bool> doConsentRulesApply;  // not set: not known yet
  static void Describe(engine::Fields<PublisherSettings>& fields) {
    fields.Add<&PublisherSettings::privacyUrl>("privacyUrl")
        .Add<&PublisherSettings::supportUrl>("supportUrl")
        .Add<&PublisherSettings::buildVersion>("buildVersion")
        .Add<&PublisherSettings::doConsentRulesApply>("doConsentRulesApply");
  }
};

/// The publisher's side of the game: remote configuration, analytics, consent, the state without adverts. On a desktop
/// the remote configuration is a file of the game, and reports go to a file of the player.
class Publisher {
 public:
  /// `saveFolder` empty: reports are only kept in memory.
  explicit Publisher(const std::filesystem::path& saveFolder);

  /// From then on the remote document is there. Start-up waits for it.
  bool IsInitialised() const { return true; }
  void ReportLoaded();

  /// The remote values as a JSON object of keys; whoever reads it lays it over built-in defaults. The number changes
  /// with the document, and no two publishers of one run share it.
  const std::string& RemoteDocument() const { return _remoteDocument; }
  int RemoteRevision() const { return _remoteRevision; }
  void SetRemoteDocument(std::string document);

  void Send(Report report);
  void Track(std::string name, std::vector<std::int64_t> numbers = {}, std::vector<std::string> texts = {});
  void TrackTagged(std::string name, std::string tag, std::vector<std::int64_t> numbers,
                   std::vector<std::string> texts);
  void TrackTutorialStep(std::string tutorial, std::string step);
  void TrackLevelStarted(std::string tag, int level, int score, std::string text, std::int64_t number,
                         std::string context);
  void TrackLevelCompleted(std::string tag, int level, int score, std::string text, std::int64_t number,
                           std::string context);
  void TrackGemIncome(std::int64_t amount, std::int64_t balance, std::string place, std::string context);
  void TrackGemOutcome(std::int64_t amount, std::int64_t balance, std::string place, std::string context);
  void TrackRewardedOfferShown(std::string placement, std::string context);
  void TrackPurchase(std::string productId);
  /// The last reports, oldest first.
  const std::deque<Report>& RecentReports() const { return _recent; }

  /// Whether the privacy rules apply to this player; empty while nobody knows.
  std::optional<bool> DoConsentRulesApply() const;
  void RevokeConsent();
  void OpenPrivacyPolicy();
  void OpenSupport();
  void ShowRateApp();

  /// The player paid for a game without adverts.
  bool IsPremium() const;
  void SetPremium(bool isPremium);

  /// Names this installation; made when first asked for.
  std::string DeviceId();
  void SetDeviceId(std::string id);

  const std::string& BuildVersion() const { return _settings.buildVersion; }
  struct Memory {
    int freeMegabytes = 0, totalMegabytes = 0;
  };
  Memory MemoryNow() const;

 private:
  void WriteReport(const Report& report);

  PublisherSettings _settings;
  std::string _remoteDocument;
  static inline int _lastRevision = 0;
  int _remoteRevision = ++_lastRevision;
  std::filesystem::path _reportFile;
  std::deque<Report> _recent;
};

}  // namespace kit
