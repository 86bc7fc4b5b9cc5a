#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/data/Fields.h"

namespace game {

/// A condition set in content, such as whether something is unlocked. Several objects may share one, so to listen, take
/// a `Copy`, add a handler, call `Initialize`, check `IsTrue` once yourself, and call `Deinitialize` when you no longer
/// listen.
class ICondition {
 public:
  virtual ~ICondition() = default;
  // register further kinds with engine::RegisterKind
  static void DescribeKinds(engine::KindsFor<std::shared_ptr<ICondition>>& kinds);

  /// Raised after each relevant change that leaves the condition true, so possibly many times.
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
