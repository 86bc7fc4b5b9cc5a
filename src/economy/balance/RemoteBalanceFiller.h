#pragma once

#include <vector>

#include "economy/balance/RemoteData.h"

namespace game {
struct IngameOfferData;

class HotelsData;
struct TessomGameConfig;

/// Lays the remote balance documents over the balance of the hotels, once a start. Each table stands for itself: one
/// that is broken leaves a line in the log and what was there before.
void FillBalance(std::vector<RemoteData>& hotels, IngameOfferData& offers, const TessomGameConfig& config,
                 HotelsData& hotelsData);

/// The needs of rooms for water and electricity alone.
void FillResourcesRequirments(std::vector<RemoteData>& hotels, const std::string& document);

}  // namespace game
