/*
 * Turns the levels of a perk into modifiers of the player's stats and into effects around the
 * character. Create picks the class by type, and the constructor applies the stats at once, while
 * effects wait until SetPlayer brings a character. SetLevel rebuilds the modifiers, and the
 * destructor removes them. For perks of reach, PlayUnlockEffect should come after SetLevel,
 * because it grows a ring from the radius stored there to the current one.
 */
#include "hotel/player/PlayerAbility.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "hotel/BaseObject.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerCleaningHandler.h"
#include "hotel/player/PlayerStatsController.h"

namespace game {

namespace {

constexpr float kRingSeconds = 2, kRingGrowSeconds = 1, kRingGrowDelay = 0.5f;
constexpr float kRingInSeconds = 0.25f, kRingOutSeconds = 0.18f;

/// Scales a ring that lies flat, but not its thickness.
engine::vec3 Across(float radius) { return {radius, 1, radius}; }

/// Cleans faster. Each level has its own effect and sound.
class CleaningSpeedAbility : public PlayerAbility {
 public:
  using PlayerAbility::PlayerAbility;
  // The cleaning handler belongs to the character, which may outlive this perk, so the effect and
  // sound are taken off it here.
  ~CleaningSpeedAbility() override { Dress(nullptr); }
  void SetLevel(int level) override {
    PlayerAbility::SetLevel(level);
    Dress(&LevelInfo());
  }
  void SetPlayer(PlayerCharacter* player) override {
    PlayerAbility::SetPlayer(player);
    // A new character has none of this perk's effects yet. LevelInfo reads entry `level - 1`, so
    // the level must be at least 1.
    Dress(&LevelInfo());
  }

 private:
  void Dress(const AbilityInfoByLevel* level) const {
    // Between hotels there is nobody to dress; SetPlayer does it for the next character.
    if (!Player()) return;
    PlayerCleaningHandler& broom = Player()->CleaningHandler();
    broom.SetCleaningVfx(level ? level->useVfx : engine::PrefabRef());
    broom.SetSound(level ? level->useSound : SoundType::None);
  }
};

/// Reaches farther. A new level shows a ring that grows to the new radius. For cleaning, a ring of that size also stays
/// while the character is in a room that he can clean.
class ReachAbility : public PlayerAbility {
 public:
  using PlayerAbility::PlayerAbility;
  ~ReachAbility() override {
    if (_ring) Destroy(*_ring);
  }

  void SetLevel(int level) override {
    // Must be read before the base class changes the stats, or the unlock ring would start at its
    // final size.
    _before = Value();
    PlayerAbility::SetLevel(level);
    if (_ring && _isShown) _ring->SetLocalScale(Across(Value()));
  }

  void SetPlayer(PlayerCharacter* player) override {
    PlayerAbility::SetPlayer(player);
    // For a new character the unlock ring grows from the radius without any perk.
    _before = FirstOf(The<PlayerData>().baseStats, Stat());
    _isShown = _isHidden = false;
    _ring = Surround(Info().useVfx);
    // Without a character Surround returns null, so this also keeps `player` from being used when
    // it is null.
    if (!_ring) return;
    _ring->SetActive(false);
    player->OnInRoomStateChanged.Add({*this, [this](BaseObject*, bool) { Follow(); }});
    // The character may already stand in a room that he can clean, and no event would tell about
    // that.
    Follow();
  }

  void PlayUnlockEffect() override {
    engine::Node* ring = Surround(LevelInfo().applyVfx);
    if (!ring) return;
    ring->SetLocalScale(Across(_before));
    // Growth ends after 0.5 + 1 = 1.5 seconds, which leaves the full ring visible for half a
    // second before it is destroyed.
    engine::ScaleTo(*ring, Across(Value()), kRingGrowSeconds).Delay(kRingGrowDelay);
    Destroy(*ring, kRingSeconds);
  }

  void SetHidden(bool isHidden) override {
    // Kept apart from `_isShown`, so the ring still tracks the rooms while hidden and comes back
    // in the right state.
    _isHidden = isHidden;
    if (_ring) _ring->SetActive(_isShown && !isHidden);
  }

 private:
  void Follow() {
    if (!_ring || !Player()) return;  // leaving the rooms of a closing hotel still raises the event
    const bool isWanted = std::ranges::any_of(Player()->EnteredRooms(),
                                              [](const auto& room) { return room && room->IsCleanedByPlayer(); });
    // Going from one cleanable room straight into another must not restart the animation.
    if (isWanted == _isShown) return;
    _isShown = isWanted;
    engine::Node& ring = *_ring;
    // A shrinking tween that is still running would work against the new growth and switch the
    // ring off at its end.
    engine::KillTweensOf(ring);
    if (isWanted) {
      ring.SetActive(!_isHidden);
      ring.SetLocalScale(Across(0));
      engine::ScaleTo(ring, Across(Value()), kRingInSeconds).With(engine::Ease::OutBack);
    } else {
      engine::ScaleTo(ring, Across(0), kRingOutSeconds).With(engine::Ease::InQuad).OnComplete([&ring] {
        ring.SetActive(false);
      });
    }
  }

  engine::Ref<engine::Node> _ring;
  float _before = 0;  // the radius before this level
  bool _isShown = false, _isHidden = false;
};

}  // namespace

std::unique_ptr<PlayerAbility> PlayerAbility::Create(const PlayerAbilityInfo& info, int level,
                                                     PlayerStatsController& stats) {
  // Both kinds of reach share one class, and two perks need nothing but their stats. The caller
  // must expect null for other types.
  switch (info.ability) {
    case PlayerAbilityType::CleaningSpeed: return std::make_unique<CleaningSpeedAbility>(info, level, stats);
    case PlayerAbilityType::CleaningRadius:
    case PlayerAbilityType::Magnet: return std::make_unique<ReachAbility>(info, level, stats);
    case PlayerAbilityType::ItemsInHands:
    case PlayerAbilityType::TipsIncome: return std::make_unique<PlayerAbility>(info, level, stats);
    default: return nullptr;
  }
}

PlayerAbility::PlayerAbility(const PlayerAbilityInfo& info, int level, PlayerStatsController& stats)
    : _info(info), _stats(stats), _level(level) {
  Apply();
}

PlayerAbility::~PlayerAbility() {
  // The stats controller may be gone before the perk.
  if (_stats) _stats->RemoveModifier(Id());
}

void PlayerAbility::Apply() {
  // Old modifiers go first, or a new level would count the lower ones twice. Levels add up: level
  // 3 applies entries 0, 1 and 2, so there must be at least as many entries as levels.
  _stats->RemoveModifier(Id());
  for (int i = 0; i < _level; ++i) {
    for (const StatInfo& stat : _info.statsByLevel[i].stats) _stats->AddModifier(stat.type, stat, Id(), false);
  }
}

void PlayerAbility::SetLevel(int level) {
  _level = level;
  Apply();
}

void PlayerAbility::SetPlayer(PlayerCharacter* player) { _player = player; }

float PlayerAbility::Value() const { return _stats->GetStatValue(Stat()); }

engine::Node* PlayerAbility::Surround(const engine::PrefabRef& effect) const {
  if (!_player || !effect.IsSet()) return nullptr;
  engine::Assets& assets = engine::App::Get().assets;
  // The copy is a child of the character's node and so moves along with it.
  return &assets.Clone(*assets.ReadPrefab(effect.Key()), _player->GetNode());
}

void PlayerAbility::PlayUnlockEffect() { Surround(LevelInfo().applyVfx); }

}  // namespace game
