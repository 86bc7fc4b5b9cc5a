// What it costs to animate 100 people, without drawing them.
#include <fmt/core.h>

#include <algorithm>
#include <chrono>

#include "engine/App.h"
#include "engine/anim/Animator.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

constexpr int kPeople = 100;

void AddPerson(Scene& scene, int number) {
  auto person = std::make_unique<Node>("person");
  Node& torso = person->CreateChild("Body").CreateChild("torso");
  for (const char* part : {"head", "armLeft", "armRight", "legLeft", "legRight", "key"}) torso.CreateChild(part);
  auto& animator = person->Add<Animator>();
  animator.controller = "Person";
  scene.Add(std::move(person));
  animator.SetFloat("Speed", static_cast<float>(number % 3) * 0.5f);
  animator.SetBool("HasBoxes", number % 4 == 0);
}

/// The median, so that other load on this machine matters little.
double MicrosecondsOfAStep(App& app) {
  std::vector<double> steps;
  for (int i = 0; i < 3000; ++i) {
    const auto start = std::chrono::steady_clock::now();
    app.Step();
    steps.push_back(std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count());
  }
  std::ranges::nth_element(steps, steps.begin() + 1500);
  return steps[1500];
}

}  // namespace

int main() {
  App app;
  const double idle = MicrosecondsOfAStep(app);
  Scene& scene = app.scenes.Create("Bench");
  for (int i = 0; i < kPeople; ++i) AddPerson(scene, i);
  fmt::print("{} animated people: {:.0f} us a frame\n", kPeople, MicrosecondsOfAStep(app) - idle);
}
