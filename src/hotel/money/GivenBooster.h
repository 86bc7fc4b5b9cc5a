#pragma once

#include <memory>

#include "core/Disposable.h"
#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace game {
class IncomeBooster;

/// Runs the minutes of double income that are given as rewards; new ones are added to what is left. What is left of any
/// `IncomeBooster` when the game ends goes on at the next start.
class GivenBooster : public engine::Mortal {
 public:
  /// The source name of boosters from the chain of gifts (`features/endless_offer`). These are reported even when they
  /// only prolong an earlier reward, and then with the total time.
  static constexpr const char* kOfChain = "endless_offer";

  GivenBooster();
  ~GivenBooster() override;

 private:
  void Start(int minutes, const std::string& source);
  engine::Task<> Begin(bool isNew);
  void Keep() const;

  std::unique_ptr<IncomeBooster> _booster;
  DisposablePtr _requests;
};

}  // namespace game
