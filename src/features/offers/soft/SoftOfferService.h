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
  float discount = 0;   // a part of it

  int ToPay() const;
};

/// Sells packs of the hotel's money for gems. Their amounts follow the upgrades that are for sale; every hour there are
/// new discounts. They also come by themselves to who lacks money but has gems.
class SoftOfferService : public engine::Mortal {
 public:
  /// Kept under "CurrentSoftOffer".
  struct SaveData {
    engine::OrderedMap<SoftOfferSize, std::vector<Price>> currentRewards;  // one price each
    engine::OrderedMap<SoftOfferSize, float> currentDiscounts;
    std::string endTimeTicks = "0";
    std::int64_t nextPopupAvailableTimeTicks = 0;
    static void Describe(engine::Fields<SaveData>& fields);
  };

  SoftOfferService();

  engine::Event<> OnOffersUpdated;

  /// Not before the first hotel.
  bool HasOffers() const { return !_offer.currentRewards.IsEmpty(); }
  /// With every hotel.
  void Follow(GameSession& hotel);
  SoftOffer Find(SoftOfferSize size) const;
  /// The same packs with amounts for the hotel as it is now.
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
  bool _isPopupDue = false;  // it waits for its moment
};

}  // namespace game::offers
