#include "protocol/arena_config.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/ResourceSearch/ResourceSearchLocation.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

// The war of the player's alliance, as long as the player can still win the item there.
class AllianceWarsResourceSearchLocation : public ResourceSearchLocation {
 public:
  void GetRemoteSources(const Item& item, Answer answer) override {
    const auto wars = The<AllianceWarsFacade>();
    const auto war = wars ? wars->GetCurrentEventData() : nullptr;
    if (!war) return answer({});
    wars->GetPlayerMilestoneScore([item, war, answer](int32_t score) { Look(item, *war, score, answer); },
                                  [answer] { answer({}); });
  }

 private:
  static void Look(const Item& item, const AllianceWarsEventData& war, int32_t score, const Answer& answer) {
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
    AnswerWhereFound(item, {std::move(place)}, answer);
  }
};

static const ResourceSearchLocation::Entry<AllianceWarsResourceSearchLocation> _entry(2);

}  // namespace Quib
