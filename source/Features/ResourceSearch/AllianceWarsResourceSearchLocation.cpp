#include "protocol/arena_config.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/ResourceSearch/ResourceSearchLocation.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// The war of the player's alliance, as long as the player can still win the item there.
class AllianceWarsResourceSearchLocation : public ResourceSearchLocation {
 public:
  void GetRemoteSources(const Item& item, Callback callback) override {
    const auto wars = The<AllianceWarsFacade>();
    const auto war = wars ? wars->GetCurrentEventData() : nullptr;
    if (!war) return callback({});
    wars->GetPlayerMilestoneScore([item, war, callback](int32_t score) { SearchRewards(item, *war, score, callback); },
                                  [callback] { callback({}); });
  }

 private:
  static void SearchRewards(const Item& item, const AllianceWarsEventData& war, int32_t score,
                            const Callback& callback) {
    Place place{{.Type = ESourceType::AllianceWars,
                 .DeepLink = "alliance_wars",
                 .IconUrl = "Assets/ui/icons/find_resources/asset_icon_find_resources_alliancewars.png",
                 .DescriptionKey = "reverselookup_alliance_wars_event_desc",
                 .TitleKey = "reverselookup_alliance_wars_event_title"},
                {}};
    for (const auto& milestone : war.Milestones) {
      if (!war.HasAchievedMilestone(milestone, score)) place.RewardIds.push_back(milestone.RewardHashIdentifier);
    }
    for (const auto& reward : war.Configuration->AllianceRankReward) {
      place.RewardIds.push_back(reward.RewardHashIdentifier);
    }
    ReportPlaces(item, {std::move(place)}, callback);
  }
};

static const ResourceSearchLocation::Entry<AllianceWarsResourceSearchLocation> _entry(2);

}  // namespace Quib
