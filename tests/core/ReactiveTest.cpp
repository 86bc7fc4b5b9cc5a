/*
 * Fixes the delivery rules of events, triggers, properties and cached dictionaries: who is called,
 * with which value, and what happens when handlers subscribe, dispose or throw in the middle of a
 * delivery. Events and triggers differ on purpose in these tests, so the expected logs matter more
 * than the names. Handlers write to a local string or list whose final content is the call order.
 */
#include <doctest/doctest.h>

#include "core/ReactiveExtensions.h"
#include "economy/ReactiveData.h"
#include "engine/App.h"

using namespace game;

TEST_CASE("a reactive event replays its last value and delivers equal ones again") {
  std::vector<int> replayed, skipped, once;
  ReactiveEvent<int> event(5);
  const auto first = event.Subscribe([&](int value) { replayed.push_back(value); });
  event.SubscribeWithSkip([&](int value) { skipped.push_back(value); });
  event.SubscribeOnceWithSkip([&](int value) { once.push_back(value); });
  event.Notify(1);
  event.Notify(1);
  first->Dispose();
  first->Dispose();
  event.Notify(2);
  // The 5 comes from subscribing, the rest from Notify. Disposing the same subscription twice is
  // harmless, and 2 no longer arrives.
  CHECK(replayed == std::vector{5, 1, 1});
  CHECK(skipped == std::vector{1, 1, 2});
  CHECK(once == std::vector{1});

  event.Dispose();
  // A disposed event ignores Notify, and Subscribe neither replays a value nor throws.
  event.Notify(3);
  event.Subscribe([&](int value) { replayed.push_back(value); });
  CHECK(replayed.size() == 3);
  CHECK(skipped.size() == 3);
}

TEST_CASE("a running delivery of an event reaches new handlers and leaves out removed ones") {
  ReactiveEvent<int, std::string> event;
  std::string log;
  DisposablePtr second, added;
  event.SubscribeWithSkip([&](int, const std::string& name) {
    log += "a:" + name + " ";
    second->Dispose();
    // Subscribing in the middle of a delivery replays the value being delivered, which accounts
    // for the first "7 " in the log.
    if (!added) added = event.Subscribe([&](int number, const std::string&) { log += std::to_string(number) + " "; });
  });
  second = event.SubscribeWithSkip([&](int, const std::string&) { log += "never "; });
  event.SubscribeOnceWithSkip([&](int number, const std::string& name) {
    if (number < 9) event.Notify(9, name + "!");  // a once-only subscription ends before its handler is called
    log += "once ";
  });
  event.Notify(7, "x");
  // The first handler removes the second before its turn and adds a new one. The once-only handler
  // then notifies 9, which runs completely ("a:x! 9") before "once" is written. The outer delivery
  // goes on with its own value and reaches the added handler, hence the last 7.
  CHECK(log == "a:x 7 a:x! 9 once 7 ");
}

TEST_CASE("an error in a handler skips the remaining ones and reaches the caller, and the event still works") {
  ReactiveEvent<int> event;
  int calls = 0;
  const auto broken = event.SubscribeWithSkip([](int) { throw std::runtime_error("broken"); });
  event.SubscribeWithSkip([&](int) { ++calls; });
  // The exception leaves Notify itself, so whoever notifies must be ready for the errors of
  // handlers.
  CHECK_THROWS_WITH(event.Notify(4), "broken");
  CHECK(calls == 0);
  broken->Dispose();
  event.Notify(5);
  CHECK(calls == 1);
}

TEST_CASE("a trigger calls exactly those who were subscribed when it was raised") {
  ReactiveTrigger trigger;
  std::string log;
  DisposablePtr second;
  // Nobody is subscribed yet, and a trigger has nothing to replay: this call leaves no trace.
  trigger.Notify();
  const auto first = trigger.Subscribe([&] {
    log += "a";
    second->Dispose();
    trigger.Subscribe([&] { log += "c"; });
  });
  second = trigger.Subscribe([&] { log += "b"; });
  trigger.Notify();
  // Unlike an event, a trigger calls b although a has just disposed it, and leaves c for the next
  // time.
  CHECK(log == "ab");
  trigger.Notify();
  // The second raise adds "ac". During it a subscribes another c, which would be heard from the
  // third raise on.
  CHECK(log == "abac");

  trigger.Dispose();
  CHECK_THROWS_AS(trigger.Subscribe([] {}), ObjectDisposed);
  CHECK_THROWS_AS(trigger.Notify(), ObjectDisposed);
  first->Dispose();
  // After an old subscription has been disposed too, Notify no longer throws; it calls nobody.
  CHECK_NOTHROW(trigger.Notify());
  CHECK(log == "abac");
}

TEST_CASE("the handlers of an object end with it") {
  struct Listener : engine::Mortal {
    int& sum;
    explicit Listener(int& sum) : sum(sum) {}
    void Hear(int value) { sum += value; }
  };
  ReactiveEvent<int> event;
  int sum = 0;
  auto listener = std::make_unique<Listener>(sum);
  // Binding the object together with its method lets the event notice its end, so no subscription
  // has to be kept or disposed.
  event.Subscribe({listener.get(), &Listener::Hear});
  event.Notify(3);
  listener.reset();
  event.Notify(4);
  CHECK(sum == 3);
}

TEST_CASE("a property reports only changed values, and the shared data start with the right values") {
  ReactiveData data;
  std::vector<bool> seen;
  data.PremiumIncomeActive.Subscribe([&](bool isActive) { seen.push_back(isActive); });
  data.PremiumIncomeActive.SetValue(false);
  data.PremiumIncomeActive.SetValue(true);
  data.PremiumIncomeActive.SetValue(true);
  // The first false is the current value, delivered on subscribing. Setting false again and the
  // second true are no changes.
  CHECK(seen == std::vector{false, true});
  CHECK(data.IsEventBlockVisible.Value());
  CHECK(data.ProcessedModularEventType.Value() == game::ModularEventType::None);
}

TEST_CASE("a cached dictionary follows added and removed keys, not replaced values") {
  ReactiveDictionary<std::string, int> source;
  source.Set("old", 1);
  const auto cache = CreateCachedDictionary(source);
  source.Set("new", 2);
  source.Set("new", 3);
  source.Remove("old");
  // The cache still has 2 although the source now holds 3, so its values may be out of date while
  // its keys are right.
  CHECK(*cache.dictionary == engine::OrderedMap<std::string, int>{{"new", 2}});
  cache.added->Dispose();
  source.Set("later", 4);
  CHECK(cache.dictionary->Size() == 1);
}

TEST_CASE("a delayed call runs once after its delay, immediately when that is zero, and never when disposed") {
  engine::App app;
  int calls = 0;
  // With no delay the call has already happened on return and there is nothing to cancel, so
  // callers must expect null.
  CHECK(DelayedCall([&] { ++calls; }, 0.0f) == nullptr);
  CHECK(calls == 1);
  const auto kept = DelayedCall([&] { ++calls; }, 0.1f);
  DelayedCall([&] { calls += 100; }, 0.1f)->Dispose();
  // Twelve frames of a sixtieth of a second are 0.2 seconds, twice the delay. The disposed call
  // would add 100 and so couldn't be mistaken for another.
  for (int i = 0; i < 12; ++i) app.Step();
  CHECK(calls == 2);
}
