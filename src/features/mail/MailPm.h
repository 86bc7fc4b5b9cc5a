#pragma once

#include "core/Saved.h"
#include "economy/Rewards.h"
#include "engine/task/Task.h"

namespace game::mail {

/// A mail whose rewards the player still has to get. It is saved before it is claimed, and removed in the step that
/// pays it: even if the game ends in between, it is paid exactly once.
struct OwedMail {
  std::string id;  // none: nothing is owed
  Rewards attachment;
  static void Describe(engine::Fields<OwedMail>& fields);
};

/// Brings the player what the game's makers have sent him: one mail at each start of the game.
class MailPm : public engine::Mortal {
 public:
  MailPm();

  /// Claims the mail that is owed, and pays its rewards. Returns none when nothing is owed, or when the mail must wait
  /// for the next hotel.
  engine::Task<Rewards> TryGiveReward();

 private:
  engine::Task<> PostRequest();
  void ParceMails(const std::string& mainJson) const;
  engine::Task<bool> SetMailAsReadAndClaimed(std::string id) const;

  bool _isAnswered = false;
};

}  // namespace game::mail
