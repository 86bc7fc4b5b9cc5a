#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/data/Fields.h"

namespace core {

/// A question about the game that content asks: is this unlocked? Whoever shares an authored one takes a `Copy`, adds a
/// handler, calls `Initialize`, asks `IsTrue` once itself, and calls `Deinitialize` when it no longer listens.
class ICondition {
 public:
  virtual ~ICondition() = default;
  static void DescribeKinds(engine::KindsFor<std::shared_ptr<ICondition>>& kinds);

  /// Raised on every change that matters after which the condition holds, so perhaps many times.
  engine::Event<ICondition&> OnConditionFullfiled;

  /// The same settings, without handlers, not listening.
  virtual std::shared_ptr<ICondition> Copy() const = 0;
  virtual bool IsTrue() const = 0;
  virtual void Initialize() = 0;
  virtual void Deinitialize() = 0;
};

}  // namespace core
