/*
 * Declares a popup that offers a single product, with or without a time limit. Show fills it, Buy
 * sells and OnHide reports a close; they share _offer and the two flags at the end.
 */
#pragma once

#include <string>

#include "economy/InAppShopItemType.h"
#include "economy/store/ProductOffer.h"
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

class UniversalOfferPopup : public Popup<ProductOffer> {
 public:
  static void Describe(engine::Fields<UniversalOfferPopup>& fields);
  void OnCreated() override;
  void Show(const ProductOffer& offer) override;
  void OnHide() override;
  void Deinitialize() override;
  const std::string& Offered() const { return _offer.name; }

 private:
  void ShowLook(const OfferLook& look);
  void ShowDiscount();
  engine::Task<> Buy();

  // The offer on show, replaced by each call of Show.
  ProductOffer _offer;
  InAppShopItemType _kind = InAppShopItemType::None;  // what the popup sells when it is opened without a product
  engine::Ref<TopPanel> _topPanel;
  engine::Ref<LocalizedText> _title, _text, _discount, _oldPrice;
  engine::Ref<Awning> _awning;
  engine::Ref<engine::Image> _stage, _picture;
  engine::Ref<UIEventTimer> _timer;
  std::vector<engine::Ref<engine::Node>> _rows;  // two, with three cells each
  engine::Ref<ButtonWithPrice> _buyButton;
  // Holds the result of the latest purchase; OnHide reads it, so Buy has to set it before it
  // closes the popup.
  bool _wasOfferBought = false;
  bool _isTold = false;  // closing it was reported
};

}  // namespace game::offers
