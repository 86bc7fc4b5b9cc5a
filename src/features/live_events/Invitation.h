#pragma once

#include "engine/ui/Button.h"
#include "ui/Popup.h"
#include "ui/UIEventTimer.h"

namespace game::live_events {

/// Shows what the event is about.
struct Invitation {};

class InvitationPopup : public Popup<Invitation> {
 public:
  static void Describe(engine::Fields<InvitationPopup>& fields);
  void OnCreated() override;
  void Show(const Invitation& question) override;

 private:
  /// The creatures come running from the sides.
  void LetIn(engine::Node& creature, float from, float delay);

  engine::Ref<UIEventTimer> _timer;
  engine::Ref<engine::Button> _go;
  engine::Ref<engine::Node> _creature, _left, _right;
};

/// The ranking can't be told: nobody knows what time it is for the others.
struct RankingOffline {};

class OfflinePopup : public Popup<RankingOffline> {
 public:
  static void Describe(engine::Fields<OfflinePopup>& fields);
  void OnCreated() override;
  void Show(const RankingOffline& question) override;

 private:
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<engine::Button> _ok;
};

}  // namespace game::live_events
