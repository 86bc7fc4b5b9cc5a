/*
 * Builds models from recipes and checks their geometry, colours and sharing. The first tests call
 * the shape makers and `BuildModel` directly, with recipes kept in memory by `Recipes`, and
 * compare volumes, areas, bounds, triangle counts or colour names with known values. Later ones
 * start an `App` and go through its model library and `ModelView`. Several of these name models
 * and parts of the content folder, so renaming one there breaks them.
 */
#include <doctest/doctest.h>

#include <chrono>
#include <filesystem>
#include <map>
#include <thread>

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/model/ModelLibrary.h"
#include "engine/model/ModelView.h"
#include "engine/model/Occlusion.h"
#include "engine/model/Shapes.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

/// Recipes by key, as they would stand in files.
struct Recipes {
  std::map<std::string, Recipe> all;

  // A base is merged in at once and must have been added before; recipes named by `use` are looked
  // up only in `Build`, so their order is free. An unknown key throws from `at` and fails the
  // test.
  Recipes& Add(const std::string& key, std::string_view json) {
    std::string problem;
    Recipe& recipe = all[key];
    REQUIRE_MESSAGE(FromJson(json, recipe, &problem), problem);
    if (!recipe.base.empty()) recipe.Inherit(all.at(recipe.base));
    return *this;
  }
  ModelForm Build(const std::string& key) {
    return BuildModel(all.at(key), [this](const std::string& used) -> const Recipe& { return all.at(used); });
  }
};

// Colours are stored per vertex as indices into `colorNames`. Runs of the same colour shrink to
// one name, so the result tells the order of the pieces: indices 0, 0, 1, 1, 0 give three names.
std::vector<std::string> ColorsOf(const ModelForm& form, std::size_t part) {
  std::vector<std::string> names;
  for (const std::uint16_t color : form.parts[part].colors) {
    if (names.empty() || names.back() != form.colorNames[color]) names.push_back(form.colorNames[color]);
  }
  return names;
}

void CheckBounds(const Mesh& mesh, vec3 min, vec3 max) {
  CHECK(glm::length(mesh.bounds.min - min) < 1e-3f);
  CHECK(glm::length(mesh.bounds.max - max) < 1e-3f);
}

}  // namespace

TEST_CASE("solid shapes are closed, face outwards and have their size") {
  const struct {
    const char* name;
    Geometry shape;
    float volume;
  } cases[] = {
      {"box", MakeBox({1, 2, 3}, 0.01f, false), 6},
      {"soft box", MakeBox({1, 2, 3}, 0.01f, true), 6},
      {"cylinder", MakeCylinder(1, 1, 2, 0.01f, 64), 6.28f},
      {"cone", MakeCylinder(1, 0.01f, 3, 0, 64), 3.17f},
      {"capsule", MakeCapsule(0.1f, 0.1f, 10, 32), 0.31f},
      {"ball", MakeBall({1, 2, 1}, -90, 48), 8.38f},
      {"half a ball", MakeBall({1, 1, 1}, 0, 64), 2.09f},
      {"lathe", MakeLathe({{0, 0}, {1, 0}, {1, 2}, {0, 2}}, 360, 64), 6.28f},
      {"ring", MakeRing(2, 0.5f, 360, 64), 8.2f},
  };
  for (const auto& each : cases) {
    CAPTURE(each.name);
    float volume = 0;
    // Three corners in a row form a triangle, and with the origin a tetrahedron whose signed
    // volume is added. The sum matches only if the surface is closed and its triangles face
    // outwards; a box of 1 x 2 x 3 gives 6.
    for (std::size_t i = 0; i < each.shape.corners.size(); i += 3) {
      const auto point = [&](int corner) { return each.shape.points[each.shape.corners[i + corner]]; };
      volume += glm::dot(point(0), glm::cross(point(1), point(2))) / 6;
    }
    CHECK(volume == doctest::Approx(each.volume).epsilon(0.06));
  }
}

TEST_CASE("flat shapes face up and cover their area") {
  const struct {
    const char* name;
    Geometry shape;
    float area;
  } cases[] = {
      {"plate", MakePlate({2, 3}, 0, 0, 0), 6},
      {"frame", MakePlate({2, 3}, 0, 0.5f, 0), 4},
      {"dented outline, either way round", MakePolygon({{0, 0}, {0, 2}, {1, 1}, {2, 2}, {2, 0}}), 3},
      {"grid", MakeGrid({2, 3}, 0.4f), 6},
      {"stroke", MakeStroke({{0, 0}, {10, 0}}, 0.1f), 1.015f},
  };
  for (const auto& each : cases) {
    CAPTURE(each.name);
    float area = 0;
    for (std::size_t i = 0; i < each.shape.corners.size(); i += 3) {
      const auto point = [&](int corner) { return each.shape.points[each.shape.corners[i + corner]]; };
      // The y part of the cross product counts area that faces up as positive and area that faces
      // down as negative. The frame is 2 x 3 less a hole of 1 x 2, so 4; the dented outline is a
      // square of 2 x 2 less a triangle of 1, so 3.
      area += glm::cross(point(1) - point(0), point(2) - point(0)).y / 2;
    }
    CHECK(area == doctest::Approx(each.area).epsilon(0.02));
  }
}

