/*
 * Holds the lookups over the authored upgrade table and the mapping between its members and the
 * keys of the content file. The Describe functions tell the reader which key fills which member,
 * and Check then goes over the design rows that were read. At run time callers ask by hotel, room
 * level or zone type, and each lookup is a linear search that takes the first matching row.
 * Designs and fades fall back to Hotel_1, so a hotel needs rows of its own only where it differs.
 * The returned pointers point into the vectors of this object and last only as long as those stay
 * unchanged.
 */
#include "economy/balance/RoomUpgradeData.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

void RoomUpgradeData::PopupOptionInfo::Describe(engine::Fields<PopupOptionInfo>& fields) {
  fields.Add<&PopupOptionInfo::iconAsset>("iconAsset")
      .Add<&PopupOptionInfo::selectionColor>("selectionColor")
      .Add<&PopupOptionInfo::isRw>("isRw")
      .Add<&PopupOptionInfo::isHard>("isHard");
}

void RoomUpgradeData::OptionsByLevel::Describe(engine::Fields<OptionsByLevel>& fields) {
  fields.Add<&OptionsByLevel::hotel>("hotel").Add<&OptionsByLevel::level>("level").Add<&OptionsByLevel::options>(
      "options");
}

void RoomUpgradeData::IconVisualInfo::Describe(engine::Fields<IconVisualInfo>& fields) {
  fields.Add<&IconVisualInfo::type>("type")
      .Add<&IconVisualInfo::icon>("icon")
      .KeyIn("models")
      .Add<&IconVisualInfo::iconSize>("iconSize")
      .Add<&IconVisualInfo::name>("name")
      .Add<&IconVisualInfo::specialFormat>("specialFormat")
      .Add<&IconVisualInfo::buildItemText>("buildItemText");
}

void RoomUpgradeData::HotelsBuilderSettings::Describe(engine::Fields<HotelsBuilderSettings>& fields) {
  fields.Add<&HotelsBuilderSettings::hotel>("hotel").Add<&HotelsBuilderSettings::fadeRef>("fadeRef");
}

// Each entry pairs a member with the key it has in the file. Renaming a member leaves the file
// format alone, but changing the quoted text needs the same change in the content. A new member
// stays at its default until it is listed here, and the row types nested in the vectors have their
// own Describe for the same purpose.
void RoomUpgradeData::Describe(engine::Fields<RoomUpgradeData>& fields) {
  fields.Add<&RoomUpgradeData::roomUpgradeOptions>("roomUpgradeOptions")
      .Add<&RoomUpgradeData::roomItemScaleDuration>("roomItemScaleDuration")
      .Add<&RoomUpgradeData::roomItemScaleCurve>("roomItemScaleCurve")
      .Add<&RoomUpgradeData::zonesIcons>("zonesIcons")
      .Add<&RoomUpgradeData::zoneUnlockIcon>("zoneUnlockIcon")
      .Add<&RoomUpgradeData::upgradeOfferCondition>("upgradeOfferCondition")
      .Add<&RoomUpgradeData::resourcesConditionZone>("resourcesConditionZone")
      .Add<&RoomUpgradeData::hotelsBuilderSettings>("hotelsBuilderSettings")
      .Add<&RoomUpgradeData::roomResIndicator>("roomResIndicator")
      .Add<&RoomUpgradeData::maxRoomsToShowResourcesUnlock>("maxRoomsToShowResourcesUnlock")
      .Add<&RoomUpgradeData::unlockZoneItemsReceiver>("unlockZoneItemsReceiver")
      .Add<&RoomUpgradeData::lockedZone>("lockedZone");
}

// Reports rows that break the design rule but changes nothing in them. The rule covers only
// designs that are present, so a row with two free designs passes although it has no third one.
void RoomUpgradeData::Check(engine::ReadLog& log) const {
  for (const OptionsByLevel& row : roomUpgradeOptions) {
    for (std::size_t i = 0; i < row.options.size(); ++i) {
      // Indexes count from 0, so the third design is i == 2 and needs isRw; isHard alone doesn't
      // satisfy it. For the others either flag is an error. A row of free, free, advert passes,
      // while free, gems, advert is reported at i == 1.
      if (i == 2 ? row.options[i].isRw : !row.options[i].IsPaid()) continue;
      log.Error(fmt::format("{}, level {}: the third design must cost an advert, and the others nothing",
                            engine::ToName(row.hotel), row.level));
      // One message per row is enough, because it names the hotel and level and not the single
      // design.
      break;
    }
  }
}

// Searches the whole table for the hotel itself before it tries Hotel_1, so the order of the rows
// in the file doesn't decide between the two. The level must match exactly: a row for level 2
// isn't used for level 3. The fallback works per level, so a hotel can have its own designs for
// one level and borrow those of another.
const RoomUpgradeData::OptionsByLevel* RoomUpgradeData::GetOptionsBylevel(HotelId hotel, int level) const {
  for (const HotelId wanted : {hotel, HotelId::Hotel_1}) {
    const auto found = std::ranges::find_if(
        roomUpgradeOptions, [&](const OptionsByLevel& row) { return row.hotel == wanted && row.level == level; });
    if (found != roomUpgradeOptions.end()) return &*found;
  }
  // Reached only when both searches failed. The message names the hotel that was asked for, not
  // Hotel_1.
  engine::LogErrorOnce(fmt::format("{} offers no designs for rooms of level {}", engine::ToName(hotel), level));
  return nullptr;
}

// Levels below 1 answer false before the lookup, so asking about a room that isn't built yet logs
// no error about absent designs. An option outside the offered ones, such as -1, is also answered
// with false.
bool RoomUpgradeData::IsPaidDesign(HotelId hotel, int level, int option) const {
  const OptionsByLevel* offered = level >= 1 ? GetOptionsBylevel(hotel, level) : nullptr;
  // The order of the tests matters: the pointer and both bounds must be checked before the index
  // is used. std::ssize is signed, which keeps the comparison with the int option free of unsigned
  // conversion.
  return offered && option >= 0 && option < std::ssize(offered->options) && offered->options[option].IsPaid();
}

// Null when no row has this type. There is no fallback and no log here, so the caller has to
// handle a zone type without an icon.
const RoomUpgradeData::IconVisualInfo* RoomUpgradeData::GetIconInfoByZoneType(FloorZoneType type) const {
  const auto found = std::ranges::find(zonesIcons, type, &IconVisualInfo::type);
  return found == zonesIcons.end() ? nullptr : &*found;
}

// Tries the same two hotels in the same order as GetOptionsBylevel. A row that is found wins even
// if its fadeRef is empty, so an empty reference in a hotel's own row turns the fallback off.
engine::PrefabRef RoomUpgradeData::GetRoomFade(HotelId hotel) const {
  for (const HotelId wanted : {hotel, HotelId::Hotel_1}) {
    const auto found = std::ranges::find(hotelsBuilderSettings, wanted, &HotelsBuilderSettings::hotel);
    if (found != hotelsBuilderSettings.end()) return found->fadeRef;
  }
  // Neither hotel has a row: the caller gets an empty reference, and nothing is logged.
  return {};
}

}  // namespace game
