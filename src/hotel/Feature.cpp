/*
 * Keeps three lists of callbacks that features hand over through `Feature`, and runs each list
 * when the game reaches the matching point. The lists are shared by all features and live as long
 * as the program, so callbacks run in the order in which they were registered, and those for a
 * hotel run again with each hotel.
 */
#include "hotel/Feature.h"

#include "engine/base/Log.h"
#include "hotel/GameSession.h"

namespace game {

namespace {

std::vector<Feature::StartTask> startTasks;
std::vector<void (*)()> makers;
std::vector<Feature::HotelTask> hotelTasks;

template <class Work>
void Guard(const char* what, Work work) {
  try {
    work();
  } catch (const std::exception& error) {
    engine::LogError("A feature couldn't be set up for {}: {}", what, error.what());
  }
}

}  // namespace

void Feature::WhenGameStarts(StartTask task) { startTasks.push_back(task); }
void Feature::WhenHotelOpens(HotelTask task) { hotelTasks.push_back(task); }
void Feature::Make(void (*make)()) { makers.push_back(make); }

void Feature::ForDevelopers(std::vector<DeveloperOption> options) {
  for (DeveloperOption& option : options) {
    option.feature = _name;
    AddDeveloperOption(std::move(option));
  }
}

void Feature::ForDevelopersInHotel(std::vector<DeveloperOption> options) {
  for (DeveloperOption& option : options) option.needsHotel = true;
  ForDevelopers(std::move(options));
}

engine::Task<> TellFeaturesOfStart() {
  for (const auto task : startTasks) {
    try {
      // Awaited one at a time: a later task can rely on the earlier ones having ended or failed.
      co_await task();
    } catch (const std::exception& error) {
      engine::LogError("A feature failed at the start of the game: {}", error.what());
    }
  }
}

void MakeFeatureServices() {
  for (const auto make : makers) Guard("the game", make);
}

void TellFeaturesOfHotel(GameSession& hotel) {
  for (const auto task : hotelTasks) Guard("this hotel", [&] { task(hotel).Detach(); });
}

}  // namespace game
