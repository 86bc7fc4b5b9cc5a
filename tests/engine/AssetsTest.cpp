/*
 * Builds scenes, prefabs, sprites and bundles from files written to a temporary folder. Fixture
 * registers the test components and writes the content, then an App is made from its Setup, and
 * the tests compare the resulting nodes and fields with the JSON. Loading is spread over frames: a
 * request returns at once and its result shows after app.Step, so tests step before they look.
 * Later tests cover cloning, error messages, the order of arrivals, shared pictures and downloads.
 */
#include "engine/assets/Assets.h"

#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/render/AtlasTexture.h"
#include "engine/render/PictureFile.h"
#include "engine/scene/Scene.h"
#include "tests/support/TemporaryFolder.h"

using namespace engine;

namespace {

// A plain value inside a component. It holds a node reference, so resolving and cloning references
// must also reach into lists and shared pointers.
struct Offer {
  int price = 1;
  Ref<Node> shownBy;
  static void Describe(Fields<Offer>& fields) { fields.Add<&Offer::price>("price").Add<&Offer::shownBy>("shownBy"); }
};

struct Lamp : Component {
  Color color;
  int power = 40;
  // No content sets this; it is expected to be true for a lamp placed below a mirrored node.
  bool isMirrored = false;
  static void Describe(Fields<Lamp>& fields) {
    fields.Add<&Lamp::color>("color").Add<&Lamp::power>("power").Add<&Lamp::isMirrored>("isMirrored");
  }
};

struct Chamber : Component {
  std::string id;
  // Room.json gives no value for door, lamp or spots, so the builder has to find them itself: the
  // Door node, the lamp under Corner and the children of Spots.
  Ref<Node> door;
  Ref<Lamp> lamp;
  std::vector<Ref<Node>> spots;
  std::vector<Offer> offers;
  std::shared_ptr<Offer> special;
  bool wasCreated = false;

  static void Describe(Fields<Chamber>& fields) {
    fields.Add<&Chamber::id>("id").Required();
    fields.Add<&Chamber::door>("door").Add<&Chamber::lamp>("lamp").Add<&Chamber::spots>("spots");
    fields.Add<&Chamber::offers>("offers").Add<&Chamber::special>("special");
  }
  // Shows that the callback ran, both for built and for cloned components.
  void OnCreated() override { wasCreated = true; }
};

/// Content with one kind of room, used twice in a scene.
struct Fixture {
  Fixture() {
    RegisterComponent<Lamp>("Lamp");
    RegisterComponent<Chamber>("Chamber");
    // Gives a colour a name, so that "sun" in the lamp prefab reads as #FFC62E.
    folder.Write("config/Palette.json", R"({"sun": "#FFC62E"})");
    folder.Write("prefabs/Things/Lamp.json", R"({"components": {"Lamp": {"color": "sun"}}})");
    // A null parameter has no default and must be given. "$power" passes the value itself, here a
    // number, while "${id}!" puts it into a text, so the id R1 makes a node named "R1!".
    folder.Write("prefabs/Room.json", R"({
  // a comment
  "parameters": {"id": null, "power": 60, "label": "${id}!"},
  "components": {"Chamber": {"id": "$id", "offers": [{"price": 7, "shownBy": "Door"}], "special": {"shownBy": "Room"}}},
  "children": [
    {"name": "Door", "position": [1, 0, 2], "rotation": 30},
    {"name": "$label"},
    {"name": "Corner", "children": [{"prefab": "Things/Lamp", "components": {"Lamp": {"power": "$power"}}}]},
    {"name": "Spots", "children": [{"name": "A"}, {"name": "B"}]}
  ]
})");
    // A position of two numbers means x and z. The suite changes a node deep in its prefab by
    // path: colour and activity are replaced, but the power of 100 that came through the parameter
    // remains.
    folder.Write("scenes/House.json", R"({"nodes": [
  {"name": "Floor", "children": [
    {"prefab": "Room", "with": {"id": "R1"}, "position": [4, -3]},
    {"prefab": "Room", "name": "Suite", "with": {"id": "R2", "power": 100}, "mirrored": true,
     "change": {"Corner/Lamp": {"active": false, "components": {"Lamp": {"color": "#102030"}}}},
     "components": {"Chamber": {"offers": []}}}
  ]}
]})");
  }

  AppSetup Setup() const {
    AppSetup setup;
    setup.contentFolder = folder.path;
    return setup;
  }

  // Though declared last, it is constructed before the constructor's body writes into it.
  tests::TemporaryFolder folder;
};

