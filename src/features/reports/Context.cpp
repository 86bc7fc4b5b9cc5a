/*
 * Describes the player and the open hotel as JSON text for reports. DescribePlayer collects the
 * parts from the game's services, and the small functions above it build the larger ones. The long
 * context has more fields and nests some that are flat otherwise. Soft offers and the opening
 * become null when there are none, and without an open hotel the whole text is empty.
 */
#include "features/reports/Context.h"

#include <nlohmann/json.hpp>

#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/ReportTraits.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "economy/progress/UpgradeCounter.h"
#include "hotel/GameSession.h"
#include "hotel/player/CharacterTransport.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/player/PlayerStatsController.h"
#include "hotel/player/PlayerTransportController.h"

namespace game::reports {

namespace {

using engine::Json, engine::RoundHalfEven, engine::ToName;

PlayerStatsController& Stats() { return The<PlayerService>().StatsController(); }

/// Only gems, and the currencies that pay for upgrades of hotels and character.
bool IsTold(const engine::EnumEntry& currency) {
  return currency.name.starts_with("Dollar") || currency.name == "Token" || currency.name == "Gem";
}

Json Currencies() {
  Json all = Json::object();
  for (const engine::EnumEntry& currency : TableOf(Currency()).Entries()) {
    if (!IsTold(currency)) continue;
    const float balance = The<Wallet>().GetValue(static_cast<Currency>(currency.value));
    // Whole numbers, with halves to the even one: 2.5 gives 2 and 3.5 gives 4.
    all[std::string(currency.name)] = static_cast<std::int64_t>(RoundHalfEven(balance));
  }
  return all;
}

// A share becomes a percentage with two decimals: 0.12347 gives 1234.7, rounded to 1235, then
// 12.35.
double Percent(PlayerStatsType type) { return RoundHalfEven(Stats().GetStatAddedValue(type) * 1e4) / 100; }

Json Character() {
  // The level is counted from 0 inside the game and told from 1.
  return {{"level", Stats().Level() + 1},
          {"speed", Percent(PlayerStatsType::Speed)},
          {"income", Percent(PlayerStatsType::Income)},
          {"perks", Stats().GetUnlockedAbilitiesCount()}};
}

/// What the player rides now, or else his own vehicle.
TransportType Transport() {
  const CharacterTransport* vehicle = The<PlayerService>().TransportController().ActiveTransport();
  return vehicle ? vehicle->Type : The<GameData>().GetPermanentTransport();
}

Json SoftOffers() {
  // The hook may be unset; then an empty value of its return type stands in, and the call inside
  // decltype isn't run.
  const auto offers = ReportTraits::softOffers ? ReportTraits::softOffers() : decltype(ReportTraits::softOffers())();
  if (offers.IsEmpty()) return nullptr;
  Json all = Json::object();
  for (const auto& [size, numbers] : offers) all[size] = numbers;
  return all;
}

Json Opening() {
  // An unset hook and a hook without an opening end the same way, as null.
  const auto opening = ReportTraits::grandOpening ? ReportTraits::grandOpening() : std::nullopt;
  if (!opening) return nullptr;
  return {{"active", opening->isActive ? 1 : 0}, {"number", opening->number}, {"stage", opening->stage}};
}

Json Hunt() {
  const auto& shared = The<ReactiveData>();
  int number = 0;
  // Adds up the counts of all types: 2 of one and 3 of another give 5.
  for (const auto& [type, count] : shared.ShownEventTypesCount.Pairs()) number += count;
  // Without a live event the name is empty and the field gets 0 as text, so it stays a string.
  const std::string name = NameOfLiveEvent();
  return {
      {"active", name.empty() ? "0" : name}, {"number", number}, {"place", shared.PlayerPlaceInLeaderBoard.Value()}};
}

}  // namespace

std::string NameOfRound(HotelId hotel) {
  // Prestige 0 is the first round, so its name ends in _1 and the next one in _2.
  return fmt::format("{}_{}", ToName(hotel), The<GameData>().GetHotelPrestige(hotel) + 1);
}

std::string NameOfLiveEvent() {
  // The reported names are kept apart from those of the enum: CockroachCatchHelloween is told as
  // bat. A value without a case gives an empty name, like None.
  switch (The<ReactiveData>().ProcessedModularEventType.Value()) {
    case ModularEventType::CockroachCatch: return "cockroach";
    case ModularEventType::CockroachCatchHelloween: return "bat";
    case ModularEventType::Thanksgiving: return "thanksgiving";
    case ModularEventType::Christmas: return "christmas";
    case ModularEventType::Valentine: return "valentine";
    case ModularEventType::None: break;
  }
  return "";
}

std::string DescribePlayer(kit::Context context) {
  const auto* session = ServiceLocator<GameSession>::Get();
  // The caller gets an empty text here, not an empty JSON object.
  if (!session) return "";
  const GameData& game = The<GameData>();
  const HotelId hotel = session->hotel;
  const int stars = game.FindHotel(hotel)->startsCount, starsTotal = game.GetTargetStarsCount(hotel, false);
  const bool isLong = context == kit::Context::Long;

  Json all;
  all["star_level"] = game.GetHotelLevel(hotel, true) + 1;
  // The key stars has two forms: with 7 of 12 stars, the long context gets the numbers 7 and 12
  // under two keys, the other one the text 7_12.
  if (isLong) {
    all["stars"] = stars;
    all["stars_total"] = starsTotal;
  } else {
    all["stars"] = fmt::format("{}_{}", stars, starsTotal);
  }
  all["transport"] = ToName(Transport());
  all["hotelName"] = NameOfRound(hotel);
  if (isLong) {
    all["upgrade_n"] = kUpgradeCounter.Get();
    all["connection_type"] = "wifi";  // a desktop has no mobile connection
  }
  all["current_skin"] = ToName(The<PlayerService>().SkinController().ActiveSkin());
  all["skin_count"] = The<PlayerService>().SkinController().ObtainedSkinCount();
  if (isLong) all["soft_offers"] = SoftOffers();
  all["currencies"] = Currencies();
  // The level is told in both forms, but under different keys: inside character, or alone as
  // character_level.
  if (isLong) {
    all["character"] = Character();
  } else {
    all["character_level"] = Stats().Level() + 1;
  }
  all["double_reward"] = The<ReactiveData>().PremiumIncomeActive.Value() ? 1 : 0;
  all["cascade"] = Opening();
  all["hunt"] = Hunt();
  return all.dump();
}

}  // namespace game::reports
