#pragma once

namespace engine {

/// Makes all components of the engine known to content. Every App does it at its start.
void RegisterEngineTypes();

}  // namespace engine
