/*
 * Shows the tip when `ShowEventNoToolTip` reports true and fades it out when it reports false,
 * while its button asks for the shop.
 */
#include "features/live_events/hunt/MissingTool.h"

#include "core/ServiceLocator.h"
#include "economy/InappPopupOpenEvent.h"
#include "economy/ReactiveData.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Group.h"
#include "ui/Popup.h"

namespace game::live_events {

void MissingToolTip::Describe(engine::Fields<MissingToolTip>& fields) {
  fields.Add<&MissingToolTip::_tip>("tip").Add<&MissingToolTip::_get>("get");
}

void MissingToolTip::OnCreated() {
  // Hidden first, so that it also stays hidden where there is no `ReactiveData`.
  _tip->SetActive(false);
  if (!ServiceLocator<ReactiveData>::IsRegistered()) return;
  _get->onClick.Add({*this, [] {
                       Ask(VisitShop{InappPopupOpenEvent::OpenSource::Weapon_Popup, InAppShopItemType::ModularEvent},
                           Opening::InsteadOf);
                     }});
  _subscriptions.Add(The<ReactiveData>().ShowEventNoToolTip.SubscribeWithSkip({this, &MissingToolTip::Show}));
}

void MissingToolTip::Show(bool isShown) {
  auto& group = _tip->Need<engine::Group>();
  // A fade still running would go on lowering the alpha, and then hide a tip that was just shown
  // again.
  engine::KillTweensOf(group);
  if (isShown) {
    _tip->SetActive(true);
    group.alpha = 1;
    return;
  }
  // Starts from the current alpha, and switches the node off only once it has faded.
  engine::TweenFloat([&group] { return group.alpha; }, [&group](float alpha) { group.alpha = alpha; }, 0, 0.8f)
      .Link(group)
      .OnComplete([this] { _tip->SetActive(false); });
}

}  // namespace game::live_events
