/*
 * Builds the pass popup from the service's rewards and keeps it in step with them while it is
 * open. Show groups the rewards by slot, and the stages are then created a few per frame. Only
 * when all of them exist is the border placed, the claim button updated and the list scrolled. The
 * cells point to the service's own reward items, so an event from the service only has to make
 * them redraw. A tap on a ready reward and the claim button both end in Claim, and Deinitialize
 * takes back the game state that Show has set.
 */
#include "features/battle_pass/PassPopup.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/GameStateService.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "features/battle_pass/TrackOffer.h"
#include "hotel/GameSession.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/StarsBar.h"
#include "hotel/hud/TopPanel.h"
#include "ui/PopIn.h"

namespace game::battle_pass {

namespace {

// Space below the list's window. UpdateClaim switches to the larger value while the claim button
// is shown, so that the button doesn't cover the last stages.
constexpr float kBelowList = 20, kButtonBelowList = 198;
constexpr float kMargin = 60;  // stages up to this far outside the window are still drawn

const engine::Color kReadyFill = engine::Color::FromHex("#FFF3CF"), kReadyEdge = engine::Color::FromHex("#FFB000");
const engine::Color kTakenFill = engine::Color::FromHex("#E2F8E4"), kTakenEdge = engine::Color::FromHex("#9BE3A8");

}  // namespace

// --- A reward ---

void PassCell::Describe(engine::Fields<PassCell>& fields) {
  using T = PassCell;
  fields.Add<&T::icon>("icon").Add<&T::amount>("amount").Add<&T::taken>("taken").Add<&T::lock>("lock");
  fields.Add<&T::fill>("fill").Add<&T::edge>("edge");
}

void PassCell::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [this] { onTapped.Raise(*this); }});
}

void PassCell::Initialize(RewardItem& reward) {
  _reward = &reward;
  // The cell shows just the first entry of the contents, while Claim goes through all of them. The
  // contents must not be empty, and the name must belong to a registered reward.
  const auto [name, count] = *The<BattlePassService>().ContentsOf(reward).begin();
  const RewardKind& kind = *FindReward(name);
  icon->Show(kind.picture(CurrencyPlacementType::BattlePassPopup));
  amount->GetNode().SetActive(!kind.isOwned);
  amount->text = kind.amount(count);
  UpdateView();
}

/// While a track isn't bought, its rewards keep their full colours: they advertise it.
void PassCell::UpdateView() {
  const BattlePassService& pass = The<BattlePassService>();
  const bool isTaken = _reward->state == RewardState::Claimed, isReady = pass.IsReady(*_reward);
  auto& back = GetNode().Need<engine::Image>();
  // Taken wins over ready, and the cell's own colours are used when neither applies.
  back.color = isTaken ? kTakenFill : isReady ? kReadyFill : fill;
  back.edge = isTaken ? kTakenEdge : isReady ? kReadyEdge : edge;
  back.edgeWidth = isReady ? 10 : 6;
  back.shadow = isReady ? kReadyEdge : engine::Color(0, 0, 0, 0);
  icon->color.a = amount->color.a = isTaken ? 0.55f : 1;
  taken->SetActive(isTaken);
  lock->SetActive(!pass.IsTrackUnlocked(_reward->hotel, _reward->track));
}

void PassCell::DropLock() {
  // The track is unlocked by now, so UpdateView hides the lock. It is switched on again just to
  // fade: after half a second, its alpha goes from 1 to 0 within one second.
  UpdateView();
  lock->SetActive(true);
  auto& group = lock->Need<engine::Group>();
  engine::TweenFloat(1, 0, 1, [&group](float alpha) { group.alpha = alpha; }).Delay(0.5f).Link(group);
}

// --- A stage ---

void PassStage::Describe(engine::Fields<PassStage>& fields) {
  using T = PassStage;
  fields.Add<&T::number>("number").Add<&T::badge>("badge").Add<&T::rail>("rail").Add<&T::cells>("cells");
  fields.Add<&T::body>("body").Add<&T::ahead>("ahead").Add<&T::numberAhead>("numberAhead");
}

