#pragma once

#include "protocol/consumables.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

class EventLeaderboardFacade;

// The points of an event's leaderboard, as an item among rewards. The game makes it itself: its id is the leaderboard's,
// and a material's record has all that it needs.
class GILeaderboardPoint : public CatalogueItem<Client::TMaterial, GameItemType::LeaderboardPoint> {
 public:
  static constexpr const char* DescriptionKey = "leaderboard_point_desc";

  std::string GetEventTitleLocalizationKey(const EventLeaderboardFacade& leaderboards) const;  // of the player's league
  int32_t GetCompetitorScore(const EventLeaderboardFacade& leaderboards) const;  // what the player has; -1: unknown
};

}  // namespace Quib
