/*
 * Keeps waiting guests in order of arrival and walks each to the point of his place. A destroyed
 * guest leaves an empty ref behind, which the queries skip and which Add and Next erase before
 * they count places.
 */
#include "hotel/guests/GuestLine.h"

#include <algorithm>

#include "hotel/guests/Customer.h"

namespace game {

int GuestLine::Length() const {
  return static_cast<int>(std::ranges::count_if(_guests, [](const auto& guest) { return bool(guest); }));
}

bool GuestLine::HasRoom() const { return Length() < std::min<int>(_most, std::ssize(_points)); }

void GuestLine::Add(Customer& guest) {
  std::erase(_guests, nullptr);
  _guests.emplace_back(guest);
  WalkToPlace(static_cast<int>(std::ssize(_guests)) - 1);
}

bool GuestLine::IsHeadThere() const {
  const auto head = std::ranges::find_if(_guests, [](const auto& guest) { return bool(guest); });
  return head != _guests.end() && (*head)->Stay() == _stay;
}

engine::Ref<Customer> GuestLine::Next() {
  std::erase(_guests, nullptr);
  if (_guests.empty()) return nullptr;
  const engine::Ref<Customer> first = _guests.front();
  _guests.erase(_guests.begin());
  for (int place = 0; place < std::ssize(_guests); ++place) WalkToPlace(place);
  return first;
}

void GuestLine::WalkToPlace(int place) const {
  // Add doesn't check HasRoom, so places beyond the last point share it: with 3 points, place 4
  // gets index 2.
  const engine::Node& point = *_points[std::min<std::size_t>(place, _points.size() - 1)];
  Customer& guest = *_guests[place];
  guest.SetDestination(point.Position(), point.Forward()).Detach();
  guest.SetStay(_stay);
}

}  // namespace game
