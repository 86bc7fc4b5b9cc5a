/*
 * Tells the player how a live event ended and dresses the window that says so. ShowResult picks
 * the window by the event's type, words it by the place, and waits for the answer. Outside the
 * Valentine event the window carries the crown's prefab, and the crown reads the event's record
 * anew when it starts, so the record must still hold the ended event by then.
 */
#include "features/live_events/Result.h"

#include <array>

#include "engine/tween/Tween.h"
#include "features/live_events/ranking/Ranking.h"
#include "features/live_events/shop/HeartsOver.h"
#include "hotel/GameSession.h"
#include "hotel/hud/RewardClaimPopup.h"

namespace game::live_events {

namespace {

// ResultCrown picks its colours by place up to this number, so a higher one needs another pair
// there.
constexpr int kMedals = 3;

}  // namespace

engine::Task<bool> ShowResult(GameSession&) {
  const auto& event = Events().Record();
  if (event.type == ModularEventType::Valentine) {
    co_return co_await Ask(HeartsOver{.exchanged = event.exchanged, .won = event.won});
  }
  // The compensation title stands unless the place earns a prize.
  GrantedRewards result{.rewards = event.won, .titleTextKey = "ui_title_reward_window_competition_compensation"_text};
  if (Ranking::IsPrizePlace(event, event.place)) {
    result.titleTextKey = "ui_title_reward_window_competition"_text;
    result.infoText =
        LocalizedText::GetLocalizedText("ui_descr_reward_window_competition"_text, std::to_string(event.place));
  }
  result.crown = engine::PrefabRef("Events/ResultCrown");
  co_return co_await Ask(std::move(result));
}

void ResultCrown::Describe(engine::Fields<ResultCrown>& fields) {
  using T = ResultCrown;
  fields.Add<&T::_medal>("medal").Add<&T::_place>("place").Add<&T::_emblem>("emblem");
  fields.Add<&T::_left>("left").Add<&T::_right>("right");
}

void ResultCrown::OnStarted() {
  if (!ServiceLocator<LiveEvents>::IsRegistered()) return;
  const auto& event = Events().Record();
  const std::array colors = {std::pair("#FFC62E", "#B97400"), std::pair("#C4CEDC", "#74839B"),
                             std::pair("#E0935A", "#944E1F")};
  // Places count from 1, so 0 gets no medal. Place 2 takes colors[1], place 4 gets the emblem.
  const bool hasMedal = event.place > 0 && event.place <= kMedals;
  _medal->GetNode().SetActive(hasMedal);
  _emblem->SetActive(!hasMedal);
  _place->GetNode().SetActive(Ranking::IsPrizePlace(event, event.place));
  _place->text = std::to_string(event.place);
  if (hasMedal) {
    const auto& [metal, shade] = colors[event.place - 1];
    _medal->color = engine::Color::FromHex(metal);
    _place->material.outline = engine::Color::FromHex(shade);
  } else {  // the place stands at the foot of the emblem, so that the creature can be seen
    _place->fontSize *= 0.6f;
    _place->GetNode().SetLocalPosition(_place->GetNode().LocalPosition() - engine::vec3(0, 200, 0));
  }

  // The laid-out position is kept as the end of the fall, since the next line lifts the crown away
  // from it.
  const engine::vec3 place = GetNode().LocalPosition();
  GetNode().SetLocalPosition(place + engine::vec3(0, 900, 0));
  engine::MoveLocalTo(GetNode(), place, 0.5f).With(engine::Ease::OutBounce);
  for (const auto& [creature, from] : {std::pair(_left, -900.0f), std::pair(_right, 900.0f)}) {
    const engine::vec3 stand = creature->LocalPosition();
    // Moved aside at once, not after the delay, or the creatures would stand in place for the
    // first 0.4 s and then jump.
    creature->SetLocalPosition(stand + engine::vec3(from, 0, 0));
    engine::MoveLocalTo(*creature, stand, 0.5f).Delay(0.4f).With(engine::Ease::OutBack);
  }
}

}  // namespace game::live_events
