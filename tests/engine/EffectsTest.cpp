/*
 * Steps an app without a window and counts living particles and the quads that effects hand to the
 * renderer's canvases. `Stage` supplies the renderer and turns seconds into frames, so each test
 * reads as a timeline of steps with checks between them.
 */
#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/effects/Trail.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

struct WatchedRenderer : Renderer {
  using Renderer::Renderer;
  bool IsVisible() const override { return true; }
};

struct Stage {
  App app;
  Scene& scene = app.scenes.Create("Test");

  Stage() : app(Watched()) {}
  static AppSetup Watched() {
    AppSetup setup;
    setup.renderer = std::make_unique<WatchedRenderer>(100, 200);
    return setup;
  }
  void Run(double seconds) {
    // Sixty frames make a second; rounding turns 0.2 s into exactly 12 steps.
    for (int i = 0; i < std::lround(seconds * 60); ++i) app.Step();
  }
  std::size_t CountQuads() const {
    std::size_t count = 0;
    for (const QuadLayer* layer : app.renderer.canvases) count += layer->quads.size();
    return count;
  }
};

}  // namespace

TEST_CASE("a burst is drawn, and destroys its node when all effects below it have ended") {
  Stage stage;
  Node& node = stage.scene.CreateNode("poof");
  const Ref<Node> ref = node;
  auto& stars = node.Add<ParticleSystem>();
  stars.burst = 12;
  stars.lifetime = {0.5f, 0.5f};
  stars.endsItself = true;
  auto& smoke = node.CreateChild("smoke").Add<ParticleSystem>();
  smoke.burst = 3;
  smoke.delay = 0.5f;
  smoke.lifetime = {0.5f, 0.5f};
  smoke.Play();
  stage.Run(0.2);
  CHECK(stars.Count() == 12);
  CHECK(stage.CountQuads() == 12);
  // At 0.7 s the stars, which live for 0.5 s, are over, while the smoke that began at 0.5 s keeps
  // the node alive until 1 s.
  stage.Run(0.5);
  CHECK(smoke.Count() == 3);
  CHECK(ref);
  stage.Run(0.6);
  CHECK_FALSE(ref);
  CHECK(stage.CountQuads() == 0);
}

TEST_CASE("a stream keeps its rate, stops, and begins anew") {
  Stage stage;
  Node& node = stage.scene.CreateNode("drip");
  auto& drops = node.Add<ParticleSystem>();
  drops.rate = 20;
  drops.duration = 1;
  drops.isLooping = true;
  drops.lifetime = {1, 1};
  stage.Run(3);
  // 20 drops per second that live for 1 s each leave about 20 alive; the tolerance admits 18 to
  // 22.
  CHECK(drops.Count() == doctest::Approx(20).epsilon(0.1));
  drops.Stop();
  CHECK(drops.Count() > 0);
  CHECK(drops.IsAlive());
  // `Stop` only ends the supply; the last drops live out their second.
  stage.Run(1.1);
  CHECK_FALSE(drops.IsAlive());
  PlayParticles(node);
  stage.Run(0.5);
  CHECK(drops.Count() > 0);
}

TEST_CASE("a trail follows its node and fades out when the node stops") {
  Stage stage;
  Node& node = stage.scene.CreateNode("icon");
  auto& trail = node.Add<Trail>();
  trail.seconds = 0.5f;
  for (int i = 0; i < 10; ++i) {
    node.SetPosition({static_cast<float>(i), 0, 0});
    stage.app.Step();
  }
  // Ten places are joined by nine quads, and ten frames are too short for the half second after
  // which they fade.
  CHECK(stage.CountQuads() == 9);
  stage.Run(1);
  CHECK(stage.CountQuads() == 0);
}