void PassStage::Initialize(int slot, bool isReached) {
  // Slots count from zero, so slot 0 is shown as stage 1.
  number->text = std::to_string(slot + 1);
  // The prefab already has the colours of a reached stage; the rest repaints one that is still
  // ahead.
  if (isReached) return;
  rail->color = ahead;
  badge->color = engine::Color::FromHex("#FFFDF8");
  badge->edge = ahead;
  number->color = numberAhead;
}

// --- A track ---

void TrackHeader::Describe(engine::Fields<TrackHeader>& fields) {
  using T = TrackHeader;
  fields.Add<&T::track>("track").Add<&T::prize>("prize").Add<&T::outfit>("outfit").Add<&T::open>("open").Add<&T::buy>(
      "buy");
  fields.Add<&T::noAdverts>("noAdverts");
}

void TrackHeader::OnCreated() {
  buy->onClick.Add({*this, [this](SimpleButton&) { onBuy.Raise(track); }});
}

void TrackHeader::UpdateView(HotelId hotel) {
  const bool isOpen = The<BattlePassService>().IsTrackUnlocked(hotel, track);
  open->SetActive(isOpen);
  buy->GetNode().SetActive(!isOpen);
  // The price button is set up only while the track is for sale, as it is hidden otherwise.
  if (!isOpen) buy->Initialized(BattlePassConfig::ProductOf(hotel, track));
  noAdverts->SetActive(!isOpen && RemovesAdverts(hotel, track));
  ShowPrize(hotel, track, *prize, *outfit);
}

// --- The popup ---

void PassPopup::Describe(engine::Fields<PassPopup>& fields) {
  using T = PassPopup;
  fields.Inherit<PopupBase>().Add<&T::_title>("title").Add<&T::_topPanel>("topPanel").Add<&T::_level>("level");
  fields.Add<&T::_headers>("headers").Add<&T::_scroll>("scroll").Add<&T::_list>("list").Add<&T::_border>("border");
  fields.Add<&T::_borderText>("borderText").Add<&T::_claimAll>("claimAll").Add<&T::_claimText>("claimText");
  fields.Add<&T::_stage>("stage");
}

void PassPopup::OnCreated() {
  PopupBase::OnCreated();
  _claimAll->onClick.Add({*this, [this] { ClaimAll(); }});
  _scroll->onScrolled.Add(this, &PassPopup::Scrolled);
  for (const auto& header : _headers) header->onBuy.Add({*this, [](Track track) { OfferTrack(track); }});
}

void PassPopup::Show(const ShowPass&) {
  const HotelId hotel = The<GameSession>().hotel;
  GameStateService& state = The<GameStateService>();  // other states stay: the player may be leaving for the map
  if (state.CurrentState() == GameStateType::Ingame) state.SetState(GameStateType::IngameBuildBlocked);
  if (const auto* pass =
          FindRow<&BattlePassConfig::HotelPass::hotel>(The<BattlePassService>().Config().hotels, hotel)) {
    _title->SetValue(pass->title);
  }
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  _level->Initialize(The<GameSession>());
  for (const auto& header : _headers) header->UpdateView(hotel);
  for (const Track track : kTracks) {
    for (RewardItem* reward : The<BattlePassService>().RewardsOf(track)) _rewards[reward->slot].push_back(reward);
  }
  // Slots come in as the tracks bring them. If one track has slots 0 and 2 and the next adds slot
  // 1, the order is 0, 2, 1 before sorting. AddStages creates the stages in this order, and the
  // border's place depends on it.
  std::ranges::sort(_rewards, {}, [](const auto& stage) { return stage.first; });  // some have no free reward
  // Its place is counted in stages, so it stays hidden until ShowStages knows that they are all
  // there.
  _border->SetActive(false);
  AddStages();
  FollowPass(hotel);
}

void PassPopup::FollowPass(HotelId hotel) {
  BattlePassService& pass = The<BattlePassService>();
  pass.OnRewardStatusUpdate.Add({*this, [this](const RewardItem& reward) {
                                   for (const auto& cell : Cells()) {
                                     // Compares addresses, not contents: the cell holds a pointer
                                     // to the very item that the service reports. Stages that
                                     // aren't created yet need no update, as they read the current
                                     // state when they are added.
                                     if (&cell->Reward() == &reward) cell->UpdateView();
                                   }
                                   UpdateClaim();
                                 }});
  pass.OnHotelTrackStatusUpdate.Add({*this, [this, hotel](const HotelTrack& bought) {
                                       for (const auto& header : _headers) header->UpdateView(hotel);
                                       // A track bought for another hotel leaves the locks here
                                       // alone.
                                       if (bought.hotel == hotel) DropLocks(bought.track);
                                       UpdateClaim();
                                     }});
}

