/*
 * Shows a hotel's remaining income upgrades a few at a time and replaces each one bought with the
 * next in line. The handler keeps the queue and the count of cells, while a cell handles its own
 * button and movement. A purchase is recorded, makes the cells rest and slides the bought one out;
 * when that is done, the cell is destroyed and UpdateCells fills the gap.
 */
#include "features/hotel_stats/IncomeUpgrades.h"

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Group.h"
#include "engine/ui/Rectangle.h"
#include "hotel/GameSession.h"
#include "ui/PopIn.h"

namespace game::hotel_stats {

namespace {

constexpr float kSlideSeconds = 0.4f, kSlide = 100;
// A bought cell takes 0.4 s to slide out and 0.26 s to fold up, and the next needs 0.4 s to slide
// in: 1.06 s in all, so 1.2 s leaves a moment to see it.
constexpr float kRestSeconds = 1.2f;  // until the next upgrade has slid into place, and has been seen there

engine::Tween FadeTo(engine::Node& node, float alpha) {
  auto& group = node.Need<engine::Group>();
  // Starts from the opposite end, so it suits only targets of 0 and 1: fading to 1 starts at 0.
  return engine::TweenFloat(1 - alpha, alpha, 0.6f * kSlideSeconds, [&group](float now) { group.alpha = now; })
      .Link(group);
}

}  // namespace

void IncomeUpgradeCell::Describe(engine::Fields<IncomeUpgradeCell>& fields) {
  using T = IncomeUpgradeCell;
  fields.Add<&T::_name>("name").Add<&T::_reward>("reward").Add<&T::_button>("button").Add<&T::_body>("body");
}

void IncomeUpgradeCell::Initialize(const IncomeUpgrade& upgrade, std::function<void()> onBought) {
  _name->SetValue(upgrade.key);
  _reward->SetValue("hotel_popup_more_per_hour"_text,
                    LocalizedText::TextParams{ToFormatNumber(upgrade.incomeReward * 60 * 60)});
  _button->Initialize(upgrade.cost.currency, The<GameSession>(), static_cast<int>(upgrade.cost.value),
                      "passive_income_upgrade", InappPopupOpenEvent::OpenSource::Map_Income_Collect);
  _button->onClick.Add({*this, [onBought = std::move(onBought)](SimpleButton&) { onBought(); }});
}

void IncomeUpgradeCell::Rest() {
  _button->SetInteractable(false);
  // Drops the earlier wake-up, which would otherwise end this rest too soon. A new rest always
  // lasts its full time.
  _waking.Kill();
  _waking = engine::CallAfter(*this, kRestSeconds, [this] { _button->SetInteractable(true); }).IgnoreTimeScale();
}

void IncomeUpgradeCell::Show() {
  FadeTo(*_body, 1);
  const float place = _body->LocalPosition().x;
  // Plays from the shifted position back to the current one: a body at 0 starts at -100 and ends
  // at 0.
  engine::MoveLocalAxisTo(*_body, 0, place - kSlide, kSlideSeconds).From();
}

void IncomeUpgradeCell::Hide(std::function<void()> onComplete) {
  // The bought cell has just been put to rest with the others. Without this, its timer would make
  // the button pressable again while it leaves.
  _waking.Kill();
  _button->SetInteractable(false);
  FadeTo(*_body, 0).Delay(0.4f * kSlideSeconds);
  engine::MoveLocalAxisTo(*_body, 0, _body->LocalPosition().x + kSlide, kSlideSeconds);
  auto& rectangle = GetNode().Need<engine::Rectangle>();
  const auto setHeight = [&rectangle](float height) { rectangle.SetHeight(height); };
  // The height shrinks only after the slide has ended, so the row doesn't fold up around a body
  // that is still moving.
  engine::TweenFloat(rectangle.Size().y, 0, 0.65f * kSlideSeconds, setHeight)
      .Delay(kSlideSeconds)
      .Link(*this)
      .OnComplete(std::move(onComplete));
}

void IncomeUpgradesHandler::Describe(engine::Fields<IncomeUpgradesHandler>& fields) {
  fields.Add<&IncomeUpgradesHandler::_cell>("cell");
  fields.Add<&IncomeUpgradesHandler::_preferredCells>("preferredCells");
}

void IncomeUpgradesHandler::Initialize(HotelId hotel, std::function<void()> onIncomeUpdated) {
  _hotel = hotel;
  _onIncomeUpdated = std::move(onIncomeUpdated);
  const auto left = The<HotelsData>().GetPassiveIncomeUpgradeInfos(hotel, false);
  _infosLeft.assign(left.begin(), left.end());
  UpdateCells();
  // Set after the first fill, so that the opening cells can be pressed at once and only later ones
  // start with a rest.
  _isShown = true;
}

void IncomeUpgradesHandler::UpdateCells() {
  // With 5 upgrades and room for 3, two wait in the queue. Once the queue is empty, the list
  // simply gets shorter.
  for (; _cells < _preferredCells && !_infosLeft.empty(); ++_cells) {
    // A copy, because the entry leaves the queue on the next line.
    const IncomeUpgrade upgrade = _infosLeft.front();
    _infosLeft.pop_front();
    auto& cell = game::Create<IncomeUpgradeCell>(_cell, GetNode());
    cell.Initialize(upgrade, [this, &cell, type = upgrade.type] { OnItemUsed(cell, type); });
    cell.Show();
    if (_isShown) cell.Rest();
  }
}

void IncomeUpgradesHandler::OnItemUsed(IncomeUpgradeCell& cell, PassiveIncomeUpgradeType type) {
  // Recorded before _onIncomeUpdated is called below, since the listener reads the income again.
  The<HotelsData>().SetPassiveGradeUsed(_hotel, type);
  for (IncomeUpgradeCell* other : GetNode().GetAllBelow<IncomeUpgradeCell>()) other->Rest();
  cell.Hide([this, &cell] {
    engine::Destroy(cell.GetNode());
    // A cell that is sliding out still counts, so its replacement comes only when it is gone.
    --_cells;
    UpdateCells();
  });
  _onIncomeUpdated();
}

}  // namespace game::hotel_stats
