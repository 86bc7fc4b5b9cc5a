// Measures drawing in a full hotel: plays until GUESTS guests are there, or for six minutes, then compares, at a dozen
// places on the player's way, a drawn frame with a bare OpenGL program that draws the same triangles in plain colours.
// Also measures frames in which furniture moves, frames with the creatures of a live event, and memory: DrawingBench
// [HOTEL] [GUESTS]
#include <SDL.h>
#include <epoxy/gl.h>
#include <fmt/core.h>

#include <algorithm>
#include <cstddef>
#include <cstdlib>
#include <functional>
#include <map>
#include <memory>
#include <numeric>
#include <string>
#include <utility>
#include <vector>

#include "bench/FullHotel.h"
#include "engine/camera/Camera.h"
#include "engine/desktop/View.h"
#include "engine/model/ModelView.h"
#include "features/live_events/LiveEvents.h"
#include "features/live_events/hunt/Hunt.h"

using namespace engine;

namespace {

/// The quantile: the value that this share of all frames doesn't exceed.
double At(std::vector<double> values, double share) {
  if (values.empty()) return 0;
  std::ranges::sort(values);
  return values[static_cast<std::size_t>(share * static_cast<double>(values.size() - 1))];
}

/// Milliseconds per frame, by four of the measures of `bench::Stopwatch`.
struct Cost {
  std::vector<double> clock, idle, main, all;

  void Add(const bench::Stopwatch& watch) {
    clock.push_back(watch.Clock());
    idle.push_back(watch.OnIdleMachine());
    main.push_back(watch.MainThread());
    all.push_back(watch.AllThreads());
  }
  void Add(const Cost& cost, double share) {
    clock.push_back(At(cost.clock, share));
    idle.push_back(At(cost.idle, share));
    main.push_back(At(cost.main, share));
    all.push_back(At(cost.all, share));
  }
};

template <class Frame>
Cost Measure(int frames, Frame frame) {
  Cost cost;
  for (int i = 0; i < frames; ++i) {
    const bench::Stopwatch watch;
    frame();
    glFinish();
    cost.Add(watch);
  }
  return cost;
}

void Print(const char* what, const Cost& cost) {
  fmt::print(
      "{:<18}{:6.1f} ms by the clock, p99 {:6.1f}, worst {:6.1f}; at most {:5.1f} ms on an idle machine; "
      "main thread {:5.1f} ms, all threads {:5.1f} ms\n",
      what, At(cost.clock, 0.5), At(cost.clock, 0.99), At(cost.clock, 1), At(cost.idle, 0.5), At(cost.main, 0.5),
      At(cost.all, 0.5));
}

/// The mesh that is drawn for a model; null when the model is out of the camera's view.
std::shared_ptr<const Mesh> SeenOf(ModelView& view, const mat4& clip) {
  const auto& mesh = view.GetMesh();
  if (!mesh || !IsInView(clip * view.GetNode().WorldMatrix(), mesh->bounds)) return nullptr;
  return mesh->far ? mesh->far : mesh;
}

/// Which models bring the most triangles.
void PrintModels(const Camera& camera, const std::vector<ModelView*>& models) {
  struct Kind {
    std::size_t triangles = 0;
    int views = 0;
  };
  std::map<std::string, Kind> kinds;
  for (ModelView* view : models) {
    const auto mesh = SeenOf(*view, camera.ProjectionMatrix() * camera.ViewMatrix());
    if (!mesh) continue;
    for (const std::string& name : {std::string(view->isStatic ? "static models" : "moving models"), view->model}) {
      kinds[name].triangles += mesh->indices.size() / 3;
      ++kinds[name].views;
    }
  }
  std::vector<std::pair<std::string, Kind>> most(kinds.begin(), kinds.end());
  std::ranges::sort(most, std::greater(), [](const auto& each) { return each.second.triangles; });
  constexpr std::size_t kShown = 12;
  most.resize(std::min(most.size(), kShown));
  for (const auto& [name, kind] : most)
    fmt::print("{:>7} triangles: {} in {} parts\n", kind.triangles, name, kind.views);
}

/// Draws all that the camera sees in plain colours, from a single buffer: the least that a frame can cost.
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
      const auto mesh = SeenOf(*view, _clip);
      if (!mesh) continue;
      const mat4& place = view->GetNode().WorldMatrix();
      const auto first = static_cast<std::uint32_t>(vertices.size());
      for (Vertex vertex : mesh->vertices) {
        vertex.position = vec3(place * vec4(vertex.position, 1));
        vertices.push_back(vertex);
      }
      for (const std::uint32_t index : mesh->indices) indices.push_back(first + index);
    }
    _indices = static_cast<int>(indices.size());
    glGenVertexArrays(1, &_array);
    glBindVertexArray(_array);
    glGenBuffers(2, _buffers);
    glBindBuffer(GL_ARRAY_BUFFER, _buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_STATIC_DRAW);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          reinterpret_cast<const void*>(offsetof(Vertex, color)));
    glEnableVertexAttribArray(0);
    glEnableVertexAttribArray(1);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
    _surface.Resize(App::Get().renderer.Width(), App::Get().renderer.Height());
  }
  ~BareProgram() {
    glDeleteBuffers(2, _buffers);
    glDeleteVertexArrays(1, &_array);
  }

  int Triangles() const { return _indices / 3; }

  void Draw() {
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
    SDL_GL_SwapWindow(SDL_GL_GetCurrentWindow());
  }

 private:
  Program _program;
  mat4 _clip;
  Surface _surface;
  GLuint _array = 0, _buffers[2] = {};
  int _indices = 0;
};

