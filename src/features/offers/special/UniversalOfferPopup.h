#pragma once

#include <string>

#include "features/offers/special/SpecialOffers.h"
#include "hotel/hud/CurrencyButton.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"
#include "ui/UIEventTimer.h"

namespace engine {
class Image;
}
namespace game {
class RewardCell;
class TopPanel;
}  // namespace game
namespace game::offers {

/// Sells one product of the store. True when it was bought.
struct ShowOffer {
  SpecialOfferType type = SpecialOfferType::None;
  std::string productId;
  InappPopupOpenEvent::OpenSource source = InappPopupOpenEvent::OpenSource::None;          // for the offer's reports
  InappPopupOpenEvent::OpenSource purchaseSource = InappPopupOpenEvent::OpenSource::None;  // none: nobody is told
};

class UniversalOfferPopup : public Popup<ShowOffer> {
 public:
  static void Describe(engine::Fields<UniversalOfferPopup>& fields);
  void OnCreated() override;
  void Show(const ShowOffer& offer) override;
  void OnHide() override;
  void Deinitialize() override;
  SpecialOfferType Offered() const { return _offer.type; }

 private:
  void ShowLook(const ShowOffer& offer);
  void ShowDiscount(const SpecialOfferSettings* settings);
  engine::Task<> Buy();

  ShowOffer _offer;
  InAppShopItemType _kind = InAppShopItemType::None;  // sold by who is opened without a question
  engine::Ref<TopPanel> _topPanel;
  engine::Ref<LocalizedText> _title, _text, _discount, _oldPrice;
  engine::Ref<Awning> _awning;
  engine::Ref<engine::Image> _stage, _picture;
  engine::Ref<UIEventTimer> _timer;
  std::vector<engine::Ref<engine::Node>> _rows;  // two, with three cells each
  engine::Ref<ButtonWithPrice> _buyButton;
  bool _wasOfferBought = false;
  bool _isTold = false;  // that it was closed
};

}  // namespace game::offers
