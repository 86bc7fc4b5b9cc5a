// Compares a drawn frame of the lobby, at play, with a bare OpenGL program that draws the same triangles in plain
// colours; and measures the start up to the first frame, and memory.
#include <SDL.h>
#include <epoxy/gl.h>
#include <fmt/core.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <cstddef>
#include <fstream>

#include "app/GameTypes.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/camera/Camera.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/View.h"
#include "engine/desktop/Window.h"
#include "engine/model/ModelView.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

using Watch = std::chrono::steady_clock;

double MillisecondsSince(Watch::time_point start) {
  return std::chrono::duration<double, std::milli>(Watch::now() - start).count();
}

double ProcessorMilliseconds(clockid_t whose) {
  timespec time{};
  clock_gettime(whose, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

/// Milliseconds for one frame. What else this machine does makes `passed` longer, but not the time of its processors.
struct Cost {
  double passed = 1e9, mainThread = 1e9, allThreads = 1e9;
};

/// The best of many short runs.
template <class Frame>
Cost Measure(Frame frame) {
  constexpr int kRuns = 25, kFrames = 8;
  Cost best;
  for (int run = 0; run < kRuns; ++run) {
    const auto start = Watch::now();
    const double mainStart = ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID);
    const double allStart = ProcessorMilliseconds(CLOCK_PROCESS_CPUTIME_ID);
    for (int i = 0; i < kFrames; ++i) frame();
    glFinish();
    best.passed = std::min(best.passed, MillisecondsSince(start) / kFrames);
    best.mainThread = std::min(best.mainThread, (ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID) - mainStart) / kFrames);
    best.allThreads = std::min(best.allThreads, (ProcessorMilliseconds(CLOCK_PROCESS_CPUTIME_ID) - allStart) / kFrames);
  }
  return best;
}

void Print(const char* what, const Cost& cost) {
  fmt::print("{:<22}{:7.2f} ms, processor time {:5.2f} ms on the main thread, {:6.2f} ms on all\n", what, cost.passed,
             cost.mainThread, cost.allThreads);
}

double MegabytesInUse() {
  long total = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> total >> resident;
  return static_cast<double>(resident) * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

/// Everything that the camera sees, in one buffer.
class BareProgram {
 public:
  BareProgram(const Camera& camera, const std::vector<ModelView*>& models)
      : _program(
            "layout(location = 0) in vec3 position; layout(location = 1) in vec4 color; uniform mat4 clip;"
            "out vec4 shown; void main() { shown = color; gl_Position = clip * vec4(position, 1.0); }",
            "in vec4 shown; out vec4 result; void main() { result = shown; }"),
        _clip(camera.ProjectionMatrix() * camera.ViewMatrix()) {
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (ModelView* view : models) {
      const auto& mesh = view->GetMesh();
      const mat4& place = view->GetNode().WorldMatrix();
      if (!mesh || !IsInView(_clip * place, mesh->bounds)) continue;
      const auto first = static_cast<std::uint32_t>(vertices.size());
      for (Vertex vertex : mesh->vertices) {
        vertex.position = vec3(place * vec4(vertex.position, 1));
        vertices.push_back(vertex);
      }
      for (const std::uint32_t index : mesh->indices) indices.push_back(first + index);
    }
    _indices = static_cast<int>(indices.size());
    GLuint made[3];
    glGenVertexArrays(1, made);
    glBindVertexArray(_array = made[0]);
    glGenBuffers(2, made + 1);
    glBindBuffer(GL_ARRAY_BUFFER, made[1]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_STATIC_DRAW);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          reinterpret_cast<const void*>(offsetof(Vertex, color)));
    glEnableVertexAttribArray(0);
    glEnableVertexAttribArray(1);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, made[2]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
    _surface.Resize(App::Get().renderer.Width(), App::Get().renderer.Height());
  }

  int Triangles() const { return _indices / 3; }

  void Draw(Window& window) {
    _surface.UseWorld();
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glDisable(GL_BLEND);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    _program.Use();
    _program.Set("clip", _clip);
    glBindVertexArray(_array);
    glDrawElements(GL_TRIANGLES, _indices, GL_UNSIGNED_INT, nullptr);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, _surface.Width(), _surface.Height(), 0, 0, _surface.Width(), _surface.Height(),
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
    window.Present();
  }

 private:
  Program _program;
  mat4 _clip;
  Surface _surface;
  GLuint _array = 0;
  int _indices = 0;
};

/// The slowest frame while a piece of furniture moves and comes to rest again.
double SlowestAfterMove(App& app) {
  const auto isFurniture = [](const ModelView* view) {
    return view->isStatic && view->model.starts_with("furniture/");
  };
  const auto moved = std::ranges::find_if(app.renderer.models, isFurniture);
  if (moved == app.renderer.models.end()) return 0;
  Node& node = (*moved)->GetNode();
  node.SetPosition(node.Position() + vec3(0.1f, 0, 0));
  double slowest = 0;
  for (int i = 0; i < 20; ++i) {
    const double start = ProcessorMilliseconds(CLOCK_PROCESS_CPUTIME_ID);
    app.renderer.DrawFrame();
    glFinish();
    slowest = std::max(slowest, ProcessorMilliseconds(CLOCK_PROCESS_CPUTIME_ID) - start);
  }
  return slowest;
}

}  // namespace

int main(int count, char** words) {
  const auto start = Watch::now();
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  game::RegisterGameTypes();
  Window window("Bench", 585, 1266);
  window.waitsForDisplay = false;
  AppSetup setup;
  setup.renderer = std::make_unique<GlRenderer>(window);
  App app(std::move(setup));
  Scene& scene = app.scenes.Create("Lobby");
  for (auto& node : app.assets.BuildScene(count > 1 ? words[1] : "Lobby")) scene.Add(std::move(node));
  app.Step();
  glFinish();
  fmt::print("start to first frame {:8.1f} ms\n", MillisecondsSince(start));

  for (int i = 0; i < 30; ++i) app.Step();
  const Cost drawing = Measure([&] { app.renderer.DrawFrame(); });
  const Cost step = Measure([&] { app.Step(); });
  fmt::print("furniture moves       {:7.2f} ms of processor time in the slowest frame\n", SlowestAfterMove(app));
  fmt::print("memory               {:8.1f} MB\n", MegabytesInUse());
  BareProgram bare(*app.renderer.cameras.front(), app.renderer.models);
  const Cost least = Measure([&] { bare.Draw(window); });
  Print("drawn frame", drawing);
  Print("whole step", step);
  Print("bare OpenGL", least);
  fmt::print("ratio for the same {} triangles: {:.2f}, in processor time {:.2f}\n", bare.Triangles(),
             drawing.passed / least.passed, drawing.allThreads / least.allThreads);
}
