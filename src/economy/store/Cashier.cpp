/*
 * Carries a purchase for real money from the request to the player's rewards. `Buy` leaves an
 * unanswered `Sale` in `_asking` and asks the store, which replies through `Deliver` or `Fail`.
 * `Deliver` writes the purchase down as owed, saves, and answers the buyer; the rewards themselves
 * come later, when `HandOver` works through what is owed and saves again. Meanwhile a receipt
 * moves from `_received` to `_saved` and then to the store's confirmation, one step with each
 * successful save.
 */
#include "economy/store/Cashier.h"

#include <algorithm>

#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/progress/SaveCheck.h"
#include "economy/store/Purchases.h"
#include "engine/base/Log.h"
#include "kit/Kit.h"

namespace game {

/// A product that is paid for, and not yet fully granted.
struct Purchase {
  std::string receipt;  // empty when the purchase was only restored
  std::string productId;
  std::vector<std::string> granted;  // the parts of the product that the player already has

  bool IsRestored() const { return receipt.empty(); }
  static void Describe(engine::Fields<Purchase>& fields) {
    fields.Add<&Purchase::receipt>("receipt").Add<&Purchase::productId>("productId");
    fields.Add<&Purchase::granted>("granted");
  }
};

namespace {

// `Deliver` appends to this list, and `HandOver` replaces it with whatever could not be granted
// completely.
const Saved<std::vector<Purchase>> kOwed{"OwedPurchases"};
/// Receipts already taken: the store delivers a purchase again until it is confirmed.
const Saved<std::vector<std::string>> kReceipts{"PurchaseReceipts"};

kit::Store& Store() { return kit::Kit::Get().store; }

/// Returns false when the receipt was there already.
bool WriteDown(const std::string& receipt) {
  auto receipts = kReceipts.Get();
  if (std::ranges::count(receipts, receipt)) return false;
  receipts.push_back(receipt);
  kReceipts.Set(receipts);
  return true;
}

/// An exception in a listener must not stop a purchase.
template <class Event, class... Args>
void Tell(const Event& event, Args... args) {
  try {
    event.Raise(args...);
  } catch (const std::exception& error) {
    engine::LogError("A listener failed during a purchase: {}", error.what());
  }
}

std::vector<Price> BalancesOf(const Rewards& rewards) {
  std::vector<Price> balances;
  // Rewards that are no currency, such as skins, have no balance and are passed over.
  for (const auto& [name, count] : rewards) {
    if (const auto currency = engine::FromName<Currency>(name)) {
      balances.push_back({*currency, The<Wallet>().GetValue(*currency)});
    }
  }
  return balances;
}

void GrantGoods(const Goods& goods, const std::string& what, const std::string& productId,
                Cashier::HandedOver& handed) {
  const Rewards shown = goods.show ? goods.show(what) : Rewards();
  goods.grant(what, productId);
  // Comes after `grant`, so that goods whose `grant` throws are not presented as received.
  AddRange(handed.rewards, shown);
}

}  // namespace

Cashier::Cashier(std::function<bool()> saveGame) : _saveGame(std::move(saveGame)) {
  kit::Store& store = Store();
  // The listeners and the products are in place before `Initialise`, so whatever the store reports
  // from then on finds them ready.
  store.onDelivery.Add(this, &Cashier::Deliver);
  store.onFailure.Add(this, &Cashier::Fail);
  store.onInitialiseFailed.Add(
      {*this, [](std::string reason) { engine::LogError("The store is closed: {}", reason); }});
  store.onInitialised.Add({*this, [this] {
                             if (MayLackPurchases()) AskForLost().Detach();
                           }});
  for (const Product& product : The<Purchases>().products) store.Add(product.id, product.type);
  store.Initialise();
}

/// Gives the store ten seconds to deliver lost purchases: it never says that it has delivered everything, or that there
/// is nothing. If the game ends sooner, the next start asks again.
engine::Task<> Cashier::AskForLost() {
  constexpr double kTimeForAnswer = 10;
  The<Purchases>().RestoreApplePurchases();
  co_await engine::RealSeconds(kTimeForAnswer);
  ForgetLossOfPurchases();
}

engine::Completion<Sale> Cashier::Buy(const std::string& productId) {
  const auto running = std::ranges::find(_asking, productId, [](const auto& asking) { return asking.first; });
  if (running != _asking.end()) return running->second;
  engine::Completion<Sale> answer;
  const kit::Product* product = Store().Find(productId);
  if (!product || !product->isAvailable) {
    engine::LogWarning("{} can't be bought now", productId);
    answer.Set(Sale::Failed);
    return answer;
  }
  // Noted before the store is asked, so that a reply from within the call finds it. The returned
  // `answer` and the one in the list must share their state: this is how `Answer` reaches the
  // caller.
  _asking.emplace_back(productId, answer);
  Store().Buy(productId);
  return answer;
}

void Cashier::Answer(const std::string& productId, Sale sale) {
  const auto running = std::ranges::find(_asking, productId, [](const auto& asking) { return asking.first; });
  // Nobody may be waiting: restored products and purchases from an earlier start arrive without a
  // call of `Buy`.
  if (running == _asking.end()) return;
  // Copied and removed before it is set, because code that waits for the answer may call `Buy`
  // again and change `_asking`, which would make `running` invalid.
  const auto answer = running->second;
  _asking.erase(running);
  answer.Set(sale);
}

void Cashier::Fail(const std::string& productId, kit::PurchaseFailure failure) {
  engine::LogWarning("{} was not bought: {}", productId, engine::ToName(failure));
  Tell(onPurchaseFailed, productId);
  Answer(productId, failure == kit::PurchaseFailure::UserCancelled ? Sale::Cancelled : Sale::Failed);
}

void Cashier::Deliver(const kit::Delivery& delivery) {
  // A restored product skips the check of receipts and is owed each time it is delivered; `Grant`
  // then leaves out what the player already owns. A paid receipt that comes a second time is not
  // owed again, but still goes through the saving below, so that it gets confirmed.
  const bool isNew = delivery.isRestored || WriteDown(delivery.receipt);
  if (isNew) {
    auto owed = kOwed.Get();
    owed.push_back({delivery.isRestored ? "" : delivery.receipt, delivery.productId, {}});
    // Stored before `Save`, so the receipt and the debt reach the disk together. With the receipt
    // alone, a repeated delivery would be ignored and the player would get nothing.
    kOwed.Set(owed);
    _hasNews = true;
  }
  if (!delivery.isRestored) {
    _received.push_back(delivery.receipt);
    _hasNews = true;  // so that `HandOver` saves again: only a second save confirms the receipt to the store
    Save();
  }
  if (!isNew) return;
  if (!delivery.isRestored) kit::Kit::Get().publisher.TrackPurchase(delivery.productId);
  // A product missing from the catalogue is not announced, but the buyer still gets his answer
  // below.
  if (The<Purchases>().Find(delivery.productId)) Tell(onPurchaseComplete, delivery.productId, delivery.isRestored);
  Answer(delivery.productId, delivery.isRestored ? Sale::Restored : Sale::Bought);
}

/// Only receipts that were already in the previous save are confirmed: by now the backup copy has them, too.
void Cashier::Save() {
  // After a failed save both lists stay as they are, and the next save tries again. Receipt "A" is
  // in `_received` during the first good save and moves to `_saved`; the second good save confirms
  // it.
  if (!_saveGame()) return;
  for (const std::string& receipt : _saved) Store().Confirm(receipt);
  _saved = std::exchange(_received, {});
}

// --- What is owed ---

std::vector<Cashier::HandedOver> Cashier::HandOver() {
  // Cleared first, so that news arriving while the purchases are granted is not wiped out at the
  // end.
  _hasNews = false;
  std::vector<HandedOver> all;
  std::vector<Purchase> owed = kOwed.Get(), rest;
  if (owed.empty()) {
    // Nothing to grant, but receipts may still need this save to be confirmed, for example after a
    // repeated delivery.
    if (!_saved.empty() || !_received.empty()) Save();
    return all;
  }
  for (Purchase& purchase : owed) {
    const std::string name = purchase.receipt + purchase.productId;
    // The set lives in memory, so a purchase that failed is left alone until the next start, and
    // stays in the saved list until then.
    if (!_troubled.contains(name)) {
      const Product* product = The<Purchases>().Find(purchase.productId);
      if (!product) engine::LogError("{} was paid for, but there is no such product", purchase.productId);
      HandedOver handed{.productId = purchase.productId};
      // Must be read before `Grant` changes the wallet.
      if (product) handed.balancesBefore = BalancesOf(product->rewards);
      const bool isDone = product && Grant(purchase, *product, handed);
      // Also done for a purchase that was granted in part, so the player sees what did arrive.
      if (!handed.rewards.IsEmpty()) all.push_back(std::move(handed));
      if (isDone) continue;
      _troubled.insert(name);
    }
    rest.push_back(std::move(purchase));
  }
  kOwed.Set(rest);
  Save();
  return all;
}

bool Cashier::Grant(Purchase& purchase, const Product& product, HandedOver& handed) {
  bool isDone = true;
  // Runs each part once and notes it only after it succeeded. If Token is granted and PiggyBank
  // throws, `granted` holds Token, and the next start tries PiggyBank alone. Names of rewards and
  // kinds of goods share this list, so they must differ within a product.
  const auto grant = [&](const std::string& part, const std::function<void()>& work) {
    if (std::ranges::count(purchase.granted, part)) return;
    try {
      work();
      purchase.granted.push_back(part);
    } catch (const std::exception& error) {
      engine::LogError("{} of {} can't be granted before the next start: {}", part, product.id, error.what());
      isDone = false;
    }
  };
  const MoneyReason reason{.place = "iap_" + product.id, .fliesLater = !purchase.IsRestored()};
  for (const auto& [name, count] : product.SortedRewards()) {
    grant(name, [&, name = name, count = count] {
      const RewardKind* kind = FindReward(name);
      // Restoring gives back only rewards that can be owned and are missing. Money has no owner
      // check to pass unless its kind defines `isOwned`, so it isn't paid out a second time.
      if (purchase.IsRestored()) {
        if (kind && kind->isOwned && !kind->isOwned()) game::Grant(name, count, reason);
        return;
      }
      const Rewards given = WithoutOwned({{name, count}});
      for (const auto& [each, amount] : given) game::Grant(each, amount, reason);
      AddRange(handed.rewards, given);
    });
  }
  for (const auto& [kind, what] : product.goods) {
    grant(kind, [&] {
      const Goods* goods = FindGoods(kind);
      // Caught by `grant` above: the purchase stays owed until a start at which the kind is
      // registered.
      if (!goods) throw std::runtime_error("no feature grants goods of this kind");
      if (!purchase.IsRestored()) return GrantGoods(*goods, what, product.id, handed);
      // Goods without `restore` still count as granted, so a restored purchase doesn't stay in the
      // list because of them.
      if (goods->restore) goods->restore(what);
    });
  }
  return isDone;
}

}  // namespace game
