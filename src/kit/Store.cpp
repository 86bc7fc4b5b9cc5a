#include "kit/Store.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "kit/Files.h"

namespace kit {

Store::Store(const std::filesystem::path& saveFolder) {
  engine::App::Get().assets.Read("Store", _prices);
  if (saveFolder.empty()) return;
  _accountFile = saveFolder / "store.json";
  std::string problem;
  const auto saved = ReadFile(_accountFile);
  if (saved && !engine::FromJson(*saved, _account, &problem)) {
    engine::LogError("{} is broken, a copy is kept: {}", _accountFile.string(), problem);
    WriteFile(_accountFile.string() + ".broken", *saved);
  }
}

void Store::Add(std::string id, ProductKind kind) {
  const double* price = _prices.prices.Find(id);
  if (!price) engine::LogWarning("The store has no price for {}", id);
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
  // Paid for, but never handed over: to the game they are new purchases.
  co_await DeliverAll(_account.unconfirmed, false);
}

const Product* Store::Find(std::string_view id) const {
  const auto found = std::ranges::find(_products, id, &Product::id);
  return _isInitialised && found != _products.end() ? &*found : nullptr;
}

void Store::Buy(std::string id) {
  const Product* product = Find(id);
  Sell(product ? *product : Product{.id = std::move(id)}).Detach();
}

std::optional<PurchaseFailure> Store::FindFailure(const Product& product) {
  if (!product.isAvailable) return PurchaseFailure::ProductUnavailable;
  if (std::ranges::count(_inSale, product.id)) return PurchaseFailure::ExistingPurchasePending;
  if (trouble.failures.empty()) return std::nullopt;
  const PurchaseFailure next = trouble.failures.front();
  trouble.failures.erase(trouble.failures.begin());
  return next;
}

engine::Task<bool> Store::Ask(Product product) {
  try {
    co_return !asker || co_await asker(product);
  } catch (const std::exception& error) {
    engine::LogError("The player can't be asked about {}: {}", product.id, error.what());
    co_return false;
  }
}

engine::Task<> Store::Sell(Product product) {
  co_await engine::NextUpdate{};
  if (const auto failure = FindFailure(product)) {
    onFailure.Raise(product.id, *failure);
    co_return;
  }
  if (std::ranges::count(_account.owned, product.id)) {  // nobody pays twice for what lasts
    onDelivery.Raise({product.id, true});
    co_return;
  }
  _inSale.push_back(product.id);
  const bool isBought = co_await Ask(product);
  if (isBought) {
    // Paid: from here on the player must get it, even if the game ends now.
    _account.unconfirmed.push_back(product.id);
    if (product.kind != ProductKind::Consumable) _account.owned.push_back(product.id);
    SaveAccount();
    if (trouble.delay > 0) co_await engine::RealSeconds(trouble.delay);
  }
  std::erase(_inSale, product.id);
  if (isBought) {
    onDelivery.Raise({product.id, false});
  } else {
    onFailure.Raise(product.id, PurchaseFailure::UserCancelled);
  }
}

void Store::Confirm(std::string_view id) {
  const auto found = std::ranges::find(_account.unconfirmed, id);
  if (found == _account.unconfirmed.end()) return;
  _account.unconfirmed.erase(found);
  SaveAccount();
}

void Store::Restore() {
  if (_isInitialised) DeliverAll(_account.owned, true).Detach();
}

engine::Task<> Store::DeliverAll(std::vector<std::string> ids, bool isRestored) {
  for (const std::string& id : ids) {
    co_await engine::NextUpdate{};
    onDelivery.Raise({id, isRestored});
  }
}

void Store::SaveAccount() const {
  if (!_accountFile.empty()) WriteFile(_accountFile, engine::ToJson(_account));
}

}  // namespace kit
