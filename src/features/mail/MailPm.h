#pragma once

#include "core/Saved.h"
#include "economy/Rewards.h"
#include "engine/task/Task.h"

namespace game::mail {

/// A mail whose rewards the player still has to get. It is noted before it is claimed, and struck out in the step that
/// pays it: whatever ends the game in between, it is paid once.
struct OwedMail {
  std::string id;  // none: nothing is owed
  Rewards attachment;
  static void Describe(engine::Fields<OwedMail>& fields);
};

/// Brings the player what the game's makers have sent him: one mail a start.
class MailPm : public engine::Mortal {
 public:
  MailPm();

  /// Claims what is owed, and pays it. Empty when there is nothing, or when it must wait for the next hotel.
  engine::Task<Rewards> TryGiveReward();

 private:
  engine::Task<> PostRequest();
  void ParceMails(const std::string& mainJson) const;
  engine::Task<bool> SetMailAsReadAndClaimed(std::string id) const;

  bool _isAnswered = false;
};

}  // namespace game::mail