/// Measures the frames while one piece of furniture after another moves and comes to rest again.
Cost MoveFurniture(App& app) {
  std::vector<Node*> furniture;
  for (const ModelView* view : app.renderer.models) {
    if (view->isStatic && view->model.starts_with("furniture/")) furniture.push_back(&view->GetNode());
  }
  Cost cost;
  const std::size_t step = std::max<std::size_t>(furniture.size() / 10, 1);
  for (std::size_t i = 0; i < furniture.size(); i += step) {
    furniture[i]->SetPosition(furniture[i]->Position() + vec3(0.1f, 0, 0));
    const Cost moved = Measure(12, [&] { app.renderer.DrawFrame(); });
    cost.Add(moved, 1);
  }
  return cost;
}

/// Plays this many frames, mostly without drawing them, and then goes on until nothing hides the hotel.
void PlayFor(bench::PlayedGame& game, int frames) {
  for (int i = 0; i < frames; ++i) {
    game.mustDraw = !game.IsOpen() || game.IsHotelHidden() || i > frames - 30;
    game.Step();
  }
  game.mustDraw = true;
  while (!game.IsOpen() || game.IsHotelHidden() || sim::OpenPopup()) game.Step();
}

/// Measures frames with and without the creatures of a live event, alternately.
void PrintCreatures(bench::PlayedGame& game) {
  auto& events = game::The<game::live_events::LiveEvents>();
  Cost costs[2];
  for (int i = 0; i < 12; ++i) {
    events.SetInProcess(i % 2 == 1);
    PlayFor(game, 30);
    costs[i % 2].Add(Measure(60, [&] { game.Step(); }), 0.5);
  }
  Print("no creatures", costs[0]);
  const auto* hunt = game::The<game::GameSession>().GetNode().Get<game::live_events::Hunt>();
  Print(fmt::format("{} creatures", hunt->Creatures().size()).c_str(), costs[1]);
}

struct Frames {
  Cost moving, resting, step, bare;
};

/// Draws the same view in turn with a moving camera, with a resting camera and with the bare program, so that other
/// load on the machine affects all three alike. Prints how the game compares with the bare program.
void MeasureView(bench::PlayedGame& game, Frames& all) {
  BareProgram bare(*WorldCamera(), game.app.renderer.models);
  const auto draw = [&] { game.app.renderer.DrawFrame(); };
  Node& eye = WorldCamera()->GetNode();
  Cost moving, least;
  for (int i = 0; i < 20; ++i) {
    eye.SetPosition(eye.Position() + vec3(0.001f, 0, 0));
    moving.Add(Measure(1, draw), 0);
    draw();  // now the renderer knows that the camera rests
    all.resting.Add(Measure(1, draw), 0);
    least.Add(Measure(1, [&] { bare.Draw(); }), 0);
  }
  all.moving.Add(moving, 0.5);
  all.bare.Add(least, 0.5);
  fmt::print("at {:5.1f}, {:5.1f}: {:6} triangles, {:4.1f} ms, bare {:4.1f} ms\n", eye.Position().x, eye.Position().z,
             bare.Triangles(), At(moving.clock, 0.5), At(least.clock, 0.5));
  for (int i = 0; i < 20; ++i) all.step.Add(Measure(1, [&] { game.Step(); }), 0);
}

double Sum(const std::vector<double>& values) { return std::accumulate(values.begin(), values.end(), 0.0); }

}  // namespace

int main(int count, char** words) {
  const auto date = Date::From(2026, 1, 3, 12);  // a date on which a live event runs
  bench::PlayedGame game(count > 1 ? words[1] : "Hotel_1", true, date);
  const int wanted = count > 2 ? std::atoi(words[2]) : 40;
  constexpr int kMostRounds = 18, kRound = 60 * 20, kViews = 12, kBetweenViews = 60 * 7;
  PlayFor(game, 0);
  for (int i = 0; i < kMostRounds && game.CountGuests() < wanted; ++i) PlayFor(game, kRound);
  auto& events = game::The<game::live_events::LiveEvents>();
  if (const auto due = events.FindDue(); due && !events.Kind()) events.Begin(*due);
  events.SetInProcess(false);
  PlayFor(game, 30);
  fmt::print("{} guests in {}, {} models, {:.1f} MB\n", game.CountGuests(),
             ToName(game::The<game::GameSession>().hotel), game.app.renderer.models.size(), bench::MegabytesInUse());
  PrintModels(*WorldCamera(), game.app.renderer.models);

  Frames frames;
  for (int i = 0; i < kViews; ++i) {
    PlayFor(game, kBetweenViews);
    MeasureView(game, frames);
  }
  Print("camera moves", frames.moving);
  Print("camera rests", frames.resting);
  Print("whole step", frames.step);
  Print("bare OpenGL", frames.bare);
  Print("furniture moves", MoveFurniture(game.app));
  PrintCreatures(game);
  fmt::print("camera moves / bare OpenGL, all views: {:.2f}\n", Sum(frames.moving.clock) / Sum(frames.bare.clock));
}
