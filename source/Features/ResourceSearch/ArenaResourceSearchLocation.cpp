#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/ResourceSearch/ResourceSearchLocation.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// One place for all tournaments, as long as the player can still win the item in one of them.
class ArenaResourceSearchLocation : public ResourceSearchLocation {
 public:
  void GetRemoteSources(const Item& item, Callback callback) override {
    const auto arena = The<ArenaTournamentFacade>();
    if (!arena) return callback({});
    Place place{{.Type = ESourceType::Arena,
                 .DeepLink = "arena",
                 .IconUrl = "Assets/ui/icons/find_resources/asset_icon_find_resources_arena.png",
                 .DescriptionKey = "reverselookup_arena_tournament_event_desc",
                 .TitleKey = "reverselookup_arena_tournament_event_title"},
                {}};
    for (const auto& tournament : arena->GetAllTournaments()) {
      for (const auto& milestone : tournament->Milestones) {
        if (!tournament->HasAchievedMilestone(milestone)) place.RewardIds.push_back(milestone.RewardHashIdentifier);
      }
      for (const auto& reward : tournament->RankedRewards) place.RewardIds.push_back(reward.RewardHashIdentifier);
      const auto* ofLeague = tournament->GetPlayerLeagueRewards();
      if (!ofLeague) continue;
      for (const auto& reward : *ofLeague) place.RewardIds.push_back(reward.RewardHashIdentifier);
    }
    ReportPlaces(item, {std::move(place)}, std::move(callback));
  }
};

static const ResourceSearchLocation::Entry<ArenaResourceSearchLocation> _entry(1);

}  // namespace Quib
