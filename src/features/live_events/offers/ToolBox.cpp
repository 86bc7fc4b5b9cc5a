/*
 * Puts a box with event tools into the hotel, again and again while the player takes part in an
 * event. `PlaceToolBoxes` is the loop that creates a box and waits for its fate; the box itself
 * asks the player, hands out the tools and hides. They are linked by the box's two flags:
 * `WasTaken` ends the wait, and `IsAsking` keeps the box in place while the player decides.
 */
#include "features/live_events/offers/ToolBox.h"

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "features/live_events/LiveEvents.h"
#include "features/live_events/Reports.h"
#include "features/live_events/offers/ToolPacks.h"
#include "hotel/GameSession.h"
#include "hotel/OfferPopup.h"
#include "ui/Feedback.h"

namespace game::live_events {

namespace {

int Tools() { return Events().Data().toolBox.tools; }

}  // namespace

std::optional<ToolBoxPlace> ToolBoxPlace::Read(HotelId hotel) {
  const std::string key = std::string(engine::ToName(hotel)) + "/ToolBox";
  engine::Assets& assets = engine::App::Get().assets;
  // A hotel without this file is a normal case, so the file is looked for before it is read.
  if (!assets.FindFile("config", key)) return std::nullopt;
  ToolBoxPlace place;
  assets.Read(key, place);
  return place;
}

// --- One of them ---

void ToolBox::OnCreated() {
  const auto kind = Events().Kind();
  if (kind) _box->SetModel(kind->toolBox);
  _point->zone->OnActivated.Add({*this, [this] { Offer().Detach(); }});
  _point->Show();
  PlaySound(SoundType::appear_new_bonus);
  ReportOffer(OfferKind::EventOffer, RewardOfferState::OfferShown, static_cast<float>(Tools()));
}

engine::Task<> ToolBox::Offer() {
  const auto kind = Events().Kind();
  // The order matters: `exchange` sets the flag only when the first two checks let it through. A
  // second activation during the question finds the flag set and leaves, so there is one popup at
  // a time.
  if (_wasTaken || !kind || std::exchange(_isAsking, true)) co_return;
  const auto answer = co_await Ask(HotelOffer{.kind = OfferKind::EventOffer,
                                              .title = kind->toolName,
                                              .text = "instant_offer_body"_text,
                                              .reward = fmt::format("+{}", Tools()),
                                              .currency = kind->tools,
                                              .picture = kind->toolBoxPicture,
                                              .amount = static_cast<float>(Tools())});
  // Cleared after a refusal too, so that the player can ask again at the same box.
  _isAsking = false;
  if (answer) Give(answer.wasWatched);
}

/// Runs in the same step as the payment, so that a save holds both or neither.
void ToolBox::Give(bool wasWatched) {
  _wasTaken = true;
  // Read before the tools are handed out, as the report wants the number from before. If the event
  // has ended during the question, `ToolsOrTheirWorth` gives gems instead.
  const int before = Events().Tools();
  Hand(ToolsOrTheirWorth(Tools()), {.place = "EventTool", .from = GetNode(), .iconScale = 1.2f}).Detach();
  ReportToolsGot(Tools(), before, wasWatched ? "ad_reward" : "hard");
  Leave();
}

// --- Now and then ---

engine::Task<> PlaceToolBoxes(GameSession& hotel) {
  const ToolBoxTerms& terms = Events().Data().toolBox;
  const auto place = ToolBoxPlace::Read(hotel.hotel);
  if (!terms.isOffered || !place) co_return;
  engine::Assets& assets = engine::App::Get().assets;
  const auto isPlayed = [] { return Events().IsInProcess() && Events().HasBegunToPlay(); };
  // The first box comes after `delay`, not at once.
  for (int pause = terms.delay;;) {
    co_await engine::Until(isPlayed);
    co_await engine::Seconds(pause);
    // The event may have ended during the pause. The loop then waits for the next one and begins
    // the whole pause anew.
    if (!isPlayed()) continue;
    engine::Node& node = assets.Clone(*assets.ReadPrefab("Events/ToolBox"), hotel.GetNode());
    node.SetPosition({place->place.x, 0, place->place.y});
    const engine::Ref<ToolBox> box = node.Need<ToolBox>();
    // A player who is just paying for it gets it, even if the event ends meanwhile.
    co_await engine::Until([&] { return !box || box->WasTaken() || !(box->IsAsking() || isPlayed()); });
    // A box that was left lying is followed by `delay`, one that was taken or no longer exists by
    // `pause`.
    pause = box && !box->WasTaken() ? terms.delay : terms.pause;
    if (box && !box->WasTaken()) box->Leave();  // the event is over
  }
}

}  // namespace game::live_events
