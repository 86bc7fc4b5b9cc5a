#pragma once

namespace game::shop {

/// What products contain beside money, as far as no other feature looks after it: a game without adverts, premium,
/// vehicles and outfits.
void RegisterContents();

}  // namespace game::shop