TEST_CASE("pieces are placed, repeated, mirrored and stretched") {
  Recipes recipes;
  recipes.Add("Row", R"({"pieces": [{"box": [1, 1, 1], "at": [2, 0, 0], "repeat": {"count": 3, "step": [0, 2, 0]}}]})")
      .Add("Pair", R"({"pieces": [{"box": [1, 1, 1], "at": [2, 0, 0], "mirror": true}]})")
      .Add("Wall", R"({"pieces": [{"use": "Pair", "stretch": [3, 1], "turn": [0, 90, 0]}]})")
      .Add("Giant", R"({"scale": 2, "pieces": [{"use": "Row"}]})");
  CheckBounds(recipes.Build("Row").parts[0].mesh, {1.5f, 0, -0.5f}, {2.5f, 5, 0.5f});
  CheckBounds(recipes.Build("Pair").parts[0].mesh, {-2.5f, 0, -0.5f}, {2.5f, 1, 0.5f});
  // A stretch is added to the size, not multiplied: the pair is 5 x 1 and becomes 8 x 2, and the
  // quarter turn lays its length along z.
  CheckBounds(recipes.Build("Wall").parts[0].mesh, {-1, 0, -4}, {1, 1, 4});
  CheckBounds(recipes.Build("Giant").parts[0].mesh, {3, 0, -1}, {5, 10, 1});
}

TEST_CASE("whoever uses a recipe decides what its colours mean") {
  Recipes recipes;
  recipes.Add("Hat", R"({"colors": {"band": "gold"}, "pieces": [{"ball": [1, 1, 1], "color": "band"}]})")
      .Add("Figure", R"({"colors": {"skin": "tan"}, "parts": [{"name": "head", "pivot": [0, 1, 0], "pieces": [
             {"ball": [2, 2, 2], "color": "skin"}]}]})")
      .Add("Guest", R"({"base": "Figure", "parts": [{"name": "head", "pieces": [
             {"use": "Hat", "at": [0, 3, 0]},
             {"use": "Hat", "at": [0, 6, 0], "colors": {"band": "skin+20% white"}}]}]})")
      .Add("Clown", R"({"base": "Guest", "colors": {"band": "red"}})");
  const ModelForm guest = recipes.Build("Guest");
  // Part 0 holds the pieces outside any named part, part 1 is the head. The guest gives no pivot,
  // so it comes from the base.
  REQUIRE(guest.parts.size() == 2);
  CHECK(guest.model.parts[1].pivot == vec3(0, 1, 0));
  // `Hat` falls back on its own gold, because the guest has no colour called `band`; the second
  // hat gets what its `use` says.
  CHECK(ColorsOf(guest, 1) == std::vector<std::string>{"skin", "gold", "skin+20% white"});
  // The clown does define `band`, so the name stays in place for the first hat, while the second
  // keeps its explicit colour.
  CHECK(ColorsOf(recipes.Build("Clown"), 1) == std::vector<std::string>{"skin", "band", "skin+20% white"});
}

TEST_CASE("a shape that lies inside another one of the same part is left out") {
  Recipes recipes;
  recipes.Add("Inside", R"({"pieces": [{"box": [4, 4, 4]}, {"box": [1, 1, 1], "at": [0, 1, 0]}]})")
      .Add("Beside", R"({"pieces": [{"box": [4, 4, 4]}, {"box": [1, 1, 1], "at": [4, 1, 0]}]})")
      .Add("Moves", R"({"pieces": [{"box": [4, 4, 4]}],
             "parts": [{"name": "drawer", "pivot": [0, 1, 0], "pieces": [{"box": [1, 1, 1]}]}]})");
  // One box makes 44 triangles here, two make 88. The drawer is kept although it lies within the
  // big box, because as a part of its own it may move out.
  CHECK(recipes.Build("Inside").parts[0].mesh.indices.size() == 44 * 3);
  CHECK(recipes.Build("Beside").parts[0].mesh.indices.size() == 88 * 3);
  CHECK(recipes.Build("Moves").parts[1].mesh.indices.size() == 44 * 3);
}

