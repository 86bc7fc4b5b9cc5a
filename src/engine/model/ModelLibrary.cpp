/*
 * Turns recipes into painted meshes that views share. A key leads to an entry, whose outline is
 * made at once and whose shapes are built once, by a worker or by the first thread that needs
 * them. Painting then copies these shapes for each look, colours them, and keeps the result by the
 * look's text. The mutex covers the lookup and creation of entries and recipes, but isn't held
 * during a build, because the build takes it to find used recipes. Recipes are therefore read
 * before a build can ask for them.
 */
#include "engine/model/ModelLibrary.h"

#include <fmt/core.h>

#include <algorithm>
#include <atomic>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/LongWork.h"
#include "engine/data/Document.h"
#include "engine/data/Palette.h"
#include "engine/data/Records.h"
#include "engine/model/ColorMix.h"

namespace engine {

namespace {

// Errors are collected while the fields are read, and the first is thrown with its file and place.
// The recipe may be half filled by then; `RecipeOf` empties it.
void ReadRecipe(const std::filesystem::path& file, Recipe& recipe) {
  const Document document = Document::Read(file);
  ReadLog log(true);
  ReadFields(*document.json, *FieldsOf<Recipe>(), &recipe, log);
  if (log.errors.empty()) return;
  throw ContentError(ContentProblem{document.file, log.errors[0].place, log.errors[0].text}.ToText());
}

// Goes down into groups, but not into the used recipes themselves. A key that occurs twice is
// visited twice.
template <class Visit>
void ForEachUse(const std::vector<Piece>& pieces, const Visit& visit) {
  for (const Piece& piece : pieces) {
    if (!piece.use.empty()) visit(piece.use);
    ForEachUse(piece.pieces, visit);
  }
}

// The colours of the look come first, also for names reached through the recipe: if "seat" stands
// for "fabric" and the look replaces "fabric", the seat changes too. A name that leads back to
// itself is followed eight times, then tried as a palette role and as hex.
Color FindColor(const std::string& name, const ModelColors& colors, const Recipe& recipe, int depth = 0) {
  if (const auto mix = ColorMix::Read(name)) {
    return mix->Blend(FindColor(mix->color, colors, recipe, depth), FindColor(mix->other, colors, recipe, depth));
  }
  if (const Color* given = colors.Find(name)) return *given;
  const std::string* own = recipe.colors.Find(name);
  if (own && depth < 8) return FindColor(*own, colors, recipe, depth + 1);
  if (const auto role = FindPaletteColor(name)) return *role;
  return Color::FromHex(name);
}

std::string ToText(const ModelLook& look) {
  std::string text = fmt::format("{} {} {}", look.stretch.x, look.stretch.y, look.isMirrored);
  for (const auto& [name, color] : look.colors) text += " " + name + "=" + color.ToHex();
  return text;
}

/// Stretches a mesh by moving its halves apart, and mirrors it.
void Reshape(Mesh& mesh, const ModelLook& look) {
  const float side = look.isMirrored ? -1 : 1;
  const auto move = [&](vec3 point) {
    const vec2 half = look.stretch * 0.5f;
    // Points on the middle plane stay, so that the halves remain joined: with a stretch of 0.4, x
    // = 0.3 moves to 0.5, -0.3 to -0.5, and 0 stays.
    const auto pull = [](float at, float by) { return std::abs(at) < 1e-4f ? at : at + (at > 0 ? by : -by); };
    return vec3(side * pull(point.x, half.x), point.y, pull(point.z, half.y));
  };
  for (Vertex& vertex : mesh.vertices) {
    vertex.position = move(vertex.position);
    if (look.isMirrored) vertex.normal[0] = static_cast<std::int8_t>(-vertex.normal[0]);
  }
  const Bounds old = mesh.bounds;
  // Mirroring exchanges the ends along x, so the box starts as one moved corner and grows to the
  // other: -0.2 to 0.5 becomes -0.5 to 0.2.
  mesh.bounds = {move(old.min), move(old.min)};
  mesh.bounds.Include(move(old.max));
  if (!look.isMirrored) return;
  // Mirroring reverses the winding of triangles; exchanging two corners of each turns their front
  // outwards again.
  for (std::size_t i = 0; i < mesh.indices.size(); i += 3) std::swap(mesh.indices[i], mesh.indices[i + 1]);
}

}  // namespace

struct ModelLibrary::Entry {
  std::string key;
  const Recipe* recipe;
  Model model;
  ModelForm form;
  std::string error;
  std::once_flag once;
  // Atomic, because `IsBuilt` reads it while a worker may be setting it.
  std::atomic<bool> isBuilt = false;
  std::map<std::string, std::vector<std::shared_ptr<const Mesh>>> meshes;  // by `ToText(look)`; one for each part

  /// Whichever thread comes first builds the model; the others wait.
  void Build(const RecipeFinder& find) {
    std::call_once(once, [&] {
      // An exception that left `call_once` would let the next caller build again. Caught here, it
      // counts as done: `form` stays empty and `isBuilt` still becomes true, so nobody waits for a
      // broken model.
      try {
        form = BuildModel(*recipe, find);
      } catch (const std::exception& problem) {
        error = problem.what();
      }
      isBuilt = true;
    });
  }

  std::vector<std::shared_ptr<const Mesh>> Paint(const ModelLook& look) const {
    const auto near = Paint(form.parts, look), far = Paint(form.farParts, look);
    for (std::size_t i = 0; i < near.size(); ++i) {
      // A far mesh is attached where it saves triangles: 120 indices against 300 are, 300 against
      // 300 are not.
      if (far[i] && far[i]->indices.size() < near[i]->indices.size()) near[i]->far = far[i];
    }
    return {near.begin(), near.end()};
  }

