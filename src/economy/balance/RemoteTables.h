#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "economy/balance/HotelsData.h"
#include "economy/balance/RemoteData.h"
#include "engine/base/OrderedMap.h"

namespace game {
struct IngameOfferData;

/// The texts of one row. Asking for one that isn't there, or that isn't a number, throws.
class Cells {
 public:
  explicit Cells(std::vector<std::string> texts) : _texts(std::move(texts)) {}
  static Cells Split(std::string_view text, char mark);

  std::size_t Count() const { return _texts.size(); }
  const std::string& Text(std::size_t index) const;
  int Whole(std::size_t index) const;
  float Decimal(std::size_t index) const;

 private:
  std::vector<std::string> _texts;
};

/// The named tables of the remote balance. Rows are applied in order; the first one that is wrong ends its table, with
/// a line in the log. Tables that nobody knows are skipped.
class RemoteTables {
 public:
  using Rows = std::vector<std::vector<std::string>>;

  RemoteTables(std::vector<RemoteData>& hotels, IngameOfferData& offers, const HotelsData& hotelsData)
      : _hotels(hotels), _offers(offers), _hotelsData(hotelsData) {}

  void Apply(const engine::OrderedMap<std::string, Rows>& tables);

  /// By name of the hotel; for those who fill in the rest.
  const engine::OrderedMap<std::string, int>& VipTips() const { return _vipTips; }
  const HotelsData::IncomeUpgrades& IncomeUpgrades() const { return _incomeUpgrades; }

 private:
  struct Table;
  static const Table kTables[];

  /// The hotel that a row names first.
  RemoteData& HotelOf(const Cells& cells);
  Price MoneyOf(const RemoteData& hotel, int amount) const;

  void FillRoom(const Cells& cells);
  void FillPassiveIncome(const Cells& cells);
  void FillStars(const Cells& cells);
  template <auto reward, auto rate>
  void FillService(const Cells& cells);
  void FillBillValue(const Cells& cells);
  void FillWishes(const Cells& cells);
  void FillPrestigeScaler(const Cells& cells);
  void FillPrestigeReward(const Cells& cells);
  void FillLevel(const Cells& cells);
  void CollectIncomeUpgrade(const Cells& cells);
  void CollectVipTips(const Cells& cells);
  void FillInstantOffers(const Cells& cells);
  void FillInstantOfferScalers(const Cells& cells);
  void CheckQuestReward(const Cells& cells);
  template <auto offerType>
  void FillBoost(const Cells& cells);

  std::vector<RemoteData>& _hotels;
  IngameOfferData& _offers;
  const HotelsData& _hotelsData;
  engine::OrderedMap<std::string, int> _vipTips;
  HotelsData::IncomeUpgrades _incomeUpgrades;
};

}  // namespace game