TEST_CASE("the version for a distant camera leaves out the sides that it can't see") {
  Recipes recipes;
  recipes.Add("Box", R"({"pieces": [{"box": [1, 1, 1], "round": 0.01}]})")
      .Add(
          "Lid",
          R"({"pieces": [{"box": [1, 1, 1], "round": 0.01}, {"box": [1.2, 0.2, 1.2], "at": [0, 0.9, 0], "round": 0}]})")
      .Add("Turns",
           R"({"parts": [{"name": "arm", "pivot": [0, 0, 0], "pieces": [{"box": [1, 1, 1], "round": 0.01}]}]})");
  const auto triangles = [&](const char* key) { return recipes.Build(key).farParts.back().mesh.indices.size() / 3; };
  CHECK(triangles("Box") == 10);  // stands on its sixth side
  // Four sides of the box make 8 triangles, and the lid without its underside makes 10.
  CHECK(triangles("Lid") == 18);  // the lid hides the top of the box
  // A part that can turn may show any side, so all six stay.
  CHECK(triangles("Turns") == 12);
}

TEST_CASE("hair also covers the head in the version for a distant camera") {
  Recipes recipes;
  recipes.Add("Head", R"({"pieces": [{"ball": [0.43, 0.4, 0.4], "color": "skin"},
      {"ball": [0.44, 0.41, 0.41], "turn": [-30, 0, 0], "cut": 0, "color": "hair"}]})");
  const ModelForm form = recipes.Build("Head");
  const Mesh& mesh = form.farParts[0].mesh;
  for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
    const vec3 place = mesh.vertices[i].position;
    // The hair's radii exceed the skin's by only 0.01, so a coarser version of the two balls could
    // easily let skin poke through at the top.
    if (place.y > 0.35f) CHECK(form.colorNames[form.farParts[0].colors[i]] == "hair");
  }
}

TEST_CASE("corners are darker than open places") {
  Geometry floor = MakeGrid({4, 4}, 1);
  const auto wall = floor.Add({-2, 0, 2.1f}, {0, 0, -1});
  floor.Add({2, 0, 2.1f}, {0, 0, -1});
  floor.Add({2, 3, 2.1f}, {0, 0, -1});
  floor.Add({-2, 3, 2.1f}, {0, 0, -1});
  floor.AddQuad(wall, wall + 1, wall + 2, wall + 3);
  const auto openness =
      FindOpenness(floor.points, floor.normals, floor.corners, std::vector<bool>(floor.points.size()), false);
  // The grid has five points to a row, so these are the middles of rows 0, 3 and 4, at distances
  // of 4.1, 1.1 and 0.1 from the wall. At its foot the wall hides about half of the surroundings.
  const float inFront = openness[2], near = openness[17], atFoot = openness[22];
  CHECK(inFront == doctest::Approx(1));
  CHECK(atFoot == doctest::Approx(0.5).epsilon(0.15));
  CHECK(near > atFoot);
  CHECK(near < inFront);
}

TEST_CASE("a view spreads its parts over nodes, and keeps them for the next model") {
  App app;
  Node& node = app.scenes.Create("Test").CreateNode("guest");
  auto& view = node.Add<ModelView>();
  view.SetModel("people/Player");
  Node* hand = node.Find("torso/armLeft");
  Node* key = node.Find("torso/key");
  REQUIRE(hand);
  REQUIRE(key);
  CHECK(hand->Get<ModelView>()->GetMesh());
  const auto whole = view.GetMesh();
  CHECK_FALSE(whole);  // people have no mesh besides their parts
  // Something that isn't part of the model hangs on a part's node, to see that a change of model
  // leaves it there.
  Node& carried = node.Find("hold")->CreateChild("suitcase");

  view.SetModel("people/guests/Kid");
  CHECK(node.Find("torso/armLeft") == hand);
  CHECK(node.Find("suitcase") == &carried);
  CHECK_FALSE(key->Get<ModelView>());
  CHECK(node.Find("head")->LocalPosition().y < 0.6f);  // a child is smaller

  Node& copy = app.assets.Clone(node, *app.scenes.All()[0]->Roots()[0]);
  // The copy is put below the node itself, which therefore counts its own views and as many again
  // from the copy.
  CHECK(copy.GetAllBelow<ModelView>().size() == node.GetAllBelow<ModelView>().size() / 2);
}

