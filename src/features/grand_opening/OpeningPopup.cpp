/*
 * Builds the list of stages with their prizes and keeps it in step with the event while the popup
 * is open. Show fills the fixed parts and starts AddStages, which works in batches and ends with
 * the first full Update. After that, changes of the event lead to Update, and scrolling leads to
 * Scrolled, which decides what is drawn. Taps on cells come together in Tapped, which claims a
 * prize or starts a purchase; the cells read their state straight from the event's own prize
 * entries.
 */
#include "features/grand_opening/OpeningPopup.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/store/Cashier.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "features/grand_opening/OpeningButton.h"
#include "hotel/GameSession.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/TopPanel.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"
#include "ui/UIEventTimer.h"

namespace game::grand_opening {

namespace {

constexpr float kStageHeight = 240, kAboveStage = 240, kMargin = 60;
constexpr float kTurnSeconds = 0.4f;  // half a turn, until the card is seen from the side

// Cells use `fill` and `edge`, while the stage's line uses `rail`.
struct Look {
  const char *fill, *edge, *rail;
};
constexpr Look kAhead = {"#FFFFFF", "#E6DAC7", "#E6DAC7"}, kReady = {"#FFF0BE", "#FFB300", "#FFC01F"},
               kTaken = {"#E2F8E4", "#9BE3A8", "#FFC01F"}, kGolden = {"#FFF9E6", "#FFD768", "#FFC01F"};

/// The next outfit, or else the last golden prize.
const RewardItem& FindGrandPrize() {
  const auto& prizes = Event().Rewards();
  // An outfit counts only while it is locked, so once it is reached the role passes to the next
  // one in the list. The list must not be empty, because `back` is the fallback.
  const auto outfit = std::ranges::find_if(prizes, [](const RewardItem& item) {
    return item.state == RewardState::Locked && SkinIn(Event().ContentOf(item)) != PlayerSkinType::None;
  });
  return outfit == prizes.end() ? prizes.back() : *outfit;
}

}  // namespace

// --- A prize ---

void AwardCell::Describe(engine::Fields<AwardCell>& fields) {
  using T = AwardCell;
  fields.Add<&T::icon>("icon").Add<&T::amount>("amount").Add<&T::taken>("taken").Add<&T::ready>("ready");
  fields.Add<&T::closed>("closed").Add<&T::unbought>("unbought");
}

void AwardCell::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [this] { onTapped.Raise(*this); }});
}

void AwardCell::Initialize(RewardItem& item) {
  // Points into the event's own list, so UpdateView sees each new state without another
  // Initialize. The entry has to stay in place as long as the cell lives.
  _item = &item;
  UpdateView();
}

/// While the golden track isn't bought, its prizes keep their full colours: they advertise it.
void AwardCell::UpdateView() {
  const bool isTaken = _item->state == RewardState::Claimed, isReady = _item->state == RewardState::Pending;
  // Once a prize is taken, the cell keeps the content it showed before, whatever ContentOf would
  // give now. It asks for a taken prize only when it has nothing to show yet, as in a newly opened
  // popup.
  if (!isTaken || _content.IsEmpty()) _content = Event().ContentOf(*_item);
  if (!_content.IsEmpty()) {
    const auto& [name, count] = *_content.begin();
    const RewardKind* kind = FindReward(name);
    if (kind) icon->Show(kind->picture(CurrencyPlacementType::CascadingAwards));
    amount->text = kind ? kind->amount(count) : "";
  }
  // The order matters: a golden prize that is ready looks ready, and one that is taken looks
  // taken; gold is left for those still locked.
  const Look& look = isTaken ? kTaken : isReady ? kReady : _item->track == Track::Pro ? kGolden : kAhead;
  auto& back = GetNode().Need<engine::Image>();
  back.color = engine::Color::FromHex(look.fill);
  back.edge = engine::Color::FromHex(look.edge);
  back.edgeWidth = isReady ? 11 : 8;
  icon->color.a = amount->color.a = isTaken ? 0.5f : 1;
  taken->SetActive(isTaken);
  ready->SetActive(isReady);
  // A locked golden prize without its track carries the `unbought` mark instead of the `closed`
  // one, so the two never show together.
  const bool needsTrack = _item->track == Track::Pro && !Event().IsTrackBought() && !isTaken;
  unbought->SetActive(needsTrack);
  closed->SetActive(!needsTrack && _item->state == RewardState::Locked);
}

