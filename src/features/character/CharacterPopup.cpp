/*
 * Runs the popup's life around `LastView`, which outlives each showing. `Show` settles the page,
 * blocks building, dresses the figure and then starts the tabs; each tab change writes the page
 * back and refreshes the alerts. `Deinitialize` gives the game state back and notes whether the
 * popup still waits in the stack, which the next `Show` relies on.
 */
#include "features/character/CharacterPopup.h"

#include <algorithm>

#include "core/GameStateService.h"
#include "economy/InappPopupOpenEvent.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/IconSwitcher.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/player/CharacterNotices.h"

namespace game::character {

namespace {

constexpr float kTurnStep = 60;  // degrees a press
// In the order of the tabs.
constexpr Page kPages[] = {Page::Abilities, Page::Road, Page::Skins};

}  // namespace

void CharacterPopup::Describe(engine::Fields<CharacterPopup>& fields) {
  using T = CharacterPopup;
  fields.Inherit<PopupBase>().Add<&T::_title>("title").Add<&T::_preview>("preview").Add<&T::_bonus>("bonus");
  fields.Add<&T::_bonusIcon>("bonusIcon").Add<&T::_bonusText>("bonusText").Add<&T::_turnLeft>("turnLeft");
  fields.Add<&T::_turnRight>("turnRight").Add<&T::_closeButton>("closeButton").Add<&T::_tabs>("tabs");
  fields.Add<&T::_topPanel>("topPanel").Add<&T::_upgradeAlert>("upgradeAlert").Add<&T::_outfitAlert>("outfitAlert");
}

void CharacterPopup::OnCreated() {
  PopupBase::OnCreated();
  _turnLeft->onClick.Add({*this, [this] { _preview->TurnBy(kTurnStep); }});
  _turnRight->onClick.Add({*this, [this] { _preview->TurnBy(-kTurnStep); }});
  _closeButton->onClick.Add({*this, [this] { _isLeft = true; }});
}

void CharacterPopup::Show(const ShowCharacter& question) {
  LastView& last = The<LastView>();
  // A popup that was still in the stack is coming back: the page of the question is then ignored,
  // and the tab the player left is opened again.
  const bool isReturning = std::exchange(last.isOpen, true);
  if (question.page != Page::None && !isReturning) last.page = question.page;
  GameStateService& state = The<GameStateService>();  // other states stay: the player may be leaving for the map
  if (state.CurrentState() == GameStateType::Ingame) state.SetState(GameStateType::IngameBuildBlocked);
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  if (const auto* worn = Skins().FindAvailable(Skins().ActiveSkin())) Present(*worn);

  auto& events = The<GameEventSystem>();
  events.Emit(PlayerUpgradePopupShownEvent{isReturning || question.isReturn});
  events.Emit(InappPopupOpenEvent{.popupType = game::PopupType::PlayerUpgrade,
                                  .openSource = InappPopupOpenEvent::OpenSource::Player_Skins_Panel});

  // The handler is in place before `Initialize`, so a tab change raised there reaches it too.
  // `last.page` is never `None` here, so the search finds an index: `Road` gives 1.
  _tabs->OnTabChanged.Add(this, &CharacterPopup::Tabs_OnTabChanged);
  _tabs->Initialize(std::ranges::find(kPages, last.page) - std::begin(kPages));
}

/// Leaves the game's state alone if the player has left the hotel meanwhile.
void CharacterPopup::Deinitialize() {
  _topPanel->Deinitialize();
  GameStateService& state = The<GameStateService>();
  if (state.CurrentState() == GameStateType::IngameBuildBlocked) state.SetState(GameStateType::Ingame);
  // Stays true while the popup is merely covered by another one.
  The<LastView>().isOpen = The<UIController>().PopupManager().IsPopupInStack(PopupType());
  if (_isLeft) Ads::ShowInterstitialAd(Ads::AD_INTERSTITIAL_PLAYER_POPUP_CLOSE).Detach();
}

void CharacterPopup::Tabs_OnTabChanged(TabContent& content) {
  const auto contents = _tabs->TabContents();
  // Tabs and pages are matched by position alone: the third tab content means `Skins`. Reordering
  // the tabs requires the same change in `kPages`.
  The<LastView>().page = kPages[std::ranges::find(contents, engine::Ref(content)) - contents.begin()];
  ShowAlerts();
}

// Runs on tab changes, so the page must be stored in `LastView` first: the outfit alert is off
// while the player is looking at the outfits.
void CharacterPopup::ShowAlerts() {
  _upgradeAlert->SetActive(Stats().CanUpdateLevel() && !notices::kWasUpgradeSeen.Get());
  _outfitAlert->SetActive(HasNewOutfit() && The<LastView>().page != Page::Skins);
}

void CharacterPopup::Present(const CharacterSkinData& skin) {
  _title->SetValue(skin.skinName);
  _preview->Show(skin.model);
  const auto boosts = skin.StatBoosts();
  _bonus->SetActive(!boosts.empty());
  // One boost fits on the stage, so the first one counts: a value of 7.5 shows as "+7.5%".
  if (boosts.empty()) return;
  const StatsVisualInfo* look = The<PlayerData>().GetStatVisualInfo(boosts[0].type);
  if (look) _bonusIcon->Initialize(look->mainIcon);
  _bonusText->text = "+" + ShowAmount(boosts[0].value) + "%";
}

}  // namespace game::character