void Steps(App& app, int count) {
  for (int i = 0; i < count; ++i) app.Step();
}

}  // namespace

TEST_CASE("a scene is made from placed prefabs with parameters and changes") {
  const Fixture content;
  App app(content.Setup());
  LogCapture log;
  // The load runs on as a task that nobody waits for; the steps below let it finish.
  app.scenes.Load("House", SceneMode::Single).Detach();
  Steps(app, 2);
  CHECK(log.Lines().empty());
  const Scene& scene = *app.scenes.Find("House");
  const Node& room = *scene.Roots()[0]->Find("Room");
  const Node& suite = *scene.Roots()[0]->Find("Suite");
  CHECK(room.LocalPosition() == vec3(4, 0, -3));
  CHECK(room.Find("R1!"));

  const Chamber& first = room.Need<Chamber>();
  CHECK(first.id == "R1");
  CHECK(first.wasCreated);
  CHECK(first.door == room.Find("Door"));
  CHECK(first.lamp->power == 60);
  CHECK_FALSE(first.lamp->isMirrored);
  // The suite's lamp is inactive, so the search has to include inactive nodes.
  CHECK(suite.GetBelow<Lamp>(true)->isMirrored);
  CHECK(first.lamp->color == Color::FromHex("#FFC62E"));
  REQUIRE(first.spots.size() == 2);
  CHECK(first.spots[1]->Name() == "B");
  CHECK(first.offers[0].shownBy == room.Find("Door"));
  CHECK(first.special->shownBy == &room);

  const Chamber& second = suite.Need<Chamber>();
  CHECK(second.lamp->power == 100);
  CHECK(second.lamp->color == Color::FromHex("#102030"));
  CHECK(!second.lamp->GetNode().IsActive());
  CHECK(second.offers.empty());
  // Mirroring turns x = 1 into -1 and the door's 30 degrees into -30, which reads as 330.
  CHECK(suite.Find("Door")->LocalPosition() == vec3(-1, 0, 2));
  CHECK(ToEuler(suite.Find("Door")->LocalRotation()).y == doctest::Approx(330));
}

TEST_CASE("references inside a cloned node point into the clone, which shares nothing with the original") {
  const Fixture content;
  App app(content.Setup());
  app.scenes.Load("House", SceneMode::Single).Detach();
  Steps(app, 2);
  Node& floor = *app.scenes.Find("House")->Roots()[0];
  Chamber& original = floor.Find("Room")->Need<Chamber>();
  // Differs from the 1 that content leads to, so the clone must copy the present state and not
  // build the prefab anew.
  original.special->price = 3;
  Node& copy = app.assets.Clone(original.GetNode(), floor);
  const Chamber& copied = copy.Need<Chamber>();
  CHECK(copied.wasCreated);
  CHECK(copied.door == copy.Find("Door"));
  CHECK(copied.lamp->GetNode().IsChildOf(copy));
  CHECK(copied.offers[0].shownBy == copy.Find("Door"));
  original.special->price = 4;
  // The shared pointer's target was copied too; a clone sharing it would now see 4.
  CHECK(copied.special->price == 3);
}

