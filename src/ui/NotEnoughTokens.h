/*
 * Declares the popup that sells missing tokens, together with the data its opener has to supply.
 * Initialize takes that data and keeps it for the purchase, so it has to run before the gem button
 * can be used.
 */
#pragma once

#include <functional>

#include "store/InappPopupOpenEvent.h"
#include "ui/Cost.h"
#include "ui/PopupBase.h"
#include "ui/SimpleButton.h"

namespace startup {
class GameSession;
}

namespace ui {

class GemsButton;
class RewardCell;
class TopPanel;

/// Sells the tokens that are missing for gems.
class NotEnoughTokens : public PopupBase {
 public:
  struct NotEnoughTokensData : PopupData {
    // Must be set, as Initialize dereferences it without a check.
    engine::Ref<startup::GameSession> session;
    Price price;   // in gems
    Price reward;  // what is missing
    store::InappPopupOpenEvent::OpenSource openSource = store::InappPopupOpenEvent::OpenSource::None;
    std::string placement;
    std::function<void()> onTokensBought;  // once they have landed
  };

  static void Describe(engine::Fields<NotEnoughTokens>& fields);
  void OnCreated() override;
  bool IsStackable() const override { return true; }
  void Initialize(const std::shared_ptr<PopupData>& data) override;
  void Deinitialize() override;

 private:
  void Bought(SimpleButton&);

  engine::Ref<RewardCell> _rewardCell;
  engine::Ref<GemsButton> _gemButton;
  engine::Ref<engine::Button> _closeButton;
  engine::Ref<TopPanel> _topPanel;
  // Shared with the opener, and null until Initialize has run.
  std::shared_ptr<NotEnoughTokensData> _popupData;
};

}  // namespace ui
