#include "source/Features/Alliance/Members/AllianceMemberSorting.h"

#include <gtest/gtest.h>

#include "protocol/player_alliances.h"
#include "source/Features/Alliance/AlliancePlayer.h"

namespace Quib {
namespace {

TEST(MemberSortingTest, EqualMembersKeepTheirOrder) {
  struct One {
    const char* Name;
    int32_t Trophies, Level, Role;  // as the server numbers roles: 4 is the co-leader
    int64_t LastLogin;
    bool IsOnline;
  };
  static constexpr One unsorted[] = {
      {"a", 10, 3, 2, 500, false}, {"b", 30, 3, 1, 100, true},  {"c", 10, 9, 0, 900, false},
      {"d", 20, 1, 4, 900, false}, {"e", 10, 9, 2, 9999, true},
  };
  const std::pair<EAllianceMemberSorting, const char*> orders[] = {{EAllianceMemberSorting::Trophy, "bdace"},
                                                                   {EAllianceMemberSorting::Level, "ceabd"},
                                                                   {EAllianceMemberSorting::Role, "cdbae"},
                                                                   {EAllianceMemberSorting::LastActive, "becda"}};
  for (const auto& [sorting, expected] : orders) {
    std::vector<std::shared_ptr<AlliancePlayer>> members;
    for (const One& one : unsorted) {
      Client::TAlliancePlayer record;
      record.Name = one.Name;
      record.Trophies = one.Trophies;
      record.Level = one.Level;
      record.Role = one.Role;
      record.LastLogin = one.LastLogin;
      members.push_back(std::make_shared<AlliancePlayer>(record, 0, 0));
      members.back()->SetIsOnline(one.IsOnline);
    }
    SortMembers(members, sorting);
    std::string order;
    for (const auto& member : members) order += member->Name;
    EXPECT_EQ(order, expected) << Engine::EnumName(sorting);
  }
}

}  // namespace
}  // namespace Quib
