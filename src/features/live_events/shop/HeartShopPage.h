#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/live_events/shop/HeartShop.h"
#include "ui/LocalizedText.h"
#include "ui/Tabs.h"

namespace game::live_events {

/// A good with its price and what is left of it, as the event's record has them.
class GoodCard : public engine::Component {
 public:
  static void Describe(engine::Fields<GoodCard>& fields);
  void OnCreated() override;
  void Initialize(std::size_t good);
  void Refresh();
  std::size_t Index() const { return _good; }
  engine::Node& BuyButton() const { return _buy->GetNode(); }

 private:
  void Clicked();
  void ShowTooDear();

  std::size_t _good = 0;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Text> _name, _use, _left, _price;
  engine::Ref<engine::Button> _buy;
  engine::Ref<engine::Node> _claimed;
  engine::PrefabRef _notEnough;
};

/// What hearts buy: the large goods first, then the others in two columns.
class HeartShopPage : public TabContent {
 public:
  static void Describe(engine::Fields<HeartShopPage>& fields);
  void OnEnabled() override;
  void UpdateState() override;
  void OnChosen() override;
  void Events_Listener(const IEvent& evt) override;
  void OnUpdate() override;
  /// Scrolls to the good that the lesson points to; none when it is sold out or too dear.
  GoodCard* ShowGoodOfLesson() const;

 private:
  engine::PrefabRef _card, _largeCard;
  engine::Ref<engine::Node> _large, _small;
  bool _isStale = false;
};

}  // namespace game::live_events
