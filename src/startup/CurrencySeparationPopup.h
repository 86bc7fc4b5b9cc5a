#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "ui/Cost.h"
#include "ui/LocalizedText.h"
#include "ui/MoneySourceTarget.h"
#include "ui/PopupBase.h"

namespace ui {
class MoneyCounter;
}

namespace startup {

class GameSession;

/// After an update: each hotel has its own money now, and the player gets gems for what was shared before.
class CurrencySeparationPopup : public ui::PopupBase {
 public:
  struct CurrencyPopupData : PopupData {
    engine::Ref<GameSession> session;
    ui::Price migrationReward;
    std::function<void()> claimAction;  // before the reward is paid
  };

  static void Describe(engine::Fields<CurrencySeparationPopup>& fields);
  void OnCreated() override;
  void Initialize(const std::shared_ptr<PopupData>& data) override;
  void Deinitialize() override;

 protected:
  virtual ui::MoneySourceTarget Source() const { return ui::MoneySourceTarget::CurrencySeparationPopup; }

 private:
  void Claim();

  engine::Ref<engine::Button> _claimButton;
  engine::Ref<ui::LocalizedText> _rewardText;
  engine::Ref<ui::MoneyCounter> _counter;
  engine::Ref<engine::Node> _moneyFlightRoot;
  std::shared_ptr<CurrencyPopupData> _popupData;
};

/// After another one: tickets are no more, and have become gems.
class TicketsRemovalPopup : public CurrencySeparationPopup {
 public:
  struct TicketsRemovalPopupData : CurrencyPopupData {
    int tickets = 0;
  };

  static void Describe(engine::Fields<TicketsRemovalPopup>& fields);
  void Initialize(const std::shared_ptr<PopupData>& data) override;

 protected:
  ui::MoneySourceTarget Source() const override { return ui::MoneySourceTarget::From_Tickets; }

 private:
  engine::Ref<ui::LocalizedText> _ticketsText;
};

/// Queues those that the player has not claimed yet.
void TellOfConversions(GameSession& session);

}  // namespace startup
