#include "hotel/HotelTypes.h"

#include "hotel/Apartment.h"
#include "hotel/BaseObject.h"
#include "hotel/CabinsRoomController.h"
#include "hotel/CustomersController.h"
#include "hotel/Hotel.h"
#include "hotel/Money.h"
#include "hotel/MoneyCollector.h"
#include "hotel/MoneyGiver.h"
#include "hotel/Reception.h"
#include "hotel/SimpleQueueRoomController.h"
#include "hotel/StackOfMoney.h"
#include "progression/BaseUpgrader.h"

namespace hotel {

void RegisterHotelTypes() {
  engine::RegisterComponent<Apartment>("Apartment");
  engine::RegisterComponent<BarController>("BarController");
  engine::RegisterComponent<BaseObject>("BaseObject");
  engine::RegisterComponent<Bed>("Bed");
  engine::RegisterComponent<CabinsRoomController>("CabinsRoomController");
  engine::RegisterComponent<CleaningZone>("CleaningZone");
  engine::RegisterComponent<CleaningZoneWithVfx>("CleaningZoneWithVfx");
  engine::RegisterComponent<CustomersController>("CustomersController");
  engine::RegisterComponent<Furniture>("Furniture");
  engine::RegisterComponent<Hallway>("Hallway");
  engine::RegisterComponent<Hotel>("Hotel");
  engine::RegisterComponent<Money>("Money");
  engine::RegisterComponent<MoneyCollector>("MoneyCollector");
  engine::RegisterComponent<MoneyGiver>("MoneyGiver");
  engine::RegisterComponent<Parking>("Parking");
  engine::RegisterComponent<Reception>("Reception");
  engine::RegisterComponent<Room>("Room");
  engine::RegisterComponent<StackOfMoney>("StackOfMoney");
}

void CabinsRoomController::Describe(engine::Fields<CabinsRoomController>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&CabinsRoomController::upgrader>("upgrader")
      .Add<&CabinsRoomController::cabinsType>("cabinsType");
}

}  // namespace hotel
