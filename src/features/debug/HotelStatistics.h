#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game::debug {

struct Income {
  float all = 0, rooms = 0;
};

/// Helps to balance a hotel: what the player earns in it, how much is cleaned, how long guests stay. Writes it to the
/// log.
class HotelStatistics : public engine::Component {
 public:
  void OnCreated() override;

  /// Counts for three minutes; further calls are ignored meanwhile.
  void CollectIncome();
  void CollectCleanings();
  /// Logs the average length of a stay in each room since the last call, then starts over.
  void PrintVisits();

 private:
  void Listen(const IEvent& evt);
  void AddIncome(float amount, const std::string& place);
  void EndVisit(const std::string& room);
  void PrintIncome();
  void PrintCleanings();

  std::optional<Income> _income;
  std::optional<std::map<std::string, int>> _cleanings;  // by the cleaners' hallway, or "Player"
  std::map<std::string, std::vector<double>> _visits;    // seconds, by room
  std::map<std::string, double> _begun;
};

}  // namespace game::debug
