#pragma once

#include <functional>
#include <ostream>
#include <string>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "tests/support/TemporaryFolder.h"

namespace tests {

/// How a wait ended. In a CHECK it is printed whole.
struct Outcome {
  std::string problem;  // empty when the wait succeeded

  explicit operator bool() const { return problem.empty(); }
  friend std::ostream& operator<<(std::ostream& stream, const Outcome& outcome) {
    return stream << (outcome.problem.empty() ? "well" : outcome.problem);
  }
};

/// How many errors were logged. In a CHECK the first one is printed, too.
struct Errors {
  int count = 0;
  std::string first;

  operator int() const { return count; }
  friend std::ostream& operator<<(std::ostream& stream, const Errors& errors) {
    return stream << errors.count << (errors.count > 0 ? " (" + errors.first + ")" : "");
  }
};

class Log : public engine::LogCapture {
 public:
  Errors CountErrors() const;
};

/// A running engine with a virtual clock, the game's content, a save folder of its own and an empty scene. Its log
/// isn't printed. Clears all services at its end.
class TestRun {
 public:
  explicit TestRun(std::uint64_t seed = 1, const std::filesystem::path& contentFolder = "content");
  ~TestRun();

  void Step(int steps = 1);

  /// Steps until this holds, or gives up after so many steps and says why: what it waited for, what `state` tells, and
  /// what was logged last.
  ///   CHECK(run.Until("the guest sleeps", 600, [&] { return guest.IsAsleep(); }));
  Outcome Until(const std::string& what, int steps, const std::function<bool()>& holds,
                const std::function<std::string()>& state = {});

  /// A new node with a component whose fields are set before its hooks run. No parent: at the top of the scene.
  template <class T>
  T& Place(std::string name, engine::vec3 position, const std::function<void(T&)>& set = {},
           engine::Node* parent = nullptr) {
    auto node = std::make_unique<engine::Node>(std::move(name));
    node->SetLocalPosition(position);
    T& component = node->Add<T>();
    if (set) set(component);
    parent ? parent->Add(std::move(node)) : scene.Add(std::move(node));
    return component;
  }

  TemporaryFolder saveFolder;
  Log log;
  engine::App app;
  engine::Scene& scene;
};

}  // namespace tests
