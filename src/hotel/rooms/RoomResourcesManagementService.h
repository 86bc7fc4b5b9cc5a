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

/// On the hotel's event bus: the supplies from its stations, minus what its rooms need.
struct OnResourcesBalanceUpdated {
  HotelId hotel = HotelId::None;
  SupplyAmounts newValues;
  std::shared_ptr<MoneyFlightInfo> moneyFlight;  // none: the numbers jump
  bool inverseFlight = false;                    // from the counter to a room
};

/// Knows which rooms get water and electricity, and tells them and the counters when that changes. Rooms that lack
/// something earn less. Does nothing while the world of the stations is switched off.
class RoomResourcesManagementService : public engine::Mortal {
 public:
  engine::Event<> OnInitedWithSession;

  explicit RoomResourcesManagementService(HotelsController& hotels);

  /// For any hotel; its rooms need nothing while the stations are switched off.
  SupplyAmounts GetRequiredResourcesForHotel(HotelId hotel) const;
  SupplyAmounts GetResourcesBalanceForHotel(HotelId hotel) const;
  /// Whether the hotel's stations could supply `value` more.
  bool IsResourcesSufficientForBuild(HotelId hotel, SupplyType type, int value) const;
  /// Whether the player gets the station for free: until he has completed the lesson about stations, he gets those
  /// whose supplies the hotel lacks.
  bool IsGift(const SupplyStationConfig& station) const;
  /// What a room of the open hotel needs for its next level. `isVip`: with a design that is paid by advert or gems.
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
  std::vector<std::string> _scheduledRoomsUnlock;  // ids of rooms that count as undersupplied until the camera comes
};

}  // namespace game