// --- A stage ---

void AwardStage::Describe(engine::Fields<AwardStage>& fields) {
  using T = AwardStage;
  fields.Add<&T::number>("number").Add<&T::badge>("badge").Add<&T::rail>("rail").Add<&T::cells>("cells");
  fields.Add<&T::body>("body");
}

void AwardStage::UpdateView(int slot) {
  // Slots count from zero: at stage 2 the slots 0 to 2 are open, and they read 1 to 3.
  const bool isOpen = slot <= Event().CurrentStage();
  number->text = std::to_string(slot + 1);
  number->color = engine::Color::FromHex(isOpen ? "#FFFFFF" : "#8A7761");
  badge->color = engine::Color::FromHex(isOpen ? "#F5A314" : "#FFFFFF");
  badge->edge = engine::Color::FromHex(isOpen ? "#D08600" : "#E6DAC7");
  rail->color = engine::Color::FromHex((isOpen ? kReady : kAhead).rail);
  for (const auto& cell : cells) cell->UpdateView();
}

// --- The popup ---

void OpeningPopup::Describe(engine::Fields<OpeningPopup>& fields) {
  using T = OpeningPopup;
  fields.Inherit<PopupBase>().Add<&T::_topPanel>("topPanel").Add<&T::_timer>("timer").Add<&T::_bar>("bar");
  fields.Add<&T::_card>("card").Add<&T::_prizes>("prizes").Add<&T::_explanation>("explanation");
  fields.Add<&T::_bought>("bought").Add<&T::_border>("border").Add<&T::_list>("list").Add<&T::_grand>("grand");
  fields.Add<&T::_buy>("buy").Add<&T::_skip>("skip").Add<&T::_info>("info").Add<&T::_back>("back");
  fields.Add<&T::_toGrand>("toGrand").Add<&T::_scroll>("scroll").Add<&T::_grandIcon>("grandIcon");
  fields.Add<&T::_grandText>("grandText").Add<&T::_profit>("profit").Add<&T::_stage>("stage");
  fields.Add<&T::_explainedProfit>("explainedProfit").Add<&T::_lastChance>("lastChance");
}

void OpeningPopup::OnCreated() {
  PopupBase::OnCreated();
  _buy->onClick.Add({*this, [this](SimpleButton&) { BuyTrack(); }});
  _skip->onClick.Add({*this, [this](SimpleButton&) { Skip(); }});
  _info->onClick.Add({*this, [this] { Turn(true); }});
  _back->onClick.Add({*this, [this] { Turn(false); }});
  // `_grandSlot` is read at the tap, so the button follows when another prize becomes the grand
  // one.
  _toGrand->onClick.Add({*this, [this] { GoTo(_grandSlot, false); }});
  _scroll->onScrolled.Add(this, &OpeningPopup::Scrolled);
}

void OpeningPopup::Show(const ShowOpening&) {
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  ShowTime();
  const LocalizedText::NumberParams profit{Remote().CascadingEventProfit};
  _profit->SetValue("cascade_event_profit"_text, profit);
  _explainedProfit->SetValue("cascade_event_info_descr_3"_text, profit);
  _buy->Initialized(CascadingAwardsService::ProductId());
  _skip->Initialize(The<GameSession>(), Event().SkipPrice(), "cascade_skip",
                    InappPopupOpenEvent::OpenSource::Cascading_Awards_Popup);
  // Gives the bar its number and stage before Update first calls CountUp, which would otherwise
  // count from 0.
  _bar->Show();
  AddStages();
  Event().OnChanged.Add(this, &OpeningPopup::Update);
  // The cooldown closes the popup; any other state, such as the last chance, only changes the
  // timer and the bar.
  Event().OnChangeEventState.Add(
      {*this, [this](EventState state) { state == EventState::InCooldown ? Close() : ShowTime(); }});
  The<GameEventSystem>().Emit(InappPopupOpenEvent{
      .popupType = PopupType(), .openSource = InappPopupOpenEvent::OpenSource::Cascading_Awards_Popup});
}

/// The bar of rosettes is hidden in the last chance, when nothing brings rosettes any more.
void OpeningPopup::ShowTime() {
  _timer->Initialize([] { return Event().TimeToClose(); });
  const bool isLastChance = Event().State() == EventState::LastChance;
  _bar->GetNode().SetActive(!isLastChance);
  _lastChance->SetActive(isLastChance);
}

