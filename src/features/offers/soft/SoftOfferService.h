#pragma once

#include <string>
#include <vector>

#include "engine/base/Date.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "features/offers/soft/SoftOfferData.h"

namespace game {
class GameSession;
class IEvent;
}  // namespace game
namespace game::offers {

/// One pack as it is for sale now.
struct SoftOffer {
  Price reward;
  float basePrice = 0;  // gems
  float discount = 0;   // as a share of `basePrice`

  int ToPay() const;
};

/// Sells packs of the hotel's money for gems. Their amounts follow the prices of the upgrades for sale; by default
/// there are new discounts every hour. A popup also offers the packs to a player who lacks money but has gems.
class SoftOfferService : public engine::Mortal {
 public:
  /// Kept under "CurrentSoftOffer".
  struct SaveData {
    engine::OrderedMap<SoftOfferSize, std::vector<Price>> currentRewards;  // always one price
    engine::OrderedMap<SoftOfferSize, float> currentDiscounts;
    std::string endTimeTicks = "0";
    std::int64_t nextPopupAvailableTimeTicks = 0;
    static void Describe(engine::Fields<SaveData>& fields);
  };

  SoftOfferService();

  engine::Event<> OnOffersUpdated;

  /// False until a hotel has opened for the first time.
  bool HasOffers() const { return !_offer.currentRewards.IsEmpty(); }
  /// Call it with every hotel that opens.
  void Follow(GameSession& hotel);
  SoftOffer Find(SoftOfferSize size) const;
  /// Adapts the amounts to the prices in the hotel now; the discounts stay.
  void RefreshSoftOffers() { GenerateNewOffers(true); }
  engine::TimeSpan LeftTime() const;

 private:
  static engine::Task<> Renew(GameSession& hotel, SoftOfferService& self);
  static engine::Task<> OfferPopup(GameSession& hotel, SoftOfferService& self, std::string trigger);
  void GenerateNewOffers(bool generateOnlySoftPrices);
  void GenerateDiscounts();
  bool IsPeriodOver() const;
  void Listen(const IEvent& evt);
  void CheckPopup(const std::string& trigger, float gems);
  bool LacksMoney(float gems) const;
  void ClosePopupFor(int seconds);
  void Save() const;

  SoftOfferData _data;
  SaveData _offer;
  engine::Date _endTime;
  bool _isPopupDue = false;  // the popup waits for its turn
};

}  // namespace game::offers
