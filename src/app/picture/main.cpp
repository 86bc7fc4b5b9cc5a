// Draws a prefab, a model or a scene of content to a PNG file.
#include <fmt/core.h>

#include <cstdio>
#include <cstdlib>
#include <optional>
#include <string>
#include <string_view>

#include "app/GameTypes.h"
#include "core/ItemDisabler.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/camera/Camera.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/Window.h"
#include "engine/model/ModelView.h"
#include "engine/render/PictureFile.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "hotel/rooms/BaseCabin.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/SimpleUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "kit/Kit.h"

namespace {

using namespace engine;

constexpr std::string_view kUsage =
    "Usage: picture KEY FILE.png [--size 600x600] [--camera game|front|icon] [--turn 180] [--at 0,24] [--away 1]\n"
    "               [--frames 3] [--only Bed,Rug]\n"
    "KEY is a prefab, a model or a scene, such as People/Player. --at looks at a place of a scene as the game does,\n"
    "and --away 2 from twice as far; --only shows just these children of a prefab.";

struct Options {
  std::string key, file;
  int width = 600, height = 600;
  bool hasSize = false;
  std::string camera = "game";
  float turn = 0;  // degrees; at 0 people look away from the camera
  std::optional<vec2> at;
  float away = 1;
  int frames = 3;
  std::string only;  // the children to show: names, with a comma behind each
};

Options ReadOptions(int count, char** words) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string word = words[i];
    const std::string value = i + 1 < count ? words[i + 1] : "";
    if (word == "--size") {
      options.hasSize = std::sscanf(value.c_str(), "%dx%d", &options.width, &options.height) == 2;
      if (!options.hasSize || options.width < 1 || options.height < 1) throw std::runtime_error(std::string(kUsage));
      ++i;
    } else if (word == "--camera") {
      options.camera = value;
      ++i;
    } else if (word == "--turn") {
      options.turn = static_cast<float>(std::atof(value.c_str()));
      ++i;
    } else if (word == "--at") {
      vec2& at = options.at.emplace(0);
      if (std::sscanf(value.c_str(), "%f,%f", &at.x, &at.y) != 2) throw std::runtime_error(std::string(kUsage));
      ++i;
    } else if (word == "--away") {
      options.away = std::max(static_cast<float>(std::atof(value.c_str())), 0.1f);
      ++i;
    } else if (word == "--frames") {
      options.frames = std::max(std::atoi(value.c_str()), 1);
      ++i;
    } else if (word == "--only") {
      options.only = value + ",";
      ++i;
    } else {
      (options.key.empty() ? options.key : options.file) = word;
    }
  }
  if (options.file.empty()) throw std::runtime_error(std::string(kUsage));
  return options;
}

void SetActive(const std::vector<Ref<Node>>& nodes, bool isActive) {
  for (const auto& node : nodes) {
    if (node) node->SetActive(isActive);
  }
}

/// Shows a hotel as if everything in it were bought, each room at its second level and in its first design.
void ShowBought(Node& root) {
  for (game::UnlockZone* tag : root.GetAllBelow<game::UnlockZone>(true)) tag->GetNode().SetActive(false);
  for (game::SimpleUpgrader* upgrader : root.GetAllBelow<game::SimpleUpgrader>(true)) {
    SetActive(upgrader->showObjectsOnUnlock, true);
    SetActive(upgrader->hideObjectsOnUnlock, false);
  }
  for (game::RoomUpgrader* upgrader : root.GetAllBelow<game::RoomUpgrader>(true)) {
    SetActive(upgrader->showObjectsOnUnlock, true);
    SetActive(upgrader->hideObjectsOnUnlock, false);
    for (const auto& row : upgrader->itemsToUnlockByLevel) {
      for (const auto& option : row.upgradeItems) SetActive(option.objectsToEnable, false);
      if (row.level == 2) SetActive(row.upgradeItems.front().objectsToEnable, true);
    }
  }
  for (game::BaseCabin* cabin : root.GetAllBelow<game::BaseCabin>(true)) {
    SetActive({cabin->indicatorRoot, cabin->resourceTarget}, false);
  }
}

/// Gives a piece of the interface the canvas and the camera that it needs.
void PutOnScreen(App& app, Node& root) {
  root.SetActive(false);  // until the canvas knows its camera
  root.Add<Rectangle>();
  root.Add<Canvas>().camera = app.assets.Clone(*app.assets.ReadPrefab("Ui/Camera"), root).Get<Camera>();
  root.SetActive(true);
}

