#pragma once

#include <string>

namespace game {
class HotelsData;
struct HotelBalances;
struct IngameOfferData;

/// Where the remote tables are laid over.
struct RemoteTarget {
  HotelBalances& balances;
  IngameOfferData& offers;
  HotelsData& hotels;
};

/// Lays the named tables of the remote balance over the authored one, row by row. A row that is wrong is refused with a
/// line in the log, and the next one follows; tables that nobody knows are skipped.
void ApplyRemoteTables(const std::string& document, const RemoteTarget& target);

}  // namespace game
