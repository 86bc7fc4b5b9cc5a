#pragma once

#include "engine/base/Mortal.h"

namespace game {

class StackOfMoney;

/// Somebody has collected all that lay on a stack.
struct StackOfMoneyEmptyEvent {
  engine::Ref<StackOfMoney> stack;
};

}  // namespace game
