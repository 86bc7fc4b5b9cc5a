#pragma once

/// Reports to the publisher about the piggy bank.
namespace game::piggy_bank {
class Bank;

void ReportStart(const Bank& bank);
/// Call it when a period ends, before the next bank is chosen.
void ReportEnd(const Bank& bank);
void ReportGems(const Bank& bank, int before, int now);
/// Call it before the bank is emptied.
void ReportSale(const Bank& bank);

}  // namespace game::piggy_bank
