/*
 * Registers the component classes of the interface, one call per class, each under a fixed name by
 * which content refers to it.
 */
#include "engine/ui/InterfaceTypes.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/WorldAnchor.h"

namespace engine {

// The names are written out as strings and not derived from the classes, so renaming a class
// leaves its name in content as it was. Changing a string here breaks content that still uses the
// old one.
void RegisterInterfaceTypes() {
  RegisterComponent<Button>("Button");
  RegisterComponent<Canvas>("Canvas");
  RegisterComponent<FacesCamera>("FacesCamera");
  RegisterComponent<Group>("Group");
  RegisterComponent<Image>("Image");
  RegisterComponent<LayoutElement>("LayoutElement");
  RegisterComponent<LayoutGroup>("LayoutGroup");
  RegisterComponent<Mask>("Mask");
  RegisterComponent<Rectangle>("Rectangle");
  RegisterComponent<ScrollView>("ScrollView");
  RegisterComponent<Slider>("Slider");
  RegisterComponent<Text>("Text");
  RegisterComponent<TextInput>("TextInput");
  RegisterComponent<TouchTarget>("TouchTarget");
  RegisterComponent<WorldAnchor>("WorldAnchor");
}

}  // namespace engine
