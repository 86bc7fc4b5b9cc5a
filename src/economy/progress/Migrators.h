#pragma once

#include "economy/progress/MigrationSystem.h"

/// The steps, named by the version that they start from.
namespace game {

/// All hotels shared one currency: now each gets its own, and gems make up for the rest.
class UndefinedVersionMigrator : public Migrator {
 public:
  void ModifySaves() const override;
};

/// Rooms began to need water and electricity: the stations are built far enough for any single room.
class VersionMigrator_1_0_21 : public Migrator {
 public:
  void ModifySaves() const override;
};

/// Tickets were abolished: the player is owed gems for them.
class VersionMigrator_1_1_0 : public Migrator {
 public:
  void ModifySaves() const override;
};

/// Buttons that cost gems now open later, except for players who know them already.
class VersionMigrator_1_2_0 : public Migrator {
 public:
  void ModifySaves() const override;
};

/// The needs of rooms changed: the stations catch up with them.
class VersionMigrator_1_2_1 : public Migrator {
 public:
  void ModifySaves() const override;
};

/// Character levels were introduced, and the saved battle pass got a shorter format.
class VersionMigrator_1_4_0 : public Migrator {
 public:
  void ModifySaves() const override;
};

/// Other adverts can now wait for the first rewarded one: existing players count as having seen it.
class VersionMigrator_1_5_0 : public Migrator {
 public:
  void ModifySaves() const override;
};

}  // namespace game