/// Leaves the game's state alone if the player has left the hotel meanwhile.
void PassPopup::Deinitialize() {
  _topPanel->Deinitialize();
  _level->Deinitialize();
  GameStateService& state = The<GameStateService>();
  if (state.CurrentState() == GameStateType::IngameBuildBlocked) state.SetState(GameStateType::Ingame);
}

/// Adds a few stages in each frame, so that the popup opens smoothly.
void PassPopup::AddStages() {
  constexpr std::size_t kAtOnce = 6;
  // With 15 stages, successive calls bring the total to 6, 12 and 15. The third call finds the
  // list complete and schedules ShowStages instead of another round.
  const std::size_t count = std::min(_rewards.Size(), _stages.size() + kAtOnce);
  while (_stages.size() < count) AddStage(*(_rewards.begin() + static_cast<std::ptrdiff_t>(_stages.size())));
  const bool isComplete = count == _rewards.Size();
  engine::CallAfter(*this, 0, [this, isComplete] { isComplete ? ShowStages() : AddStages(); }).IgnoreTimeScale();
}

void PassPopup::AddStage(const std::pair<int, std::vector<RewardItem*>>& rewards) {
  auto& stage = Create<PassStage>(_stage, *_list);
  // The first reward speaks for the whole stage. There is always one, since Show creates an entry
  // only to add a reward to it.
  stage.Initialize(rewards.first, rewards.second.front()->state != RewardState::Locked);
  // A track without a reward at this stage keeps its cell inactive. Cells() leaves such cells out,
  // which matters because their Reward() would dereference a null pointer.
  for (const auto& cell : stage.cells) cell->GetNode().SetActive(false);
  for (RewardItem* reward : rewards.second) {
    // The track's enum value is the index, so the prefab must list its cells in the order of the
    // enum; a missing cell makes at() throw.
    PassCell& cell = *stage.cells.at(static_cast<std::size_t>(reward->track));
    cell.GetNode().SetActive(true);
    cell.Initialize(*reward);
    cell.onTapped.Add(this, &PassPopup::Tapped);
  }
  _stages.push_back(stage);
}

void PassPopup::ShowStages() {
  const auto reached = std::ranges::count_if(
      _rewards, [](const auto& stage) { return stage.second.front()->state != RewardState::Locked; });
  // With four stages reached, these take the indices 0 to 3 and the border gets index 4, just
  // before the fifth stage. This needs the reached stages to be at the front of the list.
  _border->SetSiblingIndex(static_cast<int>(reached));
  ShowBorder(reached < static_cast<std::ptrdiff_t>(_rewards.Size()));
  // The popup was opened after a purchase, so the cells were created without locks; they get them
  // back for the fade.
  if (Asked().justBought != Track::None) DropLocks(Asked().justBought);
  UpdateClaim();
  GoToBorder();
}

/// The border's text says what opens the stages below it.
void PassPopup::ShowBorder(bool hasMore) {
  _border->SetActive(hasMore);
  const GameData& data = The<GameData>();
  const HotelId hotel = The<GameSession>().hotel;
  if (data.IsHotelFullyUpgraded(hotel)) {
    // A prestige of 0 gives the number 2. Until the hotel is fully upgraded, the text stays as it
    // was.
    _borderText->SetValue("bp_lock_info"_text, LocalizedText::NumberParams{data.GetHotelPrestige(hotel) + 2});
  }
}

/// Scrolls so that the last stages that were reached and the next one are in sight.
void PassPopup::GoToBorder() {
  // The stages and the border were only just put in place, and the positions read below are right
  // only after a layout.
  engine::App::Get().interface.LayOutNow(GetNode());
  Scrolled();
  // Without a border every stage has been reached, and the list stays at its top.
  if (!_border->IsActiveSelf()) return;
  constexpr float kBelow = 290;  // room for the next stage
  const float window = _scroll->GetNode().Need<engine::Rectangle>().Size().y;
  // Positions go down into the negative, hence the minus. For a border at -1500 and a window of
  // 900, the offset is 1500 + 290 - 900 = 890, unless the list ends earlier. A border at -400
  // gives -210, so no scrolling is needed.
  const float offset = std::min(-_border->LocalPosition().y + kBelow - window, _scroll->LargestOffset());
  if (offset <= 0) return;
  engine::TweenFloat(0, offset, 0.35f, [this](float now) { _scroll->SetOffset(now); })
      .With(engine::Ease::InOutCubic)
      .IgnoreTimeScale()
      .Link(*_scroll);
}

