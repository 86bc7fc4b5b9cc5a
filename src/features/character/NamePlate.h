#pragma once

#include "core/Disposable.h"
#include "engine/ui/TextInput.h"

namespace game::character {

/// The player's name, which he may change.
class NamePlate : public engine::Component {
 public:
  engine::Ref<engine::TextInput> input;

  static void Describe(engine::Fields<NamePlate>& fields) { fields.Add<&NamePlate::input>("input"); }
  void OnCreated() override;

 private:
  Disposables _subscriptions;
};

}  // namespace game::character
