#pragma once

#include "engine/ui/InterfacePart.h"

namespace engine {

/// Says how its node and everything below are drawn and touched.
class Group final : public InterfacePart {
 public:
  float alpha = 1;
  bool isInteractable = true;  // false: buttons still take touches, but do nothing
  bool blocksTouches = true;   // false: touches go through

  static void Describe(Fields<Group>& fields) {
    fields.Add<&Group::alpha>("alpha").Add<&Group::isInteractable>("isInteractable");
    fields.Add<&Group::blocksTouches>("blocksTouches");
  }
  void Join(CanvasEntry& entry) override { entry.group = this; }
  bool TakeChange() override { return TakeChangeOf({alpha, isInteractable, blocksTouches}, _known); }

 private:
  struct Rules {
    float alpha;
    bool isInteractable, blocksTouches;
    bool operator==(const Rules&) const = default;
  };
  Rules _known{};
};

/// Clips its node and everything below to its rectangle.
class Mask : public InterfacePart {
 public:
  float fade = 0;  // the lower edge fades over this height

  static void Describe(Fields<Mask>& fields) { fields.Add<&Mask::fade>("fade"); }
  void Join(CanvasEntry& entry) override { entry.mask = this; }
  bool TakeChange() override { return TakeChangeOf(fade, _known); }

 private:
  float _known = -1;
};

}  // namespace engine
