#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/CloudPlayerPrefs.h"
#include "engine/base/Mortal.h"
#include "engine/task/Task.h"
#include "features/cloud/CloudSavePm.h"

namespace kit {
class Backend;
struct CloudObject;
}  // namespace kit

namespace game::cloud {

/// To the log and to the publisher.
void Report(const char* event, const char* type, const std::string& message);

/// An account of the backend that the remote values name. Its id is its only key.
std::unique_ptr<kit::Backend> OpenAccount(std::string id);

/// Keeps a copy of the saved game in the cloud, one object a preference.
///
/// No copy is replaced without the player's word. Whose copy lies there is told by the time that its last upload wrote:
/// one that was sent from here is our own, any other comes from another device, and the player chooses. Where anything
/// is in doubt (no answer, a copy that can't be read, no choice) the game goes on with what is here, and uploads
/// nothing until its next start.
class CloudConnect : public engine::Mortal {
 public:
  explicit CloudConnect(kit::Backend& backend);
  ~CloudConnect() override;

  /// A copy was kept from this device, or the player has chosen between one and the game here.
  static bool KnowsCopy();
  /// The player is asked at the next answer of the cloud, even if the copy there is his own.
  static void ForgetCopy();

  /// Before the saved game is read: opens the account, and puts the copy of the cloud in the place of the one here when
  /// the player chooses it.
  engine::Task<> TryConnectAndLoad();

  /// Wishes for an upload. It comes with the next save of the game, and holds that state and no other.
  void ForceSaveToCloud();
  /// All of the game as the cloud has it, without the time of its upload.
  static std::map<std::string, std::string, std::less<>> WholeGame();
  /// Deletes the copy there, and uploads nothing until the next start.
  engine::Task<> ClearCloudSave();
  /// All preferences belong together now, and are about to be written.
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
  std::vector<std::string> SentTimes() const;
  bool IsKnown(const std::string& time) const;
  static void NoteCopy(const char* key, const std::string& time);

  kit::Backend& _backend;
  Marks _dirtySavesForCloud;      // what the cloud doesn't have yet
  bool _isSaveAwailable = false;  // it is clear whose copy is in the cloud
  bool _isWholeDue = true;  // somebody may have played without marks: the first upload of a run leaves nothing out
  bool _isWanted = false;
  bool _isUploading = false;
};

}  // namespace game::cloud
