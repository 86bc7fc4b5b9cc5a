#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "economy/Cost.h"
#include "economy/store/Goods.h"
#include "engine/base/Event.h"
#include "engine/task/Task.h"
#include "kit/Store.h"

namespace game {
struct Purchase;

/// How an attempt to buy ended.
enum class Sale {
  Failed,     // the store couldn't sell it; nothing was paid
  Cancelled,  // the player changed his mind
  Bought,     // paid: the contents are granted within a frame or two, and presented to the player
  Restored,   // the player owned it already
};

/// Sells for real money:
///   if (co_await The<Cashier>().Buy("quenvale_shard") == Sale::Bought) Close();
/// A player who pays gets everything exactly once, even if the game ends halfway. A purchase is in the saved game, and
/// in its backup copy, before it is confirmed to the store, and is removed once all of it has been granted.
class Cashier : public engine::Mortal {
 public:
  /// `saveGame` writes the whole game at once, and says whether the disk took it.
  explicit Cashier(std::function<bool()> saveGame);

  /// Always gives an answer in the end. The store asks the player to confirm; a second call for the same product waits
  /// for the running sale.
  engine::Completion<Sale> Buy(const std::string& productId);

  /// Raised for every purchase, even those that no listener started, such as one from before the last start. The flag
  /// is true when a product was only restored: nothing was paid now.
  engine::Event<std::string, bool> onPurchaseComplete;
  engine::Event<std::string> onPurchaseFailed;

  /// What a purchase brought.
  struct HandedOver {
    std::string productId;
    Rewards rewards;
    std::vector<Price> balancesBefore;
  };
  /// Something may be waiting for `HandOver`.
  bool HasNews() const { return _hasNews; }
  /// Grants all that was paid for and not received. What fails is logged and tried again at the next start. Called by
  /// the shop while a hotel is open.
  std::vector<HandedOver> HandOver();

 private:
  engine::Task<> AskForLost();
  void Deliver(const kit::Delivery& delivery);
  void Fail(const std::string& productId, kit::PurchaseFailure failure);
  void Answer(const std::string& productId, Sale sale);
  /// True when the player now has everything in the purchase.
  bool Grant(Purchase& purchase, const Product& product, HandedOver& handed);

  void Save();

  std::function<bool()> _saveGame;
  std::vector<std::string> _received, _saved;  // receipts to confirm: new since the last save; included in it
  std::vector<std::pair<std::string, engine::Completion<Sale>>> _asking;
  bool _hasNews = true;
  std::set<std::string> _troubled;  // purchases that couldn't be granted, and wait for the next start
};

}  // namespace game
