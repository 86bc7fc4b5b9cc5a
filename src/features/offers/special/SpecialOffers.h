#pragma once

#include <vector>

#include "engine/base/Date.h"
#include "engine/base/Event.h"
#include "engine/task/Task.h"
#include "features/offers/special/SpecialOffersData.h"

namespace game {
class GameSession;
}
namespace game::offers {

/// Sells one product at a time for less, for some hours. The popup of each offer opens by itself once; then the offer
/// has a button on the HUD until it is over or bought. After a pause the next one follows, in the order of
/// `offersSequence`.
class SpecialOffers : public engine::Mortal {
 public:
  /// Kept under "CurrentOfferInfo".
  struct CurrentSpecialOfferInfo {
    SpecialOfferType type = SpecialOfferType::None;
    std::string id;            // of the product
    std::int64_t endTime = 0;  // ticks since 1970, local
    static void Describe(engine::Fields<CurrentSpecialOfferInfo>& fields);
  };

  SpecialOffers();

  /// True when an offer begins, false when it ends.
  engine::Event<SpecialOfferType, bool> OnOfferStateChanged;
  /// Call it with every hotel that opens.
  void Follow(GameSession& hotel);

  const SpecialOffersData& Data() const { return _data; }
  /// `None` when none runs.
  SpecialOfferType ActiveOfferType() const { return _current.type; }
  const SpecialOfferSettings* ActiveSettings() const { return _data.GetSpecialOfferSettings(_current.type); }
  /// The kind under which the shop sells the product of the running offer.
  InAppShopItemType ActiveOfferShopItemType() const { return GetOfferInappType(_current.type); }
  InAppShopItemType GetOfferInappType(SpecialOfferType type) const;
  engine::TimeSpan OfferLeftTime() const;

  /// What `Ask` shows for an offer of this type. `productId` only counts for a type without settings.
  ProductOffer MakeOffer(SpecialOfferType type, const std::string& productId = "") const;
  /// Shows the popup of the running offer; true when the player bought it.
  engine::Completion<bool> ShowOfferPopup(InappPopupOpenEvent::OpenSource source,
                                          InappPopupOpenEvent::OpenSource purchaseSource) const;

  // --- For developers ---
  /// Starts this offer, or the next one for `None`.
  void LaunchNewOffer(SpecialOfferType type);
  void FinishOffer() { FinishCurrentOffer(true); }
  /// Lets all offers count as new, and starts the first one.
  void RestartOffers();

 private:
  static engine::Task<> LaunchNow(GameSession& hotel, SpecialOffers& self, SpecialOfferType type);
  static engine::Task<> Rotate(GameSession& hotel, SpecialOffers& self);
  static engine::Task<> Launch(GameSession& hotel, SpecialOffers& self);
  static engine::Task<> Present(GameSession& hotel, SpecialOffers& self, SpecialOfferType type);
  void CheckSavedOffer();
  void Start(const SpecialOfferSettings& settings);
  void FinishCurrentOffer(bool wasBought);
  bool IsCurrentOver() const;
  engine::Task<> CheckPurchase(std::string productId);

  bool CanShowOffer(SpecialOfferType type) const;
  SpecialOfferType ChooseOfferType();
  std::vector<SpecialOfferType> Candidates(bool isNewPass) const;

  SpecialOffersData _data;
  CurrentSpecialOfferInfo _current;
  std::vector<SpecialOfferType> _lastShownOffers;  // in this pass through the sequence
  std::vector<SpecialOfferType> _usedOffers;       // in all passes
  // whether this run of the game has reported the start of the running offer
  bool _isStartReported = false;
};

}  // namespace game::offers
