/*
 * Sorts alliance members by turning the chosen criterion into one number per member, smallest
 * first.
 */
#include "source/Features/Alliance/Members/AllianceMemberSorting.h"

#include <algorithm>

#include "source/Features/Alliance/AlliancePlayer.h"

namespace Quib {

// The member with the smallest value comes first.
static int64_t RankOf(const AlliancePlayer& member, EAllianceMemberSorting sorting) {
  switch (sorting) {
    case EAllianceMemberSorting::Trophy:
      // Negated so that high values lead: 500 trophies give -500 and come before 300. Widening
      // first keeps the negation from overflowing.
      return -int64_t(member.Trophies);
    case EAllianceMemberSorting::Level:
      return -int64_t(member.Level);
    case EAllianceMemberSorting::Role:
      return int64_t(member.Role());
    case EAllianceMemberSorting::LastActive:
      // Online members share the smallest possible value and so precede everyone offline, who
      // follow from the latest activity to the oldest.
      return member.IsOnline() ? INT64_MIN : -member.LastActiveTime;
    case EAllianceMemberSorting::LastEvent:
      return -int64_t(member.LastEventContribution);
    case EAllianceMemberSorting::Contribution:
      // Already a rank, so it isn't negated: 1 comes before 2.
      return member.ContributionsRank;
  }
  return 0;
}

void SortMembers(std::vector<std::shared_ptr<AlliancePlayer>>& members, EAllianceMemberSorting sorting) {
  std::ranges::stable_sort(members, {}, [sorting](const auto& member) { return RankOf(*member, sorting); });
}

}  // namespace Quib
