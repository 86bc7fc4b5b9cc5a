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

/// What these places of the ranking win, both ends included.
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

/// One of the five kinds. What differs between them stands here; prefabs and rules are the same for all.
struct EventKind : ModularEventConfig {
  LocalizationKeys name, invitation, deed, pointsText, toolName, noTool;
  std::vector<LocalizationKeys> explanation;  // how it works, in five lines
  AwningLook look = AwningLook::Brand;
  engine::SpriteRef portrait;  // large
  Creature creature;
  PlayerSkinType goalCostume = PlayerSkinType::None, rankingCostume = PlayerSkinType::None;
  std::vector<Goal> goals;        // the lowest first
  std::vector<PlaceBand> places;  // the best first
  LocalizationKeys offerTitle, offerText;
  engine::OrderedMap<EventOfferStep, EventKit> kits;  // none: nothing is offered
  std::string toolBox;                                // a model
  engine::SpriteRef toolBoxPicture;

  // From the remote values.
  bool isActive = false;
  std::optional<Window> window;

  static void Describe(engine::Fields<EventKind>& fields);
  bool IsHunt() const { return type != ModularEventType::Valentine; }
};

/// What a paid zone costs in a hotel where everything else is bought.
struct EndGameZoneCost {
  HotelId hotel = HotelId::None;
  int zoneCost = 0, zoneCostStep = 0;
  static void Describe(engine::Fields<EndGameZoneCost>& fields);
};

/// A box with tools that stands in the hotel now and then, for an advert or a few gems.
struct ToolBoxTerms {
  bool isOffered = false;
  int tools = 0;
  int delay = 0, pause = 0;  // seconds: since the hotel has opened, and since the last one was taken
};

/// content/config/LiveEvents.json, with the remote values laid over it.
struct LiveEventsData {
  std::vector<std::shared_ptr<EventKind>> kinds;  // the first one wins when two would run
  std::vector<Goal> goals;                        // of all kinds, unless a server says otherwise
  std::vector<PlaceBand> places;                  // the same
  engine::OrderedMap<UpgradeEventType, int> points;
  int otherPoints = 0;
  std::vector<int> barSizes;  // in points; the last one goes for all further bars
  std::vector<EndGameZoneCost> zoneCosts;
  RoomUpgradeData::IconVisualInfo zoneTag;
  int toolsAtStart = 0, toolsInBar = 0, pointsOfCatch = 0;
  int mostCreatures = 5;  // when a hotel opens
  float catchSeconds = 1;
  int participants = 20;  // of the ranking, with the player
  OfferChain offers;
  ToolBoxTerms toolBox;

  static void Describe(engine::Fields<LiveEventsData>& fields);
  static LiveEventsData Read();
  /// What can't be read leaves a line in the log, and the game's own value.
  void FillRemote(const TessomGameConfig& remote);

  std::shared_ptr<EventKind> Find(ModularEventType type) const;
  /// None when nothing is planned for this moment.
  std::shared_ptr<EventKind> FindDue(engine::Date universalTime) const;
  int BarSize(int stage) const;

 private:
  static void FillRemote(const TessomGameConfig& remote, EventKind& kind);
};

}  // namespace game::live_events
