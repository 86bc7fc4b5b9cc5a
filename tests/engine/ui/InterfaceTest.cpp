/*
 * Drives the interface as a player would, with taps, drags and typed letters, and checks layout,
 * touches and painting. A Screen holds an app whose root node is both rectangle and canvas;
 * widgets are added below it, and a step or LayOutNow brings their places up to date. Positions
 * are in canvas units from the middle of the screen, y upwards, and EdgesOf turns a widget's place
 * into the same units. CountedButton counts clicks, so a case can tell which of several
 * overlapping widgets took a touch.
 */
#include "engine/ui/Interface.h"

#include <doctest/doctest.h>

#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/WorldAnchor.h"
#include "tests/engine/ui/Touch.h"

using namespace engine;
using namespace tests;

namespace {

// The members depend on each other in this order: the scene needs the app, and the root needs the
// scene. The step in the constructor gives the root its size before widgets are added.
struct Screen {
  App app;
  Scene& scene = app.scenes.Create("Test");
  Node& root = scene.CreateNode("Screen");

  Screen() {
    root.Add<Rectangle>();
    root.Add<Canvas>();
    app.Step();
  }
};

void LetPass(double seconds) {
  // The added 0.5 rounds to the nearest frame, so 0.35 seconds are 21 steps. It steps the current
  // app, so one must exist.
  for (int i = 0; i < static_cast<int>(seconds * 60 + 0.5); ++i) App::Get().Step();
}

struct CountedButton {
  explicit CountedButton(Node& parent, std::string name, vec2 size, vec2 position = vec2(0))
      : button(AddWidget<Button>(parent, std::move(name), size, position)) {
    // The callback keeps a pointer to this object, so a CountedButton mustn't move in memory.
    button.onClick.Add([this] { ++clicks; });
    // Switches off the pause after a click, so that cases can tap in quick succession.
    button.rest = 0;
    LetPass(0.35);  // until it takes a touch
  }
  Button& button;
  int clicks = 0;
};

bool IsNear(vec2 a, vec2 b) { return glm::distance(a, b) < 0.01f; }

/// Lower left and upper right of a widget, seen from the middle of the screen.
vec4 EdgesOf(const Rectangle& rectangle) {
  // Divides by kUnit to get from world to canvas units. The result holds left, bottom, right and
  // top; the size is added as it is, so a scaled widget would give wrong upper edges.
  const vec2 low = vec2(rectangle.GetNode().ToWorld(vec3(rectangle.Corner(), 0))) / Canvas::kUnit;
  return {low, low + rectangle.Size()};
}

}  // namespace

TEST_CASE("a lifted widget keeps its place and size among its neighbours") {
  Screen screen;
  auto& column = AddWidget<LayoutGroup>(screen.root, "Column", {400, 800});
  auto& first = AddWidget<LayoutGroup>(column.GetNode(), "First", {400, 0});
  // First takes its height of 200 from the picture inside it.
  first.GetNode().Need<Rectangle>().fitsHeight = true;
  AddWidget<Image>(first.GetNode(), "Picture", {400, 200});
  auto& second = AddWidget<Image>(column.GetNode(), "Second", {400, 100}).GetNode().Need<Rectangle>();
  screen.app.Step();
  const vec4 firstEdges = EdgesOf(first.GetNode().Need<Rectangle>()), secondEdges = EdgesOf(second);
  REQUIRE(firstEdges.w - firstEdges.y == 200);
  // A canvas of its own lifts the widget. The column must still count it, or Second would move up
  // into its place.
  first.GetNode().Add<Canvas>().order = 10;
  screen.app.Step();
  CHECK(glm::distance(EdgesOf(first.GetNode().Need<Rectangle>()), firstEdges) < 0.01f);
  CHECK(glm::distance(EdgesOf(second), secondEdges) < 0.01f);
}

