#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/Saved.h"
#include "economy/Cost.h"
#include "economy/Rewards.h"
#include "economy/balance/RoomUpgradeData.h"
#include "engine/scene/Node.h"

namespace game {
class BaseUpgrader;
class UnlockZone;

/// The price tags of an event, for players who have little or nothing else left to buy. Two stand in the hotel at a
/// time, and the more were paid in full, the more a new one costs. What was paid towards a tag before its hotel closed
/// counts towards the next one there, until the event refunds it.
class EndGameZones : public engine::Component {
 public:
  void OnCreated() override;
  int Count() const { return static_cast<int>(_zones.size()); }

  static void GiveBack(const Saved<Rewards>& halfPaid);

 protected:
  /// `halfPaid`: what was paid towards tags that aren't fully paid yet, in the currency of each hotel.
  explicit EndGameZones(const Saved<Rewards>& halfPaid) : _halfPaid(halfPaid) {}

  virtual bool AreOpen() const = 0;
  /// Whether one of the event's price tags may be placed at this object.
  virtual bool IsFit(const BaseUpgrader& object) const = 0;
  /// The price of the next tag, in the hotel's money; 0 when the hotel gets none.
  virtual int Price() const = 0;
  /// The name of the next tag to be paid, for the reports.
  virtual std::string Name() const = 0;
  /// What the tags sell; `Label` writes on a new tag how much of it.
  virtual const RoomUpgradeData::IconVisualInfo* Icon() const = 0;
  virtual void Label(UnlockZone& tag) const = 0;
  /// Called when a tag was paid in full; `place` is where it stood.
  virtual void Opened(engine::vec3 place) = 0;

  /// Adds missing tags while `AreOpen`, else removes them all.
  void Refresh();

 private:
  struct Zone {
    engine::Ref<BaseUpgrader> object;  // the object at which the tag stands
    engine::Ref<UnlockZone> tag;
    std::shared_ptr<Cost> left;
    float price = 0;
    float Paid() const { return price - left->prices[0].value; }
  };

  std::vector<engine::Ref<BaseUpgrader>> FreeObjects() const;
  bool Add();
  void Remove(const Zone& zone);
  void Paid(Zone zone);  // by value: the original is destroyed with its tag
  void NotePayments();

  const Saved<Rewards>& _halfPaid;
  std::vector<Zone> _zones;
  float _advance = 0;  // paid towards earlier tags, and not yet credited to a new one
};

}  // namespace game
