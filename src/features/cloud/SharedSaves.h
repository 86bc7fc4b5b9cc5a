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
  std::string OwnerID;  // a hash of who left it there: his id would open his account
  static void Describe(engine::Fields<SaveRecord>& fields);
};

/// Games that testers share by a name. The list lies in an account that all of them use, each game in one of its own;
/// the player's own account is never touched. Everything throws when it wasn't done.
class SharedSaves : public engine::Mortal {
 public:
  /// Opens another account of the backend; its id is its only key.
  using OpenAccount = std::function<std::unique_ptr<kit::Backend>(std::string account)>;

  SharedSaves(OpenAccount open, const std::string& listAccount, const std::string& player);
  ~SharedSaves() override;

  engine::Task<std::vector<SaveRecord>> List();
  /// The game as it is now, in place of one that has this name.
  engine::Task<> Upload(std::string name);
  /// Leaves it for the next start, once all of it is here.
  engine::Task<> Apply(SaveRecord record);
  /// From the list only.
  engine::Task<> Remove(std::string name);

  bool IsOwn(const SaveRecord& record) const { return record.OwnerID == _owner; }

 private:
  OpenAccount _open;
  std::unique_ptr<kit::Backend> _list;
  std::string _owner;
};

/// What a copy from the cloud makes of these preferences; settings of the device stay. Throws when it isn't whole, or
/// no game.
engine::Preferences::ValueMap GameFrom(const std::vector<kit::CloudObject>& copy);

}  // namespace game::cloud
