/*
 * Builds a list with one row for each participant who has points, and two rows for the player: one
 * in the list and a copy pinned at the edge. Opening the page fills the list, lays it out a moment
 * later and then scrolls to the player, because rows have no usable positions before the layout.
 * Every scroll compares the player's row in the list with the window to decide whether the copy
 * shows. The rows keep pointers to prize bands inside the page's own copy of the event, so that
 * copy must live as long as they do. A single tooltip serves all rows, and the page remembers
 * which row it belongs to.
 */
#include "features/live_events/ranking/RankingPage.h"

#include <algorithm>

#include "economy/balance/SkinsConfig.h"
#include "engine/App.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "features/live_events/Reports.h"
#include "hotel/hud/RewardCell.h"
#include "ui/Feedback.h"
#include "ui/LocalizedText.h"
#include "ui/PopIn.h"

namespace game::live_events {

namespace {

constexpr std::size_t kLongestName = 10;
constexpr float kTooltipSeconds = 3;

// A name of 11 letters such as "Maximiliana" becomes "Maximilian..", while one of 10 or fewer
// equals its own start and stays as it is.
std::string Shorten(const std::string& name) {
  const std::string start(engine::FirstCharacters(name, kLongestName));
  return start == name ? name : start + "..";
}

struct RowLook {
  const char *color, *medal, *rim;
};
constexpr RowLook kMedals[] = {
    {"#FFEDB8", "#FFC62E", "#E8A317"}, {"#E9EEF6", "#C4CEDC", "#9FADC2"}, {"#F8DFCB", "#E0935A", "#B96C37"}};
// Shared by all places from the fourth on.
constexpr RowLook kOthers = {"#F4ECDF", "#FFFFFF00", "#FFFFFF00"};

}  // namespace

// --- A row ---

void RankingRow::Describe(engine::Fields<RankingRow>& fields) {
  using T = RankingRow;
  fields.Add<&T::_card>("card").Add<&T::_medal>("medal").Add<&T::_skin>("skin").Add<&T::_prizeIcon>("prizeIcon");
  fields.Add<&T::_place>("place").Add<&T::_name>("name").Add<&T::_points>("points").Add<&T::_prize>("prize");
}

void RankingRow::OnCreated() {
  // The row passes itself along, so that one handler of the page can serve all rows.
  _prize->onClick.Add({*this, [this] { OnPrizePressed.Raise(*this); }});
}

// `band` is kept as a pointer, not copied: it must outlive the row. Null means that the place has
// no prize. An empty name is shown as the localized "you".
void RankingRow::Initialize(const Participant& participant, const PlaceBand* band) {
  _band = band;
  _name->text =
      participant.name.empty() ? LocalizedText::GetLocalizedText("ui_event_you"_text) : Shorten(participant.name);
  _points->text = std::to_string(participant.points);
  // A skin without data leaves the picture of the prefab in place.
  if (const auto* skin = The<SkinsConfig>().GetSkinData(participant.skin)) _skin->Show(skin->picture);
  ShowPlace(participant);
  _prize->GetNode().SetActive(band && !band->prizes.IsEmpty());
  if (!band || band->prizes.Size() != 1) return;  // several prizes share the default picture
  const std::string& name = band->prizes.begin()->first;
  // A reward that isn't found also keeps the default picture.
  if (const RewardKind* kind = FindReward(name))
    _prizeIcon->Show(kind->picture(CurrencyPlacementType::BattlePassPopup));
}

void RankingRow::ShowPlace(const Participant& participant) {
  // Places count from 1: place 3 takes kMedals[2], and place 4 falls through to kOthers. A
  // participant must have his place before he gets here, since place - 1 is the index.
  const bool hasMedal = participant.place <= std::ssize(kMedals);
  const RowLook& look = hasMedal ? kMedals[participant.place - 1] : kOthers;
  _place->text = std::to_string(participant.place);
  _medal->color = engine::Color::FromHex(look.medal);
  _medal->edge = engine::Color::FromHex(look.rim);
  // Only the card tells the player apart. In second place he still has the silver medal, but on a
  // blue card.
  _card->color = engine::Color::FromHex(participant.isPlayer ? "#D8ECFF" : look.color);
  // For the others the edge has the colour of the card, so no border stands out.
  _card->edge = engine::Color::FromHex(participant.isPlayer ? "#2C93F2" : look.color);
}

// --- The list ---

void RankingPage::Describe(engine::Fields<RankingPage>& fields) {
  using T = RankingPage;
  fields.Inherit<TabContent>().Add<&T::_row>("row").Add<&T::_prize>("prize").Add<&T::_scroll>("scroll");
  fields.Add<&T::_rows>("rows").Add<&T::_pinned>("pinned").Add<&T::_tooltip>("tooltip").Add<&T::_prizes>("prizes");
  fields.Add<&T::_goToPlayer>("goToPlayer").Add<&T::_timer>("timer").Add<&T::_arrow>("arrow");
}

void RankingPage::OnCreated() {
  _goToPlayer->onClick.Add({*this, [this] { GoToPlayer(0.5f); }});
  _scroll->onScrolled.Add(this, &RankingPage::Scrolled);
  _tooltip->SetActive(false);
}

void RankingPage::OnEnabled() {
  TabContent::OnEnabled();
  _timer->Initialize([] { return Events().TimeLeft(); });
  Fill();
  // The rows were only just created, so the scroll position is worked out in a later call, after a
  // forced layout. Ignoring the time scale lets this happen while the game's time is stopped.
  engine::CallAfter(*this, 0, [this] {
    engine::App::Get().interface.LayOutNow(GetNode());
    GoToPlayer(0);
  }).IgnoreTimeScale();
}

void RankingPage::OnChosen() { ReportRankingOpened(); }

void RankingPage::OnDisabled() {
  TabContent::OnDisabled();
  // Also cancels the pending end of the tooltip, so that the page doesn't come back with old
  // prizes open.
  HidePrizes();
}

void RankingPage::Fill() {
  // The search starts at the page's node and so finds the pinned copy as well as the rows of the
  // list.
  for (RankingRow* row : GetNode().GetAllBelow<RankingRow>(true)) engine::Destroy(row->GetNode());
  // The bands that rows point to lie in this copy, so it is replaced only after the old rows are
  // told to go.
  _event = Events().Record();
  for (const Participant& participant : The<Ranking>().Participants(_event)) {
    if (participant.points == 0 && !participant.isPlayer) continue;
    const bool hasPrize = Ranking::IsPrizePlace(_event, participant.place);
    const auto add = [&](engine::Node& parent) -> RankingRow& {
      auto& row = Create<RankingRow>(_row, parent);
      // The last band is found by FindBand too, but it holds no real prize. IsPrizePlace filters
      // it out, and the row gets null.
      row.Initialize(participant, hasPrize ? Ranking::FindBand(_event, participant.place) : nullptr);
      row.OnPrizePressed.Add(this, &RankingPage::ShowPrizes);
      return row;
    };
    RankingRow& row = add(*_rows);
    if (!participant.isPlayer) continue;
    // This must be the row in the list, not the pinned copy: scrolling is measured against its
    // position.
    _own = row;
    RankingRow& pinned = add(*_pinned);
    pinned.GetNode().SetSiblingIndex(0);
    pinned.Prize().SetActive(false);  // an arrow that scrolls to his row in the list takes the place of the prize
  }
}

void RankingPage::Scrolled() {
  // The tooltip was placed at the height of a row and wouldn't follow it.
  HidePrizes();
  if (!_own) return;
  const float window = _scroll->GetNode().Need<engine::Rectangle>().Size().y;
  const auto& row = _own->GetNode().Need<engine::Rectangle>();
  // Positions grow upwards and offsets downwards, hence the minus. With a window of 600, a row 100
  // high at y = -900 and an offset of 200, `top` is 700 and 700 + 50 lies beyond 600: the copy
  // shows and the arrow turns to -90. At an offset of 400 the sum is 550 and the copy hides.
  const float top = -_own->GetNode().LocalPosition().y - _scroll->Offset(), half = row.Size().y / 2;
  const bool isAbove = top + half < 0;
  _pinned->SetActive(isAbove || top + half > window);
  _arrow->SetLocalRotation(engine::FromEuler({0, 0, isAbove ? 90.0f : -90.0f}));
}

void RankingPage::GoToPlayer(float seconds) {
  if (!_own) return;
  const float window = _scroll->GetNode().Need<engine::Rectangle>().Size().y;
  // Aims at the middle of the window, but not past the ends of the list. With a window of 600, a
  // row at y = -900 gives 600, and one at y = -100 gives -200, which becomes 0.
  const float wanted = std::clamp(-_own->GetNode().LocalPosition().y - window / 2, 0.0f, _scroll->LargestOffset());
  // Movement that is still under way would pull against the new target.
  _scroll->Stop();
  engine::KillTweensOf(*_scroll);
  if (seconds == 0) {
    _scroll->SetOffset(wanted);
    // Settles the pinned copy at once, without counting on the scroll view to report the change.
    return Scrolled();
  }
  engine::TweenFloat(_scroll->Offset(), wanted, seconds, [this](float offset) { _scroll->SetOffset(offset); })
      .IgnoreTimeScale()
      .Link(*_scroll);
}

void RankingPage::ShowPrizes(RankingRow& row) {
  // Must be read before HidePrizes forgets the row: a second tap on the same prize only closes the
  // tooltip.
  const bool isShown = _asked == &row;
  HidePrizes();
  if (isShown || !row.Band()) return;
  _asked = row;
  engine::DestroyChildren(*_prizes);
  for (const auto& [name, count] : row.Band()->prizes) {
    auto& cell = Create<RewardCell>(_prize, *_prizes);
    cell.Initialize(name, count, CurrencyPlacementType::BattlePassPopup);
    if (cell.Currency() != Currency::None) continue;
    cell.amount->GetNode().SetActive(false);  // a costume needs no number
    cell.IconRoot().SetLocalPosition({0, 0, 0});
    cell.IconRoot().SetLocalScale(1.4f);
  }
  _tooltip->SetActive(true);
  // The cells are new, so the tooltip is laid out before it is placed. It takes only the height
  // and depth of the tapped prize and keeps its own x.
  engine::App::Get().interface.LayOutNow(*_tooltip);
  const engine::vec3 prize = row.Prize().Position();
  _tooltip->SetPosition({_tooltip->Position().x, prize.y, prize.z});
  _tooltip->SetLocalScale(0.0f);
  engine::ScaleTo(*_tooltip, 1, 0.2f).With(engine::Ease::OutBack);
  // The handle is kept so that HidePrizes can cancel it. Otherwise the timer of one row could
  // close the tooltip of the next one too early.
  _tooltipEnd = engine::CallAfter(*this, kTooltipSeconds, [this] { HidePrizes(); });
  PlaySound(SoundType::tooltip_open);
}

// Runs on every scroll, so it must also work when nothing is shown. It ends the growing animation
// too, which could otherwise go on with a hidden tooltip.
void RankingPage::HidePrizes() {
  _asked = nullptr;
  _tooltipEnd.Kill();
  engine::KillTweensOf(*_tooltip);
  _tooltip->SetActive(false);
}

}  // namespace game::live_events
