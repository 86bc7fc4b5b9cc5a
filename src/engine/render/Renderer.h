#pragma once

#include <vector>

#include "engine/render/Quad.h"
#include "engine/render/Texture.h"
#include "engine/task/Task.h"

namespace engine {

class Camera;
class ModelView;
class Node;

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
  /// Whether a camera shows a node's place, or nearly; always, while there is no camera.
  bool IsNearPicture(const Node& node);
  /// However the player may change the window; stays the same all the time.
  virtual int LargestHeight() const { return 0; }
  /// Pixels where an old desktop has one: a fine display has more of them, each so much smaller.
  virtual float Density() const { return 1; }
  virtual void Resize(int width, int height) {
    _width = width;
    _height = height;
  }

  /// Everything that wants to be drawn; they come and go with their "enabled" and "disabled".
  std::vector<ModelView*> models;
  std::vector<Camera*> cameras;
  /// In the order of drawing: those in the world, then those on the screen. The interface fills it anew when its
  /// canvases change; effects add their own.
  std::vector<const QuadLayer*> canvases;

 private:
  struct Sight {
    unsigned layers;
    mat4 toPicture;
  };
  int _width, _height;
  std::vector<Sight> _sights;  // of all cameras, in this frame
  std::int64_t _sightsFrame = -1;
};

}  // namespace engine
