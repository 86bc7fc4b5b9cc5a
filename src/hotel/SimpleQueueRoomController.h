/*
 * Gives the bar and the parking a common base type with a start hook that does nothing by default.
 */
#pragma once

#include "hotel/BaseObject.h"

namespace startup {
class GameSession;
}

namespace hotel {

/// An amenity with one line of guests: the bar, the parking.
class SimpleQueueRoomController : public BaseObject {
 public:
  static void Describe(engine::Fields<SimpleQueueRoomController>& fields) { fields.Inherit<BaseObject>(); }
  // Takes the session so that an override can use it; `Parking` and `BarController` both inherit
  // this empty version.
  virtual void Initialize(startup::GameSession&) {}
};

class Parking : public SimpleQueueRoomController {
 public:
  static void Describe(engine::Fields<Parking>& fields) { fields.Inherit<SimpleQueueRoomController>(); }
};

class BarController : public SimpleQueueRoomController {
 public:
  static void Describe(engine::Fields<BarController>& fields) { fields.Inherit<SimpleQueueRoomController>(); }
};

}  // namespace hotel
