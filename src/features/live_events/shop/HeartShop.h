#pragma once

#include "features/live_events/LiveEvents.h"

namespace game {
struct TessomGameConfig;
}
namespace game::live_events {

/// content/config/HeartShop.json, or what a server sells in its place. Every event begins with all of it.
struct HeartShopData {
  std::vector<Good> goods;
  static void Describe(engine::Fields<HeartShopData>& fields) { fields.Add<&HeartShopData::goods>("goods").Required(); }
  static HeartShopData Read();
  /// What can't be read leaves a line in the log: a single good is left out, a whole document changes nothing.
  void FillRemote(const TessomGameConfig& remote);
};

#define HEART_SHOP_ANSWERS(X) X(Bought, 0) X(TooDear, 1) X(SoldOut, 2)
ENGINE_ENUM(Purchase, HEART_SHOP_ANSWERS)

/// Paid, given and counted in one step. What it brings flies from where it is shown.
Purchase Buy(std::size_t good, engine::Node* from = nullptr);
/// What the player would get now; nothing for what he has.
Rewards Contents(const Good& good);
bool IsSoldOut(const Good& good);
float Hearts();
/// Something that can still be bought is not too dear.
bool CanAffordAnything();

/// The shop opens with the event. At its end hearts and tickets become tokens, those that can be exchanged.
EventPart HeartShopPart();

}  // namespace game::live_events
