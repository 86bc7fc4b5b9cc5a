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

/// One product at a time costs less for some hours. Each offer comes before the player once and then has its button on
/// the HUD, until it is over or bought; after a pause follows the next one. There is no chance in it: they come in the
/// order of their sequence.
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

  /// Begins or ends.
  engine::Event<SpecialOfferType, bool> OnOfferStateChanged;
  /// With every hotel.
  void Follow(GameSession& hotel);

  const SpecialOffersData& Data() const { return _data; }
  /// `None` when none runs.
  SpecialOfferType ActiveOfferType() const { return _current.type; }
  const SpecialOfferSettings* ActiveSettings() const { return _data.GetSpecialOfferSettings(_current.type); }
  /// As what the shop sells its product.
  InAppShopItemType ActiveOfferShopItemType() const { return GetOfferInappType(_current.type); }
  InAppShopItemType GetOfferInappType(SpecialOfferType type) const;
  engine::TimeSpan OfferLeftTime() const;

  /// What the popup of this type shows, for `Ask`. The product is that of its settings, unless it has none.
  ProductOffer MakeOffer(SpecialOfferType type, const std::string& productId = "") const;
  /// The popup of the running one; true when it was bought.
  engine::Completion<bool> ShowOfferPopup(InappPopupOpenEvent::OpenSource source,
                                          InappPopupOpenEvent::OpenSource purchaseSource) const;

  // --- For developers ---
  /// At once; the next one for `None`.
  void LaunchNewOffer(SpecialOfferType type);
  void FinishOffer() { FinishCurrentOffer(true); }
  /// All of them count as new.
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
  void CheckPurchase(const std::string& productId);

  bool CanShowOffer(SpecialOfferType type) const;
  SpecialOfferType ChooseOfferType();
  std::vector<SpecialOfferType> Candidates(bool isNewPass) const;

  SpecialOffersData _data;
  CurrentSpecialOfferInfo _current;
  std::vector<SpecialOfferType> _lastShownOffers;  // in this pass through the sequence
  std::vector<SpecialOfferType> _usedOffers;       // ever
  bool _isStartReported = false;                   // of the running one, in this run of the game
};

}  // namespace game::offers
