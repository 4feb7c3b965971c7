#pragma once

#include "engine/core/Type.h"

namespace Quib {

// The reasons for which a device reminds its player of the game. The number is also the id of most notifications.
ENUM(ELocalNotificationCategory, CrateOpen = 0, Lapsed = 1, PVP = 2, CrateDelivery = 3, DailyMissions = 4, Energy = 5,
     CampaignEnergy = 6, LeaderboardPayout = 7, ArenaCallToActionLong = 8, ArenaCallToActionShort = 9, GameEnergy = 10,
     AllianceWarsGameEnergy = 11);

}  // namespace Quib
