#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Widget.h"

namespace game {

/// The screen of the cinema, which shows a scrolling and a still picture in turn.
class UW : public engine::Widget {
 public:
  static void Describe(engine::Fields<UW>& fields);
  void OnCreated() override;
  void OnFixedUpdate() override;
  void Paint(engine::Painter& painter, const engine::Area& area) override;
  bool TakeChange() override { return std::exchange(_hasChanged, false); }

 private:
  engine::SpriteRef _image1, _image2;
  float _timeLeftpic1 = 5, _timeLeftpic2 = 5, _pictureSwitchDelay = 5;
  float _scrollX = 0.5f, _scrollY = 0.5f;
  engine::vec2 _offset{0};
  bool _hasChanged = true;
};

}  // namespace game
