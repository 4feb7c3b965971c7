#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Quib {

class ChapterInfo;
class GIChapter;
class WeekDayRequirement;

// The days of the week on which a chapter is open, as text, and the order of the chapters' cards.
struct ChapterDays {
  static std::shared_ptr<WeekDayRequirement> Of(const GIChapter& chapter);  // null: it doesn't depend on the day
  static std::string Write(const WeekDayRequirement& days);                 // "Fri, Mon", the next one first
  // The open weekdays, 0 for Sunday, beginning with `today`. `isBehindServer`: the local clock is behind the server's,
  // so an open day already begins on the evening before.
  static std::vector<int32_t> InOrder(const WeekDayRequirement& days, int32_t today, bool isBehindServer);
  // Open chapters come first, then those that open soonest, then by priority.
  static void Sort(std::vector<std::shared_ptr<ChapterInfo>>& chapters);
};

}  // namespace Quib
