/*
 * Fills a tab with one card for each available outfit and carries out what the player does on the
 * cards. The page makes the cards when it is enabled and destroys them when it is disabled; a card
 * raises events, and the page answers by presenting, applying or unlocking its outfit. Cards take
 * what they show from the skin controller, so a change that it announces through OnSkinsChanged
 * redraws them all. LastView carries an outfit across a visit to the shop, and the page clears it
 * once it has served.
 */
#include "features/character/SkinsPage.h"

#include <algorithm>

#include "core/NumberFormat.h"
#include "core/ServerTimeService.h"
#include "economy/ReactiveData.h"
#include "economy/balance/PlayerData.h"
#include "economy/store/Cashier.h"
#include "economy/store/ShopCards.h"
#include "engine/ui/Rectangle.h"
#include "features/character/CharacterPopup.h"
#include "hotel/GameSession.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/player/CharacterNotices.h"
#include "ui/PopIn.h"
#include "ui/VfxService.h"

namespace game::character {

namespace {

/// Always false in a game without a shop.
bool IsSoldInShop(const CharacterSkinData& skin) {
  return CanAsk<VisitShop>() && (skin.unlockType == SkinUnlockType::IAP || skin.unlockType == SkinUnlockType::VIP);
}

/// Outfits that the player owns come first, then those for sale, then those that must be earned.
int RankOf(const CharacterSkinData& skin) {
  if (Skins().HaveSkin(skin.skinType)) return 0;
  // In a game without a shop, IAP and VIP outfits rank with those that must be earned, and
  // UpdateView shows them as locked for the same reason.
  return skin.unlockType == SkinUnlockType::Price || IsSoldInShop(skin) ? 1 : 2;
}

void VisitShopFor(const CharacterSkinData& skin) {
  // Noted before the shop opens, so that the page selects this outfit again when it is enabled
  // next.
  The<LastView>().skin = skin.skinType;
  Ask(VisitShop{InappPopupOpenEvent::OpenSource::Player_Skins_Panel, InAppShopItemType::Premium}, Opening::InsteadOf);
}

/// A task of the hotel, not of this page, since the presentation closes the character's popup.
engine::Task<> PresentBought(GameSession&, PlayerSkinType type) {
  // The type is held by value, because the card and the page may be gone before the presentation
  // ends.
  co_await Ask(GrantedRewards{.rewards = {{std::string(engine::ToName(type)), 1}},
                              .titleTextKey = "ui_title_reward_window_buy"_text},
               Opening::InsteadOf);
  if (Skins().ApplySkin(type)) The<GameEventSystem>().Emit(SkinAppliedEvent{type});
}

}  // namespace

// --- A card ---

void SkinCard::Describe(engine::Fields<SkinCard>& fields) {
  using T = SkinCard;
  fields.Add<&T::picture>("picture").Add<&T::window>("window").Add<&T::name>("name").Add<&T::reason>("reason");
  fields.Add<&T::wear>("wear").Add<&T::shop>("shop").Add<&T::gems>("gems").Add<&T::price>("price");
  fields.Add<&T::worn>("worn").Add<&T::lock>("lock");
  fields.Add<&T::check>("check").Add<&T::alert>("alert").Add<&T::frame>("frame").Add<&T::bonus>("bonus");
  fields.Add<&T::bonusIcon>("bonusIcon").Add<&T::bonusText>("bonusText").Add<&T::time>("time");
  fields.Add<&T::discount>("discount");
}

// The handlers look at _skin only when they are called, so they can be set before Initialize gives
// the card its outfit.
void SkinCard::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [this] { onSelected.Raise(*this); }});
  wear->onClick.Add({*this, [this](SimpleButton&) { onWear.Raise(*this); }});
  gems->onClick.Add({*this, [this](SimpleButton&) { onBought.Raise(*this); }});
  shop->onClick.Add({*this, [this](SimpleButton&) { VisitShopFor(*_skin); }});
  price->onClick.Add({*this, [this](SimpleButton&) { BuyInStore().Detach(); }});
  // This button can send the player to the shop without VisitShopFor, so the outfit is noted here
  // too.
  gems->OnRedirectedToShop.Add({*this, [this] { The<LastView>().skin = _skin->skinType; }});
}

void SkinCard::OnDisabled() { gems->Deinitialize(); }

