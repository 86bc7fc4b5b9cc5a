#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/ModularEventConfig.h"
#include "economy/PlayerSkinType.h"
#include "economy/Rewards.h"
#include "economy/balance/RoomUpgradeData.h"
#include "features/live_events/offers/OfferChain.h"
#include "ui/Awning.h"
#include "ui/LocalizationKeys.h"
#include "ui/SoundType.h"

namespace game {
struct TessomGameConfig;
}
namespace game::live_events {

/// When a kind of event runs, in universal time.
struct Window {
  engine::Date start, finish;
  bool Contains(engine::Date time) const { return start < time && time < finish; }
};

/// A goal in points, and what reaching it pays.
struct Goal {
  int points = 0;
  Rewards prizes;
  static void Describe(engine::Fields<Goal>& fields);
};

/// What each place of the ranking from `from` to `to` wins.
struct PlaceBand {
  int from = 0, to = 0;
  Rewards prizes;
  static void Describe(engine::Fields<PlaceBand>& fields);
};

/// The creature that runs through the hotel, and how it is caught.
struct Creature {
  std::string model;
  std::string clip;          // how it moves: a file in config/animators
  engine::PrefabRef inHand;  // what the player catches it with
  float height = 0;          // above the floor
  SoundType moving = SoundType::None, catching = SoundType::None, caught = SoundType::None;
  static void Describe(engine::Fields<Creature>& fields);
};

/// One of the five kinds of event. In the four hunts, caught creatures give points for goals and a ranking. In the days
/// of the heart (`Valentine`) they give tickets for a wheel of luck, and hearts won there buy goods in the heart shop.
/// What differs between the kinds stands here; they share most prefabs and code.
struct EventKind : ModularEventConfig {
  LocalizationKeys name, invitation, deed, pointsText, toolName, noTool;
  std::vector<LocalizationKeys> explanation;  // how it works, in five lines
  AwningLook look = AwningLook::Brand;
  engine::SpriteRef portrait;  // a large picture of the creature
  Creature creature;
  PlayerSkinType goalCostume = PlayerSkinType::None, rankingCostume = PlayerSkinType::None;
  std::vector<Goal> goals;        // the lowest first
  std::vector<PlaceBand> places;  // the best first
  LocalizationKeys offerTitle, offerText;
  engine::OrderedMap<EventOfferStep, EventKit> kits;  // none: no product is sold at a discount
  std::string toolBox;                                // a model
  engine::SpriteRef toolBoxPicture;

  // From the remote values.
  bool isActive = false;
  std::optional<Window> window;

  static void Describe(engine::Fields<EventKind>& fields);
  bool IsHunt() const { return type != ModularEventType::Valentine; }
};

/// What a price tag of `PointZones` costs; each one paid makes the next dearer by `zoneCostStep`.
struct EndGameZoneCost {
  HotelId hotel = HotelId::None;
  int zoneCost = 0, zoneCostStep = 0;
  static void Describe(engine::Fields<EndGameZoneCost>& fields);
};

/// A box with tools that stands in the hotel now and then, for an advert or a few gems.
struct ToolBoxTerms {
  bool isOffered = false;
  int tools = 0;
  int delay = 0, pause = 0;  // seconds until the first box in a hotel, and until the next after one was taken
};

/// content/config/LiveEvents.json, with the remote values laid over it.
struct LiveEventsData {
  std::vector<std::shared_ptr<EventKind>> kinds;  // the first one wins when two would run
  std::vector<Goal> goals;                        // of all hunts, unless a server says otherwise
  std::vector<PlaceBand> places;                  // the same
  engine::OrderedMap<UpgradeEventType, int> points;
  int otherPoints = 0;
  std::vector<int> barSizes;  // in points; the last one goes for all further bars
  std::vector<EndGameZoneCost> zoneCosts;
  RoomUpgradeData::IconVisualInfo zoneTag;
  int toolsAtStart = 0, toolsInBar = 0, pointsOfCatch = 0;
  int mostCreatures = 5;  // let loose when the event begins or a hotel opens
  float catchSeconds = 1;
  int participants = 20;  // of the ranking, with the player
  OfferChain offers;
  ToolBoxTerms toolBox;

  static void Describe(engine::Fields<LiveEventsData>& fields);
  static LiveEventsData Read();
  /// What can't be read is logged, and the game's own value stays.
  void FillRemote(const TessomGameConfig& remote);

  std::shared_ptr<EventKind> Find(ModularEventType type) const;
  /// None when nothing is planned for this moment.
  std::shared_ptr<EventKind> FindDue(engine::Date universalTime) const;
  int BarSize(int stage) const;

 private:
  static void FillRemote(const TessomGameConfig& remote, EventKind& kind);
};

}  // namespace game::live_events
