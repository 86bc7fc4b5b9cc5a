/*
 * Animates an envelope that drops into a popup and lets the reward icons fly out to their cells.
 * `Bring` prepares the flights first and starts the drop last, because the flights need the
 * letter's resting place.
 */
#include "features/mail/Letter.h"

#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Text.h"
#include "hotel/hud/RewardCell.h"
#include "ui/Awning.h"
#include "ui/Feedback.h"

namespace game::mail {

void Letter::Bring(const std::vector<engine::Ref<RewardCell>>& cells) {
  engine::Node& header = *GetNode().Parent()->Find("Header");
  header.Need<Awning>().look = AwningLook::Information;
  header.Find("Title")->Need<engine::Text>().material.outline = engine::Color::FromHex("#1763B0");
  // The cells get their final places now; `LetOut` reads them right away as the ends of the
  // flights.
  engine::App::Get().interface.LayOutNow(*GetNode().Parent());
  // The drop takes 0.35 s and three swings of 0.12 s, together 0.71 s. The icons follow at 0.75,
  // 0.85, 0.95 and so on.
  float delay = 0.75f;  // by then the letter has stopped swinging
  for (const auto& cell : cells) {
    LetOut(*cell, delay);
    delay += 0.1f;
  }
  // Must stay after the loop: it lifts the letter by 900, and the icons would then start from up
  // there.
  DropIn();
}

/// From above; it swings once.
void Letter::DropIn() {
  const engine::vec3 place = GetNode().LocalPosition();
  GetNode().SetLocalPosition(place + engine::vec3(0, 900, 0));
  engine::Sequence coming;
  coming.Append(engine::MoveLocalTo(GetNode(), place, 0.35f).With(engine::Ease::OutBack));
  for (const float angle : {8.0f, -5.0f, 0.0f}) coming.Append(engine::TurnTo(GetNode(), {0, 0, angle}, 0.12f));
  coming.Link(*this);
}

void Letter::LetOut(RewardCell& cell, float delay) {
  engine::Node& icon = cell.IconRoot();
  const engine::vec3 place = icon.LocalPosition();
  icon.SetPosition(GetNode().Position());
  // Keeps the icon invisible inside the letter until its delay is over.
  icon.SetLocalScale(0.0f);
  engine::Sequence flight;
  flight.AppendInterval(delay).AppendCall([] { PlaySound(SoundType::reward_whoosh); });
  flight.Append(engine::ScaleTo(icon, 1, 0.4f));
  flight.Join(engine::MoveLocalTo(icon, place, 0.4f).With(engine::Ease::OutCubic));
  flight.Link(*this);
}

}  // namespace game::mail
