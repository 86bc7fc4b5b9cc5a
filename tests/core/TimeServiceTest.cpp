/*
 * Checks the services that pass on frames, game states, scene changes and hotel events to their
 * subscribers. Each test subscribes handlers that write to a log or a counter, then steps the app
 * or emits events. The expected result shows the order of calls, the effect of subscribing twice
 * and what an error interrupts.
 */
#include "core/TimeService.h"

#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "core/GameStateService.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "hotel/CustomSceneManager.h"

using namespace game;

TEST_CASE("update handlers are called in order, and subscriptions changed during an update count from the next one") {
  engine::App app;
  TimeService time;
  std::string log;
  // Declared before they are assigned, because the handler has to name itself and the other one in
  // order to change the subscriptions while it runs.
  TimeService::Callback leave, late;
  late = TimeService::Callback([&](float) { log += "l"; });
  leave = TimeService::Callback([&](float seconds) {
    log += seconds > 0.016f && seconds < 0.017f ? "a" : "?";
    time.UnsubscribeFromUpdate(leave);
    time.SubscribeOnUpdate(late);
  });
  time.SubscribeOnUpdate(leave);
  const TimeService::Callback twice([&](float) { log += "b"; });
  time.SubscribeOnUpdate(twice);
  time.SubscribeOnUpdate(twice);
  // A subscription of type None adds no call: the first frame writes two b, not three.
  time.SubscribeOnUpdate(twice, TimeService::UpdateType::None);
  app.Step();
  CHECK(log == "abb");
  // Takes away one of the two equal subscriptions, so the second frame writes a single b and then
  // the l added during the first.
  time.UnsubscribeFromUpdate(twice);
  // A handler that was never subscribed is ignored.
  time.UnsubscribeFromUpdate([](float) {});
  app.Step();
  CHECK(log == "abbbl");
}

TEST_CASE("an error in a handler ends only the update in which it happens") {
  engine::App app;
  TimeService time;
  int calls = 0;
  time.SubscribeOnUpdate([&](float) {
    if (++calls == 1) throw std::runtime_error("broken tick");
  });
  time.SubscribeOnUpdate([&](float) { calls += 10; });
  const engine::LogCapture log;
  app.Step();
  // The first handler counts to 1 and throws, so the second isn't reached. In the next frame both
  // run: 1 + 1 + 10 = 12.
  CHECK(calls == 1);
  CHECK(log.Count("broken tick") == 1);
  app.Step();
  CHECK(calls == 12);
}

TEST_CASE("the game state and the scenes tell of their changes") {
  engine::App app;
  GameStateService states;
  CustomSceneManager scenes;
  std::string log;
  states.OnGameStateChanged.Add([&](GameStateType from, GameStateType to) {
    log += std::string(engine::ToName(from)) + ">" + std::string(engine::ToName(to)) + " ";
  });
  scenes.OnSceneLoaded.Add([&](engine::Scene& scene, engine::SceneMode) { log += "+" + scene.Name() + " "; });
  scenes.OnSceneUnloaded.Add([&](engine::Scene& scene) { log += "-" + scene.Name() + " "; });
  // None is already the state at the start, so nothing is reported.
  states.SetState(GameStateType::None);
  states.SetState(GameStateType::Loading);
  // Gives every scene an empty list of nodes, so no scene data are needed.
  app.scenes.build = [](const std::string&) { return std::vector<std::unique_ptr<engine::Node>>(); };
  scenes.LoadScene("Hotel_1", engine::SceneMode::Single);
  scenes.LoadScene("GlobalMap", engine::SceneMode::Additive);
  for (int i = 0; i < 20; ++i) app.Step();
  scenes.UnloadScene("GlobalMap").Detach();
  for (int i = 0; i < 20; ++i) app.Step();
  CHECK(log == "None>Loading +Hotel_1 +GlobalMap -GlobalMap ");
}

TEST_CASE("every listener of a hotel's bus gets every event and picks its own") {
  struct Served {
    int guests;
  };
  struct Other {};
  game::GameEventSystem events;
  int guests = 0;
  // Kept in a variable because Remove has to be given the same handler that was added.
  const engine::Handler<const game::IEvent&> listener([&](const game::IEvent& evt) {
    if (const auto* served = evt.As<Served>()) guests += served->guests;
  });
  events.Emit(Served{1});
  events.Listener.Add(listener);
  events.Listener.Add(listener);
  events.Emit(Served{2});
  events.Emit(Other{});
  events.Listener.Remove(listener);
  events.Emit(Served{10});
  // The first event has no listener and is lost. The second is heard twice, 2 + 2, as the handler
  // was added twice; Other isn't a Served and adds nothing. Remove takes away one of the two, so
  // the last event adds 10 once.
  CHECK(guests == 14);
}
