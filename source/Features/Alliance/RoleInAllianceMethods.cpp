#include "source/Features/Alliance/RoleInAllianceMethods.h"

#include <algorithm>
#include <array>

namespace Quib {

using enum ERoleInAlliance;

static constexpr std::array _byServerIndex{Leader, Officer, Member, Requester, Coleader};

ERoleInAlliance RoleInAllianceMethods::FromTPlayerAllianceRoleIndex(int32_t roleIndex) {
  return roleIndex >= 0 && size_t(roleIndex) < _byServerIndex.size() ? _byServerIndex[size_t(roleIndex)] : Unknown;
}

int32_t RoleInAllianceMethods::FromERoleInAlliance(ERoleInAlliance role) {
  const auto place = std::ranges::find(_byServerIndex, role);
  return place == _byServerIndex.end() ? -1 : int32_t(place - _byServerIndex.begin());
}

ERoleInAlliance RoleInAllianceMethods::GetPromotedRole(ERoleInAlliance role) {
  switch (role) {
    case Leader:
    case Coleader:
      return Leader;
    case Officer:
      return Coleader;
    case Member:
      return Officer;
    case Requester:
      return Requester;
    default:
      return Unknown;
  }
}

ERoleInAlliance RoleInAllianceMethods::GetDemotedRole(ERoleInAlliance role) {
  switch (role) {
    case Leader:
      return Coleader;
    case Coleader:
      return Officer;
    case Officer:
    case Member:
      return Member;
    case Requester:
      return Requester;
    default:
      return Unknown;
  }
}

}  // namespace Quib
