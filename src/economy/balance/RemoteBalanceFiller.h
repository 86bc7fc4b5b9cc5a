#pragma once

#include <string>

namespace game {
struct HotelBalances;
struct RemoteTarget;
struct TessomGameConfig;

/// Lays the balance documents that a server sent over the authored balance, once a start. Each row stands for itself:
/// one that is broken, or holds a value outside of its limits, leaves a line in the log and what was there before.
void FillBalance(const RemoteTarget& target, const TessomGameConfig& config);

/// The needs of rooms for water and electricity alone. Those of a hotel are replaced altogether, or not at all.
void FillResourcesRequirments(HotelBalances& balances, const std::string& document);

}  // namespace game
