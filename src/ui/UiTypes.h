#pragma once

namespace ui {

/// Makes the components of this folder known to content.
void RegisterUiTypes();

}  // namespace ui