TEST_CASE("the same model in the same colours is one mesh") {
  App app;
  const auto mesh = [&](ModelColors colors) { return app.models.MeshOf("furniture/Sofa", "", {std::move(colors)}); };
  const auto usual = mesh({});
  CHECK(usual == mesh({}));
  const auto red = mesh({{"cloth", Color::FromHex("#FF0000")}});
  CHECK(red != usual);
  CHECK(red == mesh({{"cloth", Color::FromHex("#FF0000")}}));
  CHECK(int(red->vertices[0].color[0]) == 255);
  CHECK(int(red->vertices[0].color[1]) == 0);
}

TEST_CASE("asking whether a model is built starts to build it in the background") {
  App app;
  // No frame is stepped, so the building must go on without one. The loop waits for at least 5 s
  // before it gives up.
  for (int tries = 0; tries < 5000 && !app.models.IsBuilt("furniture/Sofa"); ++tries) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  CHECK(app.models.IsBuilt("furniture/Sofa"));
  CHECK(app.models.MeshOf("furniture/Sofa", ""));
}

TEST_CASE("meshes that nobody holds are freed, and built again when they are needed") {
  App app;
  const auto mesh = [&](const char* key) { return app.models.MeshOf(key, ""); };
  const auto held = mesh("furniture/Sofa");
  // A weak pointer doesn't count as a holder; until `ForgetUnused` the library itself keeps the
  // desk.
  const std::weak_ptr<const Mesh> left = mesh("furniture/Desk");
  REQUIRE_FALSE(left.expired());
  app.models.ForgetUnused();
  CHECK(left.expired());
  CHECK(mesh("furniture/Sofa") == held);
  CHECK(mesh("furniture/Desk"));
}

TEST_CASE("one view can stretch and mirror its mesh") {
  App app;
  const auto mesh = app.models.MeshOf("furniture/BathScreen", "", {.stretch = {2, 0}, .isMirrored = true});
  const Bounds usual = app.models.MeshOf("furniture/BathScreen", "")->bounds;
  // Mirroring swaps the ends, so the new minimum comes from the old maximum; the stretch of 2 adds
  // 1 at either end.
  CHECK(mesh->bounds.min.x == doctest::Approx(-usual.max.x - 1));
  CHECK(mesh->bounds.Size().z == doctest::Approx(usual.Size().z));
  const auto corner = [&](int i) { return mesh->vertices[mesh->indices[i]]; };
  // Mirroring alone would reverse the winding of each triangle, so this checks that the order of
  // the corners still agrees with the stored normal.
  const vec3 face = glm::cross(corner(1).position - corner(0).position, corner(2).position - corner(0).position);
  const auto& normal = corner(0).normal;
  CHECK(glm::dot(face, vec3(normal[0], normal[1], normal[2])) > 0);  // still seen from the front
}

TEST_CASE("a missing recipe costs one line in the log") {
  App app;
  LogCapture log;
  CHECK_FALSE(app.models.MeshOf("no/Such", ""));
  CHECK_FALSE(app.models.MeshOf("no/Such", ""));
  CHECK(log.CountErrors() == 1);
}

TEST_CASE("all models of the content can be built, and are small") {
  App app;
  LogCapture log;
  const std::filesystem::path folder = app.assets.Folder() / "models";
  std::vector<std::string> keys;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (file.path().extension() != ".json") continue;
    // `models/furniture/Sofa.json` becomes the key `furniture/Sofa`, with forward slashes on any
    // platform.
    keys.push_back(std::filesystem::relative(file.path(), folder).replace_extension().generic_string());
    app.models.Find(keys.back());
  }
  for (const std::string& key : keys) {
    CAPTURE(key);
    std::size_t triangles = 0;
    for (const Model::Part& part : app.models.Find(key).parts) {
      const auto mesh = app.models.MeshOf(key, part.name);
      if (!mesh) continue;
      triangles += mesh->indices.size() / 3;
      if (!mesh->far) continue;
      // The simple version must look as large as the full one to the game's camera, which sees nothing from below.
      constexpr float kThreePixels = 0.06f;
      const Bounds &near = mesh->bounds, &far = mesh->far->bounds;
      CHECK(glm::all(glm::lessThan(glm::abs(far.max - near.max), vec3(kThreePixels))));
      // Only x and z of the lower corner are compared, since the simple version may lack the
      // underside.
      CHECK(
          glm::all(glm::lessThan(glm::abs(vec2(far.min.x - near.min.x, far.min.z - near.min.z)), vec2(kThreePixels))));
    }
    CHECK(triangles < (key.starts_with("house/") ? 4000 : 2400));
  }
  // Printed before the check, so that a failure comes with its reasons.
  for (const auto& line : log.Lines()) MESSAGE(line.text);
  CHECK(log.CountErrors() == 0);
}
