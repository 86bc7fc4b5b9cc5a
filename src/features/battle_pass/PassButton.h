#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game::battle_pass {

/// The button beside the hotel's stars, there as long as the pass has rewards left. Its dot says that one can be taken.
class PassButton : public engine::Component {
 public:
  engine::Ref<engine::Node> alert;

  static void Describe(engine::Fields<PassButton>& fields) { fields.Add<&PassButton::alert>("alert"); }
  void OnCreated() override;

 private:
  void Check();
};

}  // namespace game::battle_pass
