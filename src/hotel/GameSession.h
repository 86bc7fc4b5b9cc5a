#pragma once

#include <string>

#include "core/HotelId.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {
class Hotel;

/// The open hotel: which one it is, its stars and its levels. Its event bus stays until the next hotel has its own,
/// so that all listeners can still unsubscribe.
class GameSession : public engine::Component {
 public:
  engine::Ref<game::Hotel> Hotel;
  HotelId hotel = HotelId::None;

  static void Describe(engine::Fields<GameSession>&) {}
  void OnDisabled() override;

  /// Registers this session as the service of the open hotel.
  void Initialize(game::Hotel& ownHotel);
  void Deinitialize();
  bool IsInitialized() const { return _isInitialized; }

  /// The next autosave writes the new level to the disk. The house keeps its look until the level was celebrated.
  void UpHotelLevel();
  /// The stars fly from `position`; when they reach the next level, its popup waits for its turn and `screenShowDelay`
  /// real seconds more.
  void CollectStars(int startsCount, engine::vec3 position, const std::string& placement, float screenShowDelay);
  /// When there are enough stars for another level, marks it as pending and has its popup shown.
  void CheckHotelLevel(float screenShowDelay);
  /// The stars at which the level after this one is reached; -1 when there is none. Levels count over all prestiges.
  int GetStarsCountForHotelLevel(int level) const;
  /// The stars have reached a level that is not granted yet; stored.
  bool IsHotelLevelPending() const;
  void SetHotelLevelPending(bool isPending);

 private:
  bool ReachesHotelLevel() const;

  bool _isInitialized = false;
};

}  // namespace game
