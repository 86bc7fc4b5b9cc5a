/*
 * Makes the hotel's configs, components, popups and lessons known to the registries of the engine
 * and the game. Most entries tie a C++ type to a text name, while lessons are tied to a tutorial
 * state. The single function keeps no state of its own and has to run before anything asks for one
 * of these types by name.
 */
#include "hotel/HotelTypes.h"

#include "core/ItemDisabler.h"
#include "engine/data/ConfigTypes.h"
#include "hotel/BaseObject.h"
#include "hotel/Conditions.h"
#include "hotel/EventHotelUnlockHandler.h"
#include "hotel/GameSession.h"
#include "hotel/HotelRoot.h"
#include "hotel/LoaderScreen.h"
#include "hotel/LoadingBars.h"
#include "hotel/Moments.h"
#include "hotel/OfferPoint.h"
#include "hotel/OfferPopup.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomerAnimator.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/guests/GuestLessons.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/guests/OrderBubble.h"
#include "hotel/guests/Reception.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/hud/HudTypes.h"
#include "hotel/money/Money.h"
#include "hotel/money/MoneyCollector.h"
#include "hotel/money/MoneyGiver.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/PlayerTypes.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/BarController.h"
#include "hotel/rooms/CabinsRoomController.h"
#include "hotel/rooms/Customizator.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/ParkerBase.h"
#include "hotel/rooms/Parking.h"
#include "hotel/rooms/PointsFollower.h"
#include "hotel/rooms/PoolShelf.h"
#include "hotel/rooms/RedFadeHandler.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/rooms/RestingRoomController.h"
#include "hotel/rooms/RoomPlate.h"
#include "hotel/rooms/RoomResourcesIndicator.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/rooms/TrashBin.h"
#include "hotel/rooms/WithoutCleaner.h"
#include "hotel/staff/StaffTypes.h"
#include "hotel/tutorial/TutorialTypes.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/ProgressionTypes.h"
#include "hotel/upgrades/RateUsTrigger.h"
#include "hotel/worlds/MapIndicator.h"
#include "hotel/worlds/SpecialHotelPopup.h"

