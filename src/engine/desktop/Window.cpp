#include "engine/desktop/Window.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <fmt/format.h>
#include <malloc.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>
#include <utility>

#include "engine/App.h"
#include "engine/input/Pointer.h"
#include "engine/render/Renderer.h"
#include "engine/task/WorkerPool.h"
#include "engine/ui/Interface.h"

namespace engine {

namespace {

constexpr int kSmallScreen = 900;  // pixels high
constexpr int kFrame = 60;         // pixels left for the title bar: its height is unknown until the window is shown

/// Makes the driver ignore a graphics card that is too old: the processor draws the game fast enough.
constexpr const char* kDrawBySoftware = "LIBGL_ALWAYS_SOFTWARE";

[[noreturn]] void Fail(std::string_view what) {
  const std::string reason = SDL_GetError();
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  throw std::runtime_error(reason.empty() ? fmt::format("{}.", what) : fmt::format("{} ({}).", what, reason));
}

/// Starts SDL's video, or throws when there is no display. Without this check some drivers fail with an obscure
/// message, or run without showing anything.
void FindDisplay() {
  const auto isSet = [](const char* name) {
    const char* value = std::getenv(name);
    return value && *value;
  };
  const bool isNamed = isSet("SDL_VIDEODRIVER");
  const bool isPossible = isNamed || isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
  if (isPossible && SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
    if (isNamed || SDL_GetCurrentVideoDriver() != std::string_view("offscreen")) return;
    SDL_ClearError();  // drops the messages of drivers that failed
  }
  Fail("The game needs a display, and there is none");
}

double Now() {
  return static_cast<double>(SDL_GetPerformanceCounter()) / static_cast<double>(SDL_GetPerformanceFrequency());
}

}  // namespace

Window::Window(const std::string& title, int width, int height) : _width(width), _height(height) {
  // Software rendering allocates and frees large blocks in every frame: keeping them makes it up to four times as fast.
  mallopt(M_TRIM_THRESHOLD, 512 << 20);
  mallopt(M_ARENA_MAX, 2);  // else each thread that has built a model keeps megabytes for its next one
  WorkerPool::yieldsToDrawing = true;
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  FindDisplay();
  if (!Open(title) && !std::getenv(kDrawBySoftware)) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    setenv(kDrawBySoftware, "1", 1);
    FindDisplay();
    Open(title);
    unsetenv(kDrawBySoftware);  // else the browser that the game opens would inherit the variable
  }
  if (!_window) Fail("The game's window can't be opened");
  if (!_context) Fail("The game needs OpenGL 3.3, and this display offers none");
  SDL_SetWindowMinimumSize(_window, width / 3, height / 3);
  SDL_GL_GetDrawableSize(_window, &_width, &_height);
  SDL_GL_SetSwapInterval(1);
  SDL_DisplayMode mode;
  const bool isKnown = SDL_GetCurrentDisplayMode(0, &mode) == 0 && mode.refresh_rate > 0;
  _frameSeconds = 1.0 / (isKnown ? mode.refresh_rate : 60);
}

/// Opens the window. False when there is no OpenGL 3.3 to draw to it.
bool Window::Open(const std::string& title) {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, _width, _height,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_HIDDEN | SDL_WINDOW_ALLOW_HIGHDPI);
  _context = _window ? SDL_GL_CreateContext(_window) : nullptr;
  if (_context && epoxy_gl_version() < 33) SDL_GL_DeleteContext(std::exchange(_context, nullptr));
  return _context;
}

