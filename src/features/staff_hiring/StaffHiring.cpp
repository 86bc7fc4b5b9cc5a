/*
 * Sells staff and their training through two popups that share their code. A `Trade` is a table of
 * functions that hides whether cleaners or receptionists are meant, and `StaffTab` picks one by
 * its `_isReception` field. `HireTab` offers one item per person, `TrainTab` one for speed and one
 * for collecting money, and both pay through `StaffTab::Buy`. Purchases, changes of the balance
 * and item upgrades lead to `UpdateState`, which reads prices and progress again.
 */
#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/Rewards.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/staff/ReceptionUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/PopIn.h"
#include "ui/Popup.h"
#include "ui/Tabs.h"

/// Popups in which staff is hired and trained from a list, instead of at price tags on the floor. No hotel opens them
/// at present.
namespace game::staff_hiring {
namespace {

// Empty tags: they make two distinct types out of `StaffPopup`, so that each popup can be
// registered and asked for by itself.
struct HireCleaners {};
struct HireReceptionists {};

/// What differs between cleaners and receptionists.
struct Trade {
  struct Row {
    // A plain number, so that one table fits both `CleanerId` and `ConciergeId`; `hire` casts it
    // back.
    int id;
    Cost cost;
  };
  LocalizationKeys name;
  // Functions and not values, so that each call sees the present prices and progress.
  std::function<std::vector<Row>()> rows;
  std::function<bool(int id)> isHired;
  std::function<void(int id)> hire;
  std::function<bool()> isFastest;
  std::function<Cost()> speedCost;
  std::function<void()> train;
  std::function<Cost()> collectCost;
  std::function<bool()> canCollect;
  std::function<void()> letCollect;
};

template <class Rows>
std::vector<Trade::Row> ReadRows(const Rows& rows) {
  std::vector<Trade::Row> read;
  for (const auto& row : rows) read.push_back({static_cast<int>(row.id), row.cost});
  return read;
}

// The hired ids are compared as numbers, which suits either id type.
bool Contains(const auto& hired, int id) {
  return std::ranges::any_of(hired, [id](auto each) { return static_cast<int>(each) == id; });
}

// With three rows, levels 0 to 2 can still be raised and level 3 is the last; with no rows, level
// 0 already is. `std::ssize` is signed, so `level` is not converted to an unsigned number.
bool IsLast(int level, const auto& rows) { return level >= std::ssize(rows); }

// Both tables are built once and live until the program ends, so the reference stays valid. The
// functions capture nothing and look up `HotelData` and `RemoteData` at each call, so they hold no
// data of a particular hotel.
const Trade& TradeOf(bool isReception) {
  static const Trade cleaners{
      .name = "staff_cleaner"_text,
      .rows = [] { return ReadRows(The<RemoteData>().cleanerPrice); },
      .isHired = [](int id) { return Contains(The<HotelData>().unlockCleaner, id); },
      .hire = [](int id) { The<HotelData>().UnlockCleaner(static_cast<CleanerId>(id)); },
      .isFastest = [] { return IsLast(The<HotelData>().cleanerLevel, The<RemoteData>().cleanerUpgradeSpeedData); },
      .speedCost = [] { return GetCleanerData().cost; },
      .train = [] { ++The<HotelData>().cleanerLevel; },
      .collectCost = [] { return The<RemoteData>().costCollectMoneyCleaner; },
      .canCollect = [] { return The<HotelData>().cleanerCanCollectMoney; },
      .letCollect = [] { The<HotelData>().cleanerCanCollectMoney = true; },
  };
  static const Trade receptionists{
      .name = "staff_receptionist"_text,
      .rows = [] { return ReadRows(The<RemoteData>().conciergePrice); },
      .isHired = [](int id) { return Contains(The<HotelData>().unlockConcierge, id); },
      .hire = [](int id) { BuyConcierge(static_cast<ConciergeId>(id)); },
      .isFastest = [] { return IsLast(The<HotelData>().conciergeLevel, The<RemoteData>().conciergeUpgradeSpeedData); },
      .speedCost = [] { return GetConciergeData().cost; },
      .train = [] { ++The<HotelData>().conciergeLevel; },
      .collectCost = [] { return The<RemoteData>().costCollectMoneyConcierge; },
      .canCollect = [] { return The<HotelData>().conciergeCanCollectMoney; },
      .letCollect = [] { The<HotelData>().conciergeCanCollectMoney = true; },
  };
  return isReception ? receptionists : cleaners;
}

/// A name and a price, which gives way to a check mark once it is paid.
class BuyItem : public engine::Component {
 public:
  static void Describe(engine::Fields<BuyItem>& fields) {
    fields.Add<&BuyItem::_name>("name").Add<&BuyItem::_buy>("buy").Add<&BuyItem::_bought>("bought");
  }
  // Each call adds another handler, so this should run once per item, or one click would buy
  // several times.
  void Initialize(std::function<void()> buy) {
    _buy->onClick.Add({*this, [buy](SimpleButton&) { buy(); }});
  }
  void SetName(LocalizationKeys key, const std::string& number = {}) { _name->SetValue(key, {number}); }
  // The button and the check mark are never active together. The button can't be pressed while the
  // wallet lacks the price, and `Buy` still checks the balance when it withdraws.
  void Update(const Cost& cost, bool isBought) {
    _buy->GetNode().SetActive(!isBought);
    _bought->SetActive(isBought);
    _buy->label->SetValue(cost.ToPriceString());
    _buy->SetInteractable(The<Wallet>().HasResouces(cost));
  }

