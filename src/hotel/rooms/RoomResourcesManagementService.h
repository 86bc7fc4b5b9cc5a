#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/CurrencyEvents.h"
#include "economy/progress/RoomSupply.h"
#include "engine/base/Event.h"
#include "engine/base/Mortal.h"

namespace game {
class GameSession;
class HotelsController;
class IEvent;
struct BuilderSupplyUpdateEvent;
struct ItemUpgradeEvent;
struct SupplyStationConfig;

class RoomUpgrader;

/// On the hotel's bus: what its stations give less what its rooms need.
struct OnResourcesBalanceUpdated {
  HotelId hotel = HotelId::None;
  SupplyAmounts newValues;
  std::shared_ptr<MoneyFlightInfo> moneyFlight;  // none: the numbers jump
  bool inverseFlight = false;                    // from the counter to a room
};

/// Knows which rooms get water and electricity, and tells them and the counters when that changes. Those that go short
/// earn less. Does nothing while the world of the stations is switched off.
class RoomResourcesManagementService : public engine::Mortal {
 public:
  engine::Event<> OnInitedWithSession;

  explicit RoomResourcesManagementService(HotelsController& hotels);

  /// Of any hotel, empty while the stations are switched off.
  SupplyAmounts GetRequiredResourcesForHotel(HotelId hotel) const;
  SupplyAmounts GetResourcesBalanceForHotel(HotelId hotel) const;
  /// Whether the stations could give this much more.
  bool IsResourcesSufficientForBuild(HotelId hotel, SupplyType type, int value) const;
  /// The lesson about the stations gives away the first one that a hotel goes short without. Who finds it before that
  /// pays as little.
  bool IsGift(const SupplyStationConfig& station) const;
  /// What a room of the open hotel needs for its next level, with a design that is paid by advert or gems or without.
  SupplyAmounts GetNextUpgradeRequirements(const std::string& itemId, bool isVip) const;

  struct RoomsCount {
    int unlocked = 0, insufficient = 0;
  };
  RoomsCount GetCurrentHotelRoomsCountByStatus() const;
  void CheckCurrentHotelRoomsState(bool immediate = false);
  /// Checks all rooms anew and tells the counters.
  void UpdateValues();
  void OnRedirectToBuilder(SupplyType type) const;

 private:
  void HotelsController_OnHotelLoaded(GameSession& session);
  void HotelsController_OnHotelClosed(GameSession& session);
  void Events_Listener(const IEvent& evt);
  void RoomUpgraded(const ItemUpgradeEvent& upgrade);
  void StationChanged(const BuilderSupplyUpdateEvent& change);
  void ShowReturn(RoomUpgrader& room, const std::vector<SupplyType>& lacked);
  float DecreaseCoeff() const;

  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<RoomUpgrader>> _hotelRooms;
  std::vector<std::string> _scheduledRoomsUnlock;  // wait for the camera to see their light go on
};

}  // namespace game
