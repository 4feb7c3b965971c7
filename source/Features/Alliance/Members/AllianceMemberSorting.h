#pragma once

#include <memory>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

class AlliancePlayer;

ENUM(EAllianceMemberSorting, Trophy = 0, Level = 1, Role = 2, LastActive = 3, LastEvent = 4, Contribution = 5);

// Members who are equal keep their order.
void SortMembers(std::vector<std::shared_ptr<AlliancePlayer>>& members, EAllianceMemberSorting sorting);

}  // namespace Quib
