#pragma once

#include <string>

#include "engine/base/Math.h"

struct SDL_Window;

namespace engine {

class App;
struct Picture;

/// The game's window with its OpenGL context. Throws one clear sentence when there is no display or no OpenGL 3.3.
class Window {
 public:
  Window(const std::string& title, int width, int height);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  int Width() const { return _width; }
  int Height() const { return _height; }
  /// The window's height if it filled the tallest display.
  int LargestHeight() const;
  /// Physical pixels per logical pixel of the desktop.
  float Density() const;

  /// The picture that stands for the window in the task bar.
  void SetIcon(Picture picture);
  /// Shows the window, which is hidden until then. Its height becomes this share of the free screen, or more of a small
  /// screen; its aspect ratio stays. Call it before anything is drawn.
  void ShowOnScreen(float share);
  /// Passes new window events to the engine: mouse, typing, focus, resizing, closing.
  void HandleEvents(App& app);
  /// Raises the window above all others.
  void ComeForward();
  /// While minimised, nobody sees what is drawn.
  bool IsMinimised() const;
  /// Shows what was drawn, and waits for the display.
  void Present();
  void WaitForNextFrame();
  /// Off for benchmarks, and for tools and tests that take pictures.
  bool waitsForDisplay = true;

 private:
  bool Open(const std::string& title);
  void Touch(App& app, int kind, int x, int y);
  void LoseFocus(App& app);

  SDL_Window* _window = nullptr;
  void* _context = nullptr;
  int _width = 0, _height = 0;
  bool _isTouched = false;
  double _frameSeconds = 0, _lastPresent = 0;
};

}  // namespace engine
