/*
 * Decides at the start whether to go on with the game here or the copy in the cloud, and later
 * uploads what has changed. A copy is recognized by its time stamp, which is compared with the
 * times noted here as confirmed, sent or refused. Nothing is uploaded until that check has set
 * _isSaveAwailable. ForceSaveToCloud only records a wish, which OnGameSaved carries out when the
 * game is next saved. Changes gather in _dirtySavesForCloud, which is kept in the preferences too,
 * so that unconfirmed ones survive a restart.
 */
#include "features/cloud/CloudConnect.h"

#include <algorithm>

#include "core/Collections.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/SaveCheck.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"
#include "features/cloud/CloudValues.h"
#include "features/cloud/KitValues.h"
#include "hotel/Retry.h"
#include "kit/Backend.h"
#include "kit/Kit.h"
#include "kit/Sha256.h"
#include "ui/Popup.h"

namespace game::cloud {

namespace {

constexpr const char* kTimeKey = "comparison_datetime";       // time of the copy last loaded, or uploaded and confirmed
constexpr const char* kSentKey = "comparison_datetime_sent";  // times of later uploads that aren't confirmed
constexpr const char* kSeenKey = "comparison_datetime_seen";  // time of the copy that the player has refused
constexpr const char* kSavedGameKey = "savedGame";

engine::Preferences& Store() { return engine::App::Get().preferences; }

/// Whether the copy that this device sent has higher hotel levels than the game here, which must then have been
/// damaged.
bool HasLostProgress(const BaseValues& ownCopy) {
  const auto summary = SummarizeCloud(ownCopy);
  // A copy without a summary counts as no loss, and so do equal levels: 12 here against 12 there
  // is false, 11 against 12 is true.
  return summary && SummarizeLocal(true).HotelsSummLevel < summary->HotelsSummLevel;
}

void ReportSave(const char* type, const std::string& message) { Report("cloud_save", type, message); }
void ReportOutcome(const char* outcome) { ReportSave("info", fmt::format("Check cloud save. rs = '{}'", outcome)); }

std::string TextOf(const std::string& object) {
  const auto data = engine::ParseJson<JsonData>(object);
  return data.Value.value_or("");
}

}  // namespace

void Report(const char* event, const char* type, const std::string& message) {
  engine::LogInfo("{} {}: {}", event, type, message);
  const engine::OrderedMap<std::string, std::string> report{{"Type", type}, {"Message", message}};
  kit::Kit::Get().publisher.TrackAlone(event, {}, {engine::ToJson(report)});
}

std::unique_ptr<kit::Backend> OpenAccount(std::string id) {
  const TessomGameConfig& remote = Remote();
  auto account = std::make_unique<kit::Backend>(kit::Backend::Settings{
      .address = fmt::format("{}://{}:{}", remote.CloudSaveScheme, remote.CloudSaveHost, remote.CloudSavePort),
      .serverKey = remote.CloudSaveServerKey,
      .account = std::move(id),
      .collection = remote.CloudSaveCollection});
  account->pace = kit::Kit::Get().backendPace;
  return account;
}

// Takes up the marks that SaveDirtyToPrefs left, then hooks into CloudPlayerPrefs to collect new
// ones.
CloudConnect::CloudConnect(kit::Backend& backend) : _backend(backend) {
  engine::OrderedMap<std::string, std::string> dirty;
  const std::string text = Store().GetText(kDirtyKey);
  if (!text.empty() && engine::FromJson(text, dirty)) _dirtySavesForCloud.insert(dirty.begin(), dirty.end());
  CloudPlayerPrefs::AddToDirtyForCloud = [this](const std::string& key, const PrefsValue& value, bool isNeedDelete) {
    AddToDirtyForCloud(key, value, isNeedDelete);
  };
}

// The hook holds a bare `this`, so it must not outlive the object.
CloudConnect::~CloudConnect() { CloudPlayerPrefs::AddToDirtyForCloud = nullptr; }

// --- What the cloud doesn't have yet ---

void CloudConnect::AddToDirtyForCloud(const std::string& key, const PrefsValue& value, bool isNeedDelete) {
  // A later change of the same key replaces the earlier one, so only the newest value is uploaded.
  // A deletion is kept as a mark as well.
  _dirtySavesForCloud[key] = ConvertToJsonString(value, isNeedDelete);
}

void CloudConnect::SaveDirtyToPrefs() const {
  std::string text;
  for (const auto& [key, value] : _dirtySavesForCloud) {
    // The values are already JSON text and are encoded once more as strings, because the
    // constructor reads them back into a map of strings.
    text += (text.empty() ? "{" : ",") + engine::ToJson(key) + ":" + engine::ToJson(value);
  }
  Store().SetMinorText(kDirtyKey, text.empty() ? "" : text + "}");
}

// --- Whose copy is it? ---

std::vector<std::string> CloudConnect::SentTimes() {
  std::vector<std::string> times;
  engine::FromJson(Store().GetText(kSentKey), times);
  return times;
}

bool CloudConnect::IsSentFromHere(const std::string& time) const {
  // The confirmed time can also be that of a loaded copy, which then counts as this device's own.
  // Unconfirmed times count because an upload may have arrived although its answer was lost.
  return time == Store().GetText(kTimeKey) || Contains(SentTimes(), time);
}

bool CloudConnect::IsKnown(const std::string& time) const {
  return IsSentFromHere(time) || time == Store().GetText(kSeenKey);
}

bool CloudConnect::KnowsCopy() { return Store().Has(kTimeKey) || Store().Has(kSentKey) || Store().Has(kSeenKey); }

void CloudConnect::ForgetCopy() {
  for (const char* key : {kTimeKey, kSentKey, kSeenKey}) Store().Delete(key);
}

// Turns the newest own copy into a refused one within `next`, while the notes are read from the
// present preferences. With sent times 5 and 8, 8 becomes the seen time. The copy stays known, so
// the player isn't asked, but it no longer counts as sent from here, so lower levels aren't taken
// for damage.
void CloudConnect::DisownCopy(engine::Preferences::ValueMap& next) {
  const auto sent = SentTimes();
  const std::string last = sent.empty() ? Store().GetText(kTimeKey) : sent.back();
  if (last.empty()) return;
  for (const char* key : {kTimeKey, kSentKey}) next.erase(key);
  next[kSeenKey] = last;
}

/// Replaces everything that was noted about the copy before.
void CloudConnect::NoteCopy(const char* key, const std::string& time) {
  ForgetCopy();
  Store().SetText(key, time);
}

// --- At the start ---

engine::Task<> CloudConnect::TryConnectAndLoad() {
  try {
    co_await Connect();
  } catch (const std::exception& error) {
    ReportSave("error", fmt::format("The cloud doesn't answer: {}", error.what()));
  }
  if (!_isSaveAwailable) engine::LogWarning("Nothing is uploaded until the next start");
}

/// The reports hold a hash of the player's id, never that id or the session's token: either would open the account.
engine::Task<> CloudConnect::SignIn() {
  const std::string player = kit::ShortHash(kit::Kit::Get().signIn.Current().id);
  Report("backend_service", "info", "Signs in player " + player);
  // Taken before the request, so the reported end isn't too late: a start at 10:00 and 3600
  // seconds give 11:00.
  const engine::Date start = engine::App::Get().clock.UtcNow();
  double seconds = 0;
  try {
    seconds = co_await _backend.SignIn();
  } catch (const std::exception& error) {
    // Wrapped so that the report in TryConnectAndLoad tells a failed login from a failed read.
    throw std::runtime_error(fmt::format("the login failed, so there is no session: {}", error.what()));
  }
  Report("backend_token", "info", player);
  Report("backend_service", "info",
         fmt::format("New session: player {}, from {} to {}", player, start.ToText(),
                     (start + engine::TimeSpan::FromSeconds(seconds)).ToText()));
}

engine::Task<> CloudConnect::Connect() {
  co_await SignIn();
  BaseValues cloud;
  // Only the time stamp and a few values for the summary are read; the whole copy is loaded only
  // if the player chooses it.
  const std::vector<std::string> keys{kTimeKey, "Gem", kSavedGameKey, "cloudRewardDictKey", "LastTimeGameSavedNew"};
  for (const kit::CloudObject& object : co_await _backend.Read(keys)) cloud[object.key] = object.value;
  if (!cloud.contains(kTimeKey)) {
    // Without a time nobody can tell whose copy it is. The exception keeps uploads off, so that it
    // isn't overwritten. With neither time nor game the cloud counts as empty, and uploads may
    // begin.
    if (cloud.contains(kSavedGameKey)) throw std::runtime_error("the copy in the cloud has no time stamp");
    ReportOutcome("NoData");
    _isSaveAwailable = true;
    co_return;
  }
  ReportSave("info", "Check cloud save.Mode = 'login'");
  const std::string time = TextOf(cloud[kTimeKey]);
  const bool isDamaged = IsSentFromHere(time) && HasLostProgress(cloud);
  // An unknown copy leads to the question, and so does an own copy that is ahead of the game here.
  // A refused copy doesn't, whatever its levels.
  if (!IsKnown(time) || isDamaged) co_return co_await Choose(cloud, time);
  ReportOutcome("AsIs");
  _isSaveAwailable = true;
}

engine::Task<> CloudConnect::Choose(BaseValues cloud, std::string cloudTime) {
  const auto summary = SummarizeCloud(cloud);
  // With no summary there is nothing to offer, and uploads stay off, so the copy remains as it is.
  if (!summary) co_return;
  SaveBaseData local = SummarizeLocal(KnowsCopy());
  // A damaged game counts as the oldest, even if it was saved last. If this device sent the copy, the player is only
  // asked because the game here is damaged.
  if (IsSaveDamaged() || IsSentFromHere(cloudTime)) local.SaveTime = {};
  switch (co_await Ask(CopyChoice{local, *summary}, Opening::Above)) {
    // Nothing is noted and uploads stay off, so the question comes again at the next start.
    case Copy::None: break;
    case Copy::Local:
      ReportOutcome("UsedLocalSave");
      // This also makes the copy a known one, without which Write would refuse to replace it.
      NoteCopy(kSeenKey, cloudTime);  // the refused copy stays there until this game is uploaded
      NoteLossOfPurchases();
      _isSaveAwailable = _isWanted = true;
      break;
    case Copy::Cloud:
      _isSaveAwailable = co_await UseCloud();
      if (_isSaveAwailable) ReportOutcome("UsedCloudSave");
      break;
  }
}

/// Loads the whole copy or nothing. False when it can't be loaded, and the player doesn't want to try again.
engine::Task<bool> CloudConnect::UseCloud() {
  std::vector<kit::CloudObject> objects;
  while (objects.empty()) {
    try {
      objects = co_await _backend.ReadAll();
    } catch (const std::exception& error) {
      engine::LogError("The copy in the cloud can't be loaded: {}", error.what());
    }
    // An empty answer is treated like a failed one. The question stands outside the handler
    // because C++ doesn't allow co_await inside a catch block.
    if (objects.empty() && !co_await AskToRetry(true, true)) co_return false;
  }
  // Only a copy marked as whole may replace everything; one without the mark is laid over the
  // preferences that are here.
  if (Contains(objects, kWholeKey, &kit::CloudObject::key)) {
    // Preferences of the game that was here must not mix with those of the loaded one.
    const auto before = Store().Values();
    for (const auto& [key, value] : before) {
      if (!IsOfDevice(key)) Store().Delete(key);
    }
  }
  for (const kit::CloudObject& object : objects) LoadCloudDataToPlayerPrefs(object.key, object.value);
  ApplyKitValues();
  NoteLossOfPurchases();  // saved with the loaded game: the store may only restore the purchases at a later start
  Store().Delete(kSentKey);
  // Cleared after loading, so that no change of the previous game is later uploaded on top of the
  // loaded one.
  _dirtySavesForCloud.clear();
  SaveDirtyToPrefs();
  Store().Flush();
  co_return true;
}

// --- Uploads ---

void CloudConnect::ForceSaveToCloud() {
  if (_isSaveAwailable) {
    _isWanted = true;
  } else {
    engine::LogInfo("Nothing is uploaded until the copy in the cloud has been checked");
  }
}

CloudConnect::Marks CloudConnect::WholeGame() {
  Marks values;
  for (const auto& [key, value] : Store().Values()) {
    if (Travels(key)) values[key] = ConvertToJsonString(value, false);
  }
  // UseCloud looks for this mark before it deletes the preferences on a device.
  values[kWholeKey] = ConvertToJsonString(1, false);
  AddKitValues(values);
  return values;
}

engine::Task<> CloudConnect::ClearCloudSave() {
  // Switched off before the first wait, so that saving the game meanwhile doesn't start a new
  // upload.
  _isSaveAwailable = false;
  try {
    kit::CloudChange change;
    for (const kit::CloudObject& object : co_await _backend.ReadAll()) change.deleted.push_back(object.key);
    co_await _backend.Write(std::move(change));
    engine::LogInfo("Deleted objects.");
  } catch (const std::exception& error) {
    engine::LogWarning("The copy in the cloud can't be deleted: {}", error.what());
  }
}

void CloudConnect::OnGameSaved() {
  if (!CloudPlayerPrefs::ModificationEnabled) return;
  // Done at each such save, even if no upload follows, so that the marks aren't lost with the
  // process.
  SaveDirtyToPrefs();
  // The wish is tested last and used up only if an upload really starts. One made while another
  // upload is running therefore stays for a later save.
  if (!_isSaveAwailable || _isUploading || !std::exchange(_isWanted, false)) return;
  Marks values = _dirtySavesForCloud;
  if (_isWholeDue) {
    values = WholeGame();
  } else {
    AddKitValues(values);
  }
  const std::string time = std::to_string(engine::App::Get().clock.DeviceNow().UnixTicks());
  values[kTimeKey] = ConvertToJsonString(time, false);
  std::vector<std::string> sent = SentTimes();
  sent.push_back(time);
  Store().SetText(kSentKey, engine::ToJson(sent));  // noted before the upload, since its answer may get lost
  // Two sets go along: the values to send, with time and kit values added, and the marks as they
  // are now, to be compared when the upload is confirmed.
  Upload(time, std::move(values), _dirtySavesForCloud, _isWholeDue).Detach();
}

engine::Task<> CloudConnect::Upload(std::string time, Marks values, Marks marks, bool isWhole) {
  ReportSave("info", "Trying to upload game save");
  _isUploading = true;
  bool isKept = false;
  try {
    isKept = co_await Write(std::move(values), isWhole);
  } catch (const std::exception& error) {
    engine::LogWarning("The upload failed: {}", error.what());
  }
  _isUploading = false;
  // The marks and the sent time stay, so the next upload carries these changes again.
  if (!isKept) co_return ReportSave("error", "Failed to upload game save");
  NoteCopy(kTimeKey, time);
  if (isWhole) _isWholeDue = false;
  for (const auto& [key, value] : marks) {
    const auto mark = _dirtySavesForCloud.find(key);
    // Removed only if the value is still the one that was sent. If a key went up as 5 and became 6
    // meanwhile, its mark stays for the next upload.
    if (mark != _dirtySavesForCloud.end() && mark->second == value) _dirtySavesForCloud.erase(mark);
  }
  ReportSave("info", "Game save uploaded successfully");
}

engine::Task<bool> CloudConnect::Write(Marks values, bool isWhole) {
  const std::vector<std::string> keys{kTimeKey};
  // A whole upload needs all keys, to find those it must delete; for changes the time stamp is
  // enough.
  const std::vector<kit::CloudObject> present = isWhole ? co_await _backend.ReadAll() : co_await _backend.Read(keys);
  const auto last = std::ranges::find(present, kTimeKey, &kit::CloudObject::key);
  if (last != present.end() && !IsKnown(TextOf(last->value))) {
    engine::LogWarning("Another device has uploaded its game meanwhile: the player is asked at the next start");
    _isSaveAwailable = false;
    co_return false;
  }
  if (last == present.end() && !isWhole) {
    _isWholeDue = true;  // the copy that these changes belong to is gone: the next upload sends everything
    co_return false;
  }
  kit::CloudChange change;
  // Ties the write to the version of the time stamp just read, or 0 if there was none, so that an
  // upload from another device in between isn't overwritten unnoticed.
  change.expected = {{kTimeKey, "", last == present.end() ? 0 : last->version}};
  for (const kit::CloudObject& object : present) {
    // What the game no longer has must leave the cloud too, or a later download would bring it
    // back.
    if (isWhole && !values.contains(object.key)) change.deleted.push_back(object.key);
  }
  for (auto& [key, value] : values) change.written.push_back({key, std::move(value)});
  co_return co_await _backend.Write(std::move(change));
}

}  // namespace game::cloud
