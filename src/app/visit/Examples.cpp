#include "app/visit/Examples.h"

#include "core/NumberFormat.h"
#include "core/Saved.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/HotelsData.h"
#include "features/builder/StationPopup.h"
#include "features/cloud/CloudSavePm.h"
#include "features/daily_bonus/HappyHour.h"
#include "features/level_up/StarsPopup.h"
#include "features/live_events/shop/HeartsOver.h"
#include "features/live_events/wheel/WheelPopups.h"
#include "features/offers/special/SpecialOffers.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelStats.h"
#include "hotel/OfferPopup.h"
#include "hotel/hud/NotEnoughTokens.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/upgrades/LockedZone.h"
#include "ui/OpensPopup.h"

namespace visit {

using namespace game;

namespace {

HotelId OpenHotel() { return The<GameSession>().hotel; }
Currency Money() { return The<HotelsData>().GetCurrencyByHotel(OpenHotel()); }

ProductOffer SpecialOffer() {
  ProductOffer offer = The<offers::SpecialOffers>().MakeOffer(offers::SpecialOfferType::lkit_30);
  offer.timeLeft = [] { return engine::TimeSpan::FromHours(2); };
  return offer;
}

/// These popups pay back what only older releases could owe the player.
void OpenWithDebt(PopupType type, const char* key) {
  Saved<int>(key).Set(250);
  OpenPopup(type);
}

/// The popup of a new level stays open until whoever asked for it closes it.
engine::Task<> CelebrateLevel() {
  const auto answer = co_await Ask(level_up::NewLevel{
      .reward = {{Money(), 2000}, {Currency::Token, 4}},
      .starsCount = 6,
      .infos = {{.icon = engine::SpriteRef("Icons/Zone"), .type = level_up::StarsUnlockItemType::Zone}}});
  if (answer.popup) answer.popup->Close();
}

}  // namespace

void AskExample(PopupType type) {
  switch (type) {
    case PopupType::StarsPopup: CelebrateLevel().Detach(); break;
    case PopupType::ClosedZone:
      Ask(ClosedZone{The<GameSession>().Hotel->playerCharacter->GetNode(), 12, "zone_lock_req"_text, {"12"}});
      break;
    case PopupType::OfferPopup:
      Ask(HotelOffer{.title = "soft_popup_case_header"_text,
                     .text = "instant_offer_body"_text,
                     .reward = "+" + ToFormatNumber(1500),
                     .currency = Money(),
                     .picture = engine::SpriteRef("Shop/MoneyCase")});
      break;
    case PopupType::HotelStatsPopup: Ask(HotelStats{OpenHotel()}); break;
    case PopupType::PrestigeUpgradePopup:
      Ask(PrestigeOffer{OpenHotel(), {Money(), 25'000}, {Currency::Token, 20}});
      break;
    case PopupType::UniversalOfferPopup: Ask(SpecialOffer()); break;
    case PopupType::RewardClaimPopup:
      Ask(GrantedRewards{.rewards = {{"Gem", 20}, {"Token", 5}, {"income_booster", 10}, {"PlayerSkinElf", 1}},
                         .titleTextKey = "ui_title_reward_window_default"_text});
      break;
    case PopupType::UpgradeStationPopup:  // always of the first hotel, since some hotels have no stations
      Ask(builder::StationOffer{The<BuilderConfig>().StationsOf(HotelId::Hotel_1, SupplyType::Water).at(0)->id});
      break;
    case PopupType::CurrencySeparationPopup: OpenWithDebt(type, "ShowCurrencyTransferPopup"); break;
    case PopupType::TicketsRemoval: OpenWithDebt(type, "ShowTicketsRemovalPopup"); break;
    case PopupType::CloudSavePopup:
      Ask(cloud::CopyChoice{{12, 1, 340, engine::Date::From(2026, 1, 2, 18)},
                            {31, 3, 1250, engine::Date::From(2026, 1, 3, 9)}});
      break;
    case PopupType::NotEnoughTokens: Ask(MissingTokens{{Currency::Gem, 12}, {Currency::Token, 6}}); break;
    case PopupType::DailyBonusPopup: Ask(daily_bonus::OfferHappyHour{.minutes = 10, .canDouble = true}); break;
    case PopupType::ModularEventValentineNoTickets: Ask(live_events::MissingTickets{15}); break;
    case PopupType::ModularEventLotteryAndShopResult:
      Ask(live_events::HeartsOver{.exchanged = {{"Heart", 75}, {"LotteryTicket", 40}}, .won = {{"Token", 6}}});
      break;
    default: OpenPopup(type);
  }
}

}  // namespace visit
