#pragma once

#include "progression/ActivateZone.h"
#include "ui/Indicator.h"

namespace progression {

/// Fills a ring and fires once for each visit; the ring stays full until everybody has left.
class CircleFillZone : public ActivateZone {
 public:
  engine::Ref<ui::Indicator> indicator;
  bool useOnlyWhenStopped = false;  // fills only while the player doesn't steer

  static void Describe(engine::Fields<CircleFillZone>& fields);

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnUpdate() override;
  void StopActivate() override;
  void OnActivateProgress(float progress) override;
  void OnComplete() override;

 private:
  bool _wasActivated = false;
};

}  // namespace progression
