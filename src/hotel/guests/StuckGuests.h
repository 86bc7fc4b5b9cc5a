#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "hotel/guests/CustomerDuty.h"

namespace game {

class Hotel;

/// Finds guests who stand still for more than 20 seconds although nothing keeps them there (see `Customer::Stay`). For
/// the report of a simulation.
class StuckGuests {
 public:
  /// To be called in each step; looks once a second.
  void Look(const Hotel& hotel);
  /// A line for each time that a guest got stuck: who, where, and since when.
  const std::vector<std::string>& Found() const { return _found; }
  /// For each reason to stand still, the longest time that it kept any guest in one place, in seconds.
  const std::map<CustomerStay, double>& LongestStays() const { return _longestStays; }
  /// For each reason, how many seconds it kept each guest in all. In a queue, the waits at all his places add up.
  using SecondsByGuest = std::map<std::uint64_t, int>;
  const std::map<CustomerStay, SecondsByGuest>& Stays() const { return _stays; }

 private:
  struct Sight {
    engine::vec3 place{0};
    CustomerStay stay = CustomerStay::None;
    double since = 0;
    bool isReported = false;
  };
  double _nextLook = 0;
  std::map<std::uint64_t, Sight> _sights;  // by guest
  std::vector<std::string> _found;
  std::map<CustomerStay, double> _longestStays;
  std::map<CustomerStay, SecondsByGuest> _stays;
};

}  // namespace game
