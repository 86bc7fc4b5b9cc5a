#pragma once

#include <functional>
#include <set>
#include <vector>

#include "core/Disposable.h"
#include "economy/balance/SkinsConfig.h"
#include "engine/task/Task.h"

namespace game {
class GameSession;
class IEvent;
class PlayerCharacter;
class PlayerStatsController;

/// The skins that the player owns, and the one that his character wears. Those that he wins or buys are granted through
/// this class.
class PlayerSkinController : public engine::Mortal {
 public:
  engine::Event<> OnSkinsChanged;  // a skin was gained, lost, seen or put on

  /// Whether an offer that runs now contains a skin. Set by the feature that sells them.
  std::function<bool(PlayerSkinType)> isOnOffer;

  explicit PlayerSkinController(PlayerStatsController& stats);

  /// None between hotels.
  void SetSession(GameSession* session);
  void InitPlayerSkin(PlayerCharacter& player);

  /// `context` names the occasion in reports. Does nothing when the skin is owned already.
  void UnlockSkin(PlayerSkinType type, std::string context, bool notify = true);
  void UnlockSkin(SkinsBundleType bundle, const std::string& context, bool notify = true);
  /// Notes that a skin is owed to the player, who gets it when the next hotel opens.
  void QueueForRestore(PlayerSkinType type);
  /// Does nothing when the unlock rule of the skin would grant it again at once.
  void RemoveSkin(PlayerSkinType type);

  bool HaveSkin(PlayerSkinType type) const;
  /// The skins to show to the player, sorted by their `sortingNumber`. Those of events and offers are left out while
  /// these don't run, unless he owns them.
  std::vector<const CharacterSkinData*> GetAvailableSkins() const;
  const CharacterSkinData* FindAvailable(PlayerSkinType type) const;

  PlayerSkinType ActiveSkin() const;
  /// False when the skin isn't available now. Doesn't check that the player owns it.
  bool ApplySkin(PlayerSkinType type);

  bool IsSkinViewed(PlayerSkinType type) const;
  void SetSkinViewed(PlayerSkinType type);
  int UnviewedSkinsCount() const { return _unviewed; }
  int ObtainedSkinCount() const { return _obtained; }

 private:
  bool IsListed(const CharacterSkinData& skin) const;
  bool ShouldBeUnlocked(const CharacterSkinData& skin) const;
  void CheckProgress(const IEvent& evt);
  void FollowEvent(bool isInProcess);
  void Dress(const CharacterSkinData& skin);
  void Changed();

  engine::Ref<PlayerStatsController> _stats;
  engine::Ref<PlayerCharacter> _player;
  std::set<PlayerSkinType> _owed;
  Disposables _subscriptions;
  int _unviewed = 0, _obtained = 0;
};

}  // namespace game
