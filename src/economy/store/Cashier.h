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

/// How a wish to buy ended.
enum class Sale {
  Failed,     // the store couldn't sell it; nothing was paid
  Cancelled,  // the player thought better of it
  Bought,     // paid: all that is in it comes within a frame or two, and is presented to the player
  Restored,   // it was his already
};

/// Sells for real money:
///   if (co_await The<Cashier>().Buy("quenvale_shard") == Sale::Bought) Close();
/// Who pays gets everything exactly once, whenever the game ends. A purchase is in the saved game, and in its last
/// copy, before it is confirmed to the store, and leaves it when all of it was granted.
class Cashier : public engine::Mortal {
 public:
  /// `saveGame` writes the whole game at once, and says whether the disk took it.
  explicit Cashier(std::function<bool()> saveGame);

  /// The answer always comes. The store asks the player; a product whose sale runs already isn't sold twice.
  engine::Completion<Sale> Buy(const std::string& productId);

  /// For who cares about purchases that somebody else began, maybe before the last start: with `isRestored` nobody
  /// paid now.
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
  /// True when the player has all of it now.
  bool Grant(Purchase& purchase, const Product& product, HandedOver& handed);

  void Save();

  std::function<bool()> _saveGame;
  std::vector<std::string> _received, _saved;  // receipts to confirm: since the last save, and those in it
  std::vector<std::pair<std::string, engine::Completion<Sale>>> _asking;
  bool _hasNews = true;
  std::set<std::string> _troubled;  // purchases that wait for the next start
};

}  // namespace game
