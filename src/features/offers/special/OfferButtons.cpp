#include "features/offers/special/OfferButtons.h"

#include "core/GameEventSystem.h"
#include "core/NumberFormat.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/OfferEvents.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"
#include "features/offers/special/ConstantOffers.h"
#include "features/offers/special/SpecialOffers.h"

namespace game::offers {

using enum InAppShopItemType;
using OpenSource = InappPopupOpenEvent::OpenSource;

// --- The special offer ---

void SpecialOfferButton::Describe(engine::Fields<SpecialOfferButton>& fields) {
  using T = SpecialOfferButton;
  fields.Add<&T::_icon>("icon").Add<&T::_discountValue>("discountValue").Add<&T::_timer>("timer");
}

void SpecialOfferButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add(this, &SpecialOfferButton::Open);
  if (!ServiceLocator<SpecialOffers>::IsRegistered()) return;
  The<SpecialOffers>().OnOfferStateChanged.Add({*this, [this](SpecialOfferType, bool) { CheckCurrentOffer(); }});
  CheckCurrentOffer();
}

void SpecialOfferButton::CheckCurrentOffer() {
  auto& offers = The<SpecialOffers>();
  const auto* settings = offers.ActiveSettings();
  GetNode().SetActive(settings != nullptr);
  if (!settings) return;
  _icon->Show(settings->hudIcon);
  _discountValue->SetValue(ToDiscount(settings->discountValue));
  _timer->Initialize([&offers] { return offers.OfferLeftTime(); });
}

void SpecialOfferButton::Open() {
  The<SpecialOffers>().ShowOfferPopup(OpenSource::Ingame_Screen_Offer, OpenSource::Ingame_Screen_Offer);
}

// --- Premium and no adverts ---

namespace {

constexpr float kAppearSeconds = 0.4f;

const Saved<bool> kWasPremButtonShown{"WasPremButtonShown"};
const Saved<bool> kWasNoAdsButtonShown{"WasNoAdsButtonShown"};

}  // namespace

void ConstantOfferButton::Describe(engine::Fields<ConstantOfferButton>& fields) {
  fields.Add<&ConstantOfferButton::_icon>("icon");
}

void ConstantOfferButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add(this, &ConstantOfferButton::Open);
  if (!ServiceLocator<ConstantOffers>::IsRegistered()) return;
  The<ConstantOffers>().OnOffersStateChanged.Add(this, &ConstantOfferButton::CheckVisibility);
  CheckVisibility();
}

void ConstantOfferButton::CheckVisibility() {
  const auto& offers = The<ConstantOffers>();
  const InAppShopItemType now = offers.CanShowPrem() ? Premium : offers.CanShowNoAds() ? NoAds : None;
  GetNode().SetActive(now != None);
  if (std::exchange(_shown, now) == now || now == None) return;
  const auto* look = The<SpecialOffers>().Data().GetVisualScheme(ConstantOffers::TypeOf(now));
  if (look) _icon->Show(look->picture);
  The<GameEventSystem>().Emit(InappButtonShowEvent{now, ""});
  Appear();
}

/// With a little show the first time.
void ConstantOfferButton::Appear() {
  const Saved<bool>& wasShown = _shown == Premium ? kWasPremButtonShown : kWasNoAdsButtonShown;
  if (wasShown.Get()) return;
  wasShown.Set(true);
  engine::ScaleTo(GetNode(), 0, kAppearSeconds).With(engine::Ease::OutBack).From();
}

void ConstantOfferButton::Open() {
  const bool isPremium = _shown == Premium;
  ConstantOffers::Show(_shown, OpenSource::Ingame_Screen,
                       isPremium ? OpenSource::Special_offer_popup : OpenSource::Ingame_Screen);
}

// --- All of them ---

namespace {

constexpr float kGap = 40;      // above what stands below the column
constexpr float kBeside = 250;  // from one column to the next

}  // namespace

float OfferColumn::Room() const {
  const auto& column = GetNode().Need<engine::Rectangle>();
  const float top = column.Corner().y + column.Size().y;
  const float end = GetNode().ToLocal(_below->GetNode().Position()).y + _below->Size().y / 2;
  return top - end - kGap;
}

void OfferColumn::PlaceBeside(engine::Node& offer, engine::vec2 corner) {
  auto& rectangle = offer.Need<engine::Rectangle>();
  rectangle.anchorMin = rectangle.anchorMax = engine::vec2(0, 1);
  rectangle.SetPosition(corner + rectangle.size * engine::vec2(0.5f, -0.5f));
}

void OfferColumn::OnUpdate() {
  const auto& group = GetNode().Need<engine::LayoutGroup>();
  const float room = Room();
  float end = group.padding.top, firstEnd = 0;
  engine::vec2 beside(0);
  for (const auto& child : GetNode().Children()) {
    if (!child->IsActiveSelf()) continue;
    const float height = child->Need<engine::Rectangle>().size.y;
    const bool isInColumn = beside.x == 0 && end + height <= room;
    auto* element = child->Get<engine::LayoutElement>();
    if (!element) element = &child->Add<engine::LayoutElement>();
    element->isIgnored = !isInColumn;
    if (isInColumn) {
      end += height + group.spacing.y;
      if (firstEnd == 0) firstEnd = end;  // the first may be wider
      continue;
    }
    if (beside.x == 0 || beside.y + height > room) beside = {beside.x + kBeside, firstEnd};
    PlaceBeside(*child, {beside.x, -beside.y});
    beside.y += height + group.spacing.y;
  }
}

}  // namespace game::offers
