#pragma once

#include <string>

#include "economy/InAppShopItemType.h"
#include "ui/PopupType.h"

namespace game {

/// Tells on the hotel's event bus that a popup that sells something has opened.
struct InappPopupOpenEvent {
  // clang-format off
/// Where it was opened from; reports contain these names.
#define STORE_OPEN_SOURCES(X)                                                                                          \
  X(None, 0) X(Popup_Alert, 1) X(Shop, 2) X(App_Start, 3) X(First_Unlock, 4) X(Pop_up_Shop, 5) X(Soft_offer_popup, 6)  \
  X(Hard_upgrade_bubble, 7) X(Ingame_Screen, 8) X(Builder, 9) X(Instant_Offer_Popup, 10) X(Room_Upgrade_Popup, 11)     \
  X(Transport_Offer_Popup, 12) X(Stars_Popup, 13) X(Vip_Customer_Popup, 14) X(Map_Income_Collect, 15)                  \
  X(Last_Chance, 16) X(Treshold_Reached, 17) X(Tutorial, 18) X(Event_Launch, 19) X(Reopen, 20)                         \
  X(Player_Skins_Panel, 21) X(Cascading_Awards_Popup, 22) X(Character, 23) X(Battle_Pass_Popup, 24)                    \
  X(DailyBoosterDoubleOffer, 25) X(Modular_event_offer_popup, 26) X(Weapon_Popup, 27) X(Weapon_Box, 28)                \
  X(Special_offer_popup, 29) X(Multi_offer_popup, 30) X(Ingame_Screen_Gems, 31) X(Ingame_Screen_Soft, 32)              \
  X(Ingame_Screen_Weapon, 33) X(Ingame_Screen_Offer, 34) X(Lottery, 35) X(Coupon, 36) X(Resources, 37)
  // clang-format on
  ENGINE_NESTED_ENUM(OpenSource, STORE_OPEN_SOURCES)

  std::string popupId;
  game::PopupType popupType = game::PopupType::None;
  OpenSource openSource = OpenSource::None;
  std::string extra;
};

/// The question for `Ask` that opens the shop, scrolled to a section.
struct VisitShop {
  InappPopupOpenEvent::OpenSource source = InappPopupOpenEvent::OpenSource::Ingame_Screen;
  InAppShopItemType targetSection = InAppShopItemType::None;
};

}  // namespace game
