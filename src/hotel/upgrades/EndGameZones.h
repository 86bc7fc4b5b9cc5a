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

/// Where nothing is left to buy, two tags still take money during an event, each dearer than the last. What was paid
/// for one that went with its hotel counts for the next there, until the event gives it back.
class EndGameZones : public engine::Component {
 public:
  void OnCreated() override;
  int Count() const { return static_cast<int>(_zones.size()); }

  static void GiveBack(const Saved<Rewards>& halfPaid);

 protected:
  /// `halfPaid`: in zones that aren't opened yet, by the money of their hotels.
  explicit EndGameZones(const Saved<Rewards>& halfPaid) : _halfPaid(halfPaid) {}

  virtual bool AreOpen() const = 0;
  /// A tag may stand there.
  virtual bool IsFit(const BaseUpgrader& object) const = 0;
  /// Of the next one, in money of the hotel; 0 for none.
  virtual int Price() const = 0;
  /// Of the one that is paid now, for the reports.
  virtual std::string Name() const = 0;
  /// What they sell, and on a new tag how much of it.
  virtual const RoomUpgradeData::IconVisualInfo* Icon() const = 0;
  virtual void Label(UnlockZone& tag) const = 0;
  /// One was paid, in this place.
  virtual void Opened(engine::vec3 place) = 0;

  /// Adds what is missing, or takes all away.
  void Refresh();

 private:
  struct Zone {
    engine::Ref<BaseUpgrader> object;  // that it stands at
    engine::Ref<UnlockZone> tag;
    std::shared_ptr<Cost> left;
    float price = 0;
    float Paid() const { return price - left->prices[0].value; }
  };

  std::vector<engine::Ref<BaseUpgrader>> FreeObjects() const;
  bool Add();
  void Remove(const Zone& zone);
  void Paid(Zone zone);  // a copy: its tag goes meanwhile
  void NotePayments();

  const Saved<Rewards>& _halfPaid;
  std::vector<Zone> _zones;
  float _advance = 0;  // paid for zones that went before they were opened
};

}  // namespace game
