#include "hotel/HotelTypes.h"

#include "hotel/Apartment.h"
#include "hotel/BarController.h"
#include "hotel/BaseObject.h"
#include "hotel/CabinsRoomController.h"
#include "hotel/Customer.h"
#include "hotel/CustomerAnimator.h"
#include "hotel/CustomersController.h"
#include "hotel/Hotel.h"
#include "hotel/Money.h"
#include "hotel/MoneyCollector.h"
#include "hotel/MoneyGiver.h"
#include "hotel/ParkerBase.h"
#include "hotel/Parking.h"
#include "hotel/PointsFollower.h"
#include "hotel/Reception.h"
#include "hotel/RedFadeHandler.h"
#include "hotel/StackOfMoney.h"
#include "hotel/StorageRoom.h"
#include "hotel/StorageShelf.h"
#include "hotel/TrashBin.h"
#include "progression/BaseUpgrader.h"

namespace hotel {

void RegisterHotelTypes() {
  engine::RegisterComponent<Apartment>("Apartment");
  engine::RegisterComponent<BarController>("BarController");
  engine::RegisterComponent<BaseCabin>("BaseCabin");
  engine::RegisterComponent<BaseObject>("BaseObject");
  engine::RegisterComponent<Bed>("Bed");
  engine::RegisterComponent<CabinsRoomController>("CabinsRoomController");
  engine::RegisterComponent<CleaningZone>("CleaningZone");
  engine::RegisterComponent<CleaningZoneWithVfx>("CleaningZoneWithVfx");
  engine::RegisterComponent<Customer>("Customer");
  engine::RegisterComponent<CustomerAnimator>("CustomerAnimator");
  engine::RegisterComponent<CustomersController>("CustomersController");
  engine::RegisterComponent<Furniture>("Furniture");
  engine::RegisterComponent<Hallway>("Hallway");
  engine::RegisterComponent<Hotel>("Hotel");
  engine::RegisterComponent<Money>("Money");
  engine::RegisterComponent<MoneyCollector>("MoneyCollector");
  engine::RegisterComponent<MoneyGiver>("MoneyGiver");
  engine::RegisterComponent<Parker>("Parker");
  engine::RegisterComponent<ParkerBase>("ParkerBase");
  engine::RegisterComponent<Parking>("Parking");
  engine::RegisterComponent<PointsFollower>("PointsFollower");
  engine::RegisterComponent<Reception>("Reception");
  engine::RegisterComponent<ReceptionZone>("ReceptionZone");
  engine::RegisterComponent<RedFadeHandler>("RedFadeHandler");
  engine::RegisterComponent<Room>("Room");
  engine::RegisterComponent<StackOfMoney>("StackOfMoney");
  engine::RegisterComponent<StorageRoom>("StorageRoom");
  engine::RegisterComponent<StorageShelf>("StorageShelf");
  engine::RegisterComponent<ToiletCabin>("ToiletCabin");
  engine::RegisterComponent<ToiletController>("ToiletController");
  engine::RegisterComponent<TrashBin>("TrashBin");
  engine::RegisterComponent<VendingCabin>("VendingCabin");
  engine::RegisterComponent<VendingController>("VendingController");
}

}  // namespace hotel
