#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "features/endless_offer/EndlessOfferService.h"
#include "features/endless_offer/Reports.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"
#include "ui/TimedTile.h"

namespace game {
class ButtonWithPrice;
class TopPanel;
}  // namespace game
namespace game::endless_offer {

/// One gift in the popup. It moves up place by place; in the first place it can be taken.
class GiftCell : public engine::Component {
 public:
  engine::Ref<engine::Node> rewards, lock, check, price;
  engine::Ref<LocalizedText> priceText;
  engine::PrefabRef reward;
  engine::Color paidColor, readyFill, readyEdge;

  static void Describe(engine::Fields<GiftCell>& fields);
  void Initialize(const game::endless_offer::Gift& gift);
  const game::endless_offer::Gift& Gift() const { return _gift; }
  void ReportEnd(const char* name);

  /// Puts the cell at this place with zero size; `MoveTo` lets it grow.
  void AppearAt(const engine::Node& place);
  void MoveTo(const engine::Node& place, float delay, engine::Ease ease);
  /// Shows that the gift can be taken now.
  void Unlock();
  void Leave();

 private:
  game::endless_offer::Gift _gift;
  Source _source = Source::None;
  bool _isOver = false;  // the end of its sale was reported
};

/// The next six gifts. The first one can be taken; then all of them move on by a place.
class EndlessOfferPopup : public Popup<ShowEndlessOffer> {
 public:
  static void Describe(engine::Fields<EndlessOfferPopup>& fields);
  void OnCreated() override;
  bool IsStackable() const override { return true; }
  void Show(const ShowEndlessOffer& question) override;
  void Deinitialize() override;

 private:
  GiftCell& AddCell(const Gift& gift, const engine::Node& from);
  void ShowFirst();
  void HideFirst();
  engine::Task<> Buy();
  engine::Task<> MoveOn();

  engine::Ref<TopPanel> _topPanel;
  engine::Ref<engine::Button> _closeButton, _take;
  engine::Ref<ButtonWithPrice> _buy;
  engine::Ref<LocalizedText> _description;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<engine::Node> _chain, _source;  // where the gifts are, and where new ones come from
  std::vector<engine::Ref<engine::Node>> _places;
  engine::PrefabRef _cell;
  std::vector<engine::Ref<GiftCell>> _cells;  // in their order
};

/// On the HUD as long as an offer runs, with a dot while the first gift is free.
class EndlessOfferButton : public TimedTile {
 public:
  static void Describe(engine::Fields<EndlessOfferButton>& fields) {
    fields.Inherit<TimedTile>().Add<&EndlessOfferButton::_dot>("dot");
  }
  void OnCreated() override;
  void OnUpdate() override;

 private:
  engine::Ref<engine::Node> _dot;
};

}  // namespace game::endless_offer
