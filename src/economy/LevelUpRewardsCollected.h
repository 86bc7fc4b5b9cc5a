#pragma once

namespace game {

/// The reward of a hotel level was taken during a live event: so many points for its bar.
struct LevelUpRewardsCollected {
  float pointsCount = 0;
  bool isRw = false;  // an advert has made it larger
};

}  // namespace game
