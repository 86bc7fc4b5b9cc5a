#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/data/Fields.h"

namespace game {

/// A question about the game that content asks: is this unlocked? Whoever shares an authored one takes a `Copy`, adds a
/// handler, calls `Initialize`, asks `IsTrue` once itself, and calls `Deinitialize` when it no longer listens.
class ICondition {
 public:
  virtual ~ICondition() = default;
  static void DescribeKinds(engine::KindsFor<std::shared_ptr<ICondition>>& kinds);  // others: engine::RegisterKind

  /// Raised on every change that matters after which the condition holds, so perhaps many times.
  engine::Event<ICondition&> OnConditionFullfiled;

  /// The same settings, without handlers, not listening.
  virtual std::shared_ptr<ICondition> Copy() const = 0;
  virtual bool IsTrue() const = 0;
  virtual void Initialize() = 0;
  virtual void Deinitialize() = 0;
};

class AlwaysLocked : public ICondition {
 public:
  static void Describe(engine::Fields<AlwaysLocked>&) {}
  std::shared_ptr<ICondition> Copy() const override { return std::make_shared<AlwaysLocked>(); }
  bool IsTrue() const override { return false; }
  void Initialize() override {}
  void Deinitialize() override {}
};

inline void ICondition::DescribeKinds(engine::KindsFor<std::shared_ptr<ICondition>>& kinds) {
  kinds.Add<AlwaysLocked>("AlwaysLocked");
}

}  // namespace game
