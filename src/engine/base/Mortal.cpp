/*
 * Keeps two things per object: a counted cell that outlives it for its Refs, and an intrusive list
 * of bound work that is ended before the cell reads null.
 */
#include "engine/base/Mortal.h"

namespace engine {

MissingObject::MissingObject(bool wasSet)
    : std::runtime_error(wasSet ? "the object behind this reference was destroyed" : "this reference was never set") {}

std::uint64_t LifeCell::Id() {
  static std::uint64_t last = 0;
  if (id == 0) id = ++last;
  return id;
}

void LifeBound::BindTo(const Mortal& owner) {
  Unbind();
  auto& first = const_cast<Mortal&>(owner)._bound;
  _next = first;
  if (_next) _next->_link = &_next;
  first = this;
  _link = &first;
}

void LifeBound::Unbind() {
  if (!_link) return;
  *_link = _next;
  if (_next) _next->_link = _link;
  _link = nullptr;
  _next = nullptr;
}

Mortal::Mortal() : _cell(new LifeCell{this}) {}

Mortal::~Mortal() {
  EndLife();
  _cell->Release();
}

void Mortal::EndBoundWork() {
  while (LifeBound* bound = _bound) {
    // Unbound first, so that the list no longer touches an entry that `OnOwnerGone` deletes; the
    // loop rereads the head each time.
    bound->Unbind();
    bound->OnOwnerGone();
  }
}

void Mortal::EndLife() {
  EndBoundWork();
  _cell->object = nullptr;
}

}  // namespace engine
