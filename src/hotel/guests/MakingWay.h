#pragma once

#include <vector>

#include "engine/scene/Node.h"

namespace game {

class Customer;
class Hotel;

/// Guests' paths cross everywhere, and nobody stops for anybody. So where the player can see it, their models step
/// aside: for each other, for the staff and for him. The guests themselves stay on their paths.
void LetGuestsMakeWay(const Hotel& hotel, const std::vector<engine::Ref<Customer>>& guests);

}  // namespace game
