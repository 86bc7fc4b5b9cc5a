#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "hotel/guests/CustomerDuty.h"

namespace game {

class Customer;

/// Guests who wait for their turn, one behind the other. Who is gone gives up his place.
class GuestLine {
 public:
  using Points = std::vector<engine::Ref<engine::Node>>;  // head first; who stands there looks ahead

  /// Points and limit are fields of the owner, which content fills.
  GuestLine(const Points& points, const int& most, CustomerStay stay) : _points(points), _most(most), _stay(stay) {}

  int Length() const;
  bool HasRoom() const;
  void Add(Customer& guest);
  /// The first one, off the line; the others move up. None when nobody waits.
  engine::Ref<Customer> Next();

 private:
  void WalkToPlace(int place) const;

  const Points& _points;
  const int& _most;
  CustomerStay _stay;
  std::vector<engine::Ref<Customer>> _guests;
};

}  // namespace game
