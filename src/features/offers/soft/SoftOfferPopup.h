#pragma once

#include <vector>

#include "features/offers/soft/SoftOfferService.h"
#include "hotel/hud/CurrencyButton.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"
#include "ui/UIEventTimer.h"

namespace game {
class TopPanel;
}
namespace game::offers {

/// Three packs of hotel money for gems. True when one was bought.
struct ShowSoftOffers {};

/// One pack. It sells what it shows, also when there are new offers meanwhile.
class SoftOfferCell : public engine::Component {
 public:
  SoftOfferSize offerSize = SoftOfferSize::None;
  engine::Event<const Price&> OnAccepted;  // it was paid, and granted

  static void Describe(engine::Fields<SoftOfferCell>& fields);
  void OnCreated() override;
  void OnDisabled() override;

  /// `place` names the payment in reports, `source` the way into the shop for who lacks gems.
  void Initialize(const std::string& place, InappPopupOpenEvent::OpenSource source);
  void UpdateOffer(const SoftOffer& offer);

 private:
  void Buy(SimpleButton&);

  engine::Ref<LocalizedText> _amount, _basePrice, _discount;
  engine::Ref<GemsButton> _buyButton;
  SoftOffer _offer;
  std::string _place;
};

class SoftOfferPopup : public Popup<ShowSoftOffers> {
 public:
  static void Describe(engine::Fields<SoftOfferPopup>& fields);
  void OnCreated() override;
  void OnShow() override;
  void Show(const ShowSoftOffers&) override;
  void Deinitialize() override;

 private:
  void ShowReward(const Price& reward);

  std::vector<engine::Ref<SoftOfferCell>> _cells;
  engine::Ref<TopPanel> _topPanel;
  engine::Ref<UIEventTimer> _timer;
};

}  // namespace game::offers