TEST_CASE("rectangles follow the edges of their parent") {
  Screen screen;
  auto& card = AddWidget<Rectangle>(screen.root, "Card", {1000, 800});
  struct Case {
    const char* fields;
    vec4 edges;  // in the card, from its middle
  };
  // The card reaches from -500 to 500 and from -400 to 400. So left 40 gives -460 and top 20 gives
  // 380. With left and right both set, the width of 200 gives way to 1000 - 10 - 30 = 960. In the
  // last case the anchors span the right half, 0 to 500, and the size of -20 takes 10 off each
  // side.
  for (const Case& c : {
           Case{R"({"size": [200, 100]})", {-100, -50, 100, 50}},
           Case{R"({"size": [200, 100], "position": [30, 10]})", {-70, -40, 130, 60}},
           Case{R"({"size": [200, 100], "left": 40, "top": 20})", {-460, 280, -260, 380}},
           Case{R"({"size": [200, 100], "right": 40, "bottom": 20, "pivot": [0, 1]})", {260, -380, 460, -280}},
           Case{R"({"size": [200, 100], "left": 10, "right": 30})", {-490, -50, 470, 50}},
           Case{R"({"fills": true})", {-500, -400, 500, 400}},
           Case{R"({"anchorMin": [0.5, 0], "anchorMax": [1, 1], "size": [-20, 0]})", {10, -400, 490, 400}},
       }) {
    CAPTURE(c.fields);
    auto node = std::make_unique<Node>("Child");
    auto& child = node->Add<Rectangle>();
    // The fields are read before the node has a parent, so the edges can only be worked out once
    // it joins the card.
    REQUIRE(FromJsonText(c.fields, *TypeOfValue<Rectangle>(), &child));
    card.GetNode().Add(std::move(node));
    CHECK(glm::distance(EdgesOf(child), c.edges) < 0.01f);

    card.SetWidth(1200);
    screen.app.Step();
    // The card grows by 100 on each side. Only children that hang on its left edge, those starting
    // left of -450, have to follow it by -100; for the others the check is skipped.
    const float left = c.edges.x < -450 ? -100 : 0;
    if (left != 0) CHECK(EdgesOf(child).x == doctest::Approx(c.edges.x + left));
    card.SetWidth(1000);
    screen.app.Step();
    CHECK(glm::distance(EdgesOf(child), c.edges) < 0.01f);

    // Whoever moves the node moves the widget for good.
    child.GetNode().SetLocalPosition(child.GetNode().LocalPosition() + vec3(5, 7, 0));
    // Changing the height and back makes the layout work again with the same result, which would
    // undo the move if it weren't kept.
    card.SetHeight(801);
    card.SetHeight(800);
    screen.app.Step();
    CHECK(glm::distance(EdgesOf(child), c.edges + vec4(5, 7, 5, 7)) < 0.01f);
    Destroy(child.GetNode());
    screen.app.Step();
  }
}

TEST_CASE("a canvas keeps the reference size inside every window") {
  struct Case {
    int width, height;
    vec2 size;
  };
  // The reference size is 1242 x 2688, and the tighter side sets the scale. At 900 x 2100 that is
  // the width, 900 / 1242, so the height grows to 2898; at 1500 x 2000 it is the height, so the
  // width grows to 2016.
  for (const Case& c : {Case{621, 1344, {1242, 2688}}, Case{900, 2100, {1242, 2898}}, Case{1500, 2000, {2016, 2688}}}) {
    AppSetup setup;
    setup.screenWidth = c.width;
    setup.screenHeight = c.height;
    App app(std::move(setup));
    Node& root = app.scenes.Create("Test").CreateNode("Screen");
    const auto& rectangle = root.Add<Rectangle>();
    root.Add<Canvas>();
    app.Step();
    CHECK(IsNear(rectangle.Size(), c.size));
  }
}

