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
  /// Lets a creature run in from the side to its place in the popup.
  void LetIn(engine::Node& creature, float from, float delay);

  engine::Ref<UIEventTimer> _timer;
  engine::Ref<engine::Button> _go;
  engine::Ref<engine::Node> _creature, _left, _right;
};

/// Says that there is no ranking now: without a connection the time is uncertain, and so are the rivals' points.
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