 private:
  engine::Ref<LocalizedText> _name;
  engine::Ref<SimpleButton> _buy;
  engine::Ref<engine::Node> _bought;
};

/// Follows the balance and the hotel while it is shown.
class StaffTab : public TabContent {
 public:
  static void Describe(engine::Fields<StaffTab>& fields) { fields.Add<&StaffTab::_isReception>("isReception"); }
  void OnEnabled() override {
    TabContent::OnEnabled();
    // Paired with the removal in `OnDisabled`, so that a hidden tab does no work when the balance
    // changes and showing it again doesn't subscribe it twice.
    The<Wallet>().OnChange.Add(this, &StaffTab::BalanceChanged);
  }
  void OnDisabled() override {
    TabContent::OnDisabled();
    The<Wallet>().OnChange.Remove(this, &StaffTab::BalanceChanged);
  }
  void Events_Listener(const IEvent& evt) override {
    if (evt.As<ItemUpgradeEvent>()) UpdateState();
  }

 protected:
  const Trade& Staff() const { return TradeOf(_isReception); }
  // The payment comes first: if it fails, nothing is changed. `UpdateState` has to follow the
  // action, or the item would still show the state before the purchase.
  void Buy(const Cost& cost, const std::function<void()>& action) {
    if (!The<Wallet>().TryWithdraw(cost, {.place = _isReception ? "reception_upgrade" : "cleaner_upgrade"})) return;
    action();
    The<GameData>().Dirty();
    UpdateState();
  }

 private:
  // Which currency changed doesn't matter, as the items are all checked again.
  void BalanceChanged(Currency, float) { UpdateState(); }

  // Comes from the tab's own data. The tag of the popup has no influence on it, so a tab in the
  // popup for receptionists must have this set.
  bool _isReception = false;
};

class HireTab : public StaffTab {
 public:
  static void Describe(engine::Fields<HireTab>& fields) {
    fields.Inherit<StaffTab>().Add<&HireTab::_row>("row").Add<&HireTab::_itemsHolder>("itemsHolder");
  }
  void OnCreated() override {
    for (const Trade::Row& row : Staff().rows()) {
      auto& item = Create<BuyItem>(_row, *_itemsHolder);
      // The items share the name of the trade and differ by the id, which is passed to the text as
      // its number.
      item.SetName(Staff().name, std::to_string(row.id));
      // The row is captured by value, because the list it comes from is gone when the button is
      // clicked.
      item.Initialize([this, row] { Buy(row.cost, [this, row] { Staff().hire(row.id); }); });
      _items.emplace_back(item);
    }
  }
  void UpdateState() override {
    const auto rows = Staff().rows();
    // Items and rows are matched by position. This holds as long as `rows` returns at least as
    // many rows as in `OnCreated`, in the same order.
    for (std::size_t i = 0; i < _items.size(); ++i) _items[i]->Update(rows[i].cost, Staff().isHired(rows[i].id));
    OnStateUpdated.Raise();
  }

