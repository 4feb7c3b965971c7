#pragma once

#include "protocol/consumables.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

class EventLeaderboardFacade;

// The points of an event's leaderboard, as an item among rewards. The catalogue has no such item, so the game makes it:
// its id is the leaderboard's, and its record is that of a material.
class GILeaderboardPoint : public CatalogueItem<Client::TMaterial, GameItemType::LeaderboardPoint> {
 public:
  static constexpr const char* DescriptionKey = "leaderboard_point_desc";

  // Names the player's league.
  std::string GetEventTitleLocalizationKey(const EventLeaderboardFacade& leaderboards) const;
  int32_t GetCompetitorScore(const EventLeaderboardFacade& leaderboards) const;  // the player's points; -1: unknown
};

}  // namespace Quib
