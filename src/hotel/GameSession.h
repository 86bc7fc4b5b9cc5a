#pragma once

#include <string>

#include "core/HotelId.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {
class Hotel;

/// The open hotel: which one it is, its stars and its levels. Its bus of events stays until the next hotel has its own,
/// so that everything can end its listening.
class GameSession : public engine::Component {
 public:
  engine::Ref<game::Hotel> Hotel;
  HotelId hotel = HotelId::None;

  static void Describe(engine::Fields<GameSession>&) {}
  void OnDisabled() override;

  /// The service of the open hotel is this one from now on.
  void Initialize(game::Hotel& ownHotel);
  void Deinitialize();
  bool IsInitialized() const { return _isInitialized; }

  /// Saves at once.
  void UpHotelLevel();
  /// The stars fly from `position`; when they reach the next level, its popup waits for its turn and `screenShowDelay`
  /// real seconds more.
  void CollectStars(int startsCount, engine::vec3 position, const std::string& placement, float screenShowDelay);
  /// Whether there are stars for another level: then it is pending, and its popup comes.
  void CheckHotelLevel(float screenShowDelay);
  /// -1 past the last level.
  int GetStarsCountForHotelLevel(int level) const;
  /// The stars have reached a level that is not granted yet; stored.
  bool IsHotelLevelPending() const;
  void SetHotelLevelPending(bool isPending);

 private:
  bool ReachesHotelLevel() const;

  bool _isInitialized = false;
};

}  // namespace game
