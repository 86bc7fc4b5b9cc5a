#pragma once

namespace game {
class HotelsData;
struct HotelBalances;
struct IngameOfferData;

/// Reads the balance of every hotel, as its designers wrote it, into the records of the game.
void ReadAuthoredBalance(HotelBalances& balances, IngameOfferData& offers, HotelsData& hotels);

}  // namespace game
