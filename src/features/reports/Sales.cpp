/*
 * Reports the popups and buttons that offer purchases, the purchases made from them, and clicks on
 * external links. Hear takes the hotel's events; popups closing and purchases completing come
 * through subscriptions made in the constructor. The two meet in _popup, which holds the type and
 * source of the offer opened last. PopupOpened sets it, PopupChanged clears it, and Bought reads
 * it to say where a purchase came from, so a purchase with no such popup open isn't reported.
 */
#include "features/reports/Sales.h"

#include "economy/OfferEvents.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "features/reports/Telling.h"
#include "ui/ExternalLink.h"
#include "ui/UIController.h"

namespace game::reports {

using engine::Json, engine::ToName;
using Source = InappPopupOpenEvent::OpenSource;

namespace {

/// The popup came by itself.
bool IsForced(Source source) {
  switch (source) {
    case Source::App_Start:
    case Source::First_Unlock:
    case Source::Soft_offer_popup:
    case Source::Hard_upgrade_bubble:
    case Source::Last_Chance:
    case Source::Treshold_Reached:
    case Source::Tutorial:
    case Source::Event_Launch:
    case Source::Reopen: return true;
    // A source that isn't listed counts as the player's own choice, so a new kind of popup that
    // opens by itself must be added above.
    default: return false;
  }
}

std::string TextOf(Source source) { return ToLower(ToName(source)); }

Json Describe(const std::string& productId, Source source) {
  return {{"product_id", productId}, {"source", TextOf(source)}};
}

std::string ProductOf(const InappButtonShowEvent& button) {
  // Without a product type the button's own id is reported. Endless offers get one common name,
  // and other types are looked up among the products, with an empty text if there is none.
  if (button.inappType == InAppShopItemType::None) return button.id;
  if (button.inappType == InAppShopItemType::EndlessOffer) return "endless_offer";
  const Product* product = FindRow<&Product::inAppType>(The<Purchases>().products, button.inappType);
  return product ? product->id : "";
}

void ButtonCame(const InappButtonShowEvent& button) { Publisher().Track("popup_alert", {}, {ProductOf(button)}); }
void MoneyWasOffered(const SoftOfferPopupShowEvent& offer) {
  Publisher().Track("soft_offer_popup", {}, {offer.showTrigger});
}

/// The clicks on each link are counted separately on each device.
void LinkWasFollowed(const ExternalLinkClickEvent& link) {
  const std::string name(ToName(link.type));
  engine::Preferences& store = engine::App::Get().preferences;
  const int count = store.GetInt("ClickCount_" + name) + 1;
  // Stored before the report, and the report includes the present click: after 2 earlier clicks it
  // says 3.
  store.SetInt("ClickCount_" + name, count);
  Publisher().TrackTagged("external_link_click", name, {count, 0}, {std::string(ToName(link.source))});
}

}  // namespace

Sales::Sales() {
  if (!ServiceLocator<Cashier>::IsRegistered()) return;  // some tests have no cashier
  The<UIController>().PopupManager().OnPopupStateChanged.Add(this, &Sales::PopupChanged);
  The<Cashier>().onPurchaseComplete.Add(this, &Sales::Bought);
}

void Sales::Hear(const IEvent& evt) {
  On(evt, ButtonCame);
  On(evt, MoneyWasOffered);
  On(evt, LinkWasFollowed);
  if (const auto* popup = evt.As<InappPopupOpenEvent>()) PopupOpened(*popup);
}

void Sales::PopupOpened(const InappPopupOpenEvent& popup) {
  // Set before the switch, which may return without a report. Purchases from such popups still
  // need their source.
  _popup = {popup.popupType, popup.openSource};
  std::string extra = Describe(popup.popupId, popup.openSource).dump();
  switch (popup.popupType) {
    case PopupType::InAppPopup:
      return Publisher().Track("shop", {IsForced(popup.openSource)}, {TextOf(popup.openSource)});
    case PopupType::UniversalOfferPopup:  // special offers with a time limit send reports of their own
      // Only offers whose extra is "vip", "noads" or empty go on to the report below.
      if (popup.extra != "vip" && popup.extra != "noads" && !popup.extra.empty()) return;
      break;
    // Puts the extra before the closing brace: {"a":1} with "b":2 becomes {"a":1,"b":2}. The extra
    // must therefore be JSON members without braces of their own, and not empty.
    case PopupType::PiggyBank: extra.insert(extra.size() - 1, "," + popup.extra); break;
    case PopupType::MultiOfferPopup:
    case PopupType::EndlessOfferPopup: break;
    default: return;
  }
  Publisher().Track("popup_open", {IsForced(popup.openSource)}, {extra});
}

void Sales::PopupChanged(PopupType type, bool isOpen) {
  // Closing a popup of another type, such as one shown on top, leaves the offer in place.
  if (!isOpen && _popup && _popup->type == type) _popup.reset();
}

void Sales::Bought(std::string productId, bool isRestored) {
  // Restored purchases were paid for earlier, so they don't count as a result of the popup that
  // happens to be open.
  if (!_popup || isRestored) return;
  Publisher().Track("iap_completed", {IsForced(_popup->source)}, {Describe(productId, _popup->source).dump()});
}

}  // namespace game::reports
