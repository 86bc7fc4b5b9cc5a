#pragma once

#include <limits>
#include <vector>

#include "engine/scene/Node.h"
#include "hotel/guests/CustomerDuty.h"

namespace game {

class Customer;

/// Guests who wait for their turn, one behind the other, at most as many as there are points. A guest who is destroyed
/// gives up his place.
class GuestLine {
 public:
  using Points = std::vector<engine::Ref<engine::Node>>;  // front of the line first; guests face as the points do

  /// Keeps references to `points` and `most`: they are fields of the owner, which content fills later.
  GuestLine(const Points& points, CustomerStay stay, const int& most = kNoLimit)
      : _points(points), _stay(stay), _most(most) {}

  int Length() const;
  bool HasRoom() const;
  void Add(Customer& guest);
  /// Whether the first guest has come to his place.
  bool IsHeadThere() const;
  /// Takes the first guest out of the line; the others move up. Null when nobody waits.
  engine::Ref<Customer> Next();

 private:
  static constexpr int kNoLimit = std::numeric_limits<int>::max();
  void WalkToPlace(int place) const;

  const Points& _points;
  CustomerStay _stay;
  const int& _most;
  std::vector<engine::Ref<Customer>> _guests;
};

}  // namespace game
