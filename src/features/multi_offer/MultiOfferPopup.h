/*
 * Declares the three components through which the player sees the offer. MultiOfferButton is the
 * tile on the HUD, MultiOfferPopup answers the question ShowMultiOffer, and a MultiOfferCell
 * stands for a single pack, which it gets through Initialize. Whether the offer still runs isn't
 * stored here: the popup asks MultiOfferService.
 */
#pragma once

#include "core/Disposable.h"
#include "economy/ModularEventConfig.h"
#include "engine/ui/Group.h"
#include "features/multi_offer/MultiOfferService.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/RewardedButton.h"
#include "ui/Popup.h"
#include "ui/TimedTile.h"

namespace game {
class TopPanel;
}
namespace game::multi_offer {

/// One pack: for money, or for an advert or gems.
class MultiOfferCell : public engine::Component {
 public:
  static void Describe(engine::Fields<MultiOfferCell>& fields);
  void OnCreated() override;
  void Initialize(const MultiOfferData::Pack& pack);

 private:
  void ShowRewards();
  void SetupProduct();
  void SetupRewardedView();
  void FollowEvent(const std::shared_ptr<ModularEventConfig>& event);
  void GrantRewarded(bool wasWatched);
  engine::Task<> Buy();

  engine::Ref<LocalizedText> _header;
  engine::Ref<BaseIconSwitcher> _previewPicture;
  engine::Ref<engine::Node> _rewardsRoot, _pricesRoot, _purchasedMark, _discountRoot, _later;
  engine::Ref<engine::Text> _discountValue;
  engine::Ref<ButtonWithPrice> _purchaseButton, _priceBefore;
  engine::Ref<RewardedButtonWithCurrency> _rewardedButton;
  engine::PrefabRef _rewardCell;
  // A copy of the argument of Initialize, so the cell doesn't depend on how long the original
  // lives.
  MultiOfferData::Pack _pack;
  Disposables _subscriptions;
};

/// All packs of the offer that runs.
class MultiOfferPopup : public Popup<ShowMultiOffer> {
 public:
  static void Describe(engine::Fields<MultiOfferPopup>& fields);
  void OnCreated() override;
  // Asked of the service at each call, so the answer turns false as soon as time is up or the
  // event ends, even before RunOffer has cleared IsActive.
  bool IsStackable() const override { return !The<MultiOfferService>().IsOver(); }
  void Show(const ShowMultiOffer& question) override;
  void Deinitialize() override;

 private:
  engine::Ref<TopPanel> _topPanel;
  engine::Ref<engine::Button> _closeButton;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<engine::Node> _cells;
  engine::PrefabRef _cell;
};

/// On the HUD as long as the offer runs.
class MultiOfferButton : public TimedTile {
 public:
  static void Describe(engine::Fields<MultiOfferButton>& fields) { fields.Inherit<TimedTile>(); }
  void OnCreated() override;
};

}  // namespace game::multi_offer
