/*
 * Renders small scenes offscreen with the OpenGL renderer and checks the colours of single points
 * in the picture. `Stage` writes two recipes into a temporary folder, builds an app on them and
 * aims a camera at the origin. A test then adds or changes nodes, calls `Draw` to step frames and
 * capture the picture, and asks `ColorAt`, `IsRed` or `IsDark` about points of the world. These
 * read the last capture, so a change shows only after another `Draw`.
 */
#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/Window.h"
#include "engine/model/ModelView.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"
#include "tests/support/Offscreen.h"
#include "tests/support/TemporaryFolder.h"

using namespace engine;

namespace {

/// An offscreen window with a white floor, seen from the angle of the game's camera.
struct Stage {
  // The comma runs `DrawOffscreen` before the window is constructed. The size of 200 x 300 is
  // repeated in `ColorAt`, so both must change together.
  Stage() : window((tests::DrawOffscreen(), "Test"), 200, 300) {
    window.waitsForDisplay = false;
    content.Write("models/Floor.json", R"({"onGround": false, "pieces": [{"plate": [30, 30], "color": "#FFFFFF"}]})");
    content.Write("models/Box.json", R"({"pieces": [{"box": [2, 1, 2], "color": "#FF0000"}]})");
    AppSetup setup;
    setup.renderer = std::make_unique<GlRenderer>(window);
    setup.contentFolder = content.path;
    app = std::make_unique<App>(std::move(setup));
    scene = &app->scenes.Create("Test");
    Node& node = scene->CreateNode("Camera");
    node.SetRotation(FromEuler({48, 0, 0}));
    node.SetPosition(node.Forward() * -49.0f);
    camera = &node.Add<Camera>();
    camera->background = {0, 0, 1, 1};
    Show("Floor");
  }

  Node& Show(std::string model, vec3 place = {}) { return Show(*scene, std::move(model), place); }
  static Node& Show(Scene& scene, std::string model, vec3 place) {
    auto node = std::make_unique<Node>(model);
    node->SetLocalPosition(place);
    auto& view = node->Add<ModelView>();
    view.model = std::move(model);
    view.isStatic = true;
    return scene.Add(std::move(node));
  }

  void Draw(int frames = 20) {
    for (int i = 0; i < frames; ++i) app->Step();
    picture = app->renderer.Capture();
  }

  /// Red, green and blue where a point of the world is seen.
  std::array<int, 3> ColorAt(vec3 point) const {
    const vec3 seen = camera->WorldToViewport(point);
    // The viewport counts y from the bottom and the picture counts rows from the top, hence `1 -
    // seen.y`: a point seen at (0.5, 0.5) is column 100 of row 150. The point has to lie within
    // the view.
    const int x = static_cast<int>(seen.x * 200), y = static_cast<int>((1 - seen.y) * 300);
    const std::uint8_t* pixel = &picture.pixels[(y * 200 + x) * 4];
    return {pixel[0], pixel[1], pixel[2]};
  }
  bool IsRed(vec3 point) const { return ColorAt(point)[0] > 2 * ColorAt(point)[1] + 50; }
  // The white floor in the sun reaches 205 in green. The red box counts as dark too, so this tells
  // something about shadow only where the floor is seen.
  bool IsDark(vec3 point) const { return ColorAt(point)[1] < 205; }

  // The order of declaration matters: the app is destroyed before the window it draws to and the
  // folder it reads from.
  tests::TemporaryFolder content;
  Window window;
  std::unique_ptr<App> app;
  Scene* scene;
  Camera* camera;
  Picture picture;
};

constexpr vec3 kTop{0, 1, 0}, kInShadow{1.25f, 0, 0.5f}, kInSun{-2.5f, 0, 0};

}  // namespace

TEST_CASE("a static model is drawn with its shadow, follows a move, and disappears when destroyed") {
  Stage stage;
  Node& box = stage.Show("Box");
  stage.Draw(1);
  CHECK(stage.IsRed(kTop));
  stage.Draw();
  CHECK(stage.IsRed(kTop));
  CHECK(stage.IsDark(kInShadow));
  CHECK_FALSE(stage.IsDark(kInSun));

  const vec3 way{0, 0, 6};
  box.SetPosition(way);
  stage.Draw(1);
  CHECK(stage.IsRed(kTop + way));
  CHECK_FALSE(stage.IsRed(kTop));
  stage.Draw();
  CHECK(stage.IsDark(kInShadow + way));
  CHECK_FALSE(stage.IsDark(kInShadow));

  Destroy(box);
  stage.Draw();
  CHECK_FALSE(stage.IsRed(kTop + way));
  CHECK_FALSE(stage.IsDark(kInShadow + way));
}

TEST_CASE("a second scene far away doesn't change the picture, neither when it is added nor when it is unloaded") {
  Stage stage;
  stage.Show("Box");
  stage.Draw();
  const Picture alone = stage.picture;
  Scene& above = stage.app->scenes.Create("Above");
  Stage::Show(above, "Floor", {400, 0, 0});
  Stage::Show(above, "Box", {400, 0, 0});
  stage.Draw();
  CHECK(stage.picture.pixels == alone.pixels);
  stage.app->scenes.Unload("Above").Detach();
  stage.Draw(2);
  CHECK(stage.picture.pixels == alone.pixels);
}

TEST_CASE("behind a cover a scene is prepared bit by bit, and it is complete when the cover goes") {
  Stage stage;
  Quad cover;
  // The cover lies flat at y = 30, below the camera at about y = 36 (49 times the sine of 48
  // degrees), and so hides what stands on the floor.
  cover.corner = {-50, 30, -50};
  cover.right = {100, 0, 0};
  cover.up = {0, 0, 100};
  QuadLayer layer;
  layer.quads.push_back(cover);
  stage.app->renderer.canvases.push_back(&layer);
  constexpr float kApart = 8;  // each in a cell of its own
  // Ten columns and six rows: box 22 lands on (0, 0, 0) and box 32 on (0, 0, 8), the two places
  // checked at the end.
  for (int i = 0; i < 60; ++i) stage.Show("Box", {kApart * (i % 10 - 2), 0, kApart * (i / 10 - 2)});
  stage.Draw(1);
  CHECK(stage.app->renderer.IsPreparing());
  Node& restless = stage.Show("Box", {0, 0, 30});  // `Prepare` doesn't wait for models that keep moving
  const Task<> ready = stage.app->renderer.Prepare();
  for (int i = 0; i < 60 && !ready.IsDone(); ++i) {
    restless.SetPosition({i % 3, 0, 30});
    stage.app->Step();
  }
  CHECK(ready.IsDone());
  stage.app->renderer.canvases.clear();
  // A single frame, so models and shadows must have been finished behind the cover.
  stage.Draw(1);
  for (const vec3 place : {vec3(0), vec3(0, 0, kApart)}) {
    CHECK(stage.IsRed(kTop + place));
    CHECK(stage.IsDark(kInShadow + place));
  }
}

TEST_CASE("a moving model casts a shadow on the floor, a translucent one lets the floor shine through") {
  Stage stage;
  ModelView& box = stage.Show("Box").Need<ModelView>();
  box.isStatic = false;
  stage.Draw();
  CHECK(stage.IsDark(kInShadow));
  CHECK_FALSE(stage.IsDark(kInSun));
  const int solid = stage.ColorAt(kTop)[2];
  box.tint.a = 0.5f;
  stage.Draw();
  CHECK(stage.ColorAt(kTop)[2] > solid + 50);
}

TEST_CASE("the interface is drawn on top, clipped where it says, and can show another camera's picture") {
  Stage stage;
  Node& other = stage.scene->CreateNode("Other");
  other.SetRotation(FromEuler({90, 0, 0}));
  other.SetPosition({100, 40, 0});  // sees nothing but its background
  auto& preview = other.Add<Camera>();
  preview.background = {0, 1, 0, 1};
  preview.target = std::make_shared<Texture>();
  preview.target->isRenderTarget = true;
  preview.target->picture.width = preview.target->picture.height = 16;

  Quad quad;
  quad.kind = Quad::Kind::Picture;
  quad.texture = preview.target;
  quad.corner = {-2, 0.5f, -2};
  quad.right = {4, 0, 0};
  quad.up = {0, 0, 4};
  quad.size = {400, 400};
  quad.clipCorner = quad.corner;
  // Half the width clips the quad to x from -2 to 0: the point at x = -1 shows the other camera's
  // green, the one at x = 1 the floor, which has red in it.
  quad.clipRight = quad.right * 0.5f;
  quad.clipUp = quad.up;
  QuadLayer layer;
  layer.quads.push_back(quad);
  stage.app->renderer.canvases.push_back(&layer);
  stage.Draw(2);
  CHECK(stage.ColorAt({-1, 0.5f, 0}) == std::array{0, 255, 0});
  CHECK(stage.ColorAt({1, 0.5f, 0})[0] > 150);
}
