#pragma once

#include "features/live_events/LiveEvents.h"

namespace game {
struct TessomGameConfig;
}
namespace game::live_events {

/// content/config/HeartShop.json, or what a server sells in its place. Every event begins with all goods in stock.
struct HeartShopData {
  std::vector<Good> goods;
  static void Describe(engine::Fields<HeartShopData>& fields) { fields.Add<&HeartShopData::goods>("goods").Required(); }
  static HeartShopData Read();
  /// Logs what can't be read: an invalid good is left out, an invalid document changes nothing.
  void FillRemote(const TessomGameConfig& remote);
};

#define HEART_SHOP_ANSWERS(X) X(Bought, 0) X(TooDear, 1) X(SoldOut, 2)
ENGINE_ENUM(Purchase, HEART_SHOP_ANSWERS)

/// Takes the hearts, hands over the good and lowers its stock, all in one step. Icons of what was bought fly from
/// `from`.
Purchase Buy(std::size_t good, engine::Node* from = nullptr);
/// What the player would get now, without things that he owns already.
Rewards Contents(const Good& good);
bool IsSoldOut(const Good& good);
float Hearts();
/// Whether the player has enough hearts for anything that isn't sold out.
bool CanAffordAnything();

/// The shop opens with the event. At its end hearts and tickets are exchanged for tokens, if they have a rate.
EventPart HeartShopPart();

}  // namespace game::live_events
