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

/// Asks the player to buy one of three packs of hotel money for gems. The answer is true if he bought one.
struct ShowSoftOffers {};

/// One pack. The player gets what the card shows, even if the offers have changed since.
class SoftOfferCell : public engine::Component {
 public:
  SoftOfferSize offerSize = SoftOfferSize::None;
  engine::Event<const Price&> OnAccepted;  // the pack was paid and granted

  static void Describe(engine::Fields<SoftOfferCell>& fields);
  void OnCreated() override;
  void OnDisabled() override;

  void Initialize(bool isInShop);
  void UpdateOffer(const SoftOffer& offer);

 private:
  void Buy(SimpleButton&);

  engine::Ref<LocalizedText> _amount, _basePrice, _discount;
  engine::Ref<GemsButton> _buyButton;
  SoftOffer _offer;
  std::string _place;
};

/// The same packs on a card in the shop, with the time until there are new ones.
class SoftOfferCard : public engine::Component {
 public:
  static void Describe(engine::Fields<SoftOfferCard>& fields);
  void OnCreated() override;

 private:
  void Update();

  std::vector<engine::Ref<SoftOfferCell>> _cells;
  engine::Ref<UIEventTimer> _timer;
};

class SoftOfferPopup : public Popup<ShowSoftOffers> {
 public:
  static void Describe(engine::Fields<SoftOfferPopup>& fields);
  void OnCreated() override;
  void Show(const ShowSoftOffers&) override;
  void Deinitialize() override;

 private:
  void Leave(const Price& reward);

  std::vector<engine::Ref<SoftOfferCell>> _cells;
  engine::Ref<TopPanel> _topPanel;
  engine::Ref<UIEventTimer> _timer;
};

}  // namespace game::offers
