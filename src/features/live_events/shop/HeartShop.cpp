/*
 * Sells rewards for hearts during an event and turns what is left into tokens afterwards. The
 * goods are read from an asset or the remote settings and stored in the event's record. From then
 * on buying works on the record, so the stock that is left belongs to the event and not to the
 * settings. A good keeps its prize as it was read, and Contents works out what it would give at
 * this moment. That result decides both whether the good counts as sold out and what Buy hands
 * over.
 */
#include "features/live_events/shop/HeartShop.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "economy/TransportType.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/Records.h"
#include "features/live_events/Reports.h"
#include "hotel/GameSession.h"
#include "hotel/money/NextPrice.h"

namespace game::live_events {

namespace {

constexpr const char* kPlace = "valentine_shop";
constexpr SoftRounding kMoney = {.least = 250, .to = 1};
// -1 stands for no limit: IsSoldOut looks for exactly 0, and Buy counts down only from above 0.
constexpr Limits kLeft = {-1, 1000};

// All fields arrive as text, and the meaning of `count` depends on the `id`: see ReadPrize.
struct RemoteGood {
  std::string id, count, price, look, vehicle, limit;
  static void Describe(engine::Fields<RemoteGood>& fields) {
    using T = RemoteGood;
    fields.Add<&T::id>("itemID").Add<&T::count>("count").Add<&T::price>("shopCurrency");
    fields.Add<&T::look>("itemViewType").Add<&T::vehicle>("transportReward").Add<&T::limit>("limit");
  }
};

// Rewards are keyed by name, while the remote settings give skins, vehicles and looks as numbers.
template <class T>
std::string NameOf(const std::string& number) {
  return std::string(engine::ToName(static_cast<T>(Cells({number}).Whole(0))));
}

Rewards ReadPrize(const RemoteGood& remote) {
  const float count = Cells({remote.count}).Decimal(0);
  if (remote.id == "soft") return {{"Soft", count}};
  if (remote.id == "token") return {{"Token", count}};
  if (remote.id == "hard") return {{"Gem", count}};
  // Here `count` is the number of the skin, not an amount: "5" means one piece of skin 5. For a
  // vehicle the number stands in its own field, and `count` is an amount again.
  if (remote.id == "skinID_1" || remote.id == "skinID_2") return {{NameOf<PlayerSkinType>(remote.count), 1}};
  if (remote.id == "transport") return {{NameOf<TransportType>(remote.vehicle), count}};
  if (remote.id == "buster x2") return {{"income_booster", count}};
  // Refuses this one item; the others are still read.
  throw std::runtime_error("unknown prize \"" + remote.id + "\"");
}

Good ReadGood(const RemoteGood& remote) {
  Good good{.prize = ReadPrize(remote)};
  CheckRewards(good.prize);
  good.price = static_cast<int>(limits::kStock.Check(Cells({remote.price}).Whole(0)));
  good.left = static_cast<int>(kLeft.Check(Cells({remote.limit}).Whole(0)));
  // Goes from number to name and back, so that a number without a matching look ends as Blue
  // instead of an invalid value.
  good.look = engine::FromName<GoodLook>(NameOf<GoodLook>(remote.look)).value_or(GoodLook::Blue);
  return good;
}

}  // namespace

HeartShopData HeartShopData::Read() {
  HeartShopData data;
  engine::App::Get().assets.Read("HeartShop", data);
  data.FillRemote(Remote());
  return data;
}

// Replaces the goods only as the last step, so a refused document leaves those that were there
// before.
void HeartShopData::FillRemote(const TessomGameConfig& remote) {
  if (remote.eventLotteryShop.empty()) return;
  Attempt("The heart shop is refused: ", [&] {
    std::vector<Good> read;
    const auto document = engine::ParseJsonText(remote.eventLotteryShop);
    ForEachRow(document.at("shopSettingsList"),
               "An item of the heart shop is refused: ", [&](const std::string&, const engine::Json& row) {
                 read.push_back(ReadGood(engine::ReadJson<RemoteGood>(row)));
               });
    // Must come before the search below: with no goods there would be no element to mark.
    if (read.empty()) throw std::runtime_error("there is nothing in it");
    // The lesson points to the cheapest good that gives money: an outfit or a vehicle would open a popup in place of
    // the shop. Never to a free one: the lesson waits until hearts are spent, and hides the way out until then.
    const auto cheapest = std::ranges::min_element(read, {}, [](const Good& good) {
      // False sorts before true, so goods with a price come first, then those with money, then the
      // cheaper ones. Among free money, gems for 5 and money for 20, the money for 20 wins.
      return std::tuple(good.price == 0, !good.prize.Contains("Soft"), good.price);
    });
    // When all goods are free, the search still yields one, but none is marked.
    cheapest->isInLesson = cheapest->price > 0;
    goods = std::move(read);
  });
}

// --- Buying ---

float Hearts() { return The<Wallet>().GetValue(Currency::Heart); }

// The answer changes with time: money depends on the next price in the hotel, and things that the
// player already owns drop out.
Rewards Contents(const Good& good) {
  Rewards contents;
  for (const auto& [name, count] : InMoney(good.prize, NextPrice(The<GameSession>()), kMoney)) {
    if (!IsOwned(name)) contents[name] = count;
  }
  return contents;
}

// An outfit that the player got elsewhere leaves nothing to hand over, so it counts as sold out
// even with stock left.
bool IsSoldOut(const Good& good) { return good.left == 0 || Contents(good).IsEmpty(); }

bool CanAffordAnything() {
  return std::ranges::any_of(Events().Record().goods, [](const Good& good) {
    return Hearts() >= static_cast<float>(good.price) && !IsSoldOut(good);
  });
}

namespace {

// `contents` must not be empty; Buy makes sure of that through IsSoldOut. Money and other
// currencies are reported with the amount handed over, everything else as 1.
void Report(const Good& good, float heartsBefore, const Rewards& contents) {
  const std::string& name = good.prize.begin()->first;
  const float count = contents.begin()->second;
  if (name == "Soft") return ReportHeartsSpent(good.price, heartsBefore, "soft", count);
  if (engine::FromName<Currency>(name)) return ReportHeartsSpent(good.price, heartsBefore, name, count);
  const char* kind = engine::FromName<PlayerSkinType>(name)  ? "Skin"
                     : engine::FromName<TransportType>(name) ? "Transport"
                                                             : "Booster";
  ReportHeartsSpent(good.price, heartsBefore, kind, 1);
}

}  // namespace

Purchase Buy(std::size_t index, engine::Node* from) {
  const auto& goods = Events().Record().goods;
  // The index is checked before it is used. SoldOut is also the answer when the event isn't
  // running or there is no such good.
  if (!Events().IsInProcess() || index >= goods.size() || IsSoldOut(goods[index])) return Purchase::SoldOut;
  // Worked out before anything is handed over: once the player owns an outfit, Contents would come
  // out empty, and Report needs its first entry.
  const Rewards contents = Contents(goods[index]);
  const Price price{Currency::Heart, static_cast<float>(goods[index].price)};
  const float heartsBefore = Hearts();
  // Payment comes before the stock and the prize, so a refusal here changes neither.
  if (heartsBefore < price.value || !The<Wallet>().TryWithdraw(price, {.place = kPlace})) return Purchase::TooDear;
  Events().Edit([index](ModularEventsSaveData& record) {
    if (record.goods[index].left > 0) --record.goods[index].left;
  });
  // Buy doesn't wait for the prize to be handed over: it reports and returns at once.
  Hand(contents, {.place = kPlace, .from = from}).Detach();
  Report(goods[index], heartsBefore, contents);
  return Purchase::Bought;
}

// --- The event ---

namespace {

/// Exchanges hearts and tickets for tokens, including those that the player is still owed. A currency without a rate is
/// left alone.
void Exchange(LiveEventRecord& event, Owed& byPlace) {
  const auto kind = Events().Data().Find(event.type);
  // Hunts have no hearts to exchange, and an event of an unknown kind has no known victory points.
  if (!kind || kind->IsHunt()) return;
  Rewards& owed = byPlace[kEndOfHearts];
  double tokens = 0;
  for (const Currency currency : {Currency::Heart, kind->victoryPoints}) {
    const auto* rate = The<CurrencyData>().GetCurrencyExchangeRate(Currency::Token, currency);
    const std::string name(engine::ToName(currency));
    const float* won = owed.Find(name);
    // Adds what the wallet holds to what is still owed: 40 saved and 10 owed make 50.
    const float saved = The<Wallet>().GetValue(currency), all = saved + (won ? *won : 0);
    if (!rate || all <= 0) continue;
    // When the withdrawal fails, the currency is skipped before anything changes, so no tokens are
    // given for hearts that stay in the wallet.
    if (saved > 0 && !The<Wallet>().TryWithdraw({currency, saved}, {.place = kEndOfHearts})) continue;
    // `won` points into `owed` and must not be used after this; its value is already part of
    // `all`.
    owed.Remove(name);
    event.exchanged[name] = all;
    // Both currencies are added up before rounding: 2.5 and 1.2 tokens make 3.7 and give 4, where
    // rounding each alone would give 5.
    tokens += static_cast<double>(all) * rate->exchangePrice.value / rate->currency.value;
  }
  constexpr double kRounding = 1e-4;  // 0.05 isn't exact as a float: `ceil` would add a token
  // As a float, 0.05 is slightly too large, so 100 hearts at that rate come to a little over 5.
  // Without the small deduction `ceil` would make 6 of it.
  if (tokens > 0) owed["Token"] += static_cast<float>(std::ceil(tokens - kRounding));
}

}  // namespace

EventPart HeartShopPart() {
  return {[](LiveEventRecord& event, const EventKind& kind) {
            // Fills the goods only while there are none. Reading them again would bring back stock
            // that the player has already bought.
            if (!kind.IsHunt() && event.goods.empty()) event.goods = HeartShopData::Read().goods;
          },
          Exchange};
}

}  // namespace game::live_events
