/*
 * Reads what the stages of the battle pass pay and finds the products that sell its tracks.
 * LoadStages takes a JSON document row by row: ReadStage turns a row into one StageReward per
 * track entry, with ReadPrize translating kind and value into rewards. The result replaces the old
 * list only at the end, so a bad document leaves the earlier stages in force. ProductOf and SkinOf
 * ask the shop's products instead.
 */
#include "features/battle_pass/BattlePassConfig.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/EnumText.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/store/Purchases.h"
#include "engine/base/Log.h"
#include "engine/data/ParseNumber.h"
#include "engine/data/Records.h"

namespace game::battle_pass {

namespace {

constexpr std::string_view kBadStage = "A stage of the battle pass is skipped: ";

/// "1,500" is one and a half thousand. Text that is no number counts as 1.
float ReadAmount(const std::string& name, const std::string& value) {
  std::string digits;
  // Blanks go the same way as commas, so "1 500" is read as 1500.
  std::ranges::copy_if(value, std::back_inserter(digits), [](char sign) { return sign != ',' && sign != ' '; });
  if (const auto amount = engine::ParseNumber<float>(digits)) return *amount;
  engine::LogError("Could not parse float value for {} - {}", name, value);
  return 1;
}

/// "Soft" is the hotel's own money, "Hard" is gems, "Skin" has the skin's name as its value; any other kind is the name
/// of a reward.
Rewards ReadPrize(HotelId hotel, const std::string& kind, const std::string& value) {
  // Amounts go through CheckRewards before they are returned; a skin, which is always 1, doesn't
  // need it.
  const auto pay = [&](const std::string& name) -> Rewards {
    Rewards rewards = {{name, ReadAmount(name, value)}};
    CheckRewards(rewards);
    return rewards;
  };
  if (kind == "Soft") return pay(std::string(engine::ToName(The<HotelsData>().GetCurrencyByHotel(hotel))));
  if (kind == "Hard") return pay("Gem");
  if (kind == "Skin") {
    // An unknown skin name ends as None and gives empty rewards, so the rest of the stage is still
    // read.
    const auto skin = ParseEnum<PlayerSkinType>(value, LetterCase::Ignored).value_or(PlayerSkinType::None);
    return skin == PlayerSkinType::None ? Rewards() : Rewards{{std::string(engine::ToName(skin)), 1}};
  }
  return FindReward(kind) ? pay(kind) : Rewards();
}

/// The rewards of one stage on all tracks. Throws when the hotel, the stage or a track is wrong, or an amount is beyond
/// its limits.
std::vector<StageReward> ReadStage(const engine::Json& row) {
  const auto hotel = NeedEnum<HotelId>(row.at("hotelId").get<std::string>());
  // The stage comes as text, so it is wrapped as a single cell to be read as a whole number.
  const int stage = Cells({row.at("stage").get<std::string>()}).Whole(0);
  limits::kHotelLevel.Check(stage);
  std::vector<StageReward> rewards;
  for (const engine::Json& prize : row.at("rewards")) {
    // Stages count from 1 in the document and slots from 0, so stage "7" gets slot 6.
    rewards.push_back({.hotel = hotel,
                       .track = NeedEnum<Track>(prize.at("track").get<std::string>()),
                       .slot = stage - 1,
                       .rewards = ReadPrize(hotel, prize.value("currency", ""), prize.value("value", ""))});
  }
  return rewards;
}

// Compares hotel, track and slot but not what is paid, so the same place with other rewards counts
// as common too.
bool HaveCommon(const std::vector<StageReward>& a, const std::vector<StageReward>& b) {
  return std::ranges::any_of(a, [&b](const StageReward& reward) {
    return std::ranges::any_of(b, [&reward](const StageReward& other) { return reward.IsSamePlace(other); });
  });
}

}  // namespace

void BattlePassConfig::HotelPass::Describe(engine::Fields<HotelPass>& fields) {
  fields.Add<&HotelPass::hotel>("hotel").Required().Add<&HotelPass::title>("title").Required();
}

void BattlePassConfig::Describe(engine::Fields<BattlePassConfig>& fields) {
  fields.Add<&BattlePassConfig::hotels>("hotels").Add<&BattlePassConfig::unlockCondition>("unlockCondition").Required();
}

void BattlePassConfig::LoadStages(const std::string& document) {
  Attempt("The battle pass can't be read: ", [&] {
    const auto remote = document.empty() ? engine::Json() : engine::ParseJsonText(document);
    if (remote.is_null()) return engine::LogError("BattlePass remote config data is null");
    // Collected apart from `rewards`, which keeps its old content if reading breaks off.
    std::vector<StageReward> read;
    ForEachRow(remote.at("rewardItemsList"), kBadStage, [&read](const std::string&, const engine::Json& row) {
      const auto stage = ReadStage(row);
      // The throw comes before the insert, so the first listing of a stage stays and the repeated
      // row adds nothing.
      if (HaveCommon(stage, read)) throw std::runtime_error("the stage is listed twice");
      read.insert(read.end(), stage.begin(), stage.end());
    });
    if (!read.empty()) rewards = std::move(read);
  });
}

std::string BattlePassConfig::ProductOf(HotelId hotel, Track track) {
  // Products are found by a text such as "Hotel_1/Pro", so renaming a hotel or track in its enum
  // breaks the link to the product.
  const auto what = fmt::format("{}/{}", engine::ToName(hotel), engine::ToName(track));
  const Product* product = The<Purchases>().FindWith("BattlePass", what);
  return product ? product->id : "";
}

PlayerSkinType BattlePassConfig::SkinOf(HotelId hotel, Track track) {
  const Product* product = The<Purchases>().Find(ProductOf(hotel, track));
  return product ? SkinIn(product->rewards) : PlayerSkinType::None;
}

}  // namespace game::battle_pass
