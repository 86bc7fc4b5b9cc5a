/*
 * Writes a handful of prefabs into a temporary content folder and starts a test run on it, so that
 * popups and screens can be tried without the game's own content. Component types, popup names and
 * files all come first, since the run reads its prefabs from that folder. The root prefab is then
 * cloned into the scene, and the two managers are taken from the clone. The pointers to them are
 * good for as long as the run lives.
 */
#include "tests/support/InterfaceRoot.h"

#include "engine/assets/Assets.h"
#include "ui/UiTypes.h"

namespace tests {

using game::PopupManager;

namespace {

// The managers refer to the children below by name, so renaming a child means changing the paths,
// too. Screens and their overlays share one node, while popups have two.
constexpr const char* kRoot = R"({
  "components": {
    "Rectangle": {}, "Canvas": {},
    "PopupManager": {"root": "Popups", "overlayRoot": "Overlays", "canvas": "."},
    "ScreenManager": {"root": "Screens", "overlayRoot": "Screens", "canvas": ".", "screens": [
      {"type": "Hud", "prefab": "Hud"}, {"type": "Map", "prefab": "Map"}, {"type": "BuilderLoader", "prefab": "Cover"}]}
  },
  "children": [
    {"name": "Button", "components": {"Rectangle": {"fills": true}, "Button": {}}},
    {"name": "Screens", "components": {"Rectangle": {"fills": true}}},
    {"name": "Popups", "components": {"Rectangle": {"fills": true}}},
    {"name": "Overlays", "components": {"Rectangle": {"fills": true}}}
  ]
})";

/// Fades in and out over this time; a popup covers the screen.
std::string Item(const std::string& component, const std::string& fields, const char* seconds) {
  // `fields` lands between the braces of the component, so it is either empty or a list of pairs
  // without a comma at its end: "TestPopup" with `"isStackable": true` becomes `"TestPopup":
  // {"isStackable": true}`.
  return R"({"components": {"Rectangle": {"fills": true}, "TouchTarget": {}, ")" + component + R"(": {)" + fields +
         R"(}, "DynamicElement": {"animationsSettings": [{"kind": "Fade", "duration": )" + seconds +
         R"(}]}, "DynamicElementsSequence": {"listsAll": true}}})";
}

}  // namespace

InterfaceRoot::InterfaceRoot(std::uint64_t seed) {
  game::RegisterUiTypes();
  engine::RegisterComponent<TestPopup>("TestPopup");
  engine::RegisterComponent<TestScreen>("TestScreen");
  // The second argument matches the name of a file written below, such as "Slow" and
  // prefabs/Slow.json.
  PopupManager::Register(kSlow, "Slow");
  PopupManager::Register(kShop, "Shop");
  PopupManager::Register(kSudden, "Sudden");
  PopupManager::Register(kHint, "Hint");
  PopupManager::Register(kNoPopup, "NoPopup");
  content.Write("prefabs/Root.json", kRoot);
  content.Write("prefabs/Slow.json", Item("TestPopup", "", "0.2"));
  content.Write("prefabs/Shop.json", Item("TestPopup", R"("isStackable": true)", "0.1"));
  content.Write("prefabs/Sudden.json", R"({"components": {"TestPopup": {"isStackable": true}}})");
  content.Write("prefabs/Hint.json", R"({"components": {"TestPopup": {"isHint": true}}})");
  // An empty prefab has no `TestPopup`, which lets a test open something that isn't a popup.
  content.Write("prefabs/NoPopup.json", "{}");
  content.Write("prefabs/Hud.json", Item("TestScreen", R"("screenType": "Hud")", "0.1"));
  content.Write("prefabs/Map.json", Item("TestScreen", R"("screenType": "Map")", "0.1"));
  content.Write("prefabs/Cover.json", Item("TestScreen", R"("screenType": "BuilderLoader")", "0.3"));
  // The counters are static and would otherwise carry over from an earlier test.
  TestPopup::initialized = TestPopup::deinitialized = 0;
  run = std::make_unique<TestRun>(seed, content.path);
  root = &run->app.assets.Clone(*run->app.assets.ReadPrefab("Root"), run->scene.CreateNode("Interface"));
  popups = root->Get<game::PopupManager>();
  screens = root->Get<game::ScreenManager>();
}

}  // namespace tests
