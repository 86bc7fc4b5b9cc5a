#pragma once

namespace hotel {

void RegisterHotelTypes();

}  // namespace hotel
