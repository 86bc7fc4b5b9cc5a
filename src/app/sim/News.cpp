#include "app/sim/News.h"

#include <fmt/core.h>

#include "app/sim/Visit.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/PrizeEvent.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/player/CharacterEvents.h"
#include "hotel/player/PlayerTransportController.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/worlds/BuilderEvents.h"

namespace sim {

namespace {

std::string InHotel(std::string_view kind, int level) {
  return fmt::format("{} {} {}", engine::ToName(game::The<game::GameData>().CurrentHotelId()), kind, level);
}

}  // namespace

void NewsWatch::News::Describe(engine::Fields<News>& fields) {
  fields.Add<&News::minute>("minute").Add<&News::what>("what");
}

void NewsWatch::Meet(const std::string& what) {
  if (_known.insert(what).second) _news.push_back({ToMinute(engine::App::Get().time.now), what});
}

void NewsWatch::Hear(const game::IEvent& evt) {
  if (const auto* bought = evt.As<game::ItemUpgradeEvent>(); bought && !bought->force) {
    const game::BaseUpgrader& item = *bought->item;
    const bool isStorage = item.upgradeEventType == game::UpgradeEventType::None;
    Meet(InHotel(isStorage ? item.Id() : engine::ToName(item.upgradeEventType), item.Level()));
  }
  if (const auto* station = evt.As<game::BuilderSupplyUpdateEvent>()) Meet("station " + station->station);
  if (const auto* wish = evt.As<game::GuestWishEvent>()) Meet(fmt::format("wish {}", engine::ToName(wish->targetType)));
  if (const auto* ride = evt.As<game::TransportStateChangedEvent>(); ride && ride->wasUsed) {
    Meet(fmt::format("vehicle {}", engine::ToName(ride->type)));
  }
  if (const auto* skin = evt.As<game::SkinUnlockedEvent>()) {
    Meet("costume " + skin->unlockInfo.skin);
  }
  if (const auto* grown = evt.As<game::OnPlayerLevelUpdatedEvent>()) {
    Meet(fmt::format("character level {}", grown->newlevel + 1));
  }
  if (const auto* prize = evt.As<game::PrizeEvent>()) Meet(prize->source + " " + prize->name);
  const auto* change = evt.As<game::CurrencyChangeEvent>();
  const bool isMoney = change && engine::ToName(change->currency).starts_with("Dollar");
  if (change && change->amount > 0 && !isMoney)
    Meet(fmt::format("{} {}", change->place, engine::ToName(change->currency)));
}

}  // namespace sim
