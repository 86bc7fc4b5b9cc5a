#pragma once

/// What the publisher hears of the piggy bank.
namespace game::piggy_bank {
class Bank;

void ReportStart(const Bank& bank);
/// Its time is over; what has become of it isn't decided yet.
void ReportEnd(const Bank& bank);
void ReportGems(const Bank& bank, int before, int now);
/// While its gems are still in it.
void ReportSale(const Bank& bank);

}  // namespace game::piggy_bank
