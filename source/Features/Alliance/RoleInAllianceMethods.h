#pragma once

#include <cstdint>

#include "source/Features/Alliance/AllianceEnumerations.h"

namespace Quib {

// Converts roles: the server's numbers don't follow their rank.
struct RoleInAllianceMethods {
  static ERoleInAlliance FromTPlayerAllianceRoleIndex(int32_t roleIndex);
  static int32_t FromERoleInAlliance(ERoleInAlliance role);  // -1: the server doesn't know the role
  static ERoleInAlliance GetPromotedRole(ERoleInAlliance role);
  static ERoleInAlliance GetDemotedRole(ERoleInAlliance role);
  static bool IsEqualOrHigherRole(ERoleInAlliance role, ERoleInAlliance otherRole) { return role <= otherRole; }
};

}  // namespace Quib
