/*
 * Runs the popup manager inside a small interface and checks which popups open, wait, return or
 * vanish. Requests go in through Show, ShowOverlayPopup, HideCurrentAndShow and the closing calls,
 * and take effect while the run steps. Results are read from the active list, the queue, the
 * stack, the node tree and the order of announcements. The last case mixes the requests at random
 * and demands that all of these come back to empty.
 */
#include "ui/PopupManager.h"

#include <doctest/doctest.h>

#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "tests/engine/ui/Touch.h"
#include "tests/support/InterfaceRoot.h"

using namespace game;
using tests::InterfaceRoot;
using tests::TestPopup;

using tests::kHint, tests::kNoPopup, tests::kShop, tests::kSlow, tests::kSudden;

namespace {

/// "+Settings -Settings +Shop": what was announced.
struct Announcements {
  explicit Announcements(PopupManager& popups) {
    // The listener holds this object's address, so it must not be copied or moved while popups are
    // announced.
    popups.OnPopupStateChanged.Add([this](PopupType type, bool isShown) {
      if (!text.empty()) text += " ";
      text += (isShown ? "+" : "-") + std::string(engine::ToName(type));
    });
  }
  std::string text;
};

}  // namespace

TEST_CASE("one popup is open at a time, the others wait in a queue") {
  InterfaceRoot ui;
  const Announcements heard(*ui.popups);
  ui.popups->Show(kSlow);
  ui.popups->Show(kShop);
  // Dropped instead of queued, which is why the queue holds one popup below and not two.
  ui.popups->Show(kShop, {}, {.canShowMultiple = false});  // there is one waiting already
  CHECK(ui.popups->PopupsInProgress().size() == 1);
  CHECK(ui.popups->PopupsCountInQueue() == 1);
  ui.run->Step(30);
  CHECK(heard.text == "+UpgradeoomPopup");
  ui.popups->ClosePopup(kSlow);
  ui.run->Step(30);
  // kSlow is announced as UpgradeoomPopup and kShop as MapPopup. The queued one is announced after
  // the first has been announced as closed.
  CHECK(heard.text == "+UpgradeoomPopup -UpgradeoomPopup +MapPopup");
  CHECK(ui.Below("Popups").Children().size() == 1);
  ui.popups->ShowOverlayPopup(kSudden, nullptr);
  ui.run->Step(5);
  // An overlay doesn't wait for its turn: it opens on top of kShop, which stays active.
  CHECK(ui.popups->ActivePopups().size() == 2);
  CHECK(TestPopup::initialized == 1);
  ui.popups->CloseAll();
  ui.run->Step(30);
  CHECK(ui.popups->ActivePopups().empty());
  CHECK(ui.Below("Popups").Children().empty());
  // kSlow, kShop and the overlay, once each.
  CHECK(TestPopup::deinitialized == 3);
}

TEST_CASE("a popup that gave way comes back as it was first opened") {
  InterfaceRoot ui;
  const Announcements heard(*ui.popups);
  int opened = 0;
  ui.popups->Show(kShop, [&](PopupBase&) { ++opened; });
  ui.run->Step(20);
  ui.popups->AddTopPopupToStack();
  ui.popups->HideCurrentAndShow(kSlow);
  // The new popup passes through the stack as well: kShop and kSlow make 2, and once kSlow is open
  // just kShop is left.
  CHECK(ui.popups->PopupsCountInStack() == 2);
  ui.run->Step(30);
  CHECK(ui.popups->IsPopupInStack(kShop));
  CHECK(ui.popups->PopupsCountInStack() == 1);
  ui.popups->ClosePopup(kSlow);
  ui.run->Step(30);
  CHECK(ui.popups->PopupsCountInStack() == 0);
  // Coming back from the stack runs the callback of the first Show again, so the popup gets its
  // content a second time.
  CHECK(opened == 2);
  CHECK(heard.text == "+MapPopup -MapPopup +UpgradeoomPopup -UpgradeoomPopup +MapPopup");
}

