#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Quib {

class ChapterInfo;
class GIChapter;
class LocalizationService;
class WeekDayRequirement;

// The days of the week on which a chapter is open, as its card writes them, and the order of the cards that follows.
struct ChapterDays {
  static std::shared_ptr<WeekDayRequirement> Of(const GIChapter& chapter);  // null: it doesn't go by them
  static std::string Write(const WeekDayRequirement& days,
                           LocalizationService& texts);  // "Fri, Mon", the next one first
  // The weekdays, from Sunday, as they are called at the player's place: there an open day begins the evening before
  // where the clock is behind that of the server.
  static std::vector<int32_t> InOrder(const WeekDayRequirement& days, int32_t today, bool isBehindServer);
  // Open ones first, then those that open soonest by their days; else by their weight.
  static void Sort(std::vector<std::shared_ptr<ChapterInfo>>& chapters);
};

}  // namespace Quib
