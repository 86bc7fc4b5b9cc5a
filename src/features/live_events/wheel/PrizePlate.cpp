/*
 * Draws one prize with the colours of its rarity, its amount and its chance, and runs the light on
 * top. `OnCreated` has to record the icon's layout before `Show` changes it. `Glow` and `SetWon`
 * drive the same glow image and scale, so each first stops the tweens linked to the plate, and the
 * latest call wins.
 */
#include "features/live_events/wheel/PrizePlate.h"

#include "core/NumberFormat.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Rectangle.h"

namespace game::live_events {

namespace {

constexpr float kFade = 0.8f;  // seconds; long enough that the last few plates behind the running light still glow
constexpr float kPassed = 1.06f, kWon = 1.14f;
constexpr float kWonEdge = 14;

struct Colors {
  const char *fill, *edge, *chance;
};

Colors ColorsOf(Rarity rarity) {
  if (rarity == Rarity::Epic) return {"#FFF0BE", "#FFB300", "#D08600"};
  if (rarity == Rarity::Rare) return {"#E0F1FF", "#2C93F2", "#1763B0"};
  return {"#FFFFFF", "#F7B0D5", "#96286C"};
}

/// The whole plate shines: an edge alone looks like that of a rare prize.
void Light(engine::Image& glow, float alpha) { glow.color.a = glow.edge.a = alpha; }

}  // namespace

void PrizePlate::Describe(engine::Fields<PrizePlate>& fields) {
  using T = PrizePlate;
  fields.Add<&T::_icon>("icon").Add<&T::_amount>("amount").Add<&T::_glow>("glow").Add<&T::_largeIcon>("largeIcon");
  fields.Add<&T::_chance>("chance").Add<&T::_chanceBack>("chanceBack");
}

void PrizePlate::OnCreated() {
  const auto& frame = _icon->GetNode().Need<engine::Rectangle>();
  // `Show` overwrites both values for a single thing, and needs them to get back to the layout
  // with an amount.
  _iconSize = frame.size;
  _iconPlace = frame.Position();
}

void PrizePlate::Show(const Rewards& prize, Rarity rarity) {
  auto& plate = GetNode().Need<engine::Image>();
  plate.color = engine::Color::FromHex(ColorsOf(rarity).fill);
  plate.edge = engine::Color::FromHex(ColorsOf(rarity).edge);
  _icon->GetNode().SetActive(!prize.IsEmpty());
  // Hidden before the early returns, so that a plate used again doesn't keep the number of its
  // former prize.
  _amount->GetNode().SetActive(false);
  if (prize.IsEmpty()) return;
  const auto& [name, count] = *prize.begin();
  const RewardKind* kind = FindReward(name);
  if (!kind) return;
  _icon->Show(kind->picture(CurrencyPlacementType::Lottery));
  // Shortens the amount: "10 min" and "104.3K" would touch the edge, or be too small to read.
  std::string amount =
      engine::FromName<Currency>(name) ? ToFormatNumberWithoutDotAfterThousand(count) : kind->amount(count);
  // "10 min" becomes "10min".
  std::erase(amount, ' ');
  const bool isAlone = IsAlone(count);
  auto& frame = _icon->GetNode().Need<engine::Rectangle>();
  // Both branches set size and place, so a plate can change between a single thing, large and
  // centred, and an amount.
  frame.size = isAlone ? engine::vec2(_largeIcon) : _iconSize;
  frame.SetPosition(isAlone ? engine::vec2(0) : _iconPlace);
  _amount->GetNode().SetActive(!isAlone);
  _amount->text = amount;
}

void PrizePlate::ShowChance(float chance, Rarity rarity) {
  // The chance is a fraction: 0.05 reads "5%". The number may arrive without its leading zero, so
  // ".5" is completed to "0.5%" and an empty text to "0%".
  std::string percent = ToShortDecimal(chance * 100);
  if (percent.empty() || percent.starts_with(DecimalMark())) percent.insert(0, "0");
  _chance->text = percent + "%";
  _chanceBack->color = engine::Color::FromHex(ColorsOf(rarity).chance);
}

void PrizePlate::Glow(float seconds) {
  engine::KillTweensOf(*this);
  engine::Node& node = GetNode();
  node.SetLocalScale(engine::vec3(kPassed));
  engine::ScaleTo(node, 1, kFade / 2).Link(*this);
  Light(*_glow, 1);
  // The light stays full for `seconds` and then takes 0.8 more to go out. `Link` ties the tween to
  // the plate, which lets the next `Glow` or `SetWon` stop it.
  engine::TweenFloat(1, 0, kFade, [this](float alpha) { Light(*_glow, alpha); }).Link(*this).Delay(seconds);
}

void PrizePlate::SetWon(bool isWon) {
  engine::KillTweensOf(*this);
  auto& plate = GetNode().Need<engine::Image>();
  // Keeps the plate's own width from the first call, before `kWonEdge` is written over it.
  if (_edge == 0) _edge = plate.edgeWidth;
  plate.edgeWidth = isWon ? kWonEdge : _edge;
  Light(*_glow, isWon ? 1 : 0);
  GetNode().SetLocalScale(engine::vec3(isWon ? kWon : 1));
  if (!isWon) return;
  engine::Sequence blinks;
  // Four steps of 0.08 seconds, about a third of a second in all. The last one ends at 1, so the
  // won plate stays lit.
  for (const float alpha : {0.2f, 1.0f, 0.2f, 1.0f}) {
    blinks.Append(
        engine::TweenFloat([this] { return _glow->edge.a; }, [this](float now) { Light(*_glow, now); }, alpha, 0.08f));
  }
  blinks.Link(*this);
}

}  // namespace game::live_events
