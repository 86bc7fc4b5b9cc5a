#pragma once

#include <memory>

#include "core/Disposable.h"
#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace game {
class IncomeBooster;

/// Runs the minutes of double income that are handed out as rewards; what is left of the last ones comes on top. What
/// is left of any when the game ends goes on at the next start.
class GivenBooster : public engine::Mortal {
 public:
  /// The source of those from the chain of gifts. Each of them is reported, with the time of all.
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