void SkinCard::Initialize(const CharacterSkinData& skin) {
  // Only the address is kept: the data of the outfit must outlive the card.
  _skin = &skin;
  // Read once, when the card is made. The page marks an outfit as viewed as soon as it comes into
  // sight, but the alert must stay until the card is selected or worn, or the page opens again.
  _isNew = Skins().HaveSkin(skin.skinType) && !Skins().IsSkinViewed(skin.skinType);
  picture->Show(skin.picture);
  name->SetValue(skin.skinName);
  reason->SetValue(skin.lockReason);
  gems->Initialize(The<GameSession>(), static_cast<int>(skin.price.value), std::string(engine::ToName(skin.skinType)),
                   InappPopupOpenEvent::OpenSource::Player_Skins_Panel);
  if (skin.unlockType == SkinUnlockType::IAP) price->Initialized(skin.iapId);
  const auto boosts = skin.StatBoosts();
  bonus->SetActive(!boosts.empty());
  // Only the first boost is shown, and an outfit without boosts has no first element to read.
  if (!boosts.empty()) {
    bonusIcon->Show(The<PlayerData>().GetStatVisualInfo(boosts[0].type)->mainIcon);
    bonusText->text = "+" + ShowAmount(boosts[0].value) + "%";
  }
  if (skin.targetEventType == ModularEventType::None || Skins().HaveSkin(skin.skinType)) return;
  time->GetNode().SetActive(true);
  // Passed as a function, so that the time left is worked out from the current time at each call.
  time->Initialize([] { return The<ReactiveData>().EventEndDateTime.Value() - ServerNow(); });
}

// At most one of wear, gems, shop, price and reason is visible, since an owned outfit is neither
// for sale nor locked, and the other cases exclude each other. A VIP outfit that isn't owned, for
// example, makes isInShop and isWithPremium true, which shows the shop button and hides the price.
// An owned outfit that is worn shows none of the five.
void SkinCard::UpdateView(bool isSelected) {
  const PlayerSkinController& skins = Skins();
  const bool isOwned = skins.HaveSkin(_skin->skinType), isWorn = skins.ActiveSkin() == _skin->skinType;
  const bool isForSale = !isOwned && _skin->unlockType == SkinUnlockType::Price;
  const bool isInShop = !isOwned && IsSoldInShop(*_skin);
  const bool isWithPremium = isInShop && _skin->unlockType == SkinUnlockType::VIP;
  const bool isLocked = !isOwned && !isForSale && !isInShop;
  wear->GetNode().SetActive(isOwned && !isWorn);
  gems->GetNode().SetActive(isForSale);
  shop->GetNode().SetActive(isWithPremium);
  price->GetNode().SetActive(isInShop && !isWithPremium);
  reason->GetNode().SetActive(isLocked);
  worn->SetActive(isWorn);
  check->SetActive(isWorn);
  lock->SetActive(isLocked);
  ShowDiscount(isWithPremium);
  if (_isNew && (isSelected || isWorn)) {
    // Cleared before the call, so that a redraw caused by it wouldn't enter this branch again.
    _isNew = false;
    Skins().SetSkinViewed(_skin->skinType);
  }
  alert->SetActive(_isNew);
  frame->SetActive(isSelected || isWorn);
  picture->color.a = isLocked ? 0.6f : 1;

  const auto color = [](const char* hex) { return engine::Color::FromHex(hex); };
  auto& back = GetNode().Need<engine::Image>();
  // The last colour serves owned outfits that aren't worn, and those sold in the shop.
  back.color = color(isWorn ? "#DDEFFF" : isForSale ? "#E0F1FF" : isLocked ? "#E2DEE9" : "#F7F0E4");
  window->color = color(isWorn ? "#8CC3F8" : isForSale ? "#BFE1FF" : isLocked ? "#D5CFDE" : "#F0E6D6");
}

/// The shop presents what was bought, and the character puts it on.
engine::Task<> SkinCard::BuyInStore() {
  // Disabled until the purchase has ended, so that a second tap doesn't start another one.
  price->SetInteractable(false);
  co_await The<Cashier>().Buy(_skin->iapId);
  price->SetInteractable(true);
}

/// An outfit that comes with premium shows the current discount on premium.
void SkinCard::ShowDiscount(bool isWithPremium) {
  // findShopDiscount may be empty, which counts as no offer.
  const auto offer = isWithPremium && findShopDiscount ? findShopDiscount(InAppShopItemType::Premium) : std::nullopt;
  discount->GetNode().Parent()->SetActive(offer.has_value());
  if (offer) discount->SetValue(ToDiscount(offer->discount));
}

// --- The page ---

void SkinsPage::Describe(engine::Fields<SkinsPage>& fields) {
  fields.Inherit<TabContent>().Add<&SkinsPage::card>("card").Add<&SkinsPage::cards>("cards");
  fields.Add<&SkinsPage::scroll>("scroll");
}

