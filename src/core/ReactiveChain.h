/*
 * Keeps handlers in the order of subscribing, in a block that the chain and its running deliveries
 * share and that handles refer to weakly. Ending a subscription only marks its link; `Tidy` takes
 * marked links out once no delivery is walking the list, so positions stay valid even when
 * deliveries nest. Whoever calls `End` outside a delivery must call `Tidy` afterwards.
 */
#pragma once

#include <memory>
#include <vector>

#include "core/Disposable.h"
#include "engine/base/Event.h"

namespace game {

/// The subscriptions of a ReactiveEvent, ReactiveProperty or ReactiveDictionary. A running delivery also reaches
/// handlers that subscribe during it, and skips those that have been removed.
template <class... Args>
class ReactiveChain {
 public:
  using Handler = engine::Handler<Args...>;

  ReactiveChain() : _links(std::make_shared<Links>()) {}
  ReactiveChain(const ReactiveChain&) = delete;
  ReactiveChain& operator=(const ReactiveChain&) = delete;
  ~ReactiveChain() { Dispose(); }

  DisposablePtr Subscribe(Handler handler, bool isOnce = false) {
    auto link = std::make_shared<Link>(std::move(handler), isOnce);
    // A disposed chain still returns a handle, but its handler is never called.
    if (_links->isDisposed) {
      link->isLive = false;
    } else {
      _links->all.push_back(link);
    }
    return std::make_shared<Subscription>(_links, std::move(link));
  }

  void Deliver(Args... args) {
    const auto links = _links;  // a handler may destroy this chain
    const Walk walk(*links);
    // Goes by index and reads the size anew, because a handler that subscribes may make the vector
    // reallocate.
    for (std::size_t i = 0; i < links->all.size(); ++i) {
      const auto link = links->all[i];
      if (!link->isLive) continue;
      // Ended before the call, so that a handler which raises the same event again isn't run
      // twice.
      if (link->isOnce) links->End(*link);
      link->handler(args...);
    }
  }

  void Dispose() {
    _links->isDisposed = true;
    for (const auto& link : _links->all) _links->End(*link);
    _links->Tidy();
  }
  bool IsDisposed() const { return _links->isDisposed; }

 private:
  struct Link {
    Link(Handler handler, bool isOnce) : handler(std::move(handler)), isOnce(isOnce) {}
    Handler handler;
    bool isOnce;
    bool isLive = true;
  };

  struct Links {
    std::vector<std::shared_ptr<Link>> all;
    int walks = 0;
    bool hasDead = false;
    bool isDisposed = false;

    void End(Link& link) {
      link.isLive = false;
      hasDead = true;
    }
    void Tidy() {
      if (walks > 0 || !hasDead) return;
      hasDead = false;
      const auto dead = std::exchange(all, {});  // destroying a handler may call back into this chain
      // The dead links are released when `dead` goes out of scope, after `all` is complete again.
      for (const auto& link : dead) {
        if (link->isLive) all.push_back(link);
      }
    }
  };

  // Counts deliveries instead of setting a flag: only the end of the outermost one lets `Tidy`
  // work. The destructor does this even if a handler throws.
  struct Walk {
    explicit Walk(Links& links) : links(links) { ++links.walks; }
    ~Walk() {
      --links.walks;
      links.Tidy();
    }
    Links& links;
  };

  class Subscription : public IDisposable {
   public:
    Subscription(const std::shared_ptr<Links>& links, std::shared_ptr<Link> link)
        : _links(links), _link(std::move(link)) {}
    void Dispose() override {
      // Emptying `_link` makes a second call harmless. Only this method ends the subscription;
      // dropping the handle leaves the handler subscribed.
      const auto link = std::exchange(_link, nullptr);
      const auto links = _links.lock();
      if (!link || !links) return;
      links->End(*link);
      links->Tidy();
    }

   private:
    std::weak_ptr<Links> _links;
    std::shared_ptr<Link> _link;
  };

  std::shared_ptr<Links> _links;
};

}  // namespace game
