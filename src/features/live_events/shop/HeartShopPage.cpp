/*
 * Lays out a card for each good in the event's record that has a prize, and keeps the cards in
 * step with stock and hearts. A card stores only the index of its good and looks the record up
 * again whenever it needs it, so `Refresh` always shows the present state. The page creates the
 * cards once, then refreshes them all on the update after a currency event. A press goes through
 * `Buy`, and its answer decides whether a refusal note, nothing or a prize popup follows.
 */
#include "features/live_events/shop/HeartShopPage.h"

#include "core/NumberFormat.h"
#include "economy/CurrencyEvents.h"
#include "economy/balance/SkinsConfig.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "features/live_events/Reports.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "ui/Brick.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"

namespace game::live_events {

namespace {

struct Colors {
  const char *fill, *edge;
};

Colors ColorsOf(GoodLook look) {
  if (look == GoodLook::Red) return {"#FFE9E4", "#F6A99A"};
  if (look == GoodLook::Green) return {"#E2F8E4", "#9BE3A8"};
  if (look == GoodLook::BlueBig) return {"#FFE3F1", "#D64FA0"};
  return {"#E0F1FF", "#9CD2FF"};
}

const Good& GoodAt(std::size_t index) { return Events().Record().goods.at(index); }

/// What a good does, where picture and amount don't say it.
std::string UseOf(const Rewards& contents) {
  // Must come first, because the entry at `begin()` is read further down.
  if (contents.IsEmpty()) return "";
  if (const CharacterSkinData* skin = The<SkinsConfig>().GetSkinData(SkinIn(contents))) {
    if (skin->moneyBoost <= 0) return "";
    return LocalizedText::GetLocalizedText("ui_valentine_more_income"_text, ToShortDecimal(skin->moneyBoost));
  }
  const auto& [name, count] = *contents.begin();
  return engine::FromName<Currency>(name) ? "" : FindReward(name)->description(count);
}

}  // namespace

// --- A good ---

void GoodCard::Describe(engine::Fields<GoodCard>& fields) {
  using T = GoodCard;
  fields.Add<&T::_icon>("icon").Add<&T::_name>("name").Add<&T::_left>("left").Add<&T::_price>("price");
  fields.Add<&T::_buy>("buy").Add<&T::_claimed>("claimed").Add<&T::_notEnough>("notEnough").Add<&T::_use>("use");
}

// Only the handler is added here; the card has no good of its own until `Initialize` sets the
// index.
void GoodCard::OnCreated() {
  _buy->onClick.Add({*this, [this] { Clicked(); }});
}

// Sets what stays the same for the card's life and leaves stock, price and button to `Refresh`.
// The good needs a prize that isn't empty, since its first entry is read at once; the page skips
// the others.
void GoodCard::Initialize(std::size_t good) {
  _good = good;
  const auto& [name, count] = *GoodAt(good).prize.begin();
  const Colors colors = ColorsOf(GoodAt(good).look);
  auto& card = GetNode().Need<engine::Image>();
  card.color = engine::Color::FromHex(colors.fill);
  card.edge = engine::Color::FromHex(colors.edge);
  const RewardKind* kind = FindReward(name);
  // An unknown reward hides the whole card. `Refresh` returns early for the same reason, so it
  // won't touch a card without content.
  if (!kind) return GetNode().SetActive(false);
  const Rewards contents = Contents(GoodAt(good));  // "Soft" has become the money of the open hotel
  // When the player already owns everything in the good, `contents` is empty, and the picture
  // comes from the good's own prize instead.
  const RewardKind* shown = contents.IsEmpty() ? kind : FindReward(contents.begin()->first);
  _icon->Show(shown->picture(CurrencyPlacementType::LotteryShop));
  _use->text = UseOf(contents);
  // The parent is switched, not the text, so that whatever surrounds the text disappears with it.
  _use->GetNode().Parent()->SetActive(!_use->text.empty());
  Refresh();
}

void GoodCard::Refresh() {
  const Good& good = GoodAt(_good);
  const auto& [name, count] = *good.prize.begin();
  const RewardKind* kind = FindReward(name);
  if (!kind) return;
  const bool isSoldOut = IsSoldOut(good);
  const Rewards contents = Contents(good);
  // Things owned for good are described in words. Others show the amount the player would really
  // get, or the good's own count if that is nothing.
  _name->text =
      kind->isOwned ? kind->description(1) : kind->amount(contents.IsEmpty() ? count : contents.begin()->second);
  _left->GetNode().SetActive(good.left > 0 && !isSoldOut);
  _left->text = fmt::format("{} {}", LocalizedText::GetLocalizedText("ui_valentine_limit"_text), good.left);
  _price->text = std::to_string(good.price);
  // Having exactly the price is enough: 50 hearts buy a good for 50. Only the look of the button
  // changes, and it stays active, so that a press can still bring up the note of `ShowTooDear`.
  const bool isTooDear = Hearts() < static_cast<float>(good.price);
  _buy->GetNode().Need<Brick>().look = isTooDear ? BrickLook::NotEnough : BrickLook::Buy;
  _buy->GetNode().SetActive(!isSoldOut);
  _claimed->SetActive(isSoldOut);
  _icon->color.a = isSoldOut ? 0.5f : 1;
}

void GoodCard::Clicked() {
  // Has to be read before `Buy`: afterwards a costume just bought would count as owned and drop
  // out, and `contents.begin()` below would have no entry to read.
  const Rewards contents = Contents(GoodAt(_good));
  const Purchase answer = Buy(_good, &_icon->GetNode());
  if (answer == Purchase::TooDear) return ShowTooDear();
  // A good that is sold out gets no reaction.
  if (answer != Purchase::Bought) return;
  PlaySound(SoundType::open_upgrade);
  Refresh();
  const bool isMoney = engine::FromName<Currency>(contents.begin()->first).has_value();
  if (isMoney) return;  // money flies to its counter, and needs no popup
  Ask(GrantedRewards{.rewards = contents, .titleTextKey = "ui_title_reward_window_default"_text}, Opening::InsteadOf);
}

void GoodCard::ShowTooDear() {
  PlaySound(SoundType::purchase_inability);
  // Presses can follow each other faster than the 0.3 seconds of a shake. The running one is
  // finished first, or the next could start from a displaced button.
  engine::CompleteTweensOf(_buy->GetNode());
  engine::ShakePosition(_buy->GetNode(), 0.3f, 8);
  auto& note = Create<engine::Text>(_notEnough, GetNode());
  note.GetNode().SetPosition(_buy->GetNode().Position());
  // Each press makes its own note, so several can rise at once; each one removes itself after 1.5
  // seconds.
  engine::MoveLocalTo(note.GetNode(), note.GetNode().LocalPosition() + engine::vec3(0, 140, 0), 1.5f)
      .OnComplete([&note] { engine::Destroy(note.GetNode()); });
}

// --- All of them ---

void HeartShopPage::Describe(engine::Fields<HeartShopPage>& fields) {
  using T = HeartShopPage;
  fields.Inherit<TabContent>().Add<&T::_card>("card").Add<&T::_largeCard>("largeCard");
  fields.Add<&T::_large>("large").Add<&T::_small>("small");
}

void HeartShopPage::OnEnabled() {
  // The page can be enabled many times; cards are made only while it has none, otherwise they
  // would pile up.
  if (GetNode().GetAllBelow<GoodCard>(true).empty()) {
    const auto& goods = Events().Record().goods;
    for (std::size_t i = 0; i < goods.size(); ++i) {
      // The card gets the index in the record, not its place among the cards. If the second of
      // three goods is empty, the two cards hold 0 and 2.
      if (goods[i].prize.IsEmpty()) continue;
      const bool isLarge = goods[i].look == GoodLook::BlueBig;
      Create<GoodCard>(isLarge ? _largeCard : _card, isLarge ? *_large : *_small).Initialize(i);
    }
  }
  TabContent::OnEnabled();
}

void HeartShopPage::OnChosen() { ReportOpenedHearts("valentine_shop_open"); }

void HeartShopPage::UpdateState() {
  for (GoodCard* card : GetNode().GetAllBelow<GoodCard>(true)) card->Refresh();
}

/// The balance changes only after this event, so `OnUpdate` refreshes the cards.
void HeartShopPage::Events_Listener(const IEvent& evt) {
  if (evt.As<CurrencyChangeEvent>()) _isStale = true;
}

void HeartShopPage::OnUpdate() {
  // The flag is cleared as it is read, so several currency events between two updates cost one
  // refresh.
  if (std::exchange(_isStale, false)) UpdateState();
}

// Takes the first card that fits, and scrolls only then; with `nullptr` the list stays where it
// was.
GoodCard* HeartShopPage::ShowGoodOfLesson() const {
  for (GoodCard* card : GetNode().GetAllBelow<GoodCard>(true)) {
    const Good& good = GoodAt(card->Index());
    if (!good.isInLesson || IsSoldOut(good) || Hearts() < static_cast<float>(good.price)) continue;
    GetNode().GetBelow<engine::ScrollView>()->Show(card->GetNode().Need<engine::Rectangle>());
    return card;
  }
  return nullptr;
}

}  // namespace game::live_events
