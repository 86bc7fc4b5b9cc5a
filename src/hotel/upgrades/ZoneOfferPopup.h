#pragma once

#include "economy/Cost.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/upgrades/UnlockZone.h"
#include "ui/Popup.h"

namespace engine {
class Image;
class WorldAnchor;
}  // namespace engine

namespace game {

/// A popup that hangs over an unlock zone while the player stands there. It takes no more touches once it begins to
/// close.
template <class Question>
class ZonePopup : public Popup<Question> {
 public:
  static void Describe(engine::Fields<ZonePopup>& fields) {
    fields.template Inherit<PopupBase>().template Add<&ZonePopup::_bubble>("bubble");
  }
  void OnHide() override;

 protected:
  void FollowZone();
  UnlockZone* Zone() const { return this->Asked().zone.Get(); }

 private:
  engine::Ref<engine::WorldAnchor> _bubble;
};

/// Offers to pay the rest of a price with gems, once the wallet is empty.
class UnlockZoneOfferPopup : public ZonePopup<UnlockZoneOffer> {
 public:
  static void Describe(engine::Fields<UnlockZoneOfferPopup>& fields);
  void Show(const UnlockZoneOffer& offer) override;

 private:
  engine::Ref<SimpleButton> _button;
};

/// One part of a price: its picture with what is due, or a check mark.
class ZonePriceCell : public engine::Component {
 public:
  engine::Event<> OnClick;

  static void Describe(engine::Fields<ZonePriceCell>& fields);
  void OnCreated() override;
  void Initialize(const engine::SpriteRef& icon, std::function<int()> getAmount, bool isClickable);
  void UpdateAmount(bool isPaying = false);

 private:
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Text> _amount;
  engine::Ref<engine::Node> _lens, _check;
  std::function<int()> _getAmount;
  bool _isClickable = false;
};

/// Shows all that a zone still asks for, where to get it, and two ways to pay without bringing it: an advert takes off
/// a part, gems buy the rest.
class ZoneUnlockResourcesInfoPopup : public ZonePopup<ZoneResourcesInfo> {
 public:
  static void Describe(engine::Fields<ZoneUnlockResourcesInfoPopup>& fields);
  bool IsStackable() const override { return true; }
  void Show(const ZoneResourcesInfo& info) override;
  void Deinitialize() override;

 private:
  void FillCells();
  void UpdateValues();
  void FillAdvertWorth();
  void AddAdvertWorth(const engine::SpriteRef& icon, int worth, int total);

  engine::PrefabRef _cellTemplate, _worthTemplate;
  engine::Ref<engine::Node> _cellsRoot, _worthRoot, _advertPaysAll;
  engine::Ref<RewardedButton> _advert;
  engine::Ref<GemsButton> _gems;
  std::vector<engine::Ref<ZonePriceCell>> _cells;
};

}  // namespace game
