/*
 * Builds the shop from the cards that apply now and scrolls to the section the visitor asked for.
 * Show clones the cards, remembers the first of each type in _sections, and offers ScrollTo to
 * others through scrollShop until Deinitialize takes it back.
 */
#include "features/shop/ShopPopup.h"

#include "core/GameEventSystem.h"
#include "economy/store/ShopCards.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "hotel/GameSession.h"
#include "hotel/hud/TopPanel.h"
#include "ui/PopIn.h"

namespace game::shop {

namespace {

float TopOf(const engine::Node& card) {
  const auto& place = card.Need<engine::Rectangle>();
  // Distance from the parent's origin down to the card's top edge. With y -300, pivot 0.5 and
  // height 200 it is 300 - 0.5 * 200 = 200.
  return -card.LocalPosition().y - (1 - place.pivot.y) * place.Size().y;
}

}  // namespace

void ShopPopup::Describe(engine::Fields<ShopPopup>& fields) {
  using T = ShopPopup;
  fields.Inherit<PopupBase>().Add<&T::_topPanel>("topPanel");
  fields.Add<&T::_scroll>("scroll");
}

void ShopPopup::Show(const VisitShop& visit) {
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  _topPanel->EnableStarsBar();
  engine::Assets& assets = engine::App::Get().assets;
  for (const ShopCard& card : ShopCardsNow()) {
    engine::Node& made = assets.Clone(*assets.ReadPrefab(card.prefab), _scroll->content->GetNode());
    // Later cards of the same type are shown too, but scrolling goes to the first.
    if (!_sections.Contains(card.type)) _sections[card.type] = made;
  }
  The<GameEventSystem>().Emit(InappPopupOpenEvent{.popupType = PopupType(), .openSource = visit.source});
  // Scrolls only once the popup has opened, so that the player sees where he is taken.
  engine::CallAfter(*this, 0.35f, [this, section = visit.targetSection] { ScrollTo(section); });
  scrollShop = {this, &ShopPopup::ScrollTo};
}

void ShopPopup::Deinitialize() {
  // Cleared so that nobody scrolls a closed popup.
  scrollShop = {};
  _topPanel->Deinitialize();
}

void ShopPopup::ScrollTo(InAppShopItemType section) {
  const auto* card = _sections.Find(section);
  if (!card || section == InAppShopItemType::None) return;
  // Freshly cloned cards have no final positions until the layout has run, and TopOf reads them.
  engine::App::Get().interface.LayOutNow(GetNode());
  // leaves the space that the awning covers
  const float top = TopOf(**card) - TopOf(*_scroll->content->GetNode().Children().front());
  // Limited to the end of the list: with tops at 900 and 120 the offset is 780, but 600 if that is
  // the largest.
  engine::TweenFloat(_scroll->Offset(), std::min(top, _scroll->LargestOffset()), 0.75f,
                     [this](float offset) { _scroll->SetOffset(offset); })
      .With(engine::Ease::InOutCubic)
      .Link(*this);
}

}  // namespace game::shop
