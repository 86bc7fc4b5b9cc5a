#include "ui/UiTypes.h"

#include "ui/Awning.h"
#include "ui/Brick.h"
#include "ui/ButtonScaleBehaviour.h"
#include "ui/LocalizedText.h"
#include "ui/Spinning.h"
#include "ui/Toggle.h"
#include "ui/TouchFinger.h"

namespace ui {

void RegisterUiTypes() {
  engine::RegisterComponent<Awning>("Awning");
  engine::RegisterComponent<Brick>("Brick");
  engine::RegisterComponent<ButtonScaleBehaviour>("ButtonScaleBehaviour");
  engine::RegisterComponent<LocalizedText>("LocalizedText");
  engine::RegisterComponent<Spinning>("Spinning");
  engine::RegisterComponent<Toggle>("Toggle");
  engine::RegisterComponent<TouchFinger>("TouchFinger");
}

}  // namespace ui
