#pragma once

#include <cstdint>
#include <vector>

namespace engine {

/// A picture in memory: rows from the top, four bytes a pixel.
struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;
};

/// Draws what the scenes hold. This one draws nothing: the headless renderer.
class Renderer {
 public:
  Renderer(int width, int height) : _width(width), _height(height) {}
  virtual ~Renderer() = default;

  virtual void DrawFrame() {}
  /// What was drawn last.
  virtual Picture Capture() { return {}; }

  int Width() const { return _width; }
  int Height() const { return _height; }
  void Resize(int width, int height) {
    _width = width;
    _height = height;
  }

 private:
  int _width, _height;
};

}  // namespace engine
