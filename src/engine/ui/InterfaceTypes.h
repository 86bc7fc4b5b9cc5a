#pragma once

namespace engine {

/// Makes the widgets known to content.
void RegisterInterfaceTypes();

}  // namespace engine
