#pragma once

#include "economy/InAppShopItemType.h"
#include "economy/InappPopupOpenEvent.h"
#include "features/offers/special/SpecialOffersData.h"
#include "ui/UIEventTimer.h"

namespace engine {
class Image;
}
namespace game::offers {

/// Leads back to the special offer while it runs, and shows the time left.
class SpecialOfferButton : public engine::Component {
 public:
  static void Describe(engine::Fields<SpecialOfferButton>& fields);
  void OnCreated() override;

 private:
  void CheckCurrentOffer();
  void Open();

  engine::Ref<engine::Image> _icon;
  engine::Ref<LocalizedText> _discountValue;
  engine::Ref<UIEventTimer> _timer;
};

/// Premium, or the game without adverts: they share one place, and Premium wins.
class ConstantOfferButton : public engine::Component {
 public:
  static void Describe(engine::Fields<ConstantOfferButton>& fields);
  void OnCreated() override;

 private:
  void CheckVisibility();
  void Open();

  engine::Ref<engine::Image> _icon;
  InAppShopItemType _shown = InAppShopItemType::None;
};

}  // namespace game::offers
