#pragma once

#include <string>

namespace game {
class HotelsData;
struct HotelBalances;
struct IngameOfferData;

/// What the remote tables change.
struct RemoteTarget {
  HotelBalances& balances;
  IngameOfferData& offers;
  HotelsData& hotels;
};

/// Applies the tables of the remote balance to the authored one, row by row. An invalid row is logged and left out;
/// unknown tables are skipped.
void ApplyRemoteTables(const std::string& document, const RemoteTarget& target);

}  // namespace game
