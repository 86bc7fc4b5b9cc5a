/*
 * Keeps up to two event price tags standing at upgradable objects and remembers what was paid
 * towards them. `Refresh` runs at creation, after each item upgrade and after each full payment,
 * and adds or removes tags. Partial payments are saved as one sum per currency: `NotePayments`
 * writes it, `Refresh` loads it into `_advance` when no tag stands, and `Add` credits it to new
 * tags.
 */
#include "hotel/upgrades/EndGameZones.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "engine/App.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"

namespace game {

namespace {

constexpr int kCount = 2;
constexpr float kAboveTag = 0.15f;

Currency Money() { return The<HotelsData>().GetCurrencyByHotel(The<GameSession>().hotel); }
CharacterGoalsHandler* Goals() { return The<GameSession>().Hotel->GetNode().Get<CharacterGoalsHandler>(); }

}  // namespace

void EndGameZones::OnCreated() {
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                         if (evt.As<ItemUpgradeEvent>()) Refresh();
                                       }});
  Refresh();
}

void EndGameZones::Refresh() {
  if (!ServiceLocator<GameSession>::IsRegistered()) return;  // the hotel has closed, and is about to be destroyed
  if (!AreOpen()) {
    for (const Zone& zone : std::exchange(_zones, {})) Remove(zone);
    return;
  }
  // Loaded only while no tag stands: the saved sum includes payments on standing tags, which would
  // otherwise be counted twice.
  if (_zones.empty()) {
    const Rewards all = _halfPaid.Get();
    const float* paid = all.Find(std::string(engine::ToName(Money())));
    _advance = paid ? *paid : 0;
  }
  while (Count() < kCount && Add()) {
  }
}

std::vector<engine::Ref<BaseUpgrader>> EndGameZones::FreeObjects() const {
  std::vector<engine::Ref<BaseUpgrader>> free;
  for (const auto& object : The<GameSession>().Hotel->UpgradableObjects) {
    const bool isThere = object && object->IsActive() && object->ActiveZoneCachedTransform();
    if (isThere && IsFit(*object) && !std::ranges::count(_zones, object, &Zone::object)) free.push_back(object);
  }
  return free;
}

bool EndGameZones::Add() {
  const auto free = FreeObjects();
  const auto price = static_cast<float>(Price());
  if (free.empty() || price <= 0) return false;
  BaseUpgrader& object = *free[engine::App::Get().random.Range(0, static_cast<int>(free.size()))];
  // At least 1 is left to pay, so no tag starts out fully paid. With 130 in advance and a price of
  // 100, 99 is credited, the tag asks for 1, and 31 waits for the next tag.
  const float advance = std::min(_advance, price - 1);
  _advance -= advance;
  const auto left = std::make_shared<Cost>(Cost{{{Money(), price - advance}}, {}});

  auto& tag = Create<UnlockZone>(engine::PrefabRef("Hotel/UnlockZone"), GetNode());
  // `left` is shared with the tag, so `Paid()` sees each payment made there.
  const Zone zone{object, tag, left, price};
  _zones.push_back(zone);
  const engine::Node& place = *object.ActiveZoneCachedTransform();  // the object's own tag is gone by now
  tag.MoveTo(place);
  tag.GetNode().SetPosition(place.Position() + kAboveTag * engine::kUp);
  tag.GetNode().SetRotation(place.Rotation());
  tag.GetPlacement = [this] { return Name(); };
  tag.Initialize(left, Icon(), {}, {});
  tag.onValuesUpdatedEvent.Add(this, &EndGameZones::NotePayments);
  tag.OnUnlock.Add({*this, [this, zone](const std::string&) { Paid(zone); }});
  Label(tag);
  tag.Show(false);
  if (auto* goals = Goals()) goals->AddEndGamePoint(object);
  return true;
}

void EndGameZones::Remove(const Zone& zone) {
  auto* goals = Goals();
  if (goals && zone.object) goals->RemoveEndGamePoint(*zone.object);
  if (zone.tag) engine::Destroy(zone.tag->GetNode());
}

void EndGameZones::Paid(Zone zone) {
  const engine::vec3 place = zone.tag->GetNode().Position();
  // Erased before `NotePayments`, so that a price paid in full is neither credited to the next tag
  // nor refunded.
  std::erase_if(_zones, [&](const Zone& each) { return each.tag == zone.tag; });
  NotePayments();
  Remove(zone);
  Vibrate(HapticType::MediumImpact);
  PlaySound(SoundType::appear_room);
  Opened(place);
  // Comes after `Opened`, so the event has handled this purchase before `Price` is asked for the
  // replacement.
  Refresh();
}

void EndGameZones::NotePayments() {
  float paid = _advance;
  for (const Zone& zone : _zones) paid += zone.Paid();
  Rewards all = _halfPaid.Get();
  const std::string money(engine::ToName(Money()));
  // Touches only this hotel's currency; at zero the entry is removed, so nothing empty remains to
  // be refunded.
  paid > 0 ? (void)(all[money] = paid) : (void)all.Remove(money);
  _halfPaid.Set(all);
}

void EndGameZones::GiveBack(const Saved<Rewards>& halfPaid) {
  const Rewards paid = halfPaid.Get();
  if (paid.IsEmpty()) return;
  // Forgotten before the rewards are handed out, so a second call finds nothing to refund.
  halfPaid.Forget();
  Hand(paid, {.place = "EventZones"}).Detach();
}

}  // namespace game
