#include "hotel/HotelTypes.h"

#include "hotel/BaseObject.h"
#include "hotel/StorageShelf.h"
#include "hotel/TrashBin.h"

namespace hotel {

void RegisterHotelTypes() {
  engine::RegisterComponent<BaseObject>("BaseObject");
  engine::RegisterComponent<StorageShelf>("StorageShelf");
  engine::RegisterComponent<TrashBin>("TrashBin");
}

}  // namespace hotel
