#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace game {
struct SavedGameData;

/// Brings the preferences of one older release to the layout of the next.
class Migrator {
 public:
  virtual ~Migrator() = default;
  /// May use the configuration of the game; its saved progress hasn't been read yet.
  virtual void ModifySaves() const = 0;

 protected:
  /// A saved game that can't be read is kept under a backup key, and a new one takes its place.
  static SavedGameData ReadSavedGame();
  static void WriteSavedGame(const SavedGameData& game);
};

/// Runs before the saved progress is read: each release that changed its layout has a step, and the preference
/// "SaveVersion" tells which ones are still to come.
class MigrationSystem {
 public:
  static constexpr const char* ActualSaveVersion = "1_7_0";

  MigrationSystem();
  void ExecuteMigration() const;

 private:
  struct Step {
    std::string savedVersion;
    std::unique_ptr<Migrator> migrator;
    std::string nextVersion;
  };
  const Step* FindStep(const std::string& savedVersion) const;

  std::vector<Step> _steps;
};

}  // namespace game