TEST_CASE("errors in content are logged with file and line, and the rest is built") {
  const Fixture content;
  // The expected messages name lines of this text, counted from the opening brace, so moving a
  // line break here changes them.
  content.folder.Write("scenes/Broken.json", R"({"nodes": [
  {"name": "A", "components": {
    "Lamp": {"colour": "sun",
             "power": "much"},
    "Lmap": {}}},
  {"prefab": "Room",
   "with": {"size": 3}},
  {"prefab": "Nothing"},
  {"name": "B", "colr": 1, "components": {"Chamber": {"id": "x", "door": "Gate"}}}
]})");
  App app(content.Setup());
  LogCapture log;
  const auto nodes = app.assets.BuildScene("Broken");
  // The entry with the unknown prefab still yields a node, so B stays at index 3.
  CHECK(nodes.size() == 4);
  CHECK(nodes[3]->Need<Chamber>().id == "x");
  const char* expected[] = {"Broken.json:3: unknown field",
                            "Broken.json:4: whole number expected",
                            "Broken.json:5: there is no component \"Lmap\"; did you mean \"Lamp\"?",
                            "Broken.json:6: the prefab needs \"id\"",
                            "Broken.json:7: the prefab has no such parameter",
                            "Broken.json:8: there is no \"Nothing\"",
                            "Broken.json:9: unknown field",
                            "Broken.json:9: there is no node \"Gate\""};
  for (const char* text : expected) {
    CAPTURE(text);
    CHECK(log.Count(text) == 1);
  }
  content.folder.Write("scenes/Cut.json", "{\n \"nodes\": [\n");
  // A file that ends too early can't be built in part, so it throws instead of logging.
  CHECK_THROWS_WITH_AS(app.assets.BuildScene("Cut"), doctest::Contains("Cut.json:3"), std::runtime_error);
  // Palette.json exists, but the path leads out of the scenes folder and must be refused.
  CHECK_THROWS(app.assets.BuildScene("../config/Palette"));
}

TEST_CASE("instances arrive in a later frame, in order, and not for callers that no longer exist") {
  const Fixture content;
  App app(content.Setup());
  Node& parent = app.scenes.Create("Test").CreateNode("parent");
  std::vector<std::string> arrived;
  const auto note = [&](const char* name) {
    // Takes the name by value because the handler outlives this call; a null node, which means
    // failure, is noted as "nothing".
    return Handler<Node*>([&arrived, name](Node* node) { arrived.push_back(node ? name : "nothing"); });
  };
  struct Asker : Mortal {
    Task<> Ask(Ref<Node> below) { co_await App::Get().assets.Instantiate("Things/Lamp", below); }
  };
  auto asker = std::make_unique<Asker>();
  asker->Ask(parent).Detach();
  app.assets.Instantiate("Things/Lamp", parent, note("first"));
  app.assets.Instantiate("Missing", parent, note("never"));
  app.assets.Instantiate("Things/Lamp", parent, note("last"));
  // Destroyed while its request is still waiting, so its lamp must not appear: two children are
  // expected below, not three.
  asker.reset();
  CHECK(parent.Children().empty());
  LogCapture log;
  app.Step();
  // The failed request is answered too, and keeps its place between the others.
  CHECK(arrived == std::vector<std::string>{"first", "nothing", "last"});
  CHECK(parent.Children().size() == 2);
  CHECK(log.Count("Missing") == 1);
}

