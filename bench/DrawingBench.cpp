// Plays a full hotel until all its guests are there, and compares a drawn frame with a bare OpenGL program that draws
// the same triangles in plain colours; measures the frames in which furniture moves, those with the creatures of a live
// event, and memory: DrawingBench [HOTEL] [GUESTS]
#include <SDL.h>
#include <epoxy/gl.h>
#include <fmt/core.h>

#include <algorithm>
#include <cstddef>
#include <cstdlib>
#include <functional>
#include <map>
#include <memory>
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

/// What this share of all frames does not pass.
double At(std::vector<double> values, double share) {
  if (values.empty()) return 0;
  std::ranges::sort(values);
  return values[static_cast<std::size_t>(share * static_cast<double>(values.size() - 1))];
}

/// Milliseconds for one frame, each time in another way.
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
      "main thread {:5.1f} ms, all {:5.1f} ms\n",
      what, At(cost.clock, 0.5), At(cost.clock, 0.99), At(cost.clock, 1), At(cost.idle, 0.5), At(cost.main, 0.5),
      At(cost.all, 0.5));
}

/// What the game's camera gets to see of a model, if anything.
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
    for (const std::string& name : {std::string(view->isStatic ? "all that stands" : "all that moves"), view->model}) {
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
  GLuint _array = 0;
  int _indices = 0;
};

/// The frames while one piece of furniture after another moves and comes to rest again.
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

/// In turns without and with the creatures of a live event.
void PrintCreatures(bench::PlayedGame& game) {
  auto& events = game::The<game::live_events::LiveEvents>();
  Cost costs[2];
  for (int i = 0; i < 12; ++i) {
    events.SetInProcess(i % 2 == 1);
    for (int frame = 0; frame < 30 || game.IsHotelHidden(); ++frame) game.Step();
    costs[i % 2].Add(Measure(60, [&] { game.Step(); }), 0.5);
  }
  Print("no creatures", costs[0]);
  const auto* hunt = game::The<game::GameSession>().GetNode().Get<game::live_events::Hunt>();
  Print(fmt::format("{} creatures", hunt->Creatures().size()).c_str(), costs[1]);
}

}  // namespace

int main(int count, char** words) {
  const auto date = Date::From(2026, 1, 3, 12);  // a live event runs
  bench::PlayedGame game(count > 1 ? words[1] : "Hotel_1", true, date);
  const int wanted = count > 2 ? std::atoi(words[2]) : 40;
  constexpr int kLongest = 60 * 60 * 6, kCalm = 60 * 20;
  game.mustDraw = false;
  for (int i = 0; i < kLongest && (i < kCalm || game.CountGuests() < wanted); ++i) game.Step();
  game.mustDraw = true;
  auto& events = game::The<game::live_events::LiveEvents>();
  if (const auto due = events.FindDue(); due && !events.Kind()) events.Begin(*due);
  events.SetInProcess(false);
  for (int i = 0; i < 30 || game.IsHotelHidden(); ++i) game.Step();
  fmt::print("{} guests in {}, {} models\n", game.CountGuests(), ToName(game::The<game::GameSession>().hotel),
             game.app.renderer.models.size());

  Cost moving, resting, step;
  std::vector<double> played;
  PrintModels(*WorldCamera(), game.app.renderer.models);
  BareProgram bare(*WorldCamera(), game.app.renderer.models);
  Cost least;
  for (int i = 0; i < 200; ++i) {  // in turns, so that all meet the same machine
    while (game.IsHotelHidden()) game.Step();
    const auto draw = [&] { game.app.renderer.DrawFrame(); };
    const Cost two = Measure(1, [&] { game.Step(); });
    played.push_back(game.drawing);
    Node& eye = WorldCamera()->GetNode();  // another one when the bot opens the map
    eye.SetPosition(eye.Position() + vec3(0.001f, 0, 0));
    const Cost one = Measure(1, draw);
    draw();  // from now on the view is known to stay
    const Cost rest = Measure(1, draw), three = Measure(1, [&] { bare.Draw(); });
    for (const auto& [from, to] :
         {std::pair(&one, &moving), std::pair(&rest, &resting), std::pair(&two, &step), std::pair(&three, &least)}) {
      to->Add(*from, 0);
    }
  }
  Print("camera moves", moving);
  Print("camera rests", resting);
  Print("whole step", step);
  Print("bare OpenGL", least);
  Print("furniture moves", MoveFurniture(game.app));
  PrintCreatures(game);
  fmt::print("{:<18}{:6.1f} MB\n", "memory", bench::MegabytesInUse());
  fmt::print("ratio for the same {} triangles: {:.2f}\n", bare.Triangles(),
             At(moving.clock, 0.5) / At(least.clock, 0.5));
}
