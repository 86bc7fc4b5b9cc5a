#include "hotel/HotelTypes.h"

#include "hotel/BaseObject.h"

namespace hotel {

void RegisterHotelTypes() { engine::RegisterComponent<BaseObject>("BaseObject"); }

}  // namespace hotel
