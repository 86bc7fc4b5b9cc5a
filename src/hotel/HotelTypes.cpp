#include "hotel/HotelTypes.h"

#include "hotel/BaseObject.h"
#include "hotel/Money.h"
#include "hotel/MoneyCollector.h"
#include "hotel/MoneyGiver.h"
#include "hotel/StackOfMoney.h"

namespace hotel {

void RegisterHotelTypes() {
  engine::RegisterComponent<BaseObject>("BaseObject");
  engine::RegisterComponent<Money>("Money");
  engine::RegisterComponent<MoneyCollector>("MoneyCollector");
  engine::RegisterComponent<MoneyGiver>("MoneyGiver");
  engine::RegisterComponent<StackOfMoney>("StackOfMoney");
}

}  // namespace hotel
