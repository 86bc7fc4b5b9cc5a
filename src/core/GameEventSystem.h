#pragma once

#include "engine/base/Event.h"

namespace core {

/// Base of the small records that tell of something that happened in a hotel.
struct IEvent {
  virtual ~IEvent() = default;
};

/// The bus of one hotel session. Every listener gets every event, at once and in order of adding, and picks its own:
///   if (const auto* change = core::EventAs<CurrencyChangeEvent>(evt)) ...
/// It may outlive its session: whoever still has to take a listener off holds it by shared_ptr.
class GameEventSystem {
 public:
  engine::Event<const IEvent&> Listener;

  void Emit(const IEvent& evt) { Listener.Raise(evt); }
};

template <class T>
const T* EventAs(const IEvent& evt) {
  return dynamic_cast<const T*>(&evt);
}

}  // namespace core