TEST_CASE("a popup comes in the place of another, whatever else is open or waits") {
  InterfaceRoot ui;
  const Announcements heard(*ui.popups);
  SUBCASE("the other one is closing already and is of the same type") {
    ui.popups->Show(kSlow);
    ui.run->Step(30);
    ui.popups->ClosePopup(kSlow);
    // The closing popup has the same type as the new one. The manager must not take the request as
    // already met, nor close the newcomer with the old one.
    ui.popups->HideCurrentAndShow(kSlow);
    ui.run->Step(60);
    CHECK(heard.text == "+UpgradeoomPopup -UpgradeoomPopup +UpgradeoomPopup");
  }
  SUBCASE("the other one is closing already while a second of its type waits") {
    ui.popups->Show(kSlow);
    ui.popups->Show(kSlow);
    ui.run->Step(30);
    ui.popups->ClosePopup(kSlow);
    // kShop takes the place of the closing popup and so goes ahead of the second kSlow, which
    // keeps its place in the queue until kShop is closed.
    ui.popups->HideCurrentAndShow(kShop);
    ui.run->Step(60);
    ui.popups->ClosePopup(kShop);
    ui.run->Step(60);
    CHECK(heard.text == "+UpgradeoomPopup -UpgradeoomPopup +MapPopup -MapPopup +UpgradeoomPopup");
  }
  SUBCASE("the other one is open beside a hint") {
    ui.popups->Show(kHint);
    ui.run->Step(10);
    ui.popups->Show(kSlow);
    ui.run->Step(30);
    // Just kSlow gives way. The hint, announced as ModularEventHWStart, was opened first but
    // stays, so no "-" for it is expected.
    ui.popups->HideCurrentAndShow(kShop);
    ui.run->Step(60);
    CHECK(heard.text == "+ModularEventHWStart +UpgradeoomPopup -UpgradeoomPopup +MapPopup");
  }
}

TEST_CASE("while popups aren't allowed, a forced one opens and the others wait") {
  InterfaceRoot ui;
  ui.popups->SetPopupCreationAllowed(false);
  ui.popups->Show(kSlow);
  // Overtakes kSlow, which was asked for earlier but isn't forced.
  ui.popups->Show(kSudden, {}, {.isForced = true});
  ui.run->Step(10);
  REQUIRE(ui.popups->ActivePopups().size() == 1);
  CHECK(ui.popups->ActivePopups()[0]->PopupType() == kSudden);
  ui.popups->ClosePopup(kSudden);
  ui.run->Step(10);
  // Closing the forced popup doesn't let the next one in; kSlow waits until creation is allowed
  // again.
  CHECK(ui.popups->PopupsCountInQueue() == 1);
  ui.popups->SetPopupCreationAllowed(true);
  ui.run->Step(10);
  CHECK(ui.popups->ActivePopups().size() == 1);
}

TEST_CASE("a popup closed while it opens finishes opening, hides, and goes once") {
  InterfaceRoot ui;
  const Announcements heard(*ui.popups);
  int closes = 0;
  const auto count = [&](UiItemBase&) { ++closes; };
  SUBCASE("while its animation runs") {
    ui.popups->Show(kSlow, {}, {.onClose = count});
    ui.run->Step(6);
    REQUIRE(ui.popups->ActivePopups().size() == 1);
    const auto popup = ui.popups->ActivePopups()[0];
    // Six steps in, the popup is still fading in.
    CHECK(popup->CanvasGroup()->alpha < 1);
    ui.popups->ClosePopup(kSlow);
    ui.popups->ClosePopup(kSlow);
    // Closing brings the opening to its end at once, so that hiding starts from full opacity.
    CHECK(popup->CanvasGroup()->alpha == 1);
    ui.run->Step(6);
    CHECK(popup->CanvasGroup()->alpha > 0);
    // onClose is called when the popup has gone, not when closing is requested.
    CHECK(closes == 0);
  }
  SUBCASE("while it is still loading") {
    ui.popups->Show(kSlow, {}, {.onClose = count});
    // Nothing is active yet. The request is remembered: the popup is still announced as shown and
    // then as closed.
    ui.popups->ClosePopup(kSlow);
    ui.popups->ClosePopup(kSlow);
  }
  // From here on the lines run for both subcases, with the same outcome: two close requests, but
  // one onClose and one announcement.
  ui.run->Step(30);
  CHECK(closes == 1);
  CHECK(TestPopup::deinitialized == 1);
  CHECK(heard.text == "+UpgradeoomPopup -UpgradeoomPopup");
  // The remembered close request must not hit the next popup of the same type.
  ui.popups->Show(kSlow);
  ui.run->Step(30);
  CHECK(ui.popups->ActivePopups().size() == 1);
}

TEST_CASE("a popup that was still on its way when all were dropped never opens") {
  InterfaceRoot ui;
  int opened = 0;
  ui.popups->Show(kSlow, [&](PopupBase&) { ++opened; });
  ui.popups->DropAll();  // the hotel that it would have shown is gone
  ui.popups->Show(kSudden);
  ui.run->Step(30);
  // The dropped popup's callback must never run, since what it refers to may be gone. kSudden
  // shows that the abandoned loading doesn't block the manager either.
  CHECK(opened == 0);
  REQUIRE(ui.popups->ActivePopups().size() == 1);
  CHECK(ui.popups->ActivePopups()[0]->PopupType() == kSudden);
}

