#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/prefs/Preferences.h"
#include "engine/task/Task.h"

namespace kit {
class Backend;
struct CloudObject;
}  // namespace kit

namespace game::cloud {

/// A game that a tester has left for others.
struct SaveRecord {
  std::string SaveName;
  std::string SaveID;   // the account that holds it
  std::string OwnerID;  // a hash of the tester's id: the id itself would open his account
  static void Describe(engine::Fields<SaveRecord>& fields);
};

/// Games that testers share by a name. The list lies in an account that all of them use, each game in one of its own;
/// the player's own account is never touched. Every call throws when it fails.
class SharedSaves : public engine::Mortal {
 public:
  /// Opens another account of the backend. The id alone gives access to it.
  using OpenAccount = std::function<std::unique_ptr<kit::Backend>(std::string account)>;

  SharedSaves(OpenAccount open, const std::string& listAccount, const std::string& player);
  ~SharedSaves() override;

  engine::Task<std::vector<SaveRecord>> List();
  /// Uploads the game as it is now, and replaces a shared game of the same name.
  engine::Task<> Upload(std::string name);
  /// Downloads a shared game, and leaves it on the disk for the next start to load.
  engine::Task<> Apply(SaveRecord record);
  /// Takes the game off the list; the account that holds it stays as it is.
  engine::Task<> Remove(std::string name);

  bool IsOwn(const SaveRecord& record) const { return record.OwnerID == _owner; }

 private:
  OpenAccount _open;
  std::unique_ptr<kit::Backend> _list;
  std::string _owner;
};

/// The preferences of this device with a copy from the cloud in place of its game; settings of the device stay. Throws
/// when the copy is incomplete or contains no game.
engine::Preferences::ValueMap GameFrom(const std::vector<kit::CloudObject>& copy);

}  // namespace game::cloud
