// The days on which a chapter is open, as its card writes them.
#include "source/Features/Campaign/Chapters/ChapterDays.h"

#include <gtest/gtest.h>

#include "source/Features/Campaign/CampaignRequirements.h"

namespace Quib {
namespace {

using Days = std::vector<int32_t>;  // 0: Sunday
using enum Client::TEWeekDays;

TEST(ChapterDaysTest, TheNextDayComesFirstAlsoInWesternTimeZones) {
  const WeekDayRequirement days({MONDAY, WEDNESDAY, SUNDAY});
  EXPECT_EQ(ChapterDays::InOrder(days, 2, false), (Days{3, 0, 1}));
  EXPECT_EQ(ChapterDays::InOrder(days, 6, false), (Days{0, 1, 3}));
  EXPECT_EQ(ChapterDays::InOrder(days, 2, true), (Days{2, 6, 0}));
  EXPECT_EQ(ChapterDays::InOrder(WeekDayRequirement({}), 2, true), Days());
}

}  // namespace
}  // namespace Quib
