/*
 * Runs the tab where a player spends tickets on a lottery wheel: it draws the prizes, the bar of
 * extra prizes and the suitcase, and plays the spins. A press leads to `Spin`, which checks the
 * tickets and lets `Wheel` decide the results at once. `Play` then shows those decided results one
 * after another: the light runs, the prizes fly to the middle, the bar advances. During this show
 * `_shown` collects what has landed, and slots, suitcase and payout all read it. `PayOut` comes
 * after the last spin, and `_isTurning` keeps the buttons locked until everything is redrawn.
 */
#include "features/live_events/wheel/WheelPage.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/App.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"
#include "features/live_events/Reports.h"
#include "features/live_events/wheel/WheelPopups.h"
#include "hotel/hud/Ads.h"
#include "ui/Brick.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"
#include "ui/SoundService.h"

namespace game::live_events {

namespace {

constexpr float kSlotRadius = 462, kBulbRadius = 540;
// Adding and removing the blocker must use the same key, so both go through this constant.
constexpr const char* kAdvertBlocker = "LotterySpin";
// Also the length of one page of the bar. `Play` picks a child of `_points` by an index from 0 to
// 3, so that node needs at least four children.
constexpr int kPointsShown = 4;
constexpr engine::vec3 kPointsComeFrom{420, 0, 0};
constexpr float kSlide = 0.4f;
constexpr float kAlone = 1.35f;       // a single thing in the suitcase fills its cell
constexpr float kAboveAmount = 0.6f;  // place of an icon with an amount, as a share of the cell's height

/// A place on a circle round the middle of the wheel, clockwise from the top.
engine::vec3 PlaceOnRing(float index, float radius) {
  // Sine goes to x and cosine to y, so index 0 gives (0, radius), the top, and a quarter of the
  // slots gives (radius, 0), the right side. The index is a float so that things can also stand
  // between two slots.
  const float angle = index / static_cast<float>(WheelData::kSlots) * glm::two_pi<float>();
  return {std::sin(angle) * radius, std::cos(angle) * radius, 0};
}

/// The slower the light, the higher the sound.
void PlayBrakingSound(int stepsLeft) {
  constexpr std::array kSounds = {SoundType::lottery_spin_10, SoundType::lottery_spin_9, SoundType::lottery_spin_8,
                                  SoundType::lottery_spin_7,  SoundType::lottery_spin_6, SoundType::lottery_spin_5,
                                  SoundType::lottery_spin_4,  SoundType::lottery_spin_3, SoundType::lottery_spin_2,
                                  SoundType::lottery_spin_1};
  // The last step has 0 steps left and plays `lottery_spin_10`; with 3 left it is
  // `lottery_spin_7`. From 9 steps on, the index stays at the end of the array and
  // `lottery_spin_1` repeats.
  PlaySound(kSounds[std::min<std::size_t>(stepsLeft, kSounds.size() - 1)]);
}

}  // namespace

void WheelPage::Describe(engine::Fields<WheelPage>& fields) {
  using T = WheelPage;
  fields.Inherit<TabContent>().Add<&T::_ring>("ring").Add<&T::_cells>("cells").Add<&T::_suitcase>("suitcase");
  fields.Add<&T::_slot>("slot").Add<&T::_bulb>("bulb").Add<&T::_cell>("cell").Add<&T::_flyer>("flyer").Add<&T::_stars>(
      "stars");
  fields.Add<&T::_title>("title").Add<&T::_progress>("progress").Add<&T::_price>("price");
  fields.Add<&T::_tenfoldPrice>("tenfoldPrice").Add<&T::_bar>("bar").Add<&T::_points>("points");
  fields.Add<&T::_spin>("spin").Add<&T::_tenfold>("tenfold").Add<&T::_info>("info");
}

void WheelPage::OnCreated() {
  for (std::size_t i = 0; i < WheelData::kSlots; ++i) {
    const auto index = static_cast<float>(i);
    // Half a step further than the slot of the same index, so each bulb stands between two slots.
    Create<engine::Image>(_bulb, *_ring).GetNode().SetLocalPosition(PlaceOnRing(index + 0.5f, kBulbRadius));
    auto& slot = Create<PrizePlate>(_slot, *_ring);
    slot.GetNode().SetLocalPosition(PlaceOnRing(index, kSlotRadius));
    // Plates are stored in the order of the wheel's slots: `_slots[i]` shows slot i, which
    // `ShowSlots` and `RunLight` rely on.
    _slots.emplace_back(slot);
  }
  _spin->onClick.Add({*this, [this] { Spin(1, _spin->GetNode()); }});
  _tenfold->onClick.Add({*this, [this] { Spin(10, _tenfold->GetNode()); }});
  _info->onClick.Add({*this, [] { Ask(PossiblePrizes{}, Opening::Above); }});
}

void WheelPage::OnChosen() { ReportOpenedHearts("lottery_open"); }

void WheelPage::OnDisabled() {
  TabContent::OnDisabled();
  // When the page goes away in the middle of a show, the running sound and the advert blocker
  // would otherwise outlast it, since the end of `Play` is what normally clears them.
  if (_isTurning) {
    StopLoop();
    Ads::RemoveInterBlocker(kAdvertBlocker);
  }
  // The service is looked up by pointer here because it may already be gone when the page is
  // disabled.
  if (auto* wheel = ServiceLocator<Wheel>::Get()) wheel->isWatched = false;
}

void WheelPage::UpdateState() {
  ShowSlots();
  ShowPrices();
  ShowBar(Events().Record().lotteryProgress);
  ShowSuitcase("");
}

void WheelPage::ShowSlots() {
  const Wheel& wheel = The<Wheel>();
  const auto& slots = wheel.Data().slots;
  // `_shown` is passed along so that prizes already won in this show, but not paid out yet, count
  // when a slot's prize is chosen.
  for (std::size_t i = 0; i < _slots.size(); ++i) _slots[i]->Show(wheel.PrizeOf(i, _shown), slots[i].rarity);
}

void WheelPage::ShowPrices() {
  const auto show = [](engine::Button& button, engine::Text& label, int price) {
    label.text = std::to_string(price);
    button.GetNode().Need<Brick>().look = The<Wheel>().Tickets() < price ? BrickLook::NotEnough : BrickLook::Buy;
  };
  show(*_spin, *_price, The<Wheel>().Data().spinPrice);
  show(*_tenfold, *_tenfoldPrice, The<Wheel>().Data().spinPrice * 10);
}

// --- Spinning ---

void WheelPage::Spin(int times, engine::Node& button) {
  Wheel& wheel = The<Wheel>();
  if (_isTurning) return;
  // For example, at a price of 5 tickets, ten spins cost 50; with 42 tickets, 8 are missing and
  // the popup asks for those 8. Zero or less means that the player can pay.
  const int missing = wheel.Data().spinPrice * times - wheel.Tickets();
  if (missing > 0) {
    PlaySound(SoundType::purchase_inability);
    // Ends a shake that is still running, so that quick presses don't start a new one from a
    // displaced button.
    engine::CompleteTweensOf(button);
    engine::ShakePosition(button, 0.3f, 8);
    Ask(MissingTickets{missing}, Opening::Above);
    return;
  }
  wheel.isWatched = true;
  // A slot set in advance is used up by a single spin. Ten spins pass none and leave `nextSlot` in
  // place for a later single one.
  auto spins = wheel.Turn(times, times == 1 ? std::exchange(wheel.nextSlot, {}) : std::nullopt);
  // Without results nothing is played, so the mark set just above is taken back here.
  if (spins.empty()) {
    wheel.isWatched = false;
  } else {
    Play(std::move(spins)).Detach();
  }
}

void WheelPage::SetTurning(bool isTurning) {
  _isTurning = isTurning;
  for (const auto& button : {_spin, _tenfold, _info}) {
    auto& group = button->GetNode().Need<engine::Group>();
    group.isInteractable = !isTurning;
    group.alpha = isTurning ? 0.5f : 1;
  }
  // Each call with true needs a later one with false, or the blocker stays. `Play` makes both
  // calls, and `OnDisabled` steps in when the page closes early.
  isTurning ? Ads::AddInterBlocker(kAdvertBlocker) : Ads::RemoveInterBlocker(kAdvertBlocker);
  OnTurning.Raise(isTurning);
}

engine::Task<> WheelPage::Play(std::vector<live_events::Spin> spins) {
  SetTurning(true);
  _shown.Clear();
  // The record already counts these spins, because `Turn` ran before. The bar must start from the
  // older value: with 27 in the record after ten spins, it counts from 17 up to 27.
  int progress = Events().Record().lotteryProgress - static_cast<int>(spins.size());
  auto from = static_cast<std::size_t>(engine::App::Get().effectsRandom.Range(0, static_cast<int>(_slots.size())));
  for (std::size_t i = 0; i < spins.size(); ++i) {
    const live_events::Spin& spin = spins[i];
    ShowSlots();  // in place of a costume that was just won stands its worth
    co_await RunLight(from, spin.slot, i == 0);
    ReportWheelTurn(progress + 1);
    co_await engine::RealSeconds(0.4);
    co_await Pack(_slots[spin.slot]->GetNode(), spin.prize);
    if (!spin.barPrize.IsEmpty()) {
      // Here `progress` doesn't include the current spin yet. With 5 spins for each prize, the
      // fifth spin has progress 4, and 4 / 5 gives point 0; the 25th has 24, and 24 / 5 % 4 is
      // point 0 of the next page.
      const int point = progress / The<Wheel>().Data().spinsForPrize % kPointsShown;
      PlaySound(SoundType::perk_get);
      co_await Pack(*_points->Children().at(point), spin.barPrize);
    }
    // The full page stays visible for now, so that the prize just reached can be seen as taken
    // before `SlideInNextPoints` turns the page.
    ShowBar(++progress, true);
    ShowSuitcase(spins.size() > 1 ? fmt::format("{}/{}", i + 1, spins.size()) : "");
    // Only the last spin leaves its slot marked; after the others the mark goes out before the
    // next run.
    _slots[spin.slot]->SetWon(i + 1 == spins.size());
    from = (spin.slot + 1) % _slots.size();
    co_await SlideInNextPoints(progress);
  }
  co_await engine::RealSeconds(0.5);
  PlaySound(SoundType::reward_highlight);
  // Tells the payout where each reward starts its flight. `ShowSuitcase` fills the cells in the
  // order of `_shown`, so a position in one is a position in the other; a name that isn't there
  // starts from the suitcase. This is why `_shown` is cleared only afterwards.
  The<Wheel>().PayOut([this](const std::string& name) -> engine::Node* {
    const auto shown = std::ranges::find(_shown, name, &Rewards::Pair::first);
    if (shown == _shown.end()) return _suitcase.Get();
    return _cells->Children().at(shown - _shown.begin()).get();
  });
  co_await engine::RealSeconds(1);
  _shown.Clear();
  for (const auto& slot : _slots) slot->SetWon(false);
  UpdateState();
  SetTurning(false);
}

engine::Task<> WheelPage::RunLight(std::size_t from, std::size_t to, bool isFirst) {
  const WheelMotion& motion = The<Wheel>().Data().motion;
  engine::Random& random = engine::App::Get().effectsRandom;
  const int count = static_cast<int>(_slots.size());
  const int turns = isFirst ? random.Range(motion.turnsMin, motion.turnsMax)
                            : random.Range(motion.laterTurnsMin, motion.laterTurnsMax);
  // Counts the lit places including both ends; the extra `count` keeps the sum positive when `to`
  // lies before `from`. With 8 slots, from 6 to 2 and one turn: 8 + 2 - 6 + 8 + 1 = 13 steps, and
  // the last one, i = 12, lands on (6 + 12) % 8 = 2.
  int steps = turns * count + static_cast<int>(to) - static_cast<int>(from) + count + 1;
  // With 8 slots, from 2 to 6 gives 13 steps, cut to 5: slots 2, 3, 4, 5, 6. From 6 to 2 gives 5
  // at once and stays.
  if (turns == 0 && steps > count) steps -= count;  // without a full turn, the light takes the shortest way
  const std::vector<float> times = motion.StepTimes(steps, isFirst, random);
  for (const auto& slot : _slots) slot->SetWon(false);
  StartLoop();
  const double start = engine::App::Get().time.realNow;
  for (int i = 0; i < steps; ++i) {
    // Each step is due at a time measured from the start, not from the step before, so late frames
    // don't add up over a long run.
    const double due = start + times[i];
    co_await engine::Until([due] { return engine::App::Get().time.realNow >= due; });
    // In the last steps of the first run, the loop gives way to one sound per step. With 13 steps
    // and a minimum of 5 braking steps, this begins at i = 8, with 4 steps left.
    if (isFirst && i >= steps - motion.brakingStepsMin) {
      StopLoop();
      PlayBrakingSound(steps - 1 - i);
    }
    // A slot glows until the next step is due. The last one has no next step and is marked as won
    // after the loop instead.
    if (i + 1 < steps) _slots[(from + i) % _slots.size()]->Glow(times[i + 1] - times[i]);
  }
  StopLoop();
  PlaySound(SoundType::lottery_spin_stop);
  _slots[to]->SetWon(true);
  Create<engine::ParticleSystem>(_stars, _slots[to]->GetNode());
}

void WheelPage::StartLoop() {
  if (auto* sounds = ServiceLocator<SoundService>::Get()) _loop = sounds->Play(SoundType::lottery_spin_loop);
}

void WheelPage::StopLoop() {
  // The handle is emptied as it is handed over, so that a repeated call, as in the braking steps,
  // doesn't pass on the old sound again.
  if (auto* sounds = ServiceLocator<SoundService>::Get()) sounds->Stop(std::exchange(_loop, nullptr).Get());
}

// --- The suitcase ---

/// Lets a picture of the prize fly into the suitcase.
engine::Task<> WheelPage::Pack(engine::Node& from, Rewards prize) {
  if (prize.IsEmpty()) co_return;
  // The picture shows the first reward of the prize only, while `Owe` below adds the whole prize
  // to `_shown`.
  const RewardKind* kind = FindReward(prize.begin()->first);
  auto& flyer = Create<engine::Image>(_flyer, GetNode());
  flyer.GetNode().SetPosition(from.Position());
  if (kind) flyer.Show(kind->picture(CurrencyPlacementType::Lottery));
  PlaySound(SoundType::reward_whoosh);
  engine::ScaleTo(flyer.GetNode(), 0.7f, 0.5f);
  engine::MoveTo(flyer.GetNode(), _suitcase->Position(), 0.5f).With(engine::Ease::InOutQuad);
  // As long as the two tweens above, so the picture disappears when it arrives. The suitcase
  // itself is redrawn later by `Play`, once a prize from the bar has landed too.
  co_await engine::Seconds(0.5);
  engine::Destroy(flyer.GetNode());
  Owe(prize, _shown);
}

void WheelPage::ShowSuitcase(const std::string& title) {
  _suitcase->SetActive(_shown.IsEmpty());
  _title->GetNode().SetActive(!title.empty());
  _title->text = title;
  while (_cells->Children().size() < _shown.Size()) Create<RewardCell>(_cell, *_cells);
  // Walks through rewards and cells side by side. Cells are kept and reused: those beyond the last
  // reward are switched off, not destroyed.
  auto shown = _shown.begin();
  for (const auto& cell : _cells->Children()) {
    cell->SetActive(shown != _shown.end());
    if (shown == _shown.end()) continue;
    auto& prize = cell->Need<RewardCell>();
    prize.Initialize(shown->first, shown->second, CurrencyPlacementType::Lottery);
    const bool isAlone = IsAlone(shown->second);
    if (isAlone) prize.amount->text.clear();
    prize.IconRoot().SetLocalScale(engine::vec3(isAlone ? kAlone : 1));
    auto& frame = prize.IconRoot().Need<engine::Rectangle>();
    frame.anchorMin.y = frame.anchorMax.y = isAlone ? 0.5f : kAboveAmount;
    ++shown;
  }
  // Up to four rewards fit into two columns; from the fifth on there are three columns, drawn at
  // three quarters of the size.
  const bool isFull = _shown.Size() > 4;
  auto& group = _cells->Need<engine::LayoutGroup>();
  group.columns = isFull ? 3 : 2;
  _cells->SetLocalScale(engine::vec3(isFull ? 0.75f : 1));
}

// --- The bar ---

void WheelPage::ShowBar(int spins, bool isFull) {
  const Wheel& wheel = The<Wheel>();
  const int step = wheel.Data().spinsForPrize, all = static_cast<int>(wheel.Data().barPrizes.size());
  const int lastPage = std::max((all - 1) / kPointsShown, 0);
  // `isFull` counts as 1 here. With 5 spins for each prize a page spans 20 spins: at 20, (20 - 1)
  // / 20 keeps page 0, while 20 / 20 without it gives page 1. The limit keeps the last page once
  // its prizes are reached.
  const int page = std::min((spins - isFull) / (step * kPointsShown), lastPage), first = page * kPointsShown;
  _progress->text = std::to_string(spins);
  // The bar measures the current page alone: at 23 spins on the page starting at 20, it stands at
  // 3 / 20. Past the last page it stays full.
  _bar->SetValue(std::min(static_cast<float>(spins - first * step) / static_cast<float>(step * kPointsShown), 1.0f));
  int index = first;
  for (const auto& point : _points->Children()) {
    const int needed = (index + 1) * step;
    const Rewards prize = wheel.BarPrize(index++);
    point->SetActive(!prize.IsEmpty());
    if (prize.IsEmpty()) continue;
    const RewardKind* kind = FindReward(prize.begin()->first);
    auto& icon = point->Find("Icon")->Need<engine::Image>();
    icon.Show(kind->picture(CurrencyPlacementType::Lottery));
    icon.color.a = spins >= needed ? 0.4f : 1;
    point->Find("Amount")->Need<engine::Text>().text =
        IsAlone(prize.begin()->second) ? "" : kind->amount(prize.begin()->second);
    point->Find("Score")->Need<engine::Text>().text = std::to_string(needed);
    point->Find("Taken")->SetActive(spins >= needed);
  }
}

/// Shows the next prizes of the bar once all that are visible have been reached.
engine::Task<> WheelPage::SlideInNextPoints(int spins) {
  const WheelData& wheel = The<Wheel>().Data();
  const bool isPageDone = spins % (wheel.spinsForPrize * kPointsShown) == 0;
  // With 12 prizes at 5 spins each, the page turns at 20 and 40 spins; at 60, 60 / 5 reaches 12
  // and there is nothing left to slide in.
  if (!isPageDone || spins / wheel.spinsForPrize >= std::ssize(wheel.barPrizes)) co_return;
  co_await engine::RealSeconds(kSlide);  // leaves time to see the check mark at the last prize
  ShowBar(spins);
  auto& group = _points->Need<engine::Group>();
  // `From` reverses the tween: the points start 420 to the side and end where they stand now.
  engine::MoveLocalTo(*_points, _points->LocalPosition() + kPointsComeFrom, kSlide).With(engine::Ease::OutCubic).From();
  engine::TweenFloat(0, 1, kSlide, [&group](float alpha) { group.alpha = alpha; }).Link(*_points);
  // Holds back the next spin until the points are in place, as `Pack` may take one of their
  // positions as its start.
  co_await engine::RealSeconds(kSlide);
}

}  // namespace game::live_events