void SkinsPage::OnEnabled() {
  TabContent::OnEnabled();
  notices::kWasEventSeen.Set(1);
  LastView& last = The<LastView>();
  // Must come before last.skin is reset below, since the event is filled from it.
  The<GameEventSystem>().Emit(SkinsPanelOpenedEvent{last.page == Page::Skins, Skins().HaveSkin(last.skin)});

  auto listed = Skins().GetAvailableSkins();
  // Sorted by rank, then by number: an owned outfit with number 9 gives (0, 9) and precedes one
  // for sale with number 1, which gives (1, 1). The address comes last and settles ties, so that
  // two different outfits never compare as equal.
  std::ranges::sort(listed, {},
                    [](const CharacterSkinData* skin) { return std::tuple(RankOf(*skin), skin->sortingNumber, skin); });
  for (const CharacterSkinData* skin : listed) {
    SkinCard& made = Create<SkinCard>(card, *cards);
    made.Initialize(*skin);
    made.onSelected.Add(this, &SkinsPage::Select);
    made.onWear.Add(this, &SkinsPage::Wear);
    made.onBought.Add(this, &SkinsPage::Buy);
    const bool isRemembered = skin->skinType == last.skin;
    // The remembered outfit wins wherever it stands in the list: it replaces an earlier selection,
    // while the worn one is taken only if nothing is selected yet.
    if (isRemembered || (!_selected && skin->skinType == Skins().ActiveSkin())) _selected = made;
  }
  last.skin = PlayerSkinType::None;
  UpdateCards();
  PopIn(*cards, 0, 0.15f, 0.034f);
  if (_selected) GetNode().GetAbove<CharacterPopup>()->Present(_selected->Skin());
  Skins().OnSkinsChanged.Add(this, &SkinsPage::UpdateCards);
}

/// When the player leaves the page, the figure on the stage changes back into the outfit that the character wears.
void SkinsPage::OnDisabled() {
  TabContent::OnDisabled();
  _isInPlace = false;
  // Removed before the cards are destroyed, so that no change of the skins redraws them on their
  // way out.
  Skins().OnSkinsChanged.Remove(this, &SkinsPage::UpdateCards);
  DestroyChildren(*cards);
  _selected = nullptr;
  const auto* worn = Skins().FindAvailable(Skins().ActiveSkin());
  if (worn && !GetNode().IsDestroyed()) GetNode().GetAbove<CharacterPopup>()->Present(*worn);
}

/// Outfits that have come into sight no longer count as new when the page opens next.
void SkinsPage::OnUpdate() {
  if (!std::exchange(_isInPlace, true)) return;  // in the first frame all cards still lie on top of each other
  for (const auto& node : cards->Children()) {
    const SkinCard& shown = node->Need<SkinCard>();
    // Positions run downwards as negative y. A card at y = -300 with the list scrolled by 200 is
    // 100 below the upper edge, and in sight if the view is at least 100 high.
    const float below = -node->LocalPosition().y - scroll->Offset();
    const bool isInSight = below >= 0 && below <= scroll->GetNode().Need<engine::Rectangle>().Size().y;
    if (isInSight && shown.alert->IsActiveSelf()) Skins().SetSkinViewed(shown.Skin().skinType);
  }
}

void SkinsPage::UpdateCards() {
  for (const auto& node : cards->Children()) {
    SkinCard& shown = node->Need<SkinCard>();
    shown.UpdateView(_selected == &shown);
  }
}

void SkinsPage::Select(SkinCard& chosen) {
  if (_selected == &chosen) return;
  _selected = chosen;
  GetNode().GetAbove<CharacterPopup>()->Present(chosen.Skin());
  PlaySwitch();
  The<GameEventSystem>().Emit(SkinSelectedEvent{chosen.Skin().skinType});
  // The selection belongs to the page and not to the skin controller, so the cards are refreshed
  // here.
  UpdateCards();
}

/// The effect around the figure on the stage.
void SkinsPage::PlaySwitch() const {
  engine::Node* figure = GetNode().GetAbove<CharacterPopup>()->Preview().Figure();
  if (figure) The<VfxService>().PlayVfx(VfxType::VfxPlayerSwitch, *figure);
}

void SkinsPage::Wear(SkinCard& chosen) {
  // Select returns at once for the card that is already selected, so the effect is played directly
  // in that case. Either way the outfit is presented even if ApplySkin then refuses it; the sound
  // and the event follow only on success.
  _selected == &chosen ? PlaySwitch() : Select(chosen);
  if (!Skins().ApplySkin(chosen.Skin().skinType)) return;
  PlaySound(SoundType::reward_switch);
  The<GameEventSystem>().Emit(SkinAppliedEvent{chosen.Skin().skinType});
}

/// Called when the gems are already paid.
void SkinsPage::Buy(SkinCard& chosen) {
  const CharacterSkinData& skin = chosen.Skin();
  // Unlocked before the presentation starts, so the outfit is owned even if the presentation is
  // cut short. Only putting it on waits for the end.
  Skins().UnlockSkin(skin.skinType, skin.price.ToString());
  PresentBought(The<GameSession>(), skin.skinType).Detach();
}

}  // namespace game::character
