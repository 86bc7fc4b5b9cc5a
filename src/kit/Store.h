#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/data/Fields.h"
#include "engine/task/Task.h"

namespace kit {

#define KIT_PRODUCT_KINDS(X) X(Consumable, 0) X(NonConsumable, 1) X(Subscription, 2)
ENGINE_ENUM(ProductKind, KIT_PRODUCT_KINDS)

#define KIT_PURCHASE_FAILURES(X) \
  X(UserCancelled, 0) X(ProductUnavailable, 1) X(ExistingPurchasePending, 2) X(PaymentDeclined, 3) X(Unknown, 4)
ENGINE_ENUM(PurchaseFailure, KIT_PURCHASE_FAILURES)

struct Product {
  std::string id;
  ProductKind kind = ProductKind::Consumable;
  bool isAvailable = false;
  double price = 0;
  std::string currency;  // ISO code
};

/// A paid product that the game has to hand over.
struct Delivery {
  std::string productId;
  bool isRestored = false;  // the player had it already; this is no new purchase
  std::string receipt;      // identifies this payment; empty when the product is restored
};

struct StorePrices {
  std::string currency = "USD";
  engine::OrderedMap<std::string, double> prices;
  static void Describe(engine::Fields<StorePrices>& fields);
};

/// The platform's store. On a desktop no money flows: prices come from content/config/Store.json, the game's interface
/// asks the player to confirm, and a file beside the save remembers which products he owns and which deliveries the
/// game hasn't confirmed yet.
///
/// Every delivery with a receipt must be confirmed once the game has saved what it granted; until then it comes again
/// at each start.
class Store : public engine::Mortal {
 public:
  /// Throws when the file beside the save exists but can't be opened.
  explicit Store(const std::filesystem::path& saveFolder);

  /// Does nothing when the product was added before.
  void Add(std::string id, ProductKind kind);
  /// Call it after all products were added. Raises `onInitialised` or `onInitialiseFailed` later, never inside the
  /// call, then delivers what was paid for and never confirmed.
  void Initialise();
  bool IsInitialised() const { return _isInitialised; }
  /// Null before the store is initialised, and for products that weren't added.
  const Product* Find(std::string_view id) const;

  /// Ends later in `onDelivery` or `onFailure`, never inside the call.
  void Buy(std::string id);
  void Confirm(std::string_view receipt);
  /// Delivers again everything that the player has bought, except consumables.
  void Restore();

  engine::Event<> onInitialised;
  engine::Event<std::string> onInitialiseFailed;  // reason
  engine::Event<Delivery> onDelivery;
  engine::Event<std::string, PurchaseFailure> onFailure;  // product id

  /// Asks the player whether to buy; supplied by the game's interface. Without it the answer is yes.
  std::function<engine::Task<bool>(Product)> asker;
  /// Failures to simulate.
  struct Trouble {
    bool isClosed = false;                  // the store never opens
    std::vector<PurchaseFailure> failures;  // of the next purchases
    float delay = 0;                        // seconds between payment and delivery
  };
  Trouble trouble;

 private:
  struct Account {
    std::vector<std::string> owned;
    std::vector<std::string> unconfirmed;  // receipts: "quenvale_shard#639...-7"
    int lastReceipt = 0;
    static void Describe(engine::Fields<Account>& fields);
  };

  engine::Task<> Open();
  engine::Task<> Sell(Product product);
  std::optional<PurchaseFailure> FindFailure(const Product& product);
  engine::Task<bool> Ask(Product product);
  std::string WriteReceipt(const std::string& productId);
  engine::Task<> DeliverAll(std::vector<Delivery> deliveries);
  void Deliver(const Delivery& delivery) const;
  void Refuse(const std::string& id, PurchaseFailure failure) const;
  void SaveAccount() const;

  StorePrices _prices;
  Account _account;
  std::filesystem::path _accountFile;
  std::vector<Product> _products;
  std::vector<std::string> _inSale;
  bool _isInitialised = false;
};

}  // namespace kit
