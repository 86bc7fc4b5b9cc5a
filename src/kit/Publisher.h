#pragma once

#include <cstdint>
#include <deque>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Date.h"
#include "engine/base/Event.h"
#include "engine/data/Fields.h"
#include "kit/ReportFile.h"

namespace kit {

/// What the game tells the publisher: a name, sometimes a tag, whole numbers and texts.
struct Report {
  std::string name;
  std::string tag;
  std::vector<std::int64_t> numbers;
  std::vector<std::string> texts;
};

/// How much a report says of the player and his hotel, in its last text.
enum class Context { None, Short, Long };

/// Installation settings, read from content/config/Publisher.json.
struct PublisherSettings {
  std::string privacyUrl;
  std::string supportUrl;
  std::string buildVersion;                 // empty: that of the game
  std::optional<bool> doConsentRulesApply;  // not set: not known yet
  static void Describe(engine::Fields<PublisherSettings>& fields);
};

/// The publisher's side of the game: remote configuration, analytics, consent, the state without adverts. On a desktop
/// the remote configuration is a file of the game, and reports go to a file of the player.
class Publisher {
 public:
  /// `saveFolder` empty: reports are only kept in memory.
  explicit Publisher(const std::filesystem::path& saveFolder);
  ~Publisher();

  /// From then on the remote document is there. Start-up waits for it.
  bool IsInitialised() const { return true; }
  void ReportLoaded();

  /// The remote values as a JSON object of keys; whoever reads it lays it over built-in defaults. The number changes
  /// with the document, and no two publishers of one run share it.
  const std::string& RemoteDocument() const { return _remoteDocument; }
  int RemoteRevision() const { return _remoteRevision; }
  void SetRemoteDocument(std::string document);

  /// Each ends with the short context.
  void Track(std::string name, std::vector<std::int64_t> numbers = {}, std::vector<std::string> texts = {});
  void TrackTagged(std::string name, std::string tag, std::vector<std::int64_t> numbers,
                   std::vector<std::string> texts);
  void TrackRewardedOfferShown(std::string placement);
  void TrackGemIncome(std::int64_t amount, std::int64_t balance, std::string place);
  void TrackGemOutcome(std::int64_t amount, std::int64_t balance, std::string place);
  /// These end with the long one.
  void TrackLevelStarted(int level);
  void TrackLevelCompleted(int level);
  /// These say nothing of the player.
  void TrackAlone(std::string name, std::vector<std::int64_t> numbers = {}, std::vector<std::string> texts = {});
  void TrackTutorialStep(std::string tutorial, std::string step);
  void TrackPurchase(std::string productId);

  /// Somebody will say what the contexts are: reports that have one wait for him.
  void WaitForContext();
  /// Empty texts until then, unless they wait.
  void SetContext(std::function<std::string(Context)> describe);

  /// Each report, and how it stands in the file.
  engine::Event<const Report&, const std::string&> OnReport;
  /// The last reports, oldest first.
  const std::deque<Report>& RecentReports() const { return _recent; }

  /// Whether the privacy rules apply to this player; empty while nobody knows.
  std::optional<bool> DoConsentRulesApply() const;
  void RevokeConsent();
  void OpenPrivacyPolicy();
  void OpenSupport();
  void ShowRateApp();
  /// Asks the player whether he likes the game; supplied by the game's interface.
  std::function<void()> rateAsker;

  /// The player paid for a game without adverts.
  bool IsPremium() const;
  void SetPremium(bool isPremium);

  /// Names this installation; made when first asked for.
  std::string DeviceId();
  void SetDeviceId(std::string id);

  /// What it calls this build; by itself it has no other name than that of the game.
  std::string BuildVersion(const std::string& ofGame) const {
    return _settings.buildVersion.empty() ? ofGame : _settings.buildVersion;
  }
  struct Memory {
    int freeMegabytes = 0, totalMegabytes = 0;
  };
  Memory MemoryNow() const;

 private:
  void Send(Report report, Context context);
  std::string Describe(Context context) const;
  void Finish(Report report, Context context, engine::Date time);

  PublisherSettings _settings;
  std::string _remoteDocument;
  static inline int _lastRevision = 0;
  int _remoteRevision = ++_lastRevision;
  std::function<std::string(Context)> _describe;
  struct Waiting {
    Report report;
    Context context;
    engine::Date time;
  };
  std::vector<Waiting> _waiting;
  bool _isWaiting = false;
  ReportFile _file;
  std::deque<Report> _recent;
};

}  // namespace kit