 private:
  engine::PrefabRef _row;
  engine::Ref<engine::Node> _itemsHolder;
  std::vector<engine::Ref<BuyItem>> _items;
};

class TrainTab : public StaffTab {
 public:
  static void Describe(engine::Fields<TrainTab>& fields) {
    fields.Inherit<StaffTab>().Add<&TrainTab::_faster>("faster").Add<&TrainTab::_collect>("collect");
  }
  void OnCreated() override {
    _faster->SetName("staff_faster"_text);
    _collect->SetName("staff_can_collect"_text);
    // The price is asked for at the click, so a second training is paid at the price valid then,
    // not at the one from when the tab was created.
    _faster->Initialize([this] { Buy(Staff().speedCost(), Staff().train); });
    _collect->Initialize([this] { Buy(Staff().collectCost(), Staff().letCollect); });
  }
  void UpdateState() override {
    // Passing false means the check mark is not used here. An item with nothing left to sell is
    // hidden as a whole by the line that follows each update.
    _faster->Update(Staff().speedCost(), false);
    _faster->GetNode().SetActive(!Staff().isFastest());
    _collect->Update(Staff().collectCost(), false);
    _collect->GetNode().SetActive(!Staff().canCollect());
    OnStateUpdated.Raise();
  }

 private:
  engine::Ref<BuyItem> _faster, _collect;
};

// `Question` serves to tell the popups apart; `Show` takes nothing from it.
template <class Question>
class StaffPopup : public Popup<Question> {
 public:
  static void Describe(engine::Fields<StaffPopup>& fields) {
    // `fields` depends on the template parameter, so the compiler needs `template` before its
    // member templates. `this->Close()` below has a similar reason: the base class is a dependent
    // one.
    fields.template Inherit<PopupBase>().template Add<&StaffPopup::_tabs>("tabs");
    fields.template Add<&StaffPopup::_close>("closeButton").template Add<&StaffPopup::_advert>("advert");
  }
  void Show(const Question&) override {
    _tabs->Initialize();
    _close->onClick.Add({*this, [this] { this->Close(); }});
    // Read once per showing, so the amount given to the button is the one handed out later. The
    // handler captures it by value because this local ends with `Show`.
    const Price reward{Currency::Dollar, static_cast<float>(The<RemoteData>().rwReward)};
    _advert->Initialize(&reward, AdPlacement::AD_REWARDED_WORKER_POPUP_MONEY);
    _advert->onClick.Add(
        {*this, [reward](SimpleButton&) { Hand(ToRewards({reward}), {.place = "rw_button"}).Detach(); }});
  }

 private:
  engine::Ref<Tabs> _tabs;
  engine::Ref<engine::Button> _close;
  engine::Ref<RewardedButton> _advert;
};

}  // namespace

// `StaffTab` is not registered, as it only serves as a base; its `isReception` field reaches the
// data through `Inherit` in the two tabs.
void Register(Feature&) {
  engine::RegisterComponent<BuyItem>("BuyItem");
  engine::RegisterComponent<HireTab>("HireTab");
  engine::RegisterComponent<TrainTab>("TrainTab");
  RegisterPopup<StaffPopup<HireCleaners>>("CleanerUpgradePopup", "Popups/HireCleaners", PopupType::CleanerPopup);
  RegisterPopup<StaffPopup<HireReceptionists>>("ReceptionUpgradePopup", "Popups/HireReceptionists",
                                               PopupType::ConsiergePopup);
}

}  // namespace game::staff_hiring