void OpeningPopup::Deinitialize() { _topPanel->Deinitialize(); }

/// Adds a few stages in each frame, so that the popup opens smoothly.
void OpeningPopup::AddStages() {
  constexpr int kAtOnce = 6;
  auto& items = Event().Rewards();
  // With 20 stages the list grows to 6, 12, 18 and then 20.
  const int count = std::min(Event().StageCount(), static_cast<int>(_stages.size()) + kAtOnce);
  while (std::ssize(_stages) < count) {
    const int slot = static_cast<int>(_stages.size());
    auto& stage = Create<AwardStage>(_stage, *_list);
    // Looks through the whole list for each stage, so prizes need not be sorted by slot.
    for (RewardItem& item : items) {
      if (item.slot != slot) continue;
      // The track's value is the index of the cell, so the order of `cells` in the prefab has to
      // match the enum.
      AwardCell& cell = *stage.cells.at(static_cast<std::size_t>(item.track));
      cell.Initialize(item);
      cell.onTapped.Add(this, &OpeningPopup::Tapped);
    }
    _stages.push_back(stage);
  }
  const bool isComplete = count == Event().StageCount();
  engine::CallAfter(*this, 0, [this, isComplete] {
    if (!isComplete) return AddStages();
    // Update needs the complete list and finds the grand prize, and GoTo needs the current stage
    // to exist. `_isReady` comes last, because the lesson starts to look for prizes and to scroll
    // once it is set.
    Update();
    GoTo(Event().CurrentStage(), true);
    _isReady = true;
  }).IgnoreTimeScale();
}

void OpeningPopup::Update() {
  // The event may change while stages are still being added. Such a call can be dropped, because
  // AddStages runs Update itself at the end.
  if (std::ssize(_stages) < Event().StageCount()) return;
  for (int slot = 0; slot < Event().StageCount(); ++slot) _stages[slot]->UpdateView(slot);
  _buy->GetNode().SetActive(!Event().IsTrackBought());
  _bought->SetActive(Event().IsTrackBought());
  _bar->CountUp();
  const RewardItem& grand = FindGrandPrize();
  // Set before the text and Scrolled below, which both use it.
  _grandSlot = grand.slot;
  const auto content = Event().ContentOf(grand);
  if (const RewardKind* kind = content.IsEmpty() ? nullptr : FindReward(content.begin()->first)) {
    _grandIcon->Show(kind->picture(CurrencyPlacementType::CascadingAwardsGrandReward));
  }
  _grandText->SetValue("cascade_event_grand_reward"_text, LocalizedText::NumberParams{_grandSlot + 1});
  ShowBorder();
  Scrolled();
}

/// The border stands between the open stages and those to come; it slides down when one opens.
void OpeningPopup::ShowBorder() {
  const bool hasNext = Event().NeededTokens() > 0;
  _border->SetActive(hasNext);
  if (!hasNext) return;
  _skip->UpdateCurrencyValue(Event().SkipPrice());
  // At stage 2 the border gets index 3, right behind the slots 0 to 2.
  const int place = Event().CurrentStage() + 1;
  // Update comes here after each change, also when no stage has opened; the plate must not slide
  // again then.
  if (place == _borderAt) return;
  _border->SetSiblingIndex(place);
  engine::Node& plate = *_border->Find("Plate");
  // The old place is -1 when the popup has just opened, and then the border appears without
  // sliding.
  if (std::exchange(_borderAt, place) >= 0) {
    engine::KillTweensOf(plate);
    // The slide ends where the plate stands when it begins. If an unfinished one were not reset to
    // zero first, the plate would stay off its place for good.
    plate.SetLocalPosition({0, 0, 0});
    engine::MoveLocalTo(plate, {0, kStageHeight, 0}, 0.5f).With(engine::Ease::InOutCubic).IgnoreTimeScale().From();
  }
}

// Scrolls so that the stage lies 480 units below the upper edge, with room for earlier stages
// above it. A stage at y = -1200 gives an offset of 720; one at -240 would give -240, which is
// clamped to 0. The layout is forced first, because new stages have no valid position before it.
void OpeningPopup::GoTo(int slot, bool isImmediate) {
  engine::App::Get().interface.LayOutNow(GetNode());
  const float offset = std::clamp(-_stages[slot]->GetNode().LocalPosition().y - kAboveStage - kStageHeight, 0.0f,
                                  _scroll->LargestOffset());
  if (isImmediate) return _scroll->SetOffset(offset);
  engine::TweenFloat(_scroll->Offset(), offset, 0.35f, [this](float now) { _scroll->SetOffset(now); })
      .With(engine::Ease::OutExpo)
      .IgnoreTimeScale()
      .Link(*_scroll);
}

