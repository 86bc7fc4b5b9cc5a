#pragma once

#include <vector>

namespace game {

/// Makes a service of each record that the designers wrote for the house (`The<CurrencyData>()`), with what a server
/// sent laid over it. What only one feature reads, it reads by itself.
void LoadConfiguration();
/// The same in parts, for who has a frame for each.
std::vector<void (*)()> StepsOfConfiguration();

/// Lets the files of these records be checked.
void RegisterConfiguration();

}  // namespace game
