#pragma once

#include <vector>

#include "engine/scene/Node.h"

namespace game {

class Customer;
class Hotel;

/// The ways of guests cross everywhere, and nobody stops for anybody. Where the player sees it, their looks step aside,
/// for him and the staff as well; the guests themselves keep to their ways.
void LetGuestsMakeWay(const Hotel& hotel, const std::vector<engine::Ref<Customer>>& guests);

}  // namespace game