void Show(App& app, const std::string& key, float turn, const std::string& only) {
  const quat rotation = FromEuler({0, turn, 0});
  if (app.assets.FindFile("prefabs", key)) {
    const auto prefab = app.assets.ReadPrefab(key);
    Node& root = app.scenes.Create("Picture").CreateNode("Root");
    root.SetLocalRotation(rotation);
    if (prefab->Root().Get<Rectangle>()) PutOnScreen(app, root);
    Node& made = app.assets.Clone(*prefab, root);
    for (const auto& child : made.Children()) {
      if (!only.empty() && only.find(child->Name() + ",") == std::string::npos) child->SetActive(false);
    }
  } else if (app.assets.FindFile("models", key)) {
    auto node = std::make_unique<Node>(key);
    node->SetLocalRotation(rotation);
    node->Add<ModelView>().model = key;
    app.scenes.Create("Picture").Add(std::move(node));
  } else {
    Scene& scene = app.scenes.Create("Picture");
    for (auto& node : app.assets.BuildScene(key)) {
      // Their conditions ask the open hotel, and none is open here.
      for (game::ItemDisabler* hider : node->GetAllBelow<game::ItemDisabler>(true)) hider->SetEnabled(false);
      ShowBought(scene.Add(std::move(node)));
    }
  }
}

Bounds BoundsOf(const std::vector<ModelView*>& models) {
  Bounds all = Bounds::Nothing();
  for (ModelView* view : models) {
    if (view->GetMesh()) all.Include(view->GetMesh()->bounds.MovedBy(view->GetNode().WorldMatrix()));
  }
  return all;
}

/// Moves the camera just far enough away to see the whole box.
void Frame(Camera& camera, const Bounds& box, vec3 angles) {
  const quat turn = FromEuler(angles);
  const float tall = std::tan(glm::radians(camera.fieldOfView) / 2), wide = tall * camera.Aspect();
  float distance = 0;
  for (int i = 0; i < 8; ++i) {
    const vec3 corner(i & 1 ? box.min.x : box.max.x, i & 2 ? box.min.y : box.max.y, i & 4 ? box.min.z : box.max.z);
    const vec3 seen = glm::inverse(turn) * (corner - box.Center());
    distance = std::max({distance, std::abs(seen.x) / wide - seen.z, std::abs(seen.y) / tall - seen.z});
  }
  distance *= 1.06f;
  const float radius = glm::length(box.Size()) / 2 + 1;
  camera.GetNode().SetRotation(turn);
  camera.GetNode().SetPosition(box.Center() - turn * kForward * distance);
  camera.nearPlane = std::max(distance - radius, distance * 0.05f);
  camera.farPlane = distance + radius * 2;
}

void AddCamera(App& app, const std::string& kind) {
  Camera& camera = app.scenes.All().front()->CreateNode("Camera").Add<Camera>();
  camera.keepsWidth = false;
  if (kind == "icon") camera.background = {0, 0, 0, 0};
  const vec3 angles = kind == "front" ? vec3(8, 0, 0) : kind == "icon" ? vec3(20, 20, 0) : vec3(48, 0, 0);
  Frame(camera, BoundsOf(app.renderer.models), angles);
}

void LookAt(App& app, vec2 place, float away) {
  for (const Camera* camera : std::vector(app.renderer.cameras)) camera->GetNode().SetActive(false);
  Node& node = app.scenes.All().front()->CreateNode("Camera");
  node.SetRotation(FromEuler({48, 0, 0}));
  node.SetPosition(vec3(place.x, 0, place.y) - node.Forward() * 43.0f * away);
  Camera& camera = node.Add<Camera>();
  camera.nearPlane *= away;
  camera.farPlane *= away;
}

void Draw(const Options& options) {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  game::RegisterGameTypes();
  Window window("Picture", options.width, options.height);
  window.waitsForDisplay = false;
  AppSetup setup;
  setup.renderer = std::make_unique<GlRenderer>(window);
  App app(std::move(setup));
  const kit::Kit kit;
  Show(app, options.key, options.turn, options.only);
  app.Step();
  if (options.at) LookAt(app, *options.at, options.away);
  if (app.renderer.cameras.empty()) AddCamera(app, options.camera);
  for (int i = 0; i < options.frames; ++i) app.Step();
  WritePng(app.renderer.Capture(), options.file);
}

}  // namespace

int main(int count, char** words) {
  try {
    Draw(ReadOptions(count, words));
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
