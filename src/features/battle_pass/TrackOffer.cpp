/*
 * Sells a single track of a pass. OfferTrack opens the popup for the track, and TrackPage fills it
 * with the outfit, the summed rewards of all stages and the extras of the store product. Its buy
 * button starts a coroutine that outlasts the popup if need be. The product and the skin are both
 * found through the config by hotel and track, so these two values decide everything on the page.
 */
#include "features/battle_pass/TrackOffer.h"

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "economy/InappPopupOpenEvent.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/SkinsConfig.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "hotel/GameSession.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/TopPanel.h"
#include "ui/PopIn.h"

namespace game::battle_pass {

namespace {

/// What comes with the purchase itself, besides the track.
Rewards ExtrasOf(HotelId hotel, Track track) {
  const Product* product = The<Purchases>().Find(BattlePassConfig::ProductOf(hotel, track));
  // A product that isn't found counts as one without extras, so RemovesAdverts is false for it.
  if (!product) return {};
  return WithoutOwned(product->SortedRewards());
}

}  // namespace

void OfferTrack(Track track) {
  // Track::None matches neither line and opens nothing.
  if (track == Track::Pro) Ask(TrackOffer<Track::Pro>(), Opening::InsteadOf);
  if (track == Track::Elite) Ask(TrackOffer<Track::Elite>(), Opening::InsteadOf);
}

bool RemovesAdverts(HotelId hotel, Track track) { return ExtrasOf(hotel, track).Contains("NoAds"); }

void ShowPrize(HotelId hotel, Track track, engine::Image& sign, engine::Image& outfit) {
  const auto* skin = The<SkinsConfig>().GetSkinData(BattlePassConfig::SkinOf(hotel, track));
  if (!skin) return;
  outfit.Show(skin->picture);
  outfit.color.a = 1;
  sign.GetNode().SetActive(false);
}

Rewards SumOf(HotelId hotel, Track track) {
  Rewards sum;
  for (const StageReward& reward : The<BattlePassService>().Config().rewards) {
    // The config holds the rewards of all hotels and tracks in one list. Amounts of the same name
    // are added up: stages with 50 and 70 give 120.
    if (reward.hotel != hotel || reward.track != track) continue;
    for (const auto& [name, count] : reward.rewards) {
      if (!FindReward(name)->isOwned) sum[name] += count;
    }
  }
  return sum;
}

void TrackPage::Describe(engine::Fields<TrackPage>& fields) {
  using T = TrackPage;
  fields.Add<&T::_prize>("prize").Add<&T::_outfit>("outfit").Add<&T::_hotel>("hotel").Add<&T::_description>(
      "description");
  fields.Add<&T::_rewards>("rewards").Add<&T::_buy>("buy").Add<&T::_closeButton>("closeButton");
  fields.Add<&T::_topPanel>("topPanel").Add<&T::_cell>("cell");
}

void TrackPage::Show(PopupBase& popup, Track track, HotelId hotel) {
  // Must come first, as the product, the outfit and the rewards are all looked up by hotel.
  if (hotel == HotelId::None) hotel = The<GameSession>().hotel;
  const std::string product = BattlePassConfig::ProductOf(hotel, track);
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  if (const auto* info = The<HotelsData>().GetHotelInfo(hotel)) _hotel->SetValue(info->description);
  ShowPrize(hotel, track, *_prize, *_outfit);
  _description->SetValue(RemovesAdverts(hotel, track) ? "bp_offer_descr_noads"_text : "bp_offer_descr"_text);
  AddRewards(hotel, track);
  _buy->Initialized(product);
  // The product's name is copied into the handler, which runs long after Show has returned.
  _buy->onClick.Add({*this, [this, &popup, product](SimpleButton&) { Buy(popup, product).Detach(); }});
  _closeButton->onClick.Add({*this, [&popup] { popup.Close(); }});
  The<GameEventSystem>().Emit(InappPopupOpenEvent{.popupType = popup.PopupType(),
                                                  .openSource = InappPopupOpenEvent::OpenSource::Battle_Pass_Popup});
}

void TrackPage::Deinitialize() { _topPanel->Deinitialize(); }

/// The money first, then what comes with the purchase.
void TrackPage::AddRewards(HotelId hotel, Track track) {
  Rewards rewards = SumOf(hotel, track);
  AddRange(rewards, ExtrasOf(hotel, track));
  for (const auto& [name, count] : rewards) {
    Create<RewardCell>(_cell, *_rewards).Initialize(name, count, CurrencyPlacementType::BattlePassPurchase);
  }
}

/// The purchase goes on even if the popup is closed. After a new purchase, the pass only reopens once the player has
/// seen what he got.
engine::Task<> TrackPage::Buy(engine::Ref<PopupBase> popup, std::string product) {
  // Keeps a second tap from starting another purchase while this one is running.
  _buy->SetInteractable(false);
  const Sale sale = co_await The<Cashier>().Buy(product);
  // The page lives on the popup's node, so its members may be gone too; nothing of it may be
  // touched before this check.
  if (!popup) co_return;
  _buy->SetInteractable(true);
  // Otherwise closing this popup would bring the waiting pass back at once. After a restored
  // purchase it stays in the stack and may return. With any other result the offer remains open,
  // and the player can try again.
  if (sale == Sale::Bought) The<UIController>().PopupManager().RemovePopupFromStack(PopupType::BattlePassPopup);
  if (sale == Sale::Bought || sale == Sale::Restored) popup->Close();
}

}  // namespace game::battle_pass
