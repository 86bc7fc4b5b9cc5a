#pragma once

#include "economy/Cost.h"
#include "economy/InappPopupOpenEvent.h"
#include "ui/Popup.h"
#include "ui/SimpleButton.h"

namespace game {
class GemsButton;
class RewardCell;
class TopPanel;

/// Offers the missing tokens for gems. Answers true once they have landed.
struct MissingTokens {
  Price price;   // in gems
  Price reward;  // what is missing
  InappPopupOpenEvent::OpenSource openSource = InappPopupOpenEvent::OpenSource::None;
  std::string placement;
};

class NotEnoughTokens : public Popup<MissingTokens> {
 public:
  static void Describe(engine::Fields<NotEnoughTokens>& fields);
  void OnCreated() override;
  bool IsStackable() const override { return !IsAnswered(); }
  void Show(const MissingTokens& missing) override;
  void Deinitialize() override;

 private:
  engine::Task<> Grant();

  engine::Ref<RewardCell> _rewardCell;
  engine::Ref<GemsButton> _gemButton;
  engine::Ref<TopPanel> _topPanel;
};

}  // namespace game
