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

/// How much a report says about the player and his hotel, in its last text.
enum class Context { None, Short, Long };

/// Installation settings, read from content/config/Publisher.json.
struct PublisherSettings {
  std::string privacyUrl;
  std::string supportUrl;
  std::string buildVersion;                 // empty: the version of the game
  std::optional<bool> doConsentRulesApply;  // not set: not known yet
  static void Describe(engine::Fields<PublisherSettings>& fields);
};

/// The publisher's services: remote configuration, analytics, consent, and whether the player has paid for a game
/// without adverts. On a desktop the remote configuration is a file in the game's content, and reports go to a file
/// beside the saved game.
class Publisher {
 public:
  /// `saveFolder` empty: reports are only kept in memory.
  explicit Publisher(const std::filesystem::path& saveFolder);
  ~Publisher();

  /// Whether the remote document is there. Start-up waits for it.
  bool IsInitialised() const { return true; }
  void ReportLoaded();

  /// The remote values as a JSON object; they override the built-in defaults of whoever reads them. The revision
  /// changes with the document, and no two publishers of one run share it.
  const std::string& RemoteDocument() const { return _remoteDocument; }
  int RemoteRevision() const { return _remoteRevision; }
  void SetRemoteDocument(std::string document);

  /// These reports end with `Context::Short`.
  void Track(std::string name, std::vector<std::int64_t> numbers = {}, std::vector<std::string> texts = {});
  void TrackTagged(std::string name, std::string tag, std::vector<std::int64_t> numbers,
                   std::vector<std::string> texts);
  void TrackRewardedOfferShown(std::string placement);
  void TrackGemIncome(std::int64_t amount, std::int64_t balance, std::string place);
  void TrackGemOutcome(std::int64_t amount, std::int64_t balance, std::string place);
  /// These reports end with `Context::Long`.
  void TrackLevelStarted(int level);
  void TrackLevelCompleted(int level);
  /// These reports say nothing about the player.
  void TrackAlone(std::string name, std::vector<std::int64_t> numbers = {}, std::vector<std::string> texts = {});
  void TrackTutorialStep(std::string tutorial, std::string step);
  void TrackPurchase(std::string productId);

  /// Announces that `SetContext` will be called: until then, reports that need a context are held back.
  void WaitForContext();
  /// Sets the function that describes the player and his hotel for reports. Without it the description is empty.
  void SetContext(std::function<std::string(Context)> describe);

  /// Raised with each report and its line in the report file.
  engine::Event<const Report&, const std::string&> OnReport;
  /// The last reports, oldest first.
  const std::deque<Report>& RecentReports() const { return _recent; }

  /// Whether privacy rules apply to this player and he hasn't revoked his consent yet; empty while nobody knows.
  std::optional<bool> DoConsentRulesApply() const;
  void RevokeConsent();
  void OpenPrivacyPolicy();
  void OpenSupport();
  void ShowRateApp();
  /// Asks the player whether he likes the game; supplied by the game's interface.
  std::function<void()> rateAsker;

  /// Whether the player has paid for a game without adverts.
  bool IsPremium() const;
  void SetPremium(bool isPremium);

  /// A random id of this installation, created at the first call. A saved game from the cloud brings its own.
  std::string DeviceId();
  void SetDeviceId(std::string id);

  /// The publisher's own name for this build, or the game's version when it has none.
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
