/*
 * Sells products at the prices in a configuration file and keeps an account of what was bought.
 * Add fills the list of products and Initialise opens the store; Buy starts a detached sale, which
 * ends in a delivery or a failure event. A paid sale leaves a receipt in the account until the
 * game calls Confirm, and receipts still open are delivered again when the store opens. Without a
 * save folder the account exists only in memory.
 */
#include "kit/Store.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "engine/data/Records.h"

namespace kit {

void StorePrices::Describe(engine::Fields<StorePrices>& fields) {
  fields.Add<&StorePrices::currency>("currency").Add<&StorePrices::prices>("prices");
}

void Store::Account::Describe(engine::Fields<Account>& fields) {
  fields.Add<&Account::owned>("owned").Add<&Account::unconfirmed>("unconfirmed");
  fields.Add<&Account::lastReceipt>("lastReceipt");
}

Store::Store(const std::filesystem::path& saveFolder) {
  engine::App::Get().assets.Read("Store", _prices);
  if (saveFolder.empty()) return;
  _accountFile = saveFolder / "store.json";
  const auto saved = engine::ReadWholeFile(_accountFile);
  std::vector<std::string> problems;
  if (saved) engine::FromSaved(*saved, _account, problems);
  // A missing file causes no problem entry, so a first run simply starts with a new account.
  if (problems.empty()) return;
  // Comes before saving, which writes to the same path and would replace the damaged file.
  engine::PutFileAside(_accountFile);
  SaveAccount();  // keeps what could be read of the damaged file
}

void Store::Add(std::string id, ProductKind kind) {
  // The first entry for an id stays; a repeated one is ignored, even with another kind.
  if (std::ranges::count(_products, id, &Product::id)) return;
  const double* price = _prices.prices.Find(id);
  if (!price) engine::LogWarning("The store has no price for {}", id);
  // A product without a price is listed all the same, as unavailable and with price 0.
  _products.push_back({std::move(id), kind, price != nullptr, price ? *price : 0, _prices.currency});
}

void Store::Initialise() { Open().Detach(); }

engine::Task<> Store::Open() {
  co_await engine::NextUpdate{};
  if (trouble.isClosed) {
    onInitialiseFailed.Raise("PurchasingUnavailable");
    co_return;
  }
  _isInitialised = true;
  onInitialised.Raise();
  // Paid for, but never confirmed: delivered like new purchases.
  std::vector<Delivery> open;
  for (const std::string& receipt : _account.unconfirmed) {
    // A receipt starts with the product's id, so "gems#638-4" gives "gems". Ids must therefore not
    // contain "#".
    open.push_back({receipt.substr(0, receipt.find('#')), false, receipt});
  }
  co_await DeliverAll(std::move(open));
}

const Product* Store::Find(std::string_view id) const {
  const auto found = std::ranges::find(_products, id, &Product::id);
  return _isInitialised && found != _products.end() ? &*found : nullptr;
}

void Store::Buy(std::string id) {
  const Product* product = Find(id);
  // The sale gets its own copy of the product, because it goes on after this call has returned.
  Sell(product ? *product : Product{.id = std::move(id)}).Detach();
}

std::optional<PurchaseFailure> Store::FindFailure(const Product& product) {
  if (!product.isAvailable) return PurchaseFailure::ProductUnavailable;
  if (std::ranges::count(_inSale, product.id)) return PurchaseFailure::ExistingPurchasePending;
  // Prepared failures are used up one by one, and only by sales that pass the checks above. With
  // two in the list, the next two such sales fail in that order and the third isn't stopped here.
  if (trouble.failures.empty()) return std::nullopt;
  const PurchaseFailure next = trouble.failures.front();
  trouble.failures.erase(trouble.failures.begin());
  return next;
}

engine::Task<bool> Store::Ask(Product product) {
  try {
    // Without an asker, each purchase counts as agreed.
    co_return !asker || co_await asker(product);
  } catch (const std::exception& error) {
    engine::LogError("The player can't be asked to confirm buying {}: {}", product.id, error.what());
    // An error counts as a no, so nothing is recorded as bought.
    co_return false;
  }
}

engine::Task<> Store::Sell(Product product) {
  co_await engine::NextUpdate{};
  if (const auto failure = FindFailure(product)) {
    Refuse(product.id, *failure);
    co_return;
  }
  if (std::ranges::count(_account.owned, product.id)) {  // nobody pays twice for a product that he keeps
    // Delivered the way Restore does it, without a receipt, so there is nothing to confirm.
    Deliver({product.id, true, ""});
    co_return;
  }
  // Nothing waits between FindFailure and this entry, so a second sale of the same product can't
  // slip in while the player is being asked.
  _inSale.push_back(product.id);
  const bool isBought = co_await Ask(product);
  std::string receipt;
  if (isBought) {
    // Paid: from here on the player must get it, even if the game ends now.
    receipt = WriteReceipt(product.id);
    // Receipt and ownership go into the account before the one save, so the file never shows one
    // without the other. If the game ends during the delay below, Open finds the saved receipt in
    // the next run.
    _account.unconfirmed.push_back(receipt);
    // Consumables aren't kept as owned, so they can be bought again and Restore leaves them out.
    if (product.kind != ProductKind::Consumable) _account.owned.push_back(product.id);
    SaveAccount();
    if (trouble.delay > 0) co_await engine::RealSeconds(trouble.delay);
  }
  std::erase(_inSale, product.id);
  if (isBought) {
    Deliver({product.id, false, receipt});
  } else {
    Refuse(product.id, PurchaseFailure::UserCancelled);
  }
}

/// No receipt is ever repeated, not even after the file of the account was lost.
std::string Store::WriteReceipt(const std::string& productId) {
  // The time keeps receipts apart when the running number starts over with a new account; the
  // number keeps them apart within the same tick.
  return fmt::format("{}#{}-{}", productId, engine::App::Get().clock.UtcNow().ticks, ++_account.lastReceipt);
}

void Store::Deliver(const Delivery& delivery) const {
  try {
    // Delivering doesn't remove the receipt. If a listener throws before it has confirmed, the
    // purchase comes again when the store next opens.
    onDelivery.Raise(delivery);
  } catch (const std::exception& error) {
    engine::LogError("The game failed to handle the purchase of {}: {}", delivery.productId, error.what());
  }
}

void Store::Refuse(const std::string& id, PurchaseFailure failure) const {
  try {
    onFailure.Raise(id, failure);
  } catch (const std::exception& error) {
    engine::LogError("The game failed to handle the refused purchase of {}: {}", id, error.what());
  }
}

void Store::Confirm(std::string_view receipt) {
  const auto found = std::ranges::find(_account.unconfirmed, receipt);
  // A receipt that is unknown, or confirmed already, changes nothing and causes no save.
  if (found == _account.unconfirmed.end()) return;
  _account.unconfirmed.erase(found);
  SaveAccount();
}

void Store::Restore() {
  if (!_isInitialised) return;
  std::vector<Delivery> lasting;
  for (const std::string& id : _account.owned) lasting.push_back({id, true, ""});
  DeliverAll(std::move(lasting)).Detach();
}

// Owns its list, because the account may change during the waits: a listener may confirm a
// receipt, or another sale may end.
engine::Task<> Store::DeliverAll(std::vector<Delivery> deliveries) {
  for (const Delivery& delivery : deliveries) {
    co_await engine::NextUpdate{};
    Deliver(delivery);
  }
}

void Store::SaveAccount() const {
  if (_accountFile.empty()) return;
  try {
    engine::WriteFileAtomically(_accountFile, engine::ToJson(_account));
  } catch (const std::exception& error) {
    // The account in memory stays as it is, and the next save that succeeds writes all of it.
    engine::LogError("The store can't save what the player has bought: {}", error.what());
  }
}

}  // namespace kit
