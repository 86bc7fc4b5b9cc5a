#pragma once

#include <string>

#include "economy/Currency.h"
#include "engine/assets/Assets.h"
#include "ui/LocalizationKeys.h"
#include "ui/Popup.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {
class LocalizedText;
class RewardedButton;
class RewardedButtonWithCurrency;
class SimpleButton;

#define HOTEL_OFFER_KINDS(X) \
  X(None, 0) X(Vip, 1) X(Transport, 2) X(WorkersBoost, 3) X(MoneyBoost, 4) X(MoneyOffer, 5) X(EventOffer, 6)
ENGINE_ENUM(OfferKind, HOTEL_OFFER_KINDS)

/// Something that the player found in the hotel, and can have for an advert or a few gems. What it costs follows from
/// its kind.
///
///   const bool isTaken = co_await Ask(HotelOffer{.kind = OfferKind::MoneyOffer, .title = ..., .reward = "+1.5K"});
struct HotelOffer {
  OfferKind kind = OfferKind::MoneyOffer;
  LocalizationKeys title;
  LocalizationKeys text;               // what it is about
  std::string reward;                  // in large letters: "+1.5K", "x2"; may be empty
  Currency currency = Currency::None;  // its icon stands before the reward
  float time = 0;                      // seconds that the reward lasts; 0: not shown
  engine::SpriteRef picture;
  int eventPoints = 0;  // given in addition, for the bar of the live event
  float amount = 0;     // for reports
  bool isFree = false;

  struct Answer {
    bool isTaken = false;
    bool wasWatched = false;  // he watched an advert; false: he paid, or it was free
    operator bool() const { return isTaken; }
  };
};

#define HOTEL_REWARD_OFFER_STATES(X) X(None, 0) X(OfferShown, 1) X(OfferClick, 2) X(OfferGet, 3)
ENGINE_ENUM(RewardOfferState, HOTEL_REWARD_OFFER_STATES)

/// Reports a step of an offer: it has appeared, the player starts its advert, he has got it.
struct AnalyticsRewardOfferEvent {
  std::string offerType;  // the placement of its advert
  RewardOfferState state = RewardOfferState::None;
  float price = 0;
};
/// The popup reports clicks and what was taken; whoever makes an offer appear reports `OfferShown`.
void ReportOffer(OfferKind kind, RewardOfferState state, float amount = 0);

/// Shows offers of every kind.
class OfferPopup : public Popup<HotelOffer> {
 public:
  static void Describe(engine::Fields<OfferPopup>& fields);
  void OnCreated() override;
  void Show(const HotelOffer& offer) override;
  void OnHide() override;

 private:
  void ShowReward(const HotelOffer& offer);
  void ShowButtons(const HotelOffer& offer);
  void Take(bool wasWatched);

  engine::Ref<LocalizedText> _title, _text, _reward, _time;
  engine::Ref<engine::Text> _eventPoints;
  engine::Ref<engine::Image> _stage, _picture, _currency;
  engine::Ref<RewardedButtonWithCurrency> _buttons;
  engine::Ref<SimpleButton> _free;
};

}  // namespace game
