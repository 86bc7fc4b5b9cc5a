/*
 * Draws the daily quests in a popup and as a button on the HUD, both fed by QuestsService. The
 * service raises OnQuestsUpdated after a change; the popup then passes each Quest to its QuestSlot
 * and the service itself to the bar for the whole set, while the button counts the prizes again.
 * Clicks travel the other way: a slot raises onGo or onClaim with its quest id, and the popup
 * turns that into a call on the service. No progress is kept here, so what is seen is always read
 * back from the service.
 */
#include "features/daily_quests/QuestsPopup.h"

#include <algorithm>

#include "core/NumberFormat.h"
#include "economy/CurrencyData.h"
#include "economy/progress/GameData.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/TopPanel.h"
#include "kit/Kit.h"
#include "ui/PopIn.h"
#include "ui/PrizeState.h"

namespace game::daily_quests {

namespace {

void ShowPrize(engine::Image& icon, engine::Text& amount, const Price& price) {
  icon.Show(The<CurrencyData>().GetCurrencyIconByPlacement(CurrencyPlacementType::Claim, price.currency));
  amount.text = ToFormatNumber(price.value);
}

}  // namespace

// --- A quest ---

void QuestSlot::Describe(engine::Fields<QuestSlot>& fields) {
  using T = QuestSlot;
  fields.Add<&T::icon>("icon").Add<&T::prizeIcon>("prizeIcon").Add<&T::description>("description").Add<&T::bar>("bar");
  fields.Add<&T::amount>("amount").Add<&T::prize>("prize").Add<&T::open>("open").Add<&T::taken>("taken");
  fields.Add<&T::go>("go").Add<&T::claim>("claim").Add<&T::advertClaim>("advertClaim");
}

void QuestSlot::OnCreated() {
  // The handlers read _id at the moment of the click, so they are added once and still name the
  // right quest after a later Show.
  go->onClick.Add({*this, [this] { onGo.Raise(_id); }});
  claim->onClick.Add({*this, [this] { onClaim.Raise(_id); }});
  // Both claim buttons raise the same event; Show decides which of the two can be seen.
  advertClaim->onClick.Add({*this, [this](SimpleButton&) { onClaim.Raise(_id); }});
  advertClaim->Initialize(nullptr, Ads::AD_REWARDED_DAILY_QUEST_CLAIM);
}

void QuestSlot::Show(const Quest& quest) {
  _id = quest.info.questId;
  const HotelId hotel = The<GameData>().CurrentHotelId();
  icon->Show(quest.info.look.IconIn(hotel));
  description->SetValue(quest.info.look.DescriptionIn(hotel), LocalizedText::NumberParams{quest.info.targetValue});
  ShowPrize(*prizeIcon, *prize, quest.reward);
  // Progress can run past the target, since one event may bring several steps. With a target of 5
  // and a progress of 7 the slot shows 5/5 and a full bar.
  const int done = std::min(quest.progress, quest.info.targetValue);
  // Both sides are cast to float, as 3 / 5 in whole numbers would give 0 rather than 0.6. The
  // target must not be zero.
  bar->SetValue(static_cast<float>(done) / static_cast<float>(quest.info.targetValue));
  bar->bar->GetNode().Need<engine::Image>().color = engine::Color::FromHex(quest.IsCompleted() ? "#34BC55" : "#2C93F2");
  amount->text = fmt::format("{}/{}", done, quest.info.targetValue);
  const bool isReady = quest.HasPrize();
  open->SetActive(!quest.claimed);
  taken->SetActive(quest.claimed);
  // A quest goes through three stages: unfinished shows go, finished but unclaimed shows one of
  // the claim buttons, and claimed shows none of the three.
  go->GetNode().SetActive(!quest.IsCompleted());
  claim->GetNode().SetActive(isReady && !quest.premium);
  advertClaim->GetNode().SetActive(isReady && quest.premium);
  ShowState(GetNode().Need<engine::Image>(), quest.claimed ? PrizeState::Taken
                                             : isReady     ? PrizeState::Ready
                                                           : PrizeState::Ahead);
}

// --- All of them ---

void AllQuestsAmountBar::Describe(engine::Fields<AllQuestsAmountBar>& fields) {
  using T = AllQuestsAmountBar;
  fields.Add<&T::fields>("fields").Add<&T::amount>("amount").Add<&T::prize>("prize").Add<&T::prizeIcon>("prizeIcon");
  fields.Add<&T::card>("card").Add<&T::claim>("claim").Add<&T::taken>("taken");
}

void AllQuestsAmountBar::Show(const QuestsService& quests) {
  const int done = quests.CompletedQuestsAmount(), all = static_cast<int>(quests.Quests().size());
  int number = 0;
  // The fields are already in the scene and are only switched on or off, so a set larger than
  // their number gets no more of them. With 4 quests and 2 done, the first four are shown and the
  // first two are ticked, whichever quests were completed.
  for (const auto& field : fields->Children()) {
    field->SetActive(number < all);
    // The increment has to stay in this last use of number, because the line above needs the same
    // index.
    field->Find("Check")->SetActive(number++ < done);
  }
  amount->text = fmt::format("{}/{}", done, all);
  ShowPrize(*prizeIcon, *prize, quests.AllQuestsReward());
  claim->GetNode().SetActive(quests.CanClaimAll());
  // The card and the claim button replace each other. After the claim CanClaimAll is false again,
  // so the card returns together with the taken mark.
  card->SetActive(!quests.CanClaimAll());
  taken->SetActive(quests.IsAllClaimed());
}

// --- The popup ---

void DailyQuestsPopup::Describe(engine::Fields<DailyQuestsPopup>& fields) {
  using T = DailyQuestsPopup;
  fields.Inherit<PopupBase>().Add<&T::_topPanel>("topPanel").Add<&T::_timer>("timer");
  fields.Add<&T::_allQuestsBar>("allQuestsBar").Add<&T::_itemsRoot>("itemsRoot").Add<&T::_slotPrefab>("slotPrefab");
}

void DailyQuestsPopup::OnCreated() {
  PopupBase::OnCreated();
  _allQuestsBar->claim->onClick.Add(
      {*this, [this] { The<QuestsService>().ClaimTotalQuestsAmountReward(_allQuestsBar->claim->GetNode()); }});
}

void DailyQuestsPopup::Show(const ShowQuests&) {
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  The<QuestsService>().OnQuestsUpdated.Add({*this, [this] { Update(); }});
  Update();
  PopIn(*_itemsRoot, 0.2f);
  // The same condition that makes a slot show its advert button; an offer is reported once per
  // Show, however many slots have one.
  const auto isForAdvert = [](const Quest& quest) { return quest.premium && quest.HasPrize(); };
  if (std::ranges::any_of(The<QuestsService>().Quests(), isForAdvert)) {
    kit::Kit::Get().publisher.TrackRewardedOfferShown(Ads::AD_REWARDED_DAILY_QUEST_CLAIM);
  }
}

void DailyQuestsPopup::Deinitialize() { _topPanel->Deinitialize(); }

void DailyQuestsPopup::Update() {
  const auto& service = The<QuestsService>();
  const auto& quests = service.Quests();
  const auto isShown = [](const engine::Ref<QuestSlot>& slot, const Quest& quest) {
    return slot->Id() == quest.info.questId;
  };
  // Slots are rebuilt only when the ids, their order or their number differ. A mere change of
  // progress keeps the nodes, and after this line _slots and quests have the same length, which
  // the loop below relies on.
  if (!std::ranges::equal(_slots, quests, isShown)) MakeSlots();
  for (std::size_t i = 0; i < quests.size(); ++i) _slots[i]->Show(quests[i]);
  _allQuestsBar->Show(service);
}

void DailyQuestsPopup::MakeSlots() {
  // The exchange empties _slots before the nodes are destroyed, so the list holds no slots that
  // are on their way out.
  for (const auto& slot : std::exchange(_slots, {})) engine::Destroy(slot->GetNode());
  for (const Quest& quest : The<QuestsService>().Quests()) {
    auto& slot = Create<QuestSlot>(_slotPrefab, *_itemsRoot);
    slot.Show(quest);
    slot.onClaim.Add({*this, [this, &slot](const std::string&) { Claim(slot); }});
    slot.onGo.Add({*this, [this](const std::string& id) {
                     The<QuestsService>().ReportRedirect(id);
                     Close();
                   }});
    _slots.emplace_back(slot);
  }
  _timer->Initialize([] { return The<QuestsService>().TimeBeforeRefreshLeft(); });
}

void DailyQuestsPopup::Claim(QuestSlot& slot) {
  // The id passed on is a reference into the slot. Claiming triggers Update in the middle of the
  // call, which keeps the slot because the set of ids hasn't changed.
  The<QuestsService>().ClaimQuestReward(slot.Id(), slot.prizeIcon->GetNode());
}

// --- On the HUD ---

void DailyQuestsButton::Describe(engine::Fields<DailyQuestsButton>& fields) {
  fields.Add<&DailyQuestsButton::alert>("alert").Add<&DailyQuestsButton::alertCount>("alertCount");
}

void DailyQuestsButton::OnCreated() {
  if (!ServiceLocator<QuestsService>::IsRegistered()) return;
  The<QuestsService>().OnQuestsUpdated.Add({*this, [this] { Check(); }});
  Check();
}

void DailyQuestsButton::Check() {
  const auto& quests = The<QuestsService>();
  // A hidden button still listens to the service, so it comes back when a set is drawn.
  GetNode().SetActive(!quests.Quests().empty());
  // The prize for the whole set counts as one more: two unclaimed quests and a claimable total
  // give 3.
  const auto prizes = std::ranges::count_if(quests.Quests(), &Quest::HasPrize) + quests.CanClaimAll();
  alert->SetActive(prizes > 0);
  alertCount->text = std::to_string(prizes);
}

}  // namespace game::daily_quests
