#pragma once

#include "engine/core/Type.h"

namespace Quib {

// A lower number ranks higher.
ENUM(ERoleInAlliance, Leader = 0, Coleader = 1, Officer = 2, Member = 3, Requester = 4, Unknown = 5);

// Who may join an alliance.
ENUM(EAlliancePolicy, Open = 0, InviteOnly = 1, UnknownPolicy = 2);

// The player's relation to an alliance.
ENUM(EStateInAlliance, UnknowState = 0, New = 1, Joined = 2, Kicked = 3, Left = 4);

ENUM(EAllianceEventType, NONE = -1, ALLIANCE_CRATE = 0, LEADERBOARD = 1);

ENUM(EAllianceInfoTab, Chat = 1, Members = 2, Manage = 4);  // the pages of the player's own alliance

}  // namespace Quib
