#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Samples {

// The player has earned so many points: all running events count them, or the standing of that Zaph event.
void AddEventPoints(Visit& visit, int32_t points, const std::string& zaphEventId = "");
// The id of the league in which the player is.
std::string OwnLeague(Visit& visit, const std::string& leaderboardId);

}  // namespace Quib::Samples