TEST_CASE("layout groups arrange their children in columns and grids") {
  Screen screen;
  auto& list = AddWidget<LayoutGroup>(screen.root, "List", {600, 100});
  auto& area = list.GetNode().Need<Rectangle>();
  // Left, right, top and bottom, as the sums below show.
  list.padding = {20, 20, 30, 10};
  list.spacing = vec2(8);
  list.align = {0, 1};
  std::vector<Rectangle*> rows;
  for (const float height : {100.0f, 60.0f, 40.0f}) {
    rows.push_back(&AddWidget<Rectangle>(list.GetNode(), "Row", {200, height}));
  }
  // Distance from the list's upper edge down to the upper edge of each row, rounded to whole
  // units.
  const auto tops = [&] {
    std::vector<int> found;
    const float top = EdgesOf(area).w;
    for (const Rectangle* row : rows) found.push_back(static_cast<int>(std::lround(top - EdgesOf(*row).w)));
    return found;
  };

  SUBCASE("a column grows with its rows, and closes the gap of a hidden one") {
    area.fitsHeight = true;
    screen.app.interface.LayOutNow(list.GetNode());
    CHECK(area.Size().y == 30 + 100 + 8 + 60 + 8 + 40 + 10);
    // 30 of padding, then 30 + 100 + 8 = 138, then 138 + 60 + 8 = 206.
    CHECK(tops() == std::vector{30, 138, 206});
    rows[0]->GetNode().SetActive(false);
    rows[1]->GetNode().Add<LayoutElement>().preferred.y = 90;
    screen.app.interface.LayOutNow(list.GetNode());
    CHECK(area.Size().y == 30 + 90 + 8 + 40 + 10);
    CHECK(rows[1]->Size().y == 90);
    // The hidden row takes its spacing with it: 30 + 90 + 8 = 128.
    CHECK(tops()[2] == 128);
  }
  SUBCASE("a column stretches its rows and shares out the rest") {
    area.SetHeight(400);
    list.stretchesAcross = true;
    rows[1]->GetNode().Add<LayoutElement>().share = 1;
    rows[2]->GetNode().Add<LayoutElement>().isIgnored = true;
    screen.app.Step();
    CHECK(IsNear(rows[0]->Size(), {560, 100}));
    // Padding leaves 560 x 360. The first row and one gap take 108 of the height, and the row with
    // a share gets the other 252. The ignored row counts for neither.
    CHECK(IsNear(rows[1]->Size(), {560, 252}));
    CHECK(IsNear(rows[2]->Size(), {200, 40}));
    CHECK(IsNear(rows[2]->Position(), {0, 0}));
  }
  SUBCASE("a grid wraps, and aligns its last row by itself") {
    list.direction = LayoutDirection::Grid;
    list.padding = {};
    list.align = {0.5f, 1};
    list.cellSize = {250, 80};
    area.fitsHeight = true;
    screen.app.Step();
    // Two cells and their gap take 508 of 600, a third doesn't fit. Two rows of 80 and a gap of 8
    // make 168.
    CHECK(area.Size().y == 168);
    CHECK(tops() == std::vector{0, 0, 88});
    CHECK(EdgesOf(*rows[0]).x == -254);
    // The last row holds one cell, centred by itself: half of 250 to the left. The full row above
    // starts at half of 508.
    CHECK(EdgesOf(*rows[2]).x == -125);
  }
}

TEST_CASE("a text on several lines shrinks rather than cut a word") {
  Screen screen;
  auto& text = AddWidget<Text>(screen.root, "Text", {300, 300});
  text.wraps = true;
  text.text = "Moonlightpass, please";
  // The widest word at full size, with its comma, as no line may break between them.
  const float word = MakeTextBlock(screen.app.interface.Fonts(), "Moonlightpass,", {.fontSize = text.fontSize}).size.x;
  CHECK(text.FittingSize({word + 1, 300}) == text.fontSize);
  // The text could fit by breaking lines, but the word can't, so the size shrinks just as the
  // width does.
  CHECK(text.FittingSize({0.9f * word, 300}) == doctest::Approx(0.9f * text.fontSize));
  // Stops at the smallest allowed share of the font size, even though the word is still too wide.
  CHECK(text.FittingSize({0.3f * word, 900}) == text.fontSize * text.smallest);
}

