#include "features/character/NamePlate.h"

#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "engine/scene/Node.h"

namespace game::character {

void NamePlate::OnCreated() {
  input->onEnded.Add(
      {*this, [](const std::string& name) { The<ReactiveData>().OnPlayerNameUpdatedFromInput.Notify(name); }});
  _subscriptions.Add(The<ReactiveData>().PlayerName.Subscribe({this, &NamePlate::Show}));
}

void NamePlate::Show(std::string name) {
  GetNode().SetActive(!name.empty());
  if (!name.empty() && name != input->Value()) input->SetValue(name);
}

}  // namespace game::character
