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

/// The skins that the player owns, and the one that his character wears. Whatever grants a skin does it here.
class PlayerSkinController : public engine::Mortal {
 public:
  engine::Event<> OnSkinsChanged;  // another one is owned, seen or worn

  /// Whether an offer that runs now contains a skin. Set by who sells them.
  std::function<bool(PlayerSkinType)> isOnOffer;

  explicit PlayerSkinController(PlayerStatsController& stats);

  /// None between hotels.
  void SetSession(GameSession* session);
  void InitPlayerSkin(PlayerCharacter& player);

  /// Whatever the context is, reports name it. Nothing happens when the skin is owned.
  void UnlockSkin(PlayerSkinType type, std::string context, bool notify = true);
  void UnlockSkin(SkinsBundleType bundle, const std::string& context, bool notify = true);
  /// Owed to the player: granted when the next hotel opens.
  void QueueForRestore(PlayerSkinType type);
  /// Unless its rule would grant it again.
  void RemoveSkin(PlayerSkinType type);

  bool HaveSkin(PlayerSkinType type) const;
  /// What can be owned now, in the order of the shop window.
  std::vector<const CharacterSkinData*> GetAvailableSkins() const;
  const CharacterSkinData* FindAvailable(PlayerSkinType type) const;

  PlayerSkinType ActiveSkin() const;
  /// False when there is none like this.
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
