/*
 * Places a sign at each node that has `trackNavigation` and keeps it in step with the nodes that
 * have opened. When a hotel opens, `PutUpSigns` reads the ways registered for it and hands them to
 * `Signposts`, which clones the signs and draws them once. Later item upgrades run `Update`, which
 * opens nodes and passes new results of `FindWays` to the signs. `CrossroadView` spreads these
 * over its four `CrossroadMarker` children.
 */
#include <algorithm>

#include "core/GameEventSystem.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/ConfigTypes.h"
#include "engine/model/ModelView.h"
#include "features/signposts/Navigation.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"

/// Signs on the floor of crossings. They lead through a large house, and learn new destinations as it grows.
namespace game::signposts {
namespace {

constexpr int kOn = 1;
constexpr float kOfTag = 0.7f;   // size of icons here, relative to those on price tags
constexpr float kHeight = 0.4f;  // icons are flattened: a tall one would hide its arrow

float SizeOnTag(const std::string& icon) {
  const auto& icons = The<RoomUpgradeData>().zonesIcons;
  const auto found = std::ranges::find(icons, icon, &RoomUpgradeData::IconVisualInfo::icon);
  // An icon missing from the table gets the default size of `IconVisualInfo`.
  return found == icons.end() ? RoomUpgradeData::IconVisualInfo().iconSize : found->iconSize;
}

/// One side of a sign: the icon of a destination, and an arrow that shows the way.
struct CrossroadMarker : engine::Component {
  engine::Ref<engine::ModelView> icon;
  engine::Ref<engine::Node> arrow;

  static void Describe(engine::Fields<CrossroadMarker>& fields) {
    fields.Add<&CrossroadMarker::icon>("icon").Add<&CrossroadMarker::arrow>("arrow");
  }

  void SetMarker(const Way* way) {
    // A side without a destination is hidden, and shown again as soon as it gets one.
    GetNode().SetActive(way != nullptr);
    if (!way) return;
    icon->SetModel(way->marker);
    // With an icon size of 1 this gives 0.7 in width and depth, and 0.7 * 0.4 = 0.28 in height.
    icon->GetNode().SetLocalScale(kOfTag * SizeOnTag(way->marker) * engine::vec3(1, kHeight, 1));
    static constexpr std::array kTurns = {-90.0f, 90.0f, 0.0f, 180.0f};
    // The turn follows the direction of the way, not the side this marker stands on. A destination
    // that `Arrange` moved from left to top still has its arrow turned by -90 degrees.
    arrow->SetLocalRotation(engine::FromEuler({0, kTurns[static_cast<int>(way->direction)], 0}));
  }
};

struct CrossroadView : engine::Component {
  std::array<engine::Ref<CrossroadMarker>, 4> sides;  // by `Direction`

  static void Describe(engine::Fields<CrossroadView>&) {}
  void OnCreated() override {
    for (const Direction side : kSides) {
      // The prefab needs a child for each side, named like the value of `Direction` and carrying a
      // `CrossroadMarker`. The index is the one `Arrange` uses for its slots.
      sides[static_cast<int>(side)] = GetNode().Find(engine::ToName(side))->Need<CrossroadMarker>();
    }
  }

  void Show(const std::vector<Way>& ways) {
    // An empty list hides the sign as well; `Update` relies on this for nodes that are still
    // closed.
    GetNode().SetActive(ways.size() > 1);  // a single destination needs no sign
    const auto slots = Arrange(ways);
    for (std::size_t i = 0; i < slots.size(); ++i) sides[i]->SetMarker(slots[i]);
  }
};

/// All signs of the open hotel.
class Signposts : public engine::Component {
 public:
  static void Describe(engine::Fields<Signposts>&) {}

  void PutUp(GameSession& hotel, const LevelNavigation& level) {
    _hotel = hotel;
    // A copy, because `level` is a local of `PutUpSigns` and `Update` needs the linked zones long
    // after that has ended.
    _level = level;
    _ways = std::make_unique<Navigation>(level);
    engine::Assets& assets = engine::App::Get().assets;
    const auto sign = assets.ReadPrefab("Signposts/Crossing");
    for (std::size_t i = 0; i < level.nodes.size(); ++i) {
      if (!level.nodes[i].trackNavigation) continue;
      engine::Node& made = assets.Clone(*sign, GetNode());
      // The position is flat: its `y` is the z of the floor.
      made.SetPosition({level.nodes[i].position.x, 0, level.nodes[i].position.y});
      // The index of the node is kept with the sign, since nodes without `trackNavigation` have
      // none and the two lists don't line up.
      _signs.emplace_back(i, made.Need<CrossroadView>());
    }
    The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                           if (evt.As<ItemUpgradeEvent>()) Update();
                                         }});
    // Draws the signs for what is already unlocked, without waiting for the next upgrade.
    Update();
  }

 private:
  void Update() {
    // True on the first call, so that the signs are drawn even if no node opens then. Later calls
    // start with false and go on only if a node has opened.
    bool isNew = !std::exchange(_wasShown, true);
    for (std::size_t i = 0; i < _level.nodes.size(); ++i) {
      if (_ways->IsOpen(i)) continue;
      const BaseUpgrader* opener = FindUpgrader(*_hotel, _level.nodes[i].linkedZone);
      // A node whose upgrader is not found or not yet unlocked stays closed and is tried again at
      // the next upgrade.
      if (!opener || !opener->IsUnlocked()) continue;
      _ways->Open(i);
      isNew = true;
    }
    if (!isNew) return;
    // One newly open node can shorten the ways from distant crossings, so the signs are all
    // computed again, not just those beside it.
    for (const auto& [node, sign] : _signs) {
      sign->Show(_ways->IsOpen(node) ? _ways->FindWays(node) : std::vector<Way>());
    }
  }

  engine::Ref<GameSession> _hotel;
  LevelNavigation _level;
  std::unique_ptr<Navigation> _ways;
  std::vector<std::pair<std::size_t, engine::Ref<CrossroadView>>> _signs;
  bool _wasShown = false;
};

// `Register` and `PutUpSigns` must build the same key, or the ways would be read under a name that
// was not registered.
std::string KeyOf(std::string_view hotel) { return std::string(hotel) + "/Signposts"; }

/// A hotel without a description of its ways has no signs.
engine::Task<> PutUpSigns(GameSession& hotel) {
  engine::Assets& assets = engine::App::Get().assets;
  const std::string key = KeyOf(engine::ToName(hotel.hotel));
  // The file is looked for before it is read, as a hotel may have none.
  if (Remote().IsNavigationEnabled != kOn || !assets.FindFile("config", key)) co_return;
  LevelNavigation level;
  assets.Read(key, level);
  hotel.GetNode().CreateChild("Navigation").Add<Signposts>().PutUp(hotel, level);
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterComponent<CrossroadMarker>("CrossroadMarker");
  engine::RegisterComponent<CrossroadView>("CrossroadView");
  engine::RegisterComponent<Signposts>("Signposts");
  for (const auto& hotel : TableOf(HotelId()).Entries()) engine::RegisterConfig<LevelNavigation>(KeyOf(hotel.name));
  feature.WhenHotelOpens(PutUpSigns);
}

}  // namespace game::signposts