TEST_CASE("the topmost receiver takes the touch") {
  Screen screen;
  CountedButton below(screen.root, "Below", {400, 400});
  CountedButton above(screen.root, "Above", {400, 400}, {300, 0});

  // Below covers x from -200 to 200 and Above from 100 to 500, so 150 lies on both and -150 only
  // on Below. Every subcase starts with one click on each.
  Tap({150, 0});
  CHECK(above.clicks == 1);
  CHECK(below.clicks == 0);
  Tap({-150, 0});
  CHECK(below.clicks == 1);

  SUBCASE("a click ends where it began") {
    Press({-150, 0});
    CHECK(below.button.IsPressed());
    Move({-150, 600});
    CHECK(!below.button.IsPressed());
    Release({-150, 600});
    Press({-150, 0});
    // Pressed on one button and released on the other: neither counts it.
    Release({300, 0});
    CHECK(below.clicks == 1);
    CHECK(above.clicks == 1);
  }
  SUBCASE("a button scaled to nothing can't be touched") {
    above.button.GetNode().SetLocalScale(0);
    Tap({150, 0});
    Tap({300, 0});
    CHECK(above.clicks == 1);
    // The tap at 150 falls through to Below. The one at 300 lies outside Below and hits nothing.
    CHECK(below.clicks == 2);
  }
  SUBCASE("a disabled button still blocks the touch") {
    above.button.isInteractable = false;
    Tap({150, 0});
    CHECK(above.clicks == 1);
    above.button.isInteractable = true;
    auto& group = above.button.GetNode().Add<Group>();
    group.isInteractable = false;
    Tap({150, 0});
    // Neither count has changed: a group that takes no input still stops the touch, until
    // blocksTouches is off as well.
    CHECK(above.clicks + below.clicks == 2);
    group.blocksTouches = false;
    Tap({150, 0});
    CHECK(below.clicks == 2);
  }
  SUBCASE("a widget that covers the button between press and release stops the click") {
    Press({150, 0});
    AddWidget<TouchTarget>(screen.root, "Cover", {2000, 2000});
    Release({150, 0});
    CHECK(above.clicks == 1);
  }
  SUBCASE("a button destroyed while it is held isn't called any more") {
    Press({150, 0});
    Destroy(above.button.GetNode());
    Release({150, 0});
    CHECK(above.clicks == 1);
    // The button underneath gets no click either, since the press didn't begin on it.
    CHECK(below.clicks == 1);
  }
  SUBCASE("a small button can be touched around its edges") {
    CountedButton small(screen.root, "Small", {40, 40}, {0, 600});
    // Reaches 66 from the middle instead of 20, so 60 is a hit and 70 is not.
    small.button.smallestSize = vec2(132);
    Tap({60, 600});
    CHECK(small.clicks == 1);
    Tap({70, 600});
    CHECK(small.clicks == 1);
  }
  SUBCASE("an error in a click costs a log line") {
    LogCapture log;
    above.button.onClick.Add([] { throw std::runtime_error("no such room"); });
    Tap({150, 0});
    // The counting callback was added first and has run before the other one throws.
    CHECK(above.clicks == 2);
    CHECK(log.Count("no such room") == 1);
  }
}

TEST_CASE("the second tap of a quick pair counts for nothing, whatever lies under the finger now") {
  Screen screen;
  CountedButton price(screen.root, "Price", {400, 400}), next(screen.root, "Next", {400, 400});
  // The constructor has set rest to 0, so the pause under test is put back here.
  price.button.rest = next.button.rest = 0.3f;
  next.button.GetNode().SetActive(false);
  SUBCASE("it is the same button") {}
  SUBCASE("it is another button, which the first tap has shown") {
    // Next appears on top of Price under the finger, so a quick second tap would hit it if the
    // pause held only for the button clicked.
    price.button.onClick.Add([&] { next.button.GetNode().SetActive(true); });
  }
  for (const double gap : {0.06, 0.25, 0.35}) {
    CAPTURE(gap);
    Tap({0, 0});
    LetPass(gap);
    Tap({0, 0});
    // Adds both counts, as the second tap may land on either button.
    CHECK(price.clicks + next.clicks == (gap < 0.3 ? 1 : 2));
    next.button.GetNode().SetActive(false);
    price.clicks = next.clicks = 0;
    // Lets the pause of the last click run out before the next gap is tried.
    LetPass(0.35);
  }
}

TEST_CASE("a node is lifted above an overlay and put back") {
  Screen screen;
  CountedButton first(screen.root, "First", {400, 400});
  CountedButton second(screen.root, "Second", {400, 400}, {300, 0});
  Node& overlay = screen.scene.CreateNode("Overlay");
  overlay.Add<Rectangle>();
  overlay.Add<Canvas>().order = 10;
  AddWidget<TouchTarget>(overlay, "Shade", {5000, 5000});
  Tap({-150, 0});
  CHECK(first.clicks == 0);

  auto& lift = first.button.GetNode().Add<Canvas>();
  lift.order = 12;
  Tap({150, 0});
  // First now lies above the overlay's 10, and also above Second, which overlaps it here and comes
  // later among the children.
  CHECK(first.clicks == 1);
  // Lifting doesn't move the node among its siblings, so its old place needs no restoring.
  CHECK(screen.root.Children().front().get() == &first.button.GetNode());
  Tap({400, 0});
  CHECK(second.clicks == 0);

  Destroy(lift);
  // Without its canvas the button is under the shade again, and the tap changes nothing.
  Tap({150, 0});
  CHECK(first.clicks == 1);
  Destroy(overlay);
  Tap({150, 0});
  CHECK(second.clicks == 1);
}

