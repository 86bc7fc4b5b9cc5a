#pragma once

#include <vector>

#include "engine/render/Quad.h"
#include "engine/render/Texture.h"
#include "engine/task/Task.h"

namespace engine {

class Camera;
class ModelView;
class Node;

/// The base of all renderers. By itself it draws nothing, for runs without a window.
class Renderer {
 public:
  Renderer(int width, int height) : _width(width), _height(height) {}
  virtual ~Renderer() = default;

  virtual void DrawFrame() {}
  /// Whether this renderer draws at all; if not, nobody needs to prepare pictures.
  virtual bool IsVisible() const { return false; }
  /// Whether the first picture of a new scene is still being prepared: whatever hides the scene should stay until that
  /// ends.
  virtual bool IsPreparing() const { return false; }
  /// Ends when everything that is in the scenes now can be shown without a hitch, or after a few seconds.
  Task<> Prepare();
  /// A picture of the current frame.
  virtual Picture Capture() { return {}; }

  int Width() const { return _width; }
  int Height() const { return _height; }
  /// Whether a node lies inside or near the picture of a camera; true while there is no camera.
  bool IsNearPicture(const Node& node);
  /// The largest height that the window can have, however the player changes it; constant during a run.
  virtual int LargestHeight() const { return 0; }
  /// Physical pixels per logical pixel of the desktop; more than 1 on a high-resolution display.
  virtual float Density() const { return 1; }
  virtual void Resize(int width, int height) {
    _width = width;
    _height = height;
  }

  /// Everything that wants to be drawn; each adds itself in `OnEnabled` and leaves in `OnDisabled`.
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
