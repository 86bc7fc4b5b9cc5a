/*
 * Lets buttons in the scene press developer options, and shows testers a button for restarting
 * offers. An OptionButton finds its option by name; DebugButtons only decides when its button is
 * seen.
 */
#include "features/debug/DebugButtons.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/OfferEvents.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "hotel/DeveloperOptions.h"

namespace game::debug {

void OptionButton::Describe(engine::Fields<OptionButton>& fields) {
  fields.Add<&OptionButton::_option>("option").Required();
}

void OptionButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [this] {
                                                  const DeveloperOption& option = FindDeveloperOption(_option);
                                                  // An option without a number is pressed with 0.
                                                  option.Press(option.number.value_or(0));
                                                }});
}

void DebugButtons::Describe(engine::Fields<DebugButtons>& fields) {
  fields.Add<&DebugButtons::_restartOffers>("restartOffers");
}

void DebugButtons::OnCreated() {
  _restartOffers->SetActive(false);
  // For any value but 1 the whole node is hidden and nothing is subscribed, so a later change of
  // the value isn't noticed by this component.
  if (Remote().specialOffersDebugOn != 1) return GetNode().SetActive(false);
  // A click hides the button until the next OffersEndedEvent brings it back.
  _restartOffers->Need<engine::Button>().onClick.Add({*this, [this] { _restartOffers->SetActive(false); }});
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                         if (evt.As<OffersEndedEvent>()) _restartOffers->SetActive(true);
                                       }});
}

}  // namespace game::debug