TEST_CASE("a list scrolls under the finger") {
  Screen screen;
  auto& view = AddWidget<ScrollView>(screen.root, "List", {600, 1000});
  auto& content = AddWidget<LayoutGroup>(view.GetNode(), "Content", {600, 0});
  auto& area = content.GetNode().Need<Rectangle>();
  area.fitsHeight = true;
  // Hung from the middle of the upper edge, so the content grows downwards and offset 0 shows its
  // first row.
  area.pivot = area.anchorMin = area.anchorMax = {0.5f, 1};
  area.SetPosition({0, 0});
  view.content = area;
  // Held by pointer, because a growing vector would move the buttons and their callbacks keep
  // their addresses.
  std::vector<std::unique_ptr<CountedButton>> rows;
  for (int i = 0; i < 10; ++i)
    rows.push_back(std::make_unique<CountedButton>(content.GetNode(), "Row", vec2(600, 200)));
  int scrolls = 0;
  view.onScrolled.Add([&] { ++scrolls; });
  screen.app.Step();
  // Forgets what the first layout may have reported.
  scrolls = 0;

  // Ten rows of 200 in a view of 1000 leave 1000 to scroll.
  CHECK(view.LargestOffset() == 1000);
  CHECK(view.Offset() == 0);
  Tap({0, 400});
  CHECK(rows[0]->clicks == 1);

  Press({0, 0});
  CHECK(rows[2]->button.IsPressed());
  for (int i = 1; i <= 10; ++i) Move({0, i * 30.0f});
  // Once the drag scrolls the list, the row under the finger loses its press, so the release isn't
  // a click.
  CHECK(!rows[2]->button.IsPressed());
  CHECK(view.Offset() == doctest::Approx(300));
  CHECK(scrolls == 10);
  Release({0, 300});
  CHECK(rows[2]->clicks == 0);
  for (int i = 0; i < 200; ++i) screen.app.Step();
  CHECK(view.Offset() > 400);  // it went on by itself
  CHECK(view.Offset() <= 1000.5f);

  view.SetOffset(1000);
  CHECK(view.Offset() == doctest::Approx(1000));
  view.Show(rows[1]->button.GetNode().Need<Rectangle>());
  // The second row begins 200 below the top of the content. It lay above the view, so the list
  // goes back just far enough to show it.
  CHECK(view.Offset() == doctest::Approx(200));
  Press({0, 0});
  for (int i = 1; i <= 10; ++i) Move({0, i * -60.0f});
  // From 200, a drag of 600 the other way passes the start of the list. After the release it has
  // to come back to 0.
  CHECK(view.Offset() < 0);  // pulled beyond its end
  Release({0, -600});
  for (int i = 0; i < 200; ++i) screen.app.Step();
  CHECK(view.Offset() == doctest::Approx(0).epsilon(0.001));

  Press({0, 0});
  for (int i = 1; i <= 10; ++i) Move({0, i * -60.0f});
  // No release follows, yet the list must return from beyond its end just the same.
  screen.app.interface.LoseTouch();  // something else takes the finger
  for (int i = 0; i < 200; ++i) screen.app.Step();
  CHECK(view.Offset() == doctest::Approx(0).epsilon(0.001));
}

TEST_CASE("a widget can't be touched where a mask cuts it off") {
  Screen screen;
  auto& window = AddWidget<Mask>(screen.root, "Window", {400, 400});
  CountedButton inside(window.GetNode(), "Long", {400, 1200});
  Tap({0, 190});
  CHECK(inside.clicks == 1);
  // Within the button, which reaches up to 600, but above the mask's edge at 200.
  Tap({0, 250});
  CHECK(inside.clicks == 1);
}

TEST_CASE("a text input takes letters up to its limit while it is selected") {
  Screen screen;
  auto& input = AddWidget<TextInput>(screen.root, "Name", {600, 100});
  input.longest = 4;
  std::string ended;
  input.onEnded.Add([&](std::string text) { ended = text; });
  screen.app.interface.Type("x");
  Tap({0, 0});
  // The backspace removes only "ö", a whole character of two bytes. The limit counts characters
  // too: "Жabc" is four of them in five bytes, and "d" is dropped.
  for (const char* typed : {"Ж", "ö", "\b", "a", "b", "c", "d"}) screen.app.interface.Type(typed);
  CHECK(input.Value() == "Жabc");
  // A tap outside ends the input and reports its value; letters typed afterwards are ignored.
  Tap({0, 900});
  CHECK(ended == "Жabc");
  screen.app.interface.Type("x");
  CHECK(input.Value() == "Жabc");
}