Window::~Window() {
  SDL_GL_DeleteContext(_context);
  SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

float Window::Density() const {
  int height = 0;
  SDL_GetWindowSize(_window, nullptr, &height);
  return static_cast<float>(_height) / static_cast<float>(height);
}

int Window::LargestHeight() const {
  int width = 0, height = 0, largest = _height;
  SDL_GetWindowSize(_window, &width, &height);
  for (int display = 0; display < SDL_GetNumVideoDisplays(); ++display) {
    SDL_Rect bounds;
    if (SDL_GetDisplayBounds(display, &bounds) == 0) largest = std::max(largest, bounds.h * _height / height);
  }
  return largest;
}

void Window::SetIcon(Picture picture) {
  SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(picture.pixels.data(), picture.width, picture.height, 32,
                                                         picture.width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(_window, icon);
  SDL_FreeSurface(icon);
}

void Window::ShowOnScreen(float share) {
  SDL_Rect free;
  if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(_window), &free) == 0 && free.h > kFrame) {
    const int wanted = std::max(static_cast<int>(static_cast<float>(free.h) * share), kSmallScreen);
    const int height = std::min(wanted, free.h - kFrame), width = height * _width / _height;
    SDL_SetWindowSize(_window, width, height);
    SDL_SetWindowPosition(_window, free.x + (free.w - width) / 2, free.y + (free.h - height) / 2);
  }
  SDL_ShowWindow(_window);
  glClear(GL_COLOR_BUFFER_BIT);  // the first frame still has the old size and would sit too low: show an empty one
  SDL_GL_SwapWindow(_window);
  SDL_GL_GetDrawableSize(_window, &_width, &_height);
}

void Window::HandleEvents(App& app) {
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT: app.Quit(); break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) Touch(app, event.type, event.button.x, event.button.y);
        break;
      case SDL_MOUSEMOTION: Touch(app, event.type, event.motion.x, event.motion.y); break;
      case SDL_TEXTINPUT: app.interface.Type(event.text.text); break;
      case SDL_KEYDOWN:
        if (event.key.keysym.sym == SDLK_BACKSPACE) app.interface.Type("\b");
        if (event.key.keysym.sym == SDLK_RETURN) app.interface.Type("\n");
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) LoseFocus(app);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) app.SetPaused(false);
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
          SDL_GL_GetDrawableSize(_window, &_width, &_height);
          app.renderer.Resize(_width, _height);
        }
        break;
      default: break;
    }
  }
}

void Window::Touch(App& app, int kind, int x, int y) {
  int width = 0, height = 0;
  SDL_GetWindowSize(_window, &width, &height);
  const vec2 pixels = vec2(_width, _height) / vec2(width, height);
  const vec2 position = vec2(x, height - y) * pixels;
  if (kind == SDL_MOUSEMOTION) {
    app.pointer.Push({Pointer::Event::Kind::Move, position});
    return;
  }
  if (kind == SDL_MOUSEBUTTONUP && !_isTouched) return;  // the touch ended when the window lost its focus
  _isTouched = kind == SDL_MOUSEBUTTONDOWN;
  SDL_CaptureMouse(_isTouched ? SDL_TRUE : SDL_FALSE);  // else a release outside the window would never arrive
  app.pointer.Push({_isTouched ? Pointer::Event::Kind::Down : Pointer::Event::Kind::Up, position});
}

void Window::LoseFocus(App& app) {
  if (_isTouched) {
    constexpr vec2 kOutside{-1, -1};  // outside the window, where hardly any button reaches
    app.pointer.Push({Pointer::Event::Kind::Up, kOutside});
    _isTouched = false;
  }
  app.SetPaused(true);
}

bool Window::IsMinimised() const { return (SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED) != 0; }

void Window::ComeForward() {
  if (IsMinimised()) SDL_RestoreWindow(_window);
  SDL_RaiseWindow(_window);
}

void Window::Present() {
  SDL_GL_SwapWindow(_window);
  if (waitsForDisplay) WaitForNextFrame();  // on some displays the swap doesn't wait
}

void Window::WaitForNextFrame() {
  const double rest = _lastPresent + _frameSeconds * 0.95 - Now();
  if (rest > 0) SDL_Delay(static_cast<Uint32>(rest * 1000));
  _lastPresent = Now();
}

}  // namespace engine
