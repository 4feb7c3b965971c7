#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/ResourceSearch/ResourceSearchLocation.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Events in which the player can still win the item: by a place in the player's tier or a lower one, or by a milestone
// that hasn't been reached.
class LeaderboardEventResourceSearchLocation : public ResourceSearchLocation {
 public:
  void GetLocalSources(const Item& item, Sources& sources) override {
    const auto events = The<EventLeaderboardFacade>();
    if (!events) return;
    EventLeaderboardFacade::Leaderboards leaderboards;
    events->GetEventLeaderboards(leaderboards, true, true);
    for (const auto& leaderboard : leaderboards) {
      if (leaderboard->IsCompetitive() || !leaderboard->Config || !CanContain(*leaderboard, item->Id())) continue;
      sources.push_back({.Type = ESourceType::EventLeaderboard, .LeaderboardEventInfo = leaderboard});
    }
  }

 private:
  static bool Has(const std::shared_ptr<GIReward>& reward, const std::string& itemId) {
    auto isItem = [&](const auto& drop) { return drop->ItemId == itemId; };
    return reward && (std::ranges::any_of(reward->GuaranteedItems(), isItem) ||
                      std::ranges::any_of(reward->PossibleItems(), isItem));
  }
  static bool CanContain(const EventLeaderboardInfo& info, const std::string& itemId) {
    const auto* league = info.Config->DefaultLeague();
    const auto inTier = [&](const EventLeaderboardTier& tier) {
      return tier.TierIndex >= info.Competitor.Tier - 1 &&
             std::ranges::any_of(tier.RewardInfoMap, [&](const auto& range) { return Has(range.Rewards, itemId); });
    };
    return (league && std::ranges::any_of(league->Tiers, inTier)) ||
           std::ranges::any_of(info.Config->Milestones, [&](const EventLeaderboardMilestone& milestone) {
             return milestone.MilestoneScore > info.Competitor.Score && Has(milestone.Rewards, itemId);
           });
  }
};

static const ResourceSearchLocation::Entry<LeaderboardEventResourceSearchLocation> _entry(6);

}  // namespace Quib