namespace {

// Reports itself as visible, so that the canvas case has painted quads to look at.
struct SeenRenderer : Renderer {
  using Renderer::Renderer;
  bool IsVisible() const override { return true; }
};

}  // namespace

TEST_CASE("a canvas is painted anew only when something on it has changed, and without what can't be seen") {
  AppSetup setup;
  setup.renderer = std::make_unique<SeenRenderer>(621, 1344);
  App app(std::move(setup));
  Node& root = app.scenes.Create("Test").CreateNode("Screen");
  root.Add<Rectangle>();
  root.Add<Canvas>();
  auto& first = AddWidget<Image>(root, "First", {100, 100});
  AddWidget<Image>(root, "Second", {100, 100});
  app.Step();
  REQUIRE(app.renderer.canvases.size() == 1);
  const QuadLayer& layer = *app.renderer.canvases[0];
  REQUIRE(layer.quads.size() == 2);
  // Runs one step and tells by how much the layer's version has risen, which is 0 if nothing was
  // painted.
  const auto paints = [&] {
    const unsigned before = layer.version;
    app.Step();
    return layer.version - before;
  };
  CHECK(paints() == 0);
  first.color.a = 0.5f;
  CHECK(paints() == 1);
  CHECK(layer.quads[0].top.a == 0.5f);
  first.GetNode().SetLocalPosition({10, 0, 0});
  CHECK(paints() == 1);
  // The left edge: 10 minus half the width of 100, in world units.
  CHECK(layer.quads[0].corner.x == doctest::Approx(-40 * Canvas::kUnit));
  first.GetNode().SetSiblingIndex(1);
  CHECK(paints() == 1);
  // First is now the later sibling, so its quad comes second and is drawn over the other.
  CHECK(layer.quads[1].top.a == 0.5f);
  root.Add<Group>().alpha = 0.5f;
  CHECK(paints() == 1);
  // The group's alpha multiplies the image's own: 0.5 * 0.5.
  CHECK(layer.quads[1].top.a == 0.25f);
  first.color.a = 0;
  CHECK(paints() == 1);
  // A fully transparent image leaves no quad at all, just like the inactive one further down.
  CHECK(layer.quads.size() == 1);
  first.color.a = 1;
  CHECK(paints() == 1);
  CHECK(layer.quads.size() == 2);
  first.GetNode().SetActive(false);
  CHECK(paints() == 1);
  CHECK(layer.quads.size() == 1);
  CHECK(paints() == 0);
}

TEST_CASE("a bubble stays over its place in the world, a sign faces the player") {
  Screen screen;
  Node& eye = screen.scene.CreateNode("Eye");
  eye.SetLocalPosition({0, 10, -10});
  eye.LookAt(vec3(0));
  Camera& camera = eye.Add<Camera>();
  Node& thing = screen.scene.CreateNode("Thing");
  auto& anchor = AddWidget<WorldAnchor>(screen.root, "Bubble", {100, 100});
  anchor.target = thing;
  Node& sign = screen.scene.CreateNode("Sign");
  sign.Add<FacesCamera>();
  screen.app.Step();
  // The camera looks at the origin, where the thing stands, so the bubble is in the middle of the
  // screen.
  CHECK(IsNear(vec2(anchor.GetNode().LocalPosition()), {0, 0}));
  // The sign looks the same way as the camera, not back towards it.
  CHECK(glm::dot(sign.Forward(), eye.Forward()) == doctest::Approx(1));

  thing.SetLocalPosition({1, 2, 3});
  screen.app.Step();
  // The viewport runs from 0 to 1, so 0.5 is taken off to count from the middle before scaling to
  // canvas units.
  const vec2 expected = (vec2(camera.WorldToViewport({1, 2, 3})) - 0.5f) * screen.root.Need<Rectangle>().Size();
  CHECK(glm::distance(vec2(anchor.GetNode().LocalPosition()), expected) < 0.1f);
  Destroy(thing);
  screen.app.Step();
  // With its target gone, the bubble stays where it last was.
  CHECK(glm::distance(vec2(anchor.GetNode().LocalPosition()), expected) < 0.1f);
}
