#pragma once

#include <cstdint>

#include "source/Features/Alliance/AllianceEnumerations.h"

namespace Quib {

// The server numbers the roles otherwise than they rank.
struct RoleInAllianceMethods {
  static ERoleInAlliance FromTPlayerAllianceRoleIndex(int32_t roleIndex);
  static int32_t FromERoleInAlliance(ERoleInAlliance role);  // -1: the server has no such role
  static ERoleInAlliance GetPromotedRole(ERoleInAlliance role);
  static ERoleInAlliance GetDemotedRole(ERoleInAlliance role);
  static bool IsEqualOrHigherRole(ERoleInAlliance role, ERoleInAlliance otherRole) { return role <= otherRole; }
};

}  // namespace Quib