void PassPopup::Scrolled() {
  const float top = _scroll->Offset(), window = _scroll->GetNode().Need<engine::Rectangle>().Size().y;
  for (const auto& stage : _stages) {
    const float half = stage->GetNode().Need<engine::Rectangle>().Size().y / 2;
    // Distance of the stage's centre from the window's top. At offset 1000, a stage 200 high at
    // -850 has its centre at -150 and its lower edge at -50, which is within the margin, so it is
    // drawn. At -800 the edge is at -100 and the body is switched off. The stage's own node stays
    // active and keeps its place in the list.
    const float middle = -stage->GetNode().LocalPosition().y - top;
    stage->body->SetActive(middle + half > -kMargin && middle - half < window + kMargin);
  }
}

// Asks for the cell's own flag, which doesn't depend on its parents. Cells whose stage body is
// switched off by Scrolled are therefore included, and the claim button counts and takes their
// rewards too.
std::vector<engine::Ref<PassCell>> PassPopup::Cells() const {
  std::vector<engine::Ref<PassCell>> cells;
  for (const auto& stage : _stages) {
    std::ranges::copy_if(stage->cells, std::back_inserter(cells),
                         [](const auto& cell) { return cell->GetNode().IsActiveSelf(); });
  }
  return cells;
}

void PassPopup::DropLocks(Track track) {
  for (const auto& cell : Cells()) {
    if (cell->Reward().track == track) cell->DropLock();
  }
}

void PassPopup::UpdateClaim() {
  const auto ready =
      std::ranges::count_if(Cells(), [](const auto& cell) { return The<BattlePassService>().IsReady(cell->Reward()); });
  _claimAll->GetNode().SetActive(ready > 0);
  auto& window = _scroll->GetNode().Need<engine::Rectangle>();
  window.SetLowerLeftInset({window.LowerLeftInset().x, ready > 0 ? kButtonBelowList : kBelowList});
  _claimText->SetValue("bp_claim"_text, LocalizedText::NumberParams{static_cast<int>(ready)});
}

void PassPopup::Tapped(PassCell& cell) {
  const RewardItem& reward = cell.Reward();
  // Rewards that are still locked or already taken ignore the tap. A pending one on a track that
  // isn't bought leads to the offer instead.
  if (reward.state != RewardState::Pending) return;
  if (!The<BattlePassService>().IsTrackUnlocked(reward.hotel, reward.track)) return OfferTrack(reward.track);
  Claim({cell});
}

void PassPopup::ClaimAll() { Claim(Cells()); }

/// All rewards are paid immediately, even if the popup closes. Money flies from the cells in sight; lasting rewards,
/// such as skins, are presented in a popup of their own.
void PassPopup::Claim(const std::vector<engine::Ref<PassCell>>& cells) {
  GrantedRewards lasting{.titleTextKey = "ui_title_reward_window_default"_text};
  for (const auto& cell : cells) {
    RewardItem& reward = cell->Reward();
    // ClaimAll passes every cell in use, so those that can't be taken are sorted out here.
    if (!The<BattlePassService>().IsReady(reward)) continue;
    for (const auto& [name, count] : The<BattlePassService>().ContentsOf(reward)) {
      if (FindReward(name)->isOwned) lasting.rewards[name] = count;
    }
    // Unlike the flag used in Cells(), IsActive also depends on the parents, so a cell out of
    // sight passes no node for the money to start from.
    The<BattlePassService>().Claim(reward, cell->IsActive() ? &cell->icon->GetNode() : nullptr);
  }
  // Asked once after the loop, so that several lasting rewards share one popup.
  if (!lasting.rewards.IsEmpty()) Ask(lasting, Opening::InsteadOf);
}

}  // namespace game::battle_pass