namespace game {

// A new type needs its header included above and an entry here or in one of the group functions;
// until then it is unknown under its name.
void RegisterHotelTypes() {
  // These six groups keep lists of their own. A type that seems to be missing below may be
  // registered in one of them, so look there before adding it a second time.
  RegisterConditions();
  RegisterHudTypes();
  RegisterPlayerTypes();
  RegisterProgressionTypes();
  RegisterStaffTypes();
  RegisterTutorialTypes();
  // The config's name differs from its type: it is registered as `Moments`, while code uses
  // `Pace`. A search for the type's name won't lead to the registered one.
  engine::RegisterConfig<Pace>("Moments");
  engine::RegisterConfig<SpecialHotelsData>("SpecialHotelsData");

  // The components stand in alphabetical order, capitals before small letters, so `RestPlaceBase`
  // comes before `Restaurant`. Keeping to it makes a double or forgotten entry easy to see.
  engine::RegisterComponent<Apartment>("Apartment");
  engine::RegisterComponent<BarController>("BarController");
  engine::RegisterComponent<BaseCabin>("BaseCabin");
  // `HotelRoot` takes an upgrader's id from this component on the same node, and skips upgraders
  // whose node lacks it.
  engine::RegisterComponent<BaseObject>("BaseObject");
  engine::RegisterComponent<Bed>("Bed");
  engine::RegisterComponent<CabinsRoomController>("CabinsRoomController");
  engine::RegisterComponent<CleaningZone>("CleaningZone");
  engine::RegisterComponent<CleaningZoneWithVfx>("CleaningZoneWithVfx");
  engine::RegisterComponent<Customer>("Customer");
  engine::RegisterComponent<CustomerAnimator>("CustomerAnimator");
  engine::RegisterComponent<CustomersController>("CustomersController");
  // `HotelRoot::ApplyDesign` needs this component on the prefab it clones for the look of the
  // house.
  engine::RegisterComponent<Customizator>("Customizator");
  engine::RegisterComponent<DownloadBarHandler>("DownloadBarHandler");
  engine::RegisterComponent<Elevator>("Elevator");
  engine::RegisterComponent<EventHotelUnlockHandler>("EventHotelUnlockHandler");
  engine::RegisterComponent<Furniture>("Furniture");
  // `HotelsController` searches a hotel's loaded scene for this component, and the attempt to open
  // the hotel fails if there is none.
  engine::RegisterComponent<GameSession>("GameSession");
  engine::RegisterComponent<GuestWishesController>("GuestWishesController");
  engine::RegisterComponent<Hallway>("Hallway");
  // The one component here whose name isn't that of its class. `Hotel` in C++ is the base class
  // that other code searches for, and `HotelRoot` is the type registered under that name. Whoever
  // renames either has to keep this pair in mind.
  engine::RegisterComponent<HotelRoot>("Hotel");
  engine::RegisterComponent<ItemDisabler>("ItemDisabler");
  engine::RegisterComponent<LoaderBarHandler>("LoaderBarHandler");
  engine::RegisterComponent<LoaderScreen>("LoaderScreen");
  engine::RegisterComponent<MapIndicator>("MapIndicator");
  engine::RegisterComponent<Money>("Money");
  engine::RegisterComponent<MoneyCollector>("MoneyCollector");
  engine::RegisterComponent<MoneyGiver>("MoneyGiver");
  engine::RegisterComponent<OfferPoint>("OfferPoint");
  engine::RegisterComponent<OrderBubble>("OrderBubble");
  engine::RegisterComponent<OrderLine>("OrderLine");
  engine::RegisterComponent<Parker>("Parker");
  engine::RegisterComponent<ParkerBase>("ParkerBase");
  engine::RegisterComponent<Parking>("Parking");
  engine::RegisterComponent<PointsFollower>("PointsFollower");
  engine::RegisterComponent<PoolCustomerHolder>("PoolCustomerHolder");
  engine::RegisterComponent<PoolShelf>("PoolShelf");
  engine::RegisterComponent<PropsSkinSwitcher>("PropsSkinSwitcher");
  engine::RegisterComponent<RateUsTrigger>("RateUsTrigger");
  engine::RegisterComponent<Reception>("Reception");
  engine::RegisterComponent<ReceptionZone>("ReceptionZone");
  engine::RegisterComponent<RedFadeHandler>("RedFadeHandler");
  engine::RegisterComponent<RestPlaceBase>("RestPlaceBase");
  engine::RegisterComponent<Restaurant>("Restaurant");
  engine::RegisterComponent<RestaurantTable>("RestaurantTable");
  engine::RegisterComponent<RestingRoomController>("RestingRoomController");
  // `HotelRoot` gathers the components of this type below its node and builds its `Rooms` from
  // them.
  engine::RegisterComponent<Room>("Room");
  engine::RegisterComponent<RoomPlate>("RoomPlate");
  engine::RegisterComponent<RoomResourcesIndicator>("RoomResourcesIndicator");
  engine::RegisterComponent<StackOfMoney>("StackOfMoney");
  engine::RegisterComponent<StorageRoom>("StorageRoom");
  engine::RegisterComponent<StorageShelf>("StorageShelf");
  engine::RegisterComponent<ToiletCabin>("ToiletCabin");
  engine::RegisterComponent<ToiletController>("ToiletController");
  engine::RegisterComponent<TrashBin>("TrashBin");
  engine::RegisterComponent<VendingCabin>("VendingCabin");
  engine::RegisterComponent<VendingController>("VendingController");
  engine::RegisterComponent<VipCustomer>("VipCustomer");
  engine::RegisterComponent<VipCustomerController>("VipCustomerController");
  engine::RegisterComponent<WithoutCleaner>("WithoutCleaner");
  // Popups take a second text besides their name, in which the ending is dropped: `OfferPopup`
  // goes with `Popups/Offer`.
  RegisterPopup<OfferPopup>("OfferPopup", "Popups/Offer");
  // Passes its popup type explicitly, and that type is named differently from the class. The popup
  // above leaves the argument out.
  RegisterPopup<SpecialHotelPopup>("SpecialHotelPopup", "Popups/SpecialHotel", PopupType::HalloweenPopup);
  // Lessons have no text name. The tutorial state is the key, and here each state is called like
  // its lesson class.
  RegisterLesson<VipServe>(TutorialStateNew::VipServe);
  RegisterLesson<SpecialGuestServe>(TutorialStateNew::SpecialGuestServe);
}

}  // namespace game
