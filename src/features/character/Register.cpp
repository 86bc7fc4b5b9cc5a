/*
 * Connects the character to the rest of the game: its popup, components, ability rewards, lesson
 * and shared `LastView`. When a hotel opens, it also starts listening for completed purchases, and
 * puts on a bought outfit as soon as the player owns it. The developer commands act directly on
 * the same stats and skins controllers that the pages use.
 */
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "features/character/AbilitiesPage.h"
#include "features/character/CharacterButton.h"
#include "features/character/CharacterPopup.h"
#include "features/character/LevelUpBar.h"
#include "features/character/NamePlate.h"
#include "features/character/NewAbilities.h"
#include "features/character/RoadPage.h"
#include "features/character/SkinsPage.h"
#include "features/character/UpgradeLesson.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/player/PlayerAbility.h"

namespace game::character {

namespace {

// Ownership is awaited rather than assumed, because the purchase event doesn't itself prove that
// the skin has been handed over. The wait has no time limit.
engine::Task<> WearOnceOwned(GameSession&, PlayerSkinType outfit) {
  co_await engine::Until([outfit] { return Skins().HaveSkin(outfit); });
  // Checked after the wait, since the popup may have opened or closed meanwhile. With the popup
  // closed, the remembered skin stays as it was.
  if (The<LastView>().isOpen) The<LastView>().skin = outfit;
  if (Skins().ApplySkin(outfit)) The<GameEventSystem>().Emit(SkinAppliedEvent{outfit});
}

/// Whoever buys an outfit in the shop wants to see it on.
engine::Task<> WearWhatIsBought(GameSession& hotel) {
  auto* cashier = ServiceLocator<Cashier>::Get();
  if (!cashier) co_return;
  // The subscription belongs to the hotel, whose reference the handler keeps for the tasks it
  // starts.
  cashier->onPurchaseComplete.Add({hotel, [&hotel](const std::string& productId, bool isRestored) {
                                     const Product* product = The<Purchases>().Find(productId);
                                     // Restoring old purchases must not change what the character
                                     // wears, and products of other types are ignored.
                                     if (isRestored || !product || product->inAppType != InAppShopItemType::Skins)
                                       return;
                                     for (const auto& [reward, count] : product->rewards) {
                                       // Rewards whose names aren't skin types are passed over. A
                                       // product with two outfits starts two independent tasks,
                                       // and the one applied last stays on.
                                       if (const auto outfit = engine::FromName<PlayerSkinType>(reward))
                                         WearOnceOwned(hotel, *outfit).Detach();
                                     }
                                   }});
}

// --- For developers ---

void SwitchRing() {
  // The flag lives between calls and flips only if the ability is found, so the first effective
  // call hides it and the second shows it again.
  static bool isHidden = false;
  if (PlayerAbility* magnet = Stats().FindAbility(PlayerAbilityType::Magnet)) magnet->SetHidden(isHidden = !isHidden);
}

void UnlockAllSkins() {
  for (const CharacterSkinData& skin : The<SkinsConfig>().skins) {
    // Unavailable skins are left out here, whereas `RemoveAllSkins` goes through the whole config.
    if (skin.IsAvailable()) Skins().UnlockSkin(skin.skinType, "");
  }
}

void RemoveAllSkins() {
  for (const CharacterSkinData& skin : The<SkinsConfig>().skins) Skins().RemoveSkin(skin.skinType);
}

void TellDevelopers(Feature& feature) {
  feature.ForDevelopers({{"ResetPlayerLevel", [] { Stats().ResetLevel(); }},
                         {"AddPlayerLevel", 0, [](int levels) { Stats().LevelUp(levels); }},
                         {"SwitchDebugRadiusState", SwitchRing},
                         {"UnlockAllSkins", UnlockAllSkins},
                         {"RemoveAllSkins", RemoveAllSkins}});
  // Kept apart from the other commands because showing the popup needs a `GameSession`.
  feature.ForDevelopersInHotel({{"ShowSkins", [] { Ask(ShowCharacter{Page::Skins}, Opening::Once); }}});
}

}  // namespace

void Register(Feature& feature) {
  RegisterPopup<CharacterPopup>("CharacterPopup", "Popups/Character", PopupType::PlayerUpgrade);
  engine::RegisterComponent<AbilitiesPage>("AbilitiesPage");
  engine::RegisterComponent<AbilityRow>("AbilityRow");
  engine::RegisterComponent<CharacterButton>("CharacterButton");
  engine::RegisterComponent<LevelUpBar>("LevelUpBar");
  engine::RegisterComponent<NamePlate>("NamePlate");
  engine::RegisterComponent<RoadPage>("RoadPage");
  engine::RegisterComponent<RoadStage>("RoadStage");
  engine::RegisterComponent<SkinCard>("SkinCard");
  engine::RegisterComponent<SkinsPage>("SkinsPage");
  engine::RegisterComponent<StatChip>("StatChip");
  RegisterAbilities();
  // The popup and `WearOnceOwned` fetch this one instance, which is how the page and skin survive
  // between showings.
  feature.Service<LastView>();
  feature.WhenHotelOpens(WearWhatIsBought);
  RegisterLesson<UpgradeLesson>(TutorialStateNew::PlayerUpgrade);
  TellDevelopers(feature);
}

}  // namespace game::character
