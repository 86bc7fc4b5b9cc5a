#include "app/sim/Report.h"

#include <sys/resource.h>

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/App.h"
#include "engine/base/Checksum.h"
#include "engine/scene/Scene.h"
#include "hotel/Events.h"
#include "hotel/Hotel.h"
#include "progression/BaseUpgrader.h"
#include "progression/UpgradeEvents.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/HotelsData.h"
#include "ui/CurrencyEvents.h"
#include "ui/Wallet.h"

namespace sim {

void Report::Purchase::Describe(engine::Fields<Purchase>& fields) {
  fields.Add<&Purchase::minute>("minute")
      .Add<&Purchase::id>("id")
      .Add<&Purchase::level>("level")
      .Add<&Purchase::balance>("balance");
}

void Report::Wait::Describe(engine::Fields<Wait>& fields) {
  fields.Add<&Wait::reason>("reason").Add<&Wait::seconds>("seconds");
}

void Report::Describe(engine::Fields<Report>& fields) {
  fields.Add<&Report::hotel>("hotel").Add<&Report::hotelLevel>("hotelLevel").Add<&Report::steps>("steps");
  fields.Add<&Report::stepsPerSecond>("stepsPerSecond").Add<&Report::speedup>("speedup");
  fields.Add<&Report::stepMsP50>("stepMsP50").Add<&Report::stepMsP99>("stepMsP99").Add<&Report::stepMsMax>("stepMsMax");
  fields.Add<&Report::peakMemoryMb>("peakMemoryMb").Add<&Report::metresWalked>("metresWalked");
  fields.Add<&Report::guestsServed>("guestsServed")
      .Add<&Report::stuckGuests>("stuckGuests")
      .Add<&Report::moneyCollected>("moneyCollected");
  fields.Add<&Report::moneySpent>("moneySpent").Add<&Report::balance>("balance");
  fields.Add<&Report::purchases>("purchases").Add<&Report::longestWaits>("longestWaits");
  fields.Add<&Report::errors>("errors");
  fields.Add<&Report::saveChecksum>("saveChecksum").Add<&Report::worldChecksum>("worldChecksum");
}

namespace {

double Balance(const startup::GameSession& session) {
  return session.GameData->wallet->GetValue(session.GameData->hotelsData->GetCurrencyByHotel(session.hotel));
}

}  // namespace

void Report::Follow(startup::GameSession& session) {
  hotel = engine::ToName(session.hotel);
  hotelLevel = session.GameData->GetHotelLevel(session.hotel, true);
  balance = Balance(session);
  _session = session;
  LookForStuckGuests();
  if (_events == session.Events) return;
  _events = session.Events;
  _events->Listener.Add(engine::Handler<const core::IEvent&>([this](const core::IEvent& evt) { Count(evt); }));
}

void Report::LookForStuckGuests() {
  if (!_session->Hotel) return;
  _watch.Look(_session->Hotel->GetNode());
  stuckGuests = _watch.Found();
  longestWaits.clear();
  for (const auto& [stay, seconds] : _watch.LongestStays()) {
    longestWaits.push_back({std::string(engine::ToName(stay)), std::round(seconds)});
  }
}

void Report::Count(const core::IEvent& evt) {
  if (evt.As<hotel::ServeCustomerCompleteEvent>()) ++guestsServed;
  if (const auto* change = evt.As<ui::CurrencyChangeEvent>()) {
    const auto& hotels = *_session->GameData->hotelsData;
    if (change->currency != hotels.GetCurrencyByHotel(_session->hotel)) return;
    (change->amount > 0 ? moneyCollected : moneySpent) += std::abs(change->amount);
  }
  if (const auto* bought = evt.As<progression::ItemUpgradeEvent>(); bought && !bought->force) {
    purchases.push_back({std::round(engine::App::Get().time.now / 6) / 10, bought->item->Id(), bought->item->Level(),
                         Balance(*_session)});
  }
}

void Report::SetSpeed(std::vector<float> stepSeconds) {
  steps = static_cast<std::int64_t>(stepSeconds.size());
  if (stepSeconds.empty()) return;
  std::ranges::sort(stepSeconds);
  const auto milliseconds = [&](double share) {
    return stepSeconds[static_cast<std::size_t>(share * static_cast<double>(stepSeconds.size() - 1))] * 1000.0;
  };
  stepMsP50 = milliseconds(0.5);
  stepMsP99 = milliseconds(0.99);
  stepMsMax = milliseconds(1);
  stepsPerSecond = static_cast<double>(steps) / std::accumulate(stepSeconds.begin(), stepSeconds.end(), 0.0);
  speedup = stepsPerSecond / 60;
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  peakMemoryMb = static_cast<double>(usage.ru_maxrss) / 1024;
}

std::uint64_t WorldChecksum() {
  engine::Checksum sum;
  const auto addNode = [&](const auto& self, const engine::Node& node) -> void {
    sum.Add(node.Name());
    const engine::vec3 place = node.Position();
    sum.Add({reinterpret_cast<const char*>(&place), sizeof(place)});
    for (const auto& child : node.Children()) self(self, *child);
  };
  for (const auto& scene : engine::App::Get().scenes.All()) {
    for (const auto& root : scene->Roots()) addNode(addNode, *root);
  }
  return sum.Value();
}

}  // namespace sim