TEST_CASE("an error in one popup doesn't hold up the others") {
  InterfaceRoot ui;
  ui.popups->Show(PopupType::None);
  // Logged by the call itself, before any step.
  CHECK(ui.run->log.Count("Missing popup of type None") == 1);
  ui.popups->Show(kNoPopup);  // its prefab is no popup
  // The exception is caught and logged by its message, and the queue moves on to kSudden.
  ui.popups->Show(kSlow, [](PopupBase&) { throw std::runtime_error("no data"); });
  ui.popups->Show(kSudden);
  ui.run->Step(60);
  CHECK(ui.run->log.Count("no data") == 1);
  REQUIRE(ui.popups->ActivePopups().size() == 1);
  CHECK(ui.popups->ActivePopups()[0]->PopupType() == kSudden);

  ui.popups->CloseAll();
  tests::TestPopup::failsToShow = true;
  ui.popups->Show(kSlow);
  ui.run->Step(60);
  tests::TestPopup::failsToShow = true;
  ui.popups->ShowOverlayPopup(kSlow, {});
  ui.run->Step(60);
  // Once through Show and once through ShowOverlayPopup. Neither failure may leave the manager
  // waiting for a popup that never appeared.
  CHECK(ui.run->log.Count("nothing to show") == 2);
  CHECK(!ui.popups->IsBusy());
}

TEST_CASE("ten thousand requests in any order leave nothing behind") {
  for (const std::uint64_t seed : {1, 2, 3}) {
    CAPTURE(seed);
    InterfaceRoot ui(seed);
    PopupManager& popups = *ui.popups;
    engine::Random random(seed);
    int clicks = 0;
    ui.Below("Button").Need<engine::Button>().onClick.Add([&] { ++clicks; });
    const auto anyType = [&] {
      constexpr PopupType kTypes[] = {kSlow, kShop, kSudden, kNoPopup};
      // The upper bound of Range is exclusive, so 4 gives the indices 0 to 3.
      return kTypes[random.Range(0, 4)];
    };
    const auto settle = [&] {
      // Must come first: with creation forbidden, the queued popups would stay where they are and
      // the wait would run out.
      popups.SetPopupCreationAllowed(true);
      // Closes the popup on top until none is left.
      return ui.run->Until("no popup is left", 5000, [&] {
        if (!popups.ActivePopups().empty()) popups.ActivePopups().back()->Close();
        // A popup that is still loading isn't active yet, so both lists have to be empty.
        return popups.ActivePopups().empty() && popups.PopupsInProgress().empty();
      });
    };
    for (int i = 1; i <= 10000; ++i) {
      switch (random.Range(0, 12)) {
        case 0:
        case 1:
        case 2: popups.Show(anyType(), {}, {random.Chance(0.2f), random.Chance(0.5f), random.Chance(0.2f)}); break;
        case 3: popups.ShowOverlayPopup(anyType(), nullptr); break;
        case 4: popups.HideCurrentAndShow(anyType()); break;
        case 5:
        case 6: popups.ClosePopup(anyType()); break;
        case 7: popups.AddTopPopupToStack(); break;
        case 8: popups.SetPopupCreationAllowed(random.Chance(0.6f)); break;
        case 9: popups.RemovePopupFromStack(anyType()); break;
        case 10:
          if (random.Chance(0.2f)) popups.CloseAll();
          break;
        // Just 11 gets here. One action in twelve lets time pass, so on average eleven requests
        // meet the manager between two stretches of steps, often while others load or animate.
        default: ui.run->Step(random.Range(1, 20)); break;
      }
      // Settles every 250 actions, 40 times for each seed. The requests between two settlements
      // pile up on each other.
      if (i % 250 != 0) continue;
      CAPTURE(i);
      REQUIRE(settle());
      REQUIRE(popups.PopupsCountInQueue() == 0);
      REQUIRE(popups.PopupsCountInStack() == 0);
      REQUIRE(ui.Below("Popups").Children().empty());
      REQUIRE(ui.Below("Overlays").Children().empty());
      const int before = clicks;
      tests::Tap({0, 0});
      // The tap has to reach the button behind the popups exactly once. An invisible blocker that
      // was left behind would swallow it.
      REQUIRE(clicks == before + 1);
    }
  }
}
