#include "features/character/CharacterButton.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "economy/Wallet.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "hotel/HotelsController.h"
#include "hotel/player/CharacterEvents.h"
#include "hotel/player/CharacterNotices.h"
#include "hotel/tutorial/TutorialService.h"
#include "ui/Popup.h"

namespace game::character {

namespace {

constexpr float kAppearSeconds = 0.4f;

bool IsLessonLearnt() {
  const auto* lessons = ServiceLocator<TutorialService>::Get();
  return !lessons || lessons->WasTutorialCompleted(TutorialStateNew::PlayerUpgrade);
}

/// Players with outfits get the button without the lesson that usually unlocks it: older releases had no such lesson.
bool HasOutfits() {
  return std::ranges::any_of(Skins().GetAvailableSkins(), [](const CharacterSkinData* skin) {
    return skin->unlockType != SkinUnlockType::Free && Skins().HaveSkin(skin->skinType);
  });
}

}  // namespace

void CharacterButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [this] { Open(); }});
  if (!ServiceLocator<PlayerService>::IsRegistered()) return;
  The<Wallet>().OnChange.Add({*this, [this](Currency currency, float) {
                                if (currency == Currency::Token) Check();
                              }});
  The<UIController>().PopupManager().OnPopupStateChanged.Add({*this, [this](PopupType type, bool) {
                                                                if (type == PopupType::PlayerUpgrade) Check();
                                                              }});
  Stats().OnStatsChanged.Add(this, &CharacterButton::Check);
  Skins().OnSkinsChanged.Add(this, &CharacterButton::Check);
  // When a hotel loads, `TutorialService` marks the lesson as completed for players who already have levels.
  The<HotelsController>().OnHotelLoaded.Add({*this, [this](GameSession&) { ShowIfKnown(); }});
  ShowIfKnown();
}

void CharacterButton::ShowIfKnown() {
  GetNode().SetActive((The<PlayerService>().ArePlayerUpgradesUnlocked() && IsLessonLearnt()) || HasOutfits());
  Check();
}

void CharacterButton::Show() {
  if (GetNode().IsActiveSelf()) return;
  GetNode().SetActive(true);
  engine::ScaleTo(GetNode(), 0, kAppearSeconds).With(engine::Ease::OutBack).From();
}

/// Once the player has seen that a level can be bought, the dot stays off until the tokens are enough for one more.
bool CharacterButton::HasUpgrade() const {
  const bool isPossible = Stats().CanUpdateLevel() && IsLessonLearnt();
  const int count = Stats().GetAvailableUpgradesCount();
  if (!isPossible || count > notices::kLastUpgradesCount.Get()) notices::kWasUpgradeSeen.Set(0);
  notices::kLastUpgradesCount.Set(count);
  return isPossible && !notices::kWasUpgradeSeen.Get();
}

bool CharacterButton::HasNewSkin() const { return IsLessonLearnt() && HasNewOutfit(); }

void CharacterButton::Check() {
  const bool hasUpgrade = HasUpgrade();
  if (hasUpgrade && !_wasUpgradeTold) {
    if (const auto next = Stats().CollectNextUpgradeInfo())
      The<GameEventSystem>().Emit(OnCharacterUpgradeAvailable{*next});
  }
  _wasUpgradeTold = hasUpgrade;
  alert->SetActive(hasUpgrade || HasNewSkin());
}

void CharacterButton::Open() {
  const Page page = !HasUpgrade() && HasNewSkin() ? Page::Skins : Page::Abilities;
  // His own lesson holds back all other popups; any other lesson holds back this one, too.
  if (!IsComing<ShowCharacter>()) Ask(ShowCharacter{page}, IsLessonLearnt() ? Opening::Once : Opening::InsteadOf);
}

}  // namespace game::character
