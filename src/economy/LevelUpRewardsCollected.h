#pragma once

namespace game {

/// The reward of a hotel level was taken during a live event, and adds these points to the event's bar.
struct LevelUpRewardsCollected {
  float pointsCount = 0;
  bool isRw = false;  // whether an advert has increased the reward
};

}  // namespace game
