/*
 * Binds the component classes of the interface to the names by which content refers to them, and
 * one popup to its name and path. It is a plain list, to be run before content that uses these
 * names is loaded.
 */
#include "ui/UiTypes.h"

#include "ui/AnimationStateItemTracker.h"
#include "ui/Awning.h"
#include "ui/Brick.h"
#include "ui/ButtonScaleBehaviour.h"
#include "ui/DynamicElementsSequence.h"
#include "ui/GrowsInWindow.h"
#include "ui/Indicator.h"
#include "ui/Input2DListener.h"
#include "ui/LocalizedText.h"
#include "ui/MessagePopup.h"
#include "ui/OpensPopup.h"
#include "ui/Passing.h"
#include "ui/SafeAreaFitter.h"
#include "ui/SimpleButton.h"
#include "ui/SotrtingLayerSwitcher.h"
#include "ui/Spinning.h"
#include "ui/SpriteStateSwitcher.h"
#include "ui/SwitchableButton.h"
#include "ui/Tabs.h"
#include "ui/TouchFinger.h"
#include "ui/UICircleTimer.h"
#include "ui/UIController.h"
#include "ui/UIEventTimer.h"
#include "ui/UW.h"

namespace game {

void RegisterUiTypes() {
  // Each string repeats its class name, but the two aren't linked: after renaming a class, the
  // string has to stay as it is for content that already uses it.
  engine::RegisterComponent<AnimationStateItemTracker>("AnimationStateItemTracker");
  engine::RegisterComponent<AutoDestroyable>("AutoDestroyable");
  engine::RegisterComponent<AutoDisable>("AutoDisable");
  engine::RegisterComponent<Awning>("Awning");
  engine::RegisterComponent<Brick>("Brick");
  engine::RegisterComponent<ButtonScaleBehaviour>("ButtonScaleBehaviour");
  engine::RegisterComponent<ButtonSoundBehaviour>("ButtonSoundBehaviour");
  engine::RegisterComponent<DynamicElement>("DynamicElement");
  engine::RegisterComponent<DynamicElementsSequence>("DynamicElementsSequence");
  engine::RegisterComponent<Indicator>("Indicator");
  engine::RegisterComponent<Input2DListener>("Input2DListener");
  engine::RegisterComponent<LocalizedText>("LocalizedText");
  engine::RegisterComponent<OpensPopup>("OpensPopup");
  // This class and ScreenManager are declared through UIController.h, which includes both of their
  // headers, so that include serves more than UIController.
  engine::RegisterComponent<PopupManager>("PopupManager");
  engine::RegisterComponent<SafeAreaFitter>("SafeAreaFitter");
  engine::RegisterComponent<ScreenManager>("ScreenManager");
  engine::RegisterComponent<SimpleButton>("SimpleButton");
  // The spelling is the same in the header, the class and the string. Changing the string alone
  // would cut off content that uses this name.
  engine::RegisterComponent<SotrtingLayerSwitcher>("SotrtingLayerSwitcher");
  engine::RegisterComponent<Spinning>("Spinning");
  engine::RegisterComponent<SpriteStateSwitcher>("SpriteStateSwitcher");
  engine::RegisterComponent<SwitchableButton>("SwitchableButton");
  engine::RegisterComponent<TabBtn>("TabBtn");
  engine::RegisterComponent<TabContent>("TabContent");
  engine::RegisterComponent<Tabs>("Tabs");
  engine::RegisterComponent<TouchFinger>("TouchFinger");
  engine::RegisterComponent<GrowsInWindow>("GrowsInWindow");
  engine::RegisterComponent<BubbleInWindow>("BubbleInWindow");
  engine::RegisterComponent<SignInWindow>("SignInWindow");
  engine::RegisterComponent<MovesInLowWindow>("MovesInLowWindow");
  engine::RegisterComponent<UICircleTimer>("UICircleTimer");
  // Content also fills in the fields that a class lists in Describe, so names such as
  // "popupManager" there are bound to content just as these are.
  engine::RegisterComponent<UIController>("UIController");
  engine::RegisterComponent<UIEventTimer>("UIEventTimer");
  engine::RegisterComponent<UW>("UW");

  // A popup takes a path besides its name, so moving the popup means changing the path here too.
  RegisterPopup<MessagePopup>("MessagePopup", "Popups/Message");
}

}  // namespace game
