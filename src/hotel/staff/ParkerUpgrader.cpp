/*
 * Sends each worker to the single wait point of the ParkerBase, whatever his place.
 */
#include "hotel/staff/ParkerUpgrader.h"

#include "hotel/rooms/ParkerBase.h"

namespace game {

engine::Node& ParkerUpgrader::WaitPoint(int) const { return *GetNode().Need<ParkerBase>().waitPoint; }

}  // namespace game