  std::vector<std::shared_ptr<Mesh>> Paint(const std::vector<ModelForm::Part>& parts, const ModelLook& look) const {
    std::vector<Color> palette;
    for (const std::string& name : form.colorNames) palette.push_back(FindColor(name, look.colors, *recipe));
    std::vector<std::shared_ptr<Mesh>> painted;
    for (const ModelForm::Part& part : parts) {
      // A copy, since the form serves all other looks too.
      auto mesh = std::make_shared<Mesh>(part.mesh);
      for (std::size_t i = 0; i < part.colors.size(); ++i) {
        const Color& color = palette[part.colors[i]];
        const vec3 bytes = glm::round(vec3(color.r, color.g, color.b) * 255.0f);
        for (int channel = 0; channel < 3; ++channel) {
          mesh->vertices[i].color[channel] = static_cast<std::uint8_t>(bytes[channel]);
        }
      }
      Reshape(*mesh, look);
      // A part without triangles keeps its place as null, so that indices still match
      // `model.parts`.
      painted.push_back(part.mesh.indices.empty() ? nullptr : std::move(mesh));
    }
    return painted;
  }
};

ModelLibrary::ModelLibrary(const Assets& assets) : _assets(assets) {}
ModelLibrary::~ModelLibrary() = default;

// The caller holds `_mutex`. Recipes live on the heap, so references survive the nested calls that
// add more of them.
const Recipe& ModelLibrary::RecipeOf(const std::string& key) {
  if (const auto known = _recipes.find(key); known != _recipes.end()) return *known->second;
  // Registered before it is complete, so that a recipe that uses itself isn't read for ever.
  Recipe& recipe = *_recipes.emplace(key, std::make_unique<Recipe>()).first->second;
  try {
    const auto file = _assets.FindFile("models", key);
    if (!file) throw ContentError(_assets.DescribeMissing("models", key));
    ReadRecipe(*file, recipe);
    if (!recipe.base.empty()) recipe.Inherit(RecipeOf(recipe.base));
    recipe.Check();
  } catch (const std::exception& error) {
    LogError("Model \"{}\": {}", key, error.what());
    // The empty recipe stays registered, so the error isn't logged again at the next request.
    recipe = {};
  }
  // Used recipes are read now, because the finder in `Build` looks them up with `at`, which throws
  // for an unknown key.
  const auto read = [this](const std::string& used) { RecipeOf(used); };
  ForEachUse(recipe.pieces, read);
  for (const RecipePart& part : recipe.parts) ForEachUse(part.pieces, read);
  return recipe;
}

ModelLibrary::Entry& ModelLibrary::EntryOf(const std::string& key) {
  const std::lock_guard lock(_mutex);
  std::unique_ptr<Entry>& entry = _entries[key];
  if (!entry) {
    entry = std::make_unique<Entry>();
    entry->key = key;
    entry->recipe = &RecipeOf(key);
    entry->model = OutlineModel(*entry->recipe);
    if (_isDrawn) BuildSoon(*entry);
  }
  return *entry;
}

const Model& ModelLibrary::Find(const std::string& key) { return EntryOf(key).model; }

std::shared_ptr<const Mesh> ModelLibrary::MeshOf(const std::string& key, std::string_view part, const ModelLook& look) {
  Entry& entry = EntryOf(key);
  if (!_isDrawn) BuildAll();
  Build(entry);
  // Taking the error out logs it once; later calls see the empty form and return null.
  if (!entry.error.empty()) LogError("Model \"{}\": {}", key, std::exchange(entry.error, {}));
  const auto it = std::ranges::find(entry.model.parts, part, &Model::Part::name);
  if (it == entry.model.parts.end() || entry.form.parts.empty()) return nullptr;
  const auto [painted, isNew] = entry.meshes.try_emplace(ToText(look));
  if (isNew) {
    LongWork work("model painted:");
    work.Tell([&] { return key; });
    try {
      painted->second = entry.Paint(look);
    } catch (const std::exception& error) {
      LogError("Model \"{}\": {}", key, error.what());
      // Null for each part keeps the final lookup valid and prevents another attempt while this
      // look is stored.
      painted->second.resize(entry.model.parts.size());
    }
  }
  return painted->second[it - entry.model.parts.begin()];
}

bool ModelLibrary::IsBuilt(const std::string& key) {
  // Asking also starts the builds, so a caller that merely polls will see them finish.
  if (!_isDrawn) BuildAll();
  return EntryOf(key).isBuilt;
}

void ModelLibrary::ForgetUnused() {
  const auto isUnused = [](const auto& look) {
    // A count of 1 is the library's own hold. One part in use keeps all meshes of its look, since
    // they are painted together.
    return std::ranges::none_of(look.second, [](const auto& mesh) { return mesh.use_count() > 1; });
  };
  const std::lock_guard lock(_mutex);
  for (const auto& [key, entry] : _entries) std::erase_if(entry->meshes, isUnused);
}

void ModelLibrary::BuildAll() {
  const std::lock_guard lock(_mutex);
  _isDrawn = true;
  for (const auto& [key, entry] : _entries) BuildSoon(*entry);
}

void ModelLibrary::BuildSoon(Entry& entry) {
  // Entries live on the heap, so the reference stays good while the map grows.
  _workers.Run([this, &entry] { Build(entry); });
}

void ModelLibrary::Build(Entry& entry) {
  entry.Build([this](const std::string& key) -> const Recipe& {
    // May run on a worker. Whoever calls `Build` must not hold `_mutex`: it would wait for a build
    // that waits for the lock.
    const std::lock_guard lock(_mutex);
    return *_recipes.at(key);
  });
}

}  // namespace engine
