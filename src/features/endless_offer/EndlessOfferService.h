#pragma once

#include <memory>

#include "core/ReactiveProperty.h"
#include "economy/InappPopupOpenEvent.h"
#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"
#include "features/endless_offer/EndlessOfferData.h"

namespace game {
class ConditionTracker;
class GameSession;
}  // namespace game

namespace game::endless_offer {

/// Shows the chain of gifts to the player.
struct ShowEndlessOffer {
  InappPopupOpenEvent::OpenSource source = InappPopupOpenEvent::OpenSource::Ingame_Screen_Offer;
};

struct EndlessOfferSaveData {
  bool offerIsActive = false;
  bool isHolderActive = false;  // set by a window's first offer, cleared when an offer ends after the window has closed
  bool isUnlocked = false;
  bool isFirstOpen = false;
  engine::Date finish;  // of the offer; local
  EndlessOfferType type = EndlessOfferType::None;
  int currentStep = 0;
  std::vector<std::string> shownProducts;

  static void Describe(engine::Fields<EndlessOfferSaveData>& fields);
};

/// Offers the chain while its window is open, again and again from its beginning, and remembers how far the player has
/// come. A gift that was paid for is handed over whether or not anybody looks at the chain.
class EndlessOfferService : public engine::Mortal {
 public:
  EndlessOfferService();

  ReactiveProperty<bool> IsActive;
  engine::Event<> OnTaken;                // the first gift was taken; the second is now the first
  engine::Ref<engine::Node> flightStart;  // money flies from here; set while the player looks at the chain
  bool isNew = false;                     // still to be shown to the player
  bool wasAnnounced = false;              // to the reports, since the offer began or the game started
  bool wasSeen = false;                   // since the offer began or the game started

  const EndlessOfferData& Data() const { return _data; }
  const EndlessOfferSaveData& Record() const { return _record; }
  void Edit(const std::function<void(EndlessOfferSaveData&)>& change);
  engine::TimeSpan TimeLeft() const;
  /// The gift at this place of the popup, counted from 0, as the player would get it in the open hotel.
  Gift GiftAt(int place) const;

  /// Grants the first gift of the chain, as it was shown. Does nothing when it isn't free.
  void TakeFree(const Gift& gift);
  /// True once it is paid for; `HandOver` then grants it, as it was shown.
  engine::Task<bool> Buy(Gift gift);
  /// The gift that this product pays for: as it was shown, or else as the chain has it now. Throws when neither is
  /// known.
  Gift FindBought(const std::string& productId) const;
  /// Grants a gift that was bought. If it is still the first one, the chain moves on.
  void HandOver(const std::string& productId);

 private:
  void Update();
  bool IsUnlocked();
  void Begin();
  void End();
  void BeginForTest();
  void Pay(const Gift& gift);
  void MoveOn();

  EndlessOfferData _data;
  EndlessOfferSaveData _record;
  std::shared_ptr<ConditionTracker> _unlockTracker;
  DisposablePtr _testStart;
};

/// Shows each new chain, and the running one after a start of the game.
engine::Task<> PresentOffers(GameSession& hotel);

}  // namespace game::endless_offer
