#pragma once

namespace player {

void RegisterPlayerTypes();

}  // namespace player
