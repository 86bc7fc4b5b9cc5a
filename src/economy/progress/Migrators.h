#pragma once

#include "economy/progress/MigrationSystem.h"

/// The steps, named by the version that they start from.
namespace game {

/// All hotels shared one money: each gets its own, and gems make up for the rest.
class UndefinedVersionMigrator : public Migrator {
 public:
  void ModifySaves() const override;
};

/// Rooms began to need water and electricity: the stations are built as far as the rooms need it.
class VersionMigrator_1_0_21 : public Migrator {
 public:
  void ModifySaves() const override;
};

/// Tickets went: gems are owed for them.
class VersionMigrator_1_1_0 : public Migrator {
 public:
  void ModifySaves() const override;
};

/// Buttons that cost gems open later: not for those who know them.
class VersionMigrator_1_2_0 : public Migrator {
 public:
  void ModifySaves() const override;
};

/// What rooms need was counted anew.
class VersionMigrator_1_2_1 : public Migrator {
 public:
  void ModifySaves() const override;
};

/// Character levels came; the record of the pass became shorter.
class VersionMigrator_1_4_0 : public Migrator {
 public:
  void ModifySaves() const override;
};

/// Adverts can wait for the first rewarded one: those who play already have seen it.
class VersionMigrator_1_5_0 : public Migrator {
 public:
  void ModifySaves() const override;
};

}  // namespace game
