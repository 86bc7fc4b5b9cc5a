#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/ICondition.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace game::downloads {

/// Lets the scene of a hotel say when its player will need another bundle. It only tells: what is fetched ahead is said
/// in config/HotelsData.json.
class BundlesLoadTriggerHelper : public engine::Component {
 public:
  struct BundleDownloadTrigger {
    std::shared_ptr<ICondition> condition;
    std::string bundleName;
    static void Describe(engine::Fields<BundleDownloadTrigger>& fields);
  };

  static void Describe(engine::Fields<BundlesLoadTriggerHelper>& fields);
  /// Once the hotel is open.
  void Initialize();
  void OnDisabled() override;

  /// The name of a bundle that wasn't needed before.
  engine::Event<const std::string&> OnConditionFulfilled;

  bool HasBundleTrigger(const std::string& bundleName) const;
  bool CanLoadBundle(const std::string& bundleName) const;
  std::vector<std::string> GetUsedBundles() const;

 private:
  void Condition_OnConditionFullfiled(ICondition& condition);

  std::vector<BundleDownloadTrigger> _conditions;
};

}  // namespace game::downloads
