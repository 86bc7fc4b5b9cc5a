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
  /// On the largest display.
  int LargestHeight() const;
  /// Pixels for one of the units in which the desktop measures.
  float Density() const;

  /// What stands for it in the task bar.
  void SetIcon(Picture picture);
  /// Nobody sees it before. As high as this share of the screen between its bars, of a small one all of it; in the same
  /// shape. Call it before anything is drawn.
  void ShowOnScreen(float share);
  /// Hands what happened since the last call to the engine: the touch, focus, size, the wish to close.
  void HandleEvents(App& app);
  /// Before all others.
  void ComeForward();
  /// Then nobody sees what is drawn.
  bool IsMinimised() const;
  /// Shows what was drawn, and waits for the display.
  void Present();
  void WaitForNextFrame();
  /// Off for measuring and for pictures.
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
