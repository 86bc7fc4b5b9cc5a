#pragma once

#include "tests/support/TestRun.h"
#include "ui/PopupManager.h"
#include "ui/ScreenManager.h"

namespace tests {

/// Types that the game itself doesn't use: `kSlow` fades slowly, `kShop` and `kSudden` are stackable, `kSudden` has no
/// animation, `kHint` is only a hint, and the prefab of `kNoPopup` is no popup.
constexpr auto kSlow = game::PopupType::UpgradeoomPopup, kShop = game::PopupType::MapPopup,
               kSudden = game::PopupType::DailyReward, kHint = game::PopupType::ModularEventHWStart,
               kNoPopup = game::PopupType::CustomizeRoomPopup;

/// A popup that counts what happens to it.
class TestPopup : public game::PopupBase {
 public:
  static inline int initialized = 0, deinitialized = 0;
  static inline bool failsToShow = false;  // makes the next popup fail

  static void Describe(engine::Fields<TestPopup>& fields) { fields.Inherit<PopupBase>(); }
  void Initialize(const std::shared_ptr<PopupData>&) override { ++initialized; }
  void Deinitialize() override { ++deinitialized; }
  void OnShow() override {
    if (std::exchange(failsToShow, false)) throw std::runtime_error("nothing to show");
    PopupBase::OnShow();
  }
};

class TestScreen : public game::ScreenBase {
 public:
  static void Describe(engine::Fields<TestScreen>& fields) { fields.Inherit<ScreenBase>(); }
};

/// Content with some popups and screens that come and go in different ways, and their managers.
class InterfaceRoot {
 public:
  explicit InterfaceRoot(std::uint64_t seed = 1);

  engine::Node& Below(std::string_view name) const { return *root->Find(name); }

  TemporaryFolder content;
  std::unique_ptr<TestRun> run;
  engine::Node* root;
  game::PopupManager* popups;
  game::ScreenManager* screens;
};

}  // namespace tests
