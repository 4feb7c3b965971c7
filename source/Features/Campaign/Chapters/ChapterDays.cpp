#include "source/Features/Campaign/Chapters/ChapterDays.h"

#include <algorithm>
#include <array>
#include <limits>
#include <tuple>

#include "engine/core/DateTime.h"
#include "engine/core/Frame.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignRequirements.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::shared_ptr<WeekDayRequirement> ChapterDays::Of(const GIChapter& chapter) {
  return std::dynamic_pointer_cast<WeekDayRequirement>(chapter.GetUnlockRequirement(ELockReason::LockedByDay));
}

std::vector<int32_t> ChapterDays::InOrder(const WeekDayRequirement& days, int32_t today, bool isBehindServer) {
  std::vector<int32_t> order;
  for (int32_t next = 0; next < 7; ++next) {
    const int32_t day = (today + next) % 7;
    if (days.Days()[size_t(day)]) order.push_back(isBehindServer ? (day + 6) % 7 : day);
  }
  return order;
}

std::string ChapterDays::Write(const WeekDayRequirement& days) {
  static constexpr std::array names = {"sunday", "monday", "tuesday", "wednesday", "thursday", "friday", "saturday"};
  const auto now = Engine::DateTime::FromUnixSeconds(double(The<GlobalTimeFacade>()->ServerTime()) / 1000);
  const bool isBehind = now.ToLocal().Ticks < now.Ticks;
  std::string text;
  for (const int32_t day : InOrder(days, now.Parts().Weekday, isBehind)) {
    text += (text.empty() ? "" : ", ") + Localized(std::string(names[size_t(day)]) + "_small");
  }
  return text;
}

static std::tuple<bool, int32_t, int32_t> RankOf(const ChapterInfo& chapter) {
  const auto item = chapter.GameItem();
  const auto days = item && chapter.Status.IsLockedBy(ELockReason::LockedByDay) ? ChapterDays::Of(*item) : nullptr;
  const int32_t wait = days ? days->RemainingTimeToChange() : std::numeric_limits<int32_t>::max();
  return {!chapter.Status.Enabled, wait, chapter.Priority};
}

void ChapterDays::Sort(std::vector<std::shared_ptr<ChapterInfo>>& chapters) {
  std::vector<std::pair<std::tuple<bool, int32_t, int32_t>, std::shared_ptr<ChapterInfo>>> ranked;
  for (auto& chapter : chapters) ranked.emplace_back(RankOf(*chapter), std::move(chapter));
  std::ranges::stable_sort(ranked, {}, [](const auto& one) { return one.first; });
  std::ranges::transform(ranked, chapters.begin(), [](auto& one) { return std::move(one.second); });
}

}  // namespace Quib
