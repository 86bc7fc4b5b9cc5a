#include "hotel/upgrades/LockedZone.h"

#include <utility>

#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "engine/ui/Text.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "ui/Popup.h"

namespace game {

void LockedZone::Describe(engine::Fields<LockedZone>& fields) {
  fields.Inherit<ActivateZone>()
      .Add<&LockedZone::popupRoot>("popupRoot")
      .Add<&LockedZone::starsText>("starsText")
      .Add<&LockedZone::starsInfoRoot>("starsInfoRoot")
      .Add<&LockedZone::closedInfoRoot>("closedInfoRoot")
      .Add<&LockedZone::nextLevelSign>("nextLevelSign");
}

void LockedZone::OnTriggerEnter(engine::Collider& other) {
  // A sign that is still growing opens no popup: it has just appeared under a player who bought something there.
  const bool isGrowing = GetNode().LocalScale().x < 1;
  if (!Admit(other) || isGrowing || !CanAsk<ClosedZone>()) return;
  constexpr float kStay = 0.4f;  // seconds until the popup opens: the player may only be walking past
  _asking = engine::CallAfter(*this, kStay, [this] {
    Ask(ClosedZone{popupRoot, _targetScore, _key, _textParams}, Opening::Once);
  });
}

void LockedZone::OnTriggerExit(engine::Collider& other) {
  const auto* character = other.GetNode().Get<InteractionWithZone>();
  if (!character || (isForPlayerOnly && !character->IsPlayer())) return;
  _asking.Kill();
  StopAsking<ClosedZone>();
}

void LockedZone::OnDisabled() { StopAsking<ClosedZone>(); }

void LockedZone::SetState(UpgraderLockStateHandler::UnlockZoneState state, std::optional<int> targetScore,
                          LocalizationKeys key, std::vector<std::string> textParams) {
  using State = UpgraderLockStateHandler::UnlockZoneState;
  _key = key;
  _textParams = std::move(textParams);
  _targetScore = targetScore;
  if (starsText) starsText->text = targetScore ? std::to_string(*targetScore) : "";
  if (starsInfoRoot) starsInfoRoot->SetActive(state == State::LockedByLevel);
  if (closedInfoRoot) closedInfoRoot->SetActive(state == State::LockedByResources);
  if (!std::exchange(_isListening, true)) The<GameEventSystem>().Listener.Add(this, &LockedZone::Events_Listener);
  ShowIfNext();
}

void LockedZone::Events_Listener(const IEvent& evt) {
  if (evt.As<UpgradeHotelEvent>()) ShowIfNext();
}

/// Signs for levels beyond the next one would only be in the way.
void LockedZone::ShowIfNext() {
  if (!nextLevelSign || !_targetScore) return;
  const GameData& data = The<GameData>();
  const int shownLevel = data.GetHotelLevel(data.CurrentHotelId(), true) + 1;  // players count from 1
  const bool isNext = *_targetScore <= shownLevel + 1;
  nextLevelSign->SetActive(isNext);
  if (triggerZone) triggerZone->SetEnabled(isNext);
}

/// Shows the star only while the player is near: a corridor full of them would look like something to collect.
void LockedZone::OnUpdate() {
  constexpr float kNear = 4.5f;
  const auto* session = ServiceLocator<GameSession>::Get();
  const auto player = session && session->Hotel ? session->Hotel->playerCharacter : nullptr;
  if (!nextLevelSign || !player) return;
  const bool isNear = glm::distance(player->GetNode().Position(), GetNode().Position()) < kNear;
  if (std::exchange(_isNear, isNear) != isNear) engine::ScaleTo(*nextLevelSign, isNear ? 1 : 0, 0.2f);
}

void LockedZone::Show(bool immediate) {
  engine::KillTweensOf(GetNode());
  if (immediate) {
    GetNode().SetLocalScale(1.0f);
  } else {
    engine::ScaleTo(GetNode(), 1, 0.25f).With(engine::Ease::OutBack);
  }
}

void LockedZone::Hide(std::function<void()> hideAction) {
  engine::KillTweensOf(GetNode());
  engine::ScaleTo(GetNode(), 0, 0.2f).With(engine::Ease::Linear).OnComplete(std::move(hideAction));
}

}  // namespace game
