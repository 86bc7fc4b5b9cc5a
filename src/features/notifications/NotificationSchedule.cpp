/*
 * Plans notifications in two steps. FindSlots turns a list of delays into times outside the night,
 * and Plan then goes through these times in order and gives each to the best kind that fits. Kinds
 * come from the config, but only those with a reminder take part. What was planned for earlier
 * slots affects later ones: used texts are avoided, and a kind that doesn't repeat drops out. A
 * slot for which nothing fits stays empty.
 */
#include "features/notifications/NotificationSchedule.h"

#include <algorithm>
#include <climits>
#include <sstream>

#include "core/Collections.h"
#include "engine/base/Log.h"

namespace game::notifications {

namespace {

using engine::TimeSpan;

// Spaces before a part are skipped, those after it stay: "a, b" gives "a" and "b". Empty text
// gives no parts, and a comma at the end adds none.
std::vector<std::string> Split(const std::string& text) {
  std::vector<std::string> parts;
  std::istringstream stream(text);
  for (std::string part; std::getline(stream >> std::ws, part, ',');) parts.push_back(part);
  return parts;
}

// Throws if a part doesn't begin with a number.
std::vector<int> ReadNumbers(const std::string& text) {
  std::vector<int> numbers;
  for (const std::string& part : Split(text)) numbers.push_back(std::stoi(part));
  return numbers;
}

// Both ends of each range are included. With StartSheduleTime 600, a slot at 10:00 fits and one at
// 9:59 doesn't.
bool Fits(const Notification& kind, engine::Date now, engine::Date slot) {
  const double delay = (slot - now).TotalMinutes(), time = (slot - slot.Midnight()).TotalMinutes();
  if (kind.MinTimeDelay != 0 && kind.MinTimeDelay > delay) return false;
  if (kind.MaxTimeDelay != 0 && kind.MaxTimeDelay < delay) return false;
  if (kind.StartSheduleTime != 0 && kind.StartSheduleTime > time) return false;
  return kind.EndSheduleTime == 0 || kind.EndSheduleTime >= time;
}

/// Chooses a text that this kind hasn't used yet, as long as there is one. Negative when that text lacks a title or
/// picture.
int ChooseVariant(const Notification& kind, const std::vector<NotificationToSend>& planned,
                  const std::function<int(int)>& random) {
  std::vector<int> free, all;
  for (int i = 0; i < std::ssize(Split(kind.BodyText)); ++i) {
    all.push_back(i);
    const auto isUsed = [&](const NotificationToSend& other) {
      return other.Notification.ID == kind.ID && other.BodyTextNumber == i;
    };
    if (std::ranges::none_of(planned, isUsed)) free.push_back(i);
  }
  // When each text has been used, all are open to choice again.
  if (free.empty()) free = all;
  // Without any text the variant becomes INT_MAX, which fails the test below and so ends in the
  // same error.
  const int variant = free.empty() ? INT_MAX : free[random(static_cast<int>(free.size()))];
  // The number of texts decides the draw, so the other lists may be shorter. With three texts and
  // two titles, variants 0 and 1 pass and 2 is refused.
  if (variant < std::ssize(Split(kind.TitleText)) && variant < std::ssize(Split(kind.ImageID))) return variant;
  engine::LogError("Notification with id: {}, body text variant count > titleList count or iconIDList count", kind.ID);
  return -1;
}

}  // namespace

void Notification::Describe(engine::Fields<Notification>& fields) {
  using T = Notification;
  fields.Add<&T::ID>("ID").Add<&T::Priority>("Priority").Add<&T::IsRepeat>("IsRepeat");
  fields.Add<&T::MinTimeDelay>("MinTimeDelay").Add<&T::MaxTimeDelay>("MaxTimeDelay");
  fields.Add<&T::StartSheduleTime>("StartSheduleTime").Add<&T::EndSheduleTime>("EndSheduleTime");
  fields.Add<&T::ImageID>("ImageID").Add<&T::TitleText>("TitleText").Add<&T::BodyText>("BodyText");
}

void NotificationToSend::Describe(engine::Fields<NotificationToSend>& fields) {
  using T = NotificationToSend;
  fields.Add<&T::Notification>("Notification").Add<&T::TimeToSend>("TimeToSend");
  fields.Add<&T::ImageIDNumber>("ImageIDNumber").Add<&T::TitleTextNumber>("TitleTextNumber");
  fields.Add<&T::BodyTextNumber>("BodyTextNumber").Add<&T::ImageID>("ImageID").Add<&T::TitleText>("TitleText");
  fields.Add<&T::BodyText>("BodyText").Add<&T::SlotNumber>("SlotNumber").Add<&T::UniqueID>("UniqueID");
}

// Each delay counts from the slot before it, after that was moved out of the night. With now at
// 20:30, delays "120,240" and night "22,9", the first slot falls at 22:30 and moves to 9:00 the
// next day; the second is then 13:00. The night has to span midnight, its first hour being the
// later one, and `night` must hold two numbers, or `at` throws.
std::vector<engine::Date> FindSlots(engine::Date now, const std::string& delays, const std::string& night) {
  const std::vector<int> hours = ReadNumbers(night);
  const TimeSpan start = TimeSpan::FromHours(hours.at(0)), end = TimeSpan::FromHours(hours.at(1));
  std::vector<engine::Date> slots;
  engine::Date slot = now;
  for (const int delay : ReadNumbers(delays)) {
    slot = slot + TimeSpan::FromMinutes(delay);
    const engine::Date midnight = slot.Midnight();
    // After midnight but before the night's end: the morning of the same day.
    if (slot - midnight < end) {
      slot = midnight + end;
    } else if (slot - midnight > start) {
      slot = midnight + TimeSpan::FromDays(1) + end;
    }
    slots.push_back(slot);
  }
  return slots;
}

std::vector<NotificationToSend> Plan(engine::Date now, const std::vector<engine::Date>& slots,
                                     const std::vector<Notification>& kinds, const std::vector<Reminder>& reminders,
                                     const std::function<int(int)>& random) {
  // Copies, so that a delay can be replaced and a kind removed without touching `kinds`.
  std::vector<Notification> contenders;
  for (const Reminder& reminder : reminders) {
    const auto* kind = FindRow<&Notification::ID>(kinds, reminder.id);
    if (!kind) {
      engine::LogWarning("Can't find notification with id = {}", reminder.id);
      continue;
    }
    contenders.push_back(*kind);
    // A reminder's own delay goes before that of the kind; 0 keeps the kind's.
    if (reminder.minDelay != 0) contenders.back().MinTimeDelay = reminder.minDelay;
  }

  std::vector<NotificationToSend> planned;
  for (int i = 0; i < std::ssize(slots); ++i) {
    auto winner = contenders.end();
    for (auto each = contenders.begin(); each != contenders.end(); ++each) {
      // With equal priority the later reminder wins. Of priorities 2, 1 and 1 that all fit, the
      // third is chosen.
      const bool wins = winner == contenders.end() || each->Priority <= winner->Priority;
      if (wins && Fits(*each, now, slots[i])) winner = each;
    }
    if (winner == contenders.end()) continue;
    const int variant = ChooseVariant(*winner, planned, random);
    if (variant >= 0) {
      // SlotNumber counts the empty slots too. The mask keeps UniqueID from being negative, and
      // adding `i` makes the ids within one plan differ.
      planned.push_back({.Notification = *winner,
                         .TimeToSend = slots[i],
                         .BodyTextNumber = variant,
                         .ImageID = Split(winner->ImageID)[variant],
                         .TitleText = Split(winner->TitleText)[variant],
                         .BodyText = Split(winner->BodyText)[variant],
                         .SlotNumber = i,
                         .UniqueID = static_cast<int>((now.ticks / 10 + i) & INT_MAX)});
    }
    // Removed even if no variant could be chosen, so a faulty kind doesn't take the next slot as
    // well. This comes last because erasing makes `winner` invalid.
    if (winner->IsRepeat == 0) contenders.erase(winner);
  }
  return planned;
}

}  // namespace game::notifications
