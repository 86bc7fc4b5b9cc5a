/*
 * Checks the edge cases of ownership and shared state: an owner that disposes its parts, a holder
 * that reports state changes and a locator with one object per type. The disposal tests let parts
 * and owner write to one string, so its text shows who was disposed and in which order.
 */
#include <doctest/doctest.h>

#include "core/Disposable.h"
#include "core/ServiceLocator.h"
#include "core/State.h"

using namespace game;

namespace {

struct Part : IDisposable {
  std::string& log;
  std::string name;
  Part(std::string& log, std::string name) : log(log), name(std::move(name)) {}
  void Dispose() override { log += name; }
};

struct Feature : BaseDisposable {
  std::string& log;
  explicit Feature(std::string& log) : log(log) {}
  void Own(DisposablePtr part) { AddDisposable(std::move(part)); }
  // Writes "!" if the object already counts as disposed when its own clean-up runs, and "?"
  // otherwise.
  void OnDispose() override { log += Disposed() ? "!" : "?"; }
};

// Calls back into its owner in the middle of the owner's disposal: once to dispose it again, once
// to hand it a new part.
struct CallsBack : IDisposable {
  Feature& owner;
  explicit CallsBack(Feature& owner) : owner(owner) {}
  void Dispose() override {
    owner.Dispose();
    owner.Own(std::make_shared<Part>(owner.log, "late "));
  }
};

struct Service {
  int number = 0;
};
// Has no default constructor, so the locator must also compile for types it couldn't make by
// itself.
struct Unmade {
  explicit Unmade(int) {}
};

}  // namespace

TEST_CASE("an owner disposes its parts in order, then itself, once") {
  std::string log;
  Feature feature(log);
  feature.Own(std::make_shared<Part>(log, "1 "));
  feature.Own(nullptr);
  feature.Own(std::make_shared<CallsBack>(feature));
  feature.Own(std::make_shared<Part>(log, "2 "));
  feature.Dispose();
  feature.Dispose();
  // The nested Dispose does nothing, or "2 " would come before "late ". The part handed over
  // during disposal is disposed on the spot, ahead of the remaining one, and the null part is
  // skipped.
  CHECK(log == "1 late 2 !");
  // Once disposal is over, a new part is not disposed, not even by another Dispose.
  feature.Own(std::make_shared<Part>(log, "after"));
  feature.Dispose();
  CHECK(log == "1 late 2 !");
}

TEST_CASE("a part that throws while it is disposed keeps the rest from being disposed") {
  struct Broken : IDisposable {
    void Dispose() override { throw std::runtime_error("broken"); }
  };
  std::string log;
  Feature feature(log);
  feature.Own(std::make_shared<Broken>());
  feature.Own(std::make_shared<Part>(log, "1 "));
  CHECK_THROWS(feature.Dispose());
  CHECK(feature.Disposed());
  // An empty log means that neither the second part nor the owner's OnDispose was reached,
  // although the owner already counts as disposed.
  CHECK(log.empty());
}

TEST_CASE("a state holder reports only real changes, with the new state already set") {
  enum class Light { Off, On };
  State<Light> state;
  int changes = 0;
  state.OnChangeState.Add([&](Light from, Light to) {
    ++changes;
    CHECK(from == Light::Off);
    CHECK(to == state.CurrentState());
  });
  // The holder starts with Off, so this is no change and calls nobody.
  state.SetState(Light::Off);
  state.SetState(Light::On);
  state.SetState(Light::On);
  CHECK(changes == 1);
}

TEST_CASE("the service locator holds one object of each type") {
  using Locator = ServiceLocator<Service>;
  const auto a = std::make_shared<Service>();
  const auto b = std::make_shared<Service>();
  CHECK(Locator::Get() == nullptr);
  CHECK_THROWS_WITH(Locator::Register(nullptr), "Cant register null instance as service");
  Locator::Register(a);
  CHECK_THROWS_WITH(Locator::Register(b), "Cant register Service as service - type already registered");
  // Null again, but with the other message: an existing registration is checked before the
  // pointer.
  CHECK_THROWS_WITH(Locator::Register(nullptr), "Cant register Service as service - type already registered");
  // Unregistering an object that isn't the registered one leaves the registered one in place.
  Locator::Unregister(b.get());
  CHECK(Locator::Get() == a.get());
  CHECK(!ServiceLocator<Unmade>::IsRegistered());
  Locator::Unregister(a.get());
  CHECK(!Locator::IsRegistered());
  Service& made = Locator::GetOrMake();
  CHECK(Locator::Get() == &made);
  ClearServices();
  CHECK(!Locator::IsRegistered());
}
