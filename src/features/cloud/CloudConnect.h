#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/CloudPlayerPrefs.h"
#include "engine/base/Mortal.h"
#include "engine/prefs/Preferences.h"
#include "engine/task/Task.h"
#include "features/cloud/CloudSavePm.h"

namespace kit {
class Backend;
struct CloudObject;
}  // namespace kit

namespace game::cloud {

/// Writes to the log, and reports to the publisher.
void Report(const char* event, const char* type, const std::string& message);

/// Opens an account of the backend that the remote values name. The id alone gives access to it.
std::unique_ptr<kit::Backend> OpenAccount(std::string id);

/// Keeps a copy of the saved game in the cloud, one object for each preference.
///
/// No copy from another device is replaced without the player's consent. The time written by its last upload tells
/// whose copy it is: one that was sent from here is our own, any other comes from another device, and the player
/// chooses. Where anything is in doubt (no answer, a copy that can't be read, no choice) the game goes on with what is
/// here, and uploads nothing until its next start.
class CloudConnect : public engine::Mortal {
 public:
  explicit CloudConnect(kit::Backend& backend);
  ~CloudConnect() override;

  /// This device has tried to send a copy to the cloud, or the player has chosen between the one there and the game
  /// here.
  static bool KnowsCopy();
  /// Forgets where the copy in the cloud came from: the player is then asked about it at the next connection, even if
  /// this device sent it.
  static void ForgetCopy();
  /// Call it with the preferences of a game that replaces this one on purpose: the player isn't asked whether he would
  /// rather keep the copy of the old one.
  static void DisownCopy(engine::Preferences::ValueMap& next);

  /// Call it before the saved game is read: opens the account, and replaces the game here with the copy in the cloud if
  /// the player chooses that.
  engine::Task<> TryConnectAndLoad();

  /// Requests an upload. It happens with the next save of the game, and holds exactly that state.
  void ForceSaveToCloud();
  /// The game on this device in the cloud's format, without the time of its upload.
  static std::map<std::string, std::string, std::less<>> WholeGame();
  /// Deletes the copy in the cloud, and uploads nothing until the next start.
  engine::Task<> ClearCloudSave();
  /// Called when all preferences are consistent, and about to be written.
  void OnGameSaved();

  bool IsSaveAvailable() const { return _isSaveAwailable; }

 private:
  using Marks = std::map<std::string, std::string, std::less<>>;  // key to value, as the cloud has them

  void AddToDirtyForCloud(const std::string& key, const PrefsValue& value, bool isNeedDelete);
  void SaveDirtyToPrefs() const;
  engine::Task<> SignIn();
  engine::Task<> Connect();
  engine::Task<> Choose(BaseValues cloud, std::string cloudTime);
  engine::Task<bool> UseCloud();

  engine::Task<> Upload(std::string time, Marks values, Marks marks, bool isWhole);
  engine::Task<bool> Write(Marks values, bool isWhole);
  bool IsSentFromHere(const std::string& time) const;
  static std::vector<std::string> SentTimes();
  bool IsKnown(const std::string& time) const;
  static void NoteCopy(const char* key, const std::string& time);

  kit::Backend& _backend;
  Marks _dirtySavesForCloud;      // what the cloud doesn't have yet
  bool _isSaveAwailable = false;  // it is clear whose copy is in the cloud
  // the next upload sends everything; true at first, since changes aren't marked while cloud saving is off
  bool _isWholeDue = true;
  bool _isWanted = false;
  bool _isUploading = false;
};

}  // namespace game::cloud
