/*
 * Sends a finished name edit to `ReactiveData` and writes the stored name back into the input, so
 * the field follows changes made elsewhere.
 */
#include "features/character/NamePlate.h"

#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"

namespace game::character {

void NamePlate::OnCreated() {
  input->onEnded.Add(
      {*this, [](const std::string& name) { The<ReactiveData>().OnPlayerNameUpdatedFromInput.Notify(name); }});
  _subscriptions.Add(The<ReactiveData>().PlayerName.Subscribe(
      {*this, [this](std::string name) { input->SetValue(std::move(name)); }}));
}

}  // namespace game::character
