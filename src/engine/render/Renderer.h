#pragma once

#include <vector>

#include "engine/render/Quad.h"
#include "engine/render/Texture.h"
#include "engine/task/Task.h"

namespace engine {

class Camera;
class ModelView;

/// Draws what the scenes hold. This one draws nothing: the headless renderer.
class Renderer {
 public:
  Renderer(int width, int height) : _width(width), _height(height) {}
  virtual ~Renderer() = default;

  virtual void DrawFrame() {}
  /// Whether anybody sees the frames; if not, nobody needs to prepare pictures.
  virtual bool IsVisible() const { return false; }
  /// Whether a scene came whose first picture would take long: a cover should stay until it is ready.
  virtual bool IsPreparing() const { return false; }
  /// Ready when whatever stands in the scenes now can be shown without a hitch.
  Task<> Prepare();
  /// What was drawn last.
  virtual Picture Capture() { return {}; }

  int Width() const { return _width; }
  int Height() const { return _height; }
  /// However the player may change the window; stays the same all the time.
  virtual int LargestHeight() const { return 0; }
  virtual void Resize(int width, int height) {
    _width = width;
    _height = height;
  }

  /// Everything that wants to be drawn; they come and go with their "enabled" and "disabled".
  std::vector<ModelView*> models;
  std::vector<Camera*> cameras;
  /// Set anew by the interface in each frame, in the order of drawing: those in the world, then those on the screen.
  std::vector<const QuadLayer*> canvases;

 private:
  int _width, _height;
};

}  // namespace engine