TEST_CASE("assets load once for all who hold them, and failures reach everybody who waits") {
  const Fixture content;
  // Four pixels of four channels, each 200, alpha included.
  Picture red{2, 2, std::vector<std::uint8_t>(16, 200)};
  std::filesystem::create_directories(content.folder.path / "sprites");
  WritePng(red, content.folder.path / "sprites/Coin.png");
  // 40 bytes hold the PNG signature and header but no pixel data, so the file is recognised and
  // then fails.
  content.folder.Write("sprites/Torn.png", content.folder.Read("sprites/Coin.png").substr(0, 40));
  App app(content.Setup());
  const SpriteRef coin("Coin"), sameCoin("Coin"), torn("Torn");
  std::vector<std::string> failed;
  app.assets.onFailed.Add([&](std::string key, std::string) { failed.push_back(key); });
  app.assets.Load(coin);
  app.assets.Load(sameCoin);
  app.assets.Load(torn);
  CHECK(coin.Handle().Status() == LoadState::Loading);
  app.Step();
  const auto sprite = coin.Handle().Get();
  REQUIRE(sprite);
  CHECK(sprite == sameCoin.Handle().Get());
  CHECK(sprite->size == vec2(2, 2));
  const auto& page = static_cast<const AtlasTexture&>(*sprite->texture);
  REQUIRE(page.fresh.size() == 1);
  const auto& [left, top, sizes] = page.fresh[0];
  // The sprite's area is in fractions of the page. Multiplied by the page size it gives pixels,
  // and subtracting the corner of the fresh piece gives the place within that piece.
  const auto x = static_cast<std::size_t>(sprite->area.x * page.picture.width) - left,
             y = static_cast<std::size_t>(sprite->area.y * page.picture.height) - top;
  // 200 * 200 / 255 is 156.9, rounded to 157.
  CHECK(sizes->front().pixels[(y * sizes->front().width + x) * 4] == 157);  // premultiplied with its alpha
  CHECK(torn.Handle().Status() == LoadState::Failed);
  CHECK(failed == std::vector<std::string>{"Torn"});
  app.assets.Release(coin);
  CHECK(!coin.Handle().IsValid());
}

TEST_CASE("releasing a picture doesn't cancel a new request for it") {
  App app;
  const auto load = [&app] { return app.assets.Load<Sprite>("Icons/Gem"); };
  const auto arrive = [&app](const AssetHandle<Sprite>& handle) {
    while (!handle.IsDone()) app.Step();
    return handle.Status() == LoadState::Done;
  };
  AssetHandle<Sprite> first = load();
  REQUIRE(arrive(first));
  // Asked for while the first handle is still held, then the first is dropped; the second must
  // arrive all the same.
  const AssetHandle<Sprite> second = load();
  first = {};
  CHECK(arrive(second));
}

TEST_CASE("a missing bundle has a download size until it has arrived, and fails without a network") {
  const Fixture content;
  content.folder.Write("hotels/Hotel_2/Scene.json", "{\"nodes\": []}");
  App app(content.Setup());
  Bundles& bundles = app.assets.bundles;
  const auto sizeOf = [&](const char* key) {
    const auto size = bundles.AskSize(key);
    // The answer comes with the next frame, so reading it before the step would be too early.
    app.Step();
    return *size.Get();
  };
  CHECK(sizeOf("Hotel_2") == 0);
  bundles.ClearCache();
  // The scene text written above is 13 bytes long.
  CHECK(sizeOf("Hotel_2") == 13);
  // An unknown bundle also answers 0, so a size of 0 doesn't prove that the bundle exists.
  CHECK(sizeOf("Hotel_3") == 0);

  bundles.failure = "no network";
  const auto failed = bundles.Download("Hotel_2");
  app.Step();
  CHECK(failed.Error() == "no network");
  CHECK_THROWS_WITH(app.assets.BuildScene("Hotel_2"), doctest::Contains("no network"));

  bundles.failure.clear();
  // 260 bytes per second are 4.33 per frame, a third of the bundle.
  bundles.bytesPerSecond = 13 * 20;  // three frames
  const auto download = bundles.Download("Hotel_2");
  app.Step();
  CHECK(bundles.Progress("Hotel_2") == doctest::Approx(1.0 / 3));
  CHECK(!download.IsDone());
  for (int i = 0; i < 3; ++i) app.Step();
  CHECK(download.Status() == LoadState::Done);
  CHECK(sizeOf("Hotel_2") == 0);
  CHECK(app.assets.BuildScene("Hotel_2").empty());
}
