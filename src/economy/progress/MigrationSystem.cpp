/*
 * Brings the stored preferences up to the current save version, one step at a time. The
 * constructor builds a chain in which the next version of each step is the starting version of the
 * following one. ExecuteMigration looks up the step for the stored version, runs it, stores the
 * version it leads to and repeats until the current one is reached. The version lives in the same
 * preferences as the data that the steps rewrite, so both can be rolled back or flushed together.
 */
#include "economy/progress/MigrationSystem.h"

#include <algorithm>

#include "core/CloudPlayerPrefs.h"
#include "core/SavedRecord.h"
#include "economy/progress/Migrators.h"
#include "economy/progress/SavedGameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/prefs/Preferences.h"

namespace game {

namespace {

constexpr const char* kVersionKey = "SaveVersion";
constexpr const char* kSecondVersionKey = "SaveVersionAgain";
constexpr const char* kGameKey = "savedGame";

/// Stored twice: a current save that lost its version would be taken for the oldest one, and migrating it again would
/// spoil it.
std::string SavedVersion() {
  const std::string version = CloudPlayerPrefs::GetString(kVersionKey);
  return version.empty() ? CloudPlayerPrefs::GetString(kSecondVersionKey) : version;
}
void ChangeSaveVersion(const std::string& version) {
  CloudPlayerPrefs::SetString(kVersionKey, version);
  CloudPlayerPrefs::SetString(kSecondVersionKey, version);
}

}  // namespace

SavedGameData Migrator::ReadSavedGame() {
  SavedGameData game;
  ReadSavedRecord(kGameKey, CloudPlayerPrefs::GetString(kGameKey), game);
  return game;
}

void Migrator::WriteSavedGame(const SavedGameData& game) {
  CloudPlayerPrefs::SetString(kGameKey, engine::ToJson(game));
}

// The last step must end at ActualSaveVersion, or the loop stops at a version without a step. A
// save at "1_4_0" runs two steps: to "1_5_0", then to the current version.
MigrationSystem::MigrationSystem() {
  _steps.push_back({"undefined", std::make_unique<UndefinedVersionMigrator>(), "1_0_21"});
  _steps.push_back({"1_0_21", std::make_unique<VersionMigrator_1_0_21>(), "1_1_0"});
  _steps.push_back({"1_1_0", std::make_unique<VersionMigrator_1_1_0>(), "1_2_0"});
  _steps.push_back({"1_2_0", std::make_unique<VersionMigrator_1_2_0>(), "1_2_1"});
  _steps.push_back({"1_2_1", std::make_unique<VersionMigrator_1_2_1>(), "1_4_0"});
  _steps.push_back({"1_4_0", std::make_unique<VersionMigrator_1_4_0>(), "1_5_0"});
  _steps.push_back({"1_5_0", std::make_unique<VersionMigrator_1_5_0>(), ActualSaveVersion});
}

const MigrationSystem::Step* MigrationSystem::FindStep(const std::string& savedVersion) const {
  const auto found = std::ranges::find(_steps, savedVersion, &Step::savedVersion);
  return found == _steps.end() ? nullptr : &*found;
}

void MigrationSystem::ExecuteMigration() const {
  // Without a saved game there is nothing to convert, so the current version is noted at once and
  // no step runs later on.
  if (CloudPlayerPrefs::GetString(kGameKey).empty()) return ChangeSaveVersion(ActualSaveVersion);
  if (SavedVersion().empty()) ChangeSaveVersion("undefined");
  if (SavedVersion() == ActualSaveVersion) {
    // Writes both keys again, which restores one that was lost.
    ChangeSaveVersion(ActualSaveVersion);
    return engine::LogInfo("Player saves are up to date");
  }

  engine::Preferences& store = engine::App::Get().preferences;
  while (SavedVersion() != ActualSaveVersion) {
    const Step* step = FindStep(SavedVersion());
    if (!step) {
      engine::LogError(
          "There is no applicable migrator for version {} to migrate from. Saves migration hasn't executed",
          SavedVersion());
      break;
    }
    // A step and its version reach the disk together or not at all.
    const engine::Preferences before = store;
    try {
      step->migrator->ModifySaves();
    } catch (const std::exception& error) {
      // Drops whatever the failed step had already written. The version is still the old one, so
      // the next call tries this step again, while earlier steps stay done.
      store = before;
      engine::LogError("The save can't be brought from version {} to {}: {}", step->savedVersion, step->nextVersion,
                       error.what());
      break;
    }
    ChangeSaveVersion(step->nextVersion);
    store.Flush();
  }
  engine::LogInfo("Player saves have been migrated to save version {}", SavedVersion());
}

}  // namespace game
