#pragma once

namespace progression {

void RegisterProgressionTypes();

}  // namespace progression
