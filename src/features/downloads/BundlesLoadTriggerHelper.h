#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/ICondition.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace game::downloads {

/// Lets the scene of a hotel say when its player will need another bundle. It only raises an event; which bundles are
/// downloaded ahead of time is configured in config/HotelsData.json.
class BundlesLoadTriggerHelper : public engine::Component {
 public:
  struct BundleDownloadTrigger {
    std::shared_ptr<ICondition> condition;
    std::string bundleName;
    static void Describe(engine::Fields<BundleDownloadTrigger>& fields);
  };

  static void Describe(engine::Fields<BundlesLoadTriggerHelper>& fields);
  /// Call it once the hotel is open.
  void Initialize();
  void OnDisabled() override;

  /// Raised with the name of a bundle that is needed from now on.
  engine::Event<const std::string&> OnConditionFulfilled;

  bool HasBundleTrigger(const std::string& bundleName) const;
  bool CanLoadBundle(const std::string& bundleName) const;
  std::vector<std::string> GetUsedBundles() const;

 private:
  void Condition_OnConditionFullfiled(ICondition& condition);

  std::vector<BundleDownloadTrigger> _conditions;
};

}  // namespace game::downloads
