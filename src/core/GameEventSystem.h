#pragma once

#include <typeinfo>

#include "engine/base/Event.h"

namespace game {

/// Refers to a small record, of any type, about something that happened in a hotel. Valid only during the call that
/// delivers it: copy the record to keep it.
class IEvent {
 public:
  template <class Record>
  IEvent(const Record& record) : _kind(typeid(Record)), _record(&record) {}
  IEvent(const IEvent&) = delete;
  IEvent& operator=(const IEvent&) = delete;

  /// The record if it is of this type, otherwise null.
  template <class Record>
  const Record* As() const {
    return _kind == typeid(Record) ? static_cast<const Record*>(_record) : nullptr;
  }

 private:
  const std::type_info& _kind;
  const void* _record;
};

/// The bus of one hotel session. Every listener gets every event, at once and in order of adding, and picks its own:
///   events.Emit(StackOfMoneyEmptyEvent{...});
///   if (const auto* empty = evt.As<StackOfMoneyEmptyEvent>()) ...
/// Listeners may outlive the session: hold the bus by shared_ptr so that you can still remove yours.
class GameEventSystem {
 public:
  engine::Event<const IEvent&> Listener;

  void Emit(const IEvent& evt) { Listener.Raise(evt); }
};

}  // namespace game