/// The grand prize is announced as long as it is still to be reached, and lies further down.
void OpeningPopup::Scrolled() {
  const float top = _scroll->Offset(), window = _scroll->GetNode().Need<engine::Rectangle>().Size().y;
  // `middle` is the distance of a stage's centre from the upper edge of the window. With half a
  // stage of 120 and a margin of 60, a window of 1200 shows bodies from -180 to 1380. Only the
  // body is switched off: the stage itself stays active and keeps its place in the list.
  for (const auto& stage : _stages) {
    const float middle = -stage->GetNode().LocalPosition().y - top;
    stage->body->SetActive(middle + kStageHeight / 2 > -kMargin && middle - kStageHeight / 2 < window + kMargin);
  }
  // While the list is being built, the grand stage may not exist yet.
  if (std::ssize(_stages) <= _grandSlot) return;
  // A stage above the window also counts as in sight, so the announcement appears only when the
  // prize lies below.
  const bool isInSight = -_stages[_grandSlot]->GetNode().LocalPosition().y - top < window;
  _grand->SetActive(!isInSight && _grandSlot > Event().CurrentStage());
}

void OpeningPopup::Tapped(AwardCell& cell) {
  RewardItem& item = cell.Item();
  if (item.state == RewardState::Pending) {
    PlaySound(SoundType::reward_highlight);
    // A copy, because claiming can change the event, and Update may then refill the cell while the
    // content is still needed here.
    const game::Rewards content = cell.Content();
    Event().Claim(item, content, &cell.icon->GetNode());
    if (SkinIn(content) != PlayerSkinType::None) {
      Ask(GrantedRewards{.rewards = content, .titleTextKey = "ui_title_reward_window_default"_text},
          Opening::InsteadOf);
    }
    return;
  }
  // Reached by prizes that are not ready. A locked one on the free track does nothing when tapped.
  if (item.track == Track::Pro && !Event().IsTrackBought()) BuyTrack();
}

void OpeningPopup::BuyTrack() { The<Cashier>().Buy(CascadingAwardsService::ProductId()); }

void OpeningPopup::Skip() {
  Event().SkipStage();
  // The stage is read after the skip, so the list moves to the one just opened, or back to the
  // current one if none was.
  GoTo(Event().CurrentStage(), false);
}

void OpeningPopup::Turn(bool toExplanation) {
  // A second tap during a turn starts from the width the card has by then, instead of two turns
  // pulling at it.
  engine::KillTweensOf(*_card);
  engine::Sequence turn;
  turn.Append(engine::ScaleAxisTo(*_card, 0, 0, kTurnSeconds).With(engine::Ease::InQuad));
  turn.AppendCall([this, toExplanation] {
    _prizes->SetActive(!toExplanation);
    _explanation->SetActive(toExplanation);
    _info->GetNode().SetActive(!toExplanation);
    // Comes after the prizes are active again, since GoTo measures their layout.
    if (!toExplanation) GoTo(Event().CurrentStage(), false);
  });
  turn.Append(engine::ScaleAxisTo(*_card, 0, 1, kTurnSeconds).With(engine::Ease::OutQuad));
  turn.IgnoreTimeScale().Link(*_card);
}

// Goes by stage and then by track, so the result is the ready prize nearest the top, or null if
// none is ready.
engine::Node* OpeningPopup::FirstPrize() const {
  for (const auto& stage : _stages) {
    for (const auto& cell : stage->cells) {
      if (cell->Item().state == RewardState::Pending) return &cell->GetNode();
    }
  }
  return nullptr;
}

/// After many purchases the popup opens at the current stage, far below the first prize.
void OpeningPopup::GoToFirstPrize() {
  const engine::Node* prize = FirstPrize();
  if (!prize) return;
  _scroll->Show(prize->Need<engine::Rectangle>());
  // Called directly, so the bodies around the prize are switched on before the lesson points at
  // it.
  Scrolled();
}

}  // namespace game::grand_opening
