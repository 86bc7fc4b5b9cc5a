#pragma once

#include <vector>

namespace game {

/// Loads the designers' records that the whole game shares, applies the server's values on top, and makes each a
/// service (`The<CurrencyData>()`). Features load their own records.
void LoadConfiguration();
/// The same in steps, so that a caller can spread them over several frames.
std::vector<void (*)()> StepsOfConfiguration();

/// Tells the content checker about the files of these records.
void RegisterConfiguration();

}  // namespace game
