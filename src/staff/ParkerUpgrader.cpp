/*
 * Takes the waiting place from ParkerBase, whichever place is asked for.
 */
#include "staff/ParkerUpgrader.h"

#include "hotel/ParkerBase.h"

namespace staff {

engine::Node& ParkerUpgrader::WaitPoint(int) const { return *GetNode().Need<hotel::ParkerBase>().waitPoint; }

}  // namespace staff
