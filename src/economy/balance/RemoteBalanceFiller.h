#pragma once

#include <string>

namespace game {
struct HotelBalances;
struct RemoteTarget;
struct TessomGameConfig;

/// Applies the server's balance documents to the authored balance; called only at the start. Rows are independent: one
/// that is broken, or has a value outside its limits, is logged and changes nothing.
void FillBalance(const RemoteTarget& target, const TessomGameConfig& config);

/// Applies only the rooms' needs of water and electricity. Those of a hotel are replaced as a whole or not at all.
void FillResourcesRequirments(HotelBalances& balances, const std::string& document);

}  // namespace game
