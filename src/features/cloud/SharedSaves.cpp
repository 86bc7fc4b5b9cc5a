/*
 * Keeps named saves that can be loaded in place of the current game. One account holds the list,
 * with a record for each name, and each save has an account of its own that its record points to.
 * Upload fills that account before it touches the list, and Apply reads it, has GameFrom check it
 * and leaves the result for the next start. Failures surface as exceptions, except in List, which
 * skips records it can't read.
 */
#include "features/cloud/SharedSaves.h"

#include "core/NextStart.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"
#include "features/cloud/CloudConnect.h"
#include "features/cloud/CloudSavePm.h"
#include "features/cloud/CloudValues.h"
#include "hotel/HotelsController.h"
#include "kit/Backend.h"
#include "kit/Sha256.h"

namespace game::cloud {

namespace {

// Turns a refused write into an exception, so that the steps after it don't run.
void Need(bool isDone) {
  if (!isDone) throw std::runtime_error("somebody else has written at the same moment");
}

}  // namespace

void SaveRecord::Describe(engine::Fields<SaveRecord>& fields) {
  using T = SaveRecord;
  fields.Add<&T::SaveName>("SaveName").Add<&T::SaveID>("SaveID").Add<&T::OwnerID>("OwnerID");
}

// The list's account stays open as long as this object, while those of the saves are opened for
// each call. Records carry a hash of the player, not the text passed in.
SharedSaves::SharedSaves(OpenAccount open, const std::string& listAccount, const std::string& player)
    : _open(std::move(open)), _list(_open(listAccount)), _owner(kit::Sha256Of(player)) {}

SharedSaves::~SharedSaves() = default;

engine::Task<std::vector<SaveRecord>> SharedSaves::List() {
  std::vector<SaveRecord> records;
  for (const kit::CloudObject& object : co_await _list->ReadAll()) {
    JsonData data;
    SaveRecord record;
    std::string problem;
    if (!TryConvertToJsonData(object.value, data)) continue;
    if (engine::FromJson(data.Value.value_or(""), record, &problem)) {
      records.push_back(std::move(record));
    } else {
      engine::LogWarning("Could not deserialize saveRecordString. {}", problem);
    }
  }
  co_return records;
}

/// The game only enters the list once all of it is uploaded.
engine::Task<> SharedSaves::Upload(std::string name) {
  // Comes before WholeGame, so that the upload has the current state and not that of an earlier
  // save.
  if (!The<HotelsController>().SaveNow()) throw std::runtime_error("the game can't be saved now");
  // The account follows from the name: "Rome" is kept in csu_Rome. Uploading under a name again
  // therefore writes to the same account.
  const SaveRecord record{name, "csu_" + name, _owner};
  const auto account = _open(record.SaveID);
  const auto game = CloudConnect::WholeGame();
  kit::CloudChange change;
  for (const auto& [key, value] : game) change.written.push_back({key, value});
  // Keys left from an earlier save of that name would otherwise mix with the new game when it is
  // loaded. They are deleted in the same change that writes the new values.
  for (const kit::CloudObject& old : co_await account->ReadAll()) {
    if (!game.contains(old.key)) change.deleted.push_back(old.key);
  }
  Need(co_await account->Write(std::move(change)));
  kit::CloudChange entry;
  entry.written = {{name, ConvertToJsonString(engine::ToJson(record), false)}};
  Need(co_await _list->Write(std::move(entry)));
}

engine::Task<> SharedSaves::Apply(SaveRecord record) {
  const auto account = _open(record.SaveID);
  // Reading and checking come first: if either throws, the running game hasn't been touched.
  auto game = GameFrom(co_await account->ReadAll());
  The<HotelsController>().SaveNow();  // a last save of the game that is being replaced
  CloudConnect::DisownCopy(game);
  if (!LeaveForNextStart(std::move(game))) throw std::runtime_error("it can't be written to the disk");
}

engine::Task<> SharedSaves::Remove(std::string name) {
  kit::CloudChange change;
  // Takes the save off the list only. Its own account keeps the data.
  change.deleted = {std::move(name)};
  Need(co_await _list->Write(std::move(change)));
}

engine::Preferences::ValueMap GameFrom(const std::vector<kit::CloudObject>& copy) {
  engine::Preferences::ValueMap values;
  for (const auto& [key, value] : engine::App::Get().preferences.Values()) {
    if (IsOfDevice(key)) values[key] = value;
  }
  // The note of pending uploads counts as the device's and was copied by the loop above, but it
  // describes the game that is being replaced.
  values.erase(kDirtyKey);
  bool isWhole = false;
  for (const kit::CloudObject& object : copy) {
    // Has to be looked at before the filter below, because the mark itself is a key of the device
    // and is never copied into the values.
    isWhole |= object.key == kWholeKey;
    // One unreadable value rejects the whole copy here, whereas LoadCloudDataToPlayerPrefs logs it
    // and goes on.
    const auto data = engine::ParseJson<JsonData>(object.value);
    if (data.isNeedDelete == 0 && data.Value && !IsOfDevice(object.key)) values[object.key] = ToPrefsValue(data);
  }
  const auto game = values.find("savedGame");
  if (!isWhole || game == values.end()) throw std::runtime_error("the saved game is incomplete");
  SaveBaseData summary;
  // The summary is thrown away. The call is made for its exceptions, which stop a text that is no
  // game, or one without hotels, from replacing the current one.
  ReadGame(std::get<std::string>(game->second), summary);
  return values;
}

}  // namespace game::cloud
