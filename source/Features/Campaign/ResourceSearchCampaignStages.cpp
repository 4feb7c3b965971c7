#include "source/Features/Campaign/ResourceSearchCampaignStages.h"

#include <set>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignsProvider.h"

namespace Quib {

ResourceSearchCampaignStages::ResourceSearchCampaignStages(const Campaigns& campaigns) {
  Groups groups;
  for (const auto& campaign : campaigns) groups[campaign->CampaignId()] = Collect(*campaign);
  Update(std::move(groups));
  Morvent::MessageRouter::AddListener<CampaignUpdatedMessage>(
      Engine::Bind<&ResourceSearchCampaignStages::HandleCampaign>(this));
}

void ResourceSearchCampaignStages::HandleCampaign(const CampaignUpdatedMessage& message) {
  Update({{message.Campaign->CampaignId(), Collect(*message.Campaign)}});
}

// True if it is closed today, only for lower levels, or removed because it was completed.
static bool IsOutOfReach(const UnlockStatus& status) {
  using enum ELockReason;
  return !status.Enabled && (status.IsLockedBy(LockedByDay) || status.IsLockedBy(AboveLevel) ||
                             status.IsLockedBy(DisappearAfterCompletion));
}

// Groups the stages of a campaign by their rewards. Locked stages of a daily challenge are left out.
ResourceSearchCampaignStages::PlacesByRewardHash ResourceSearchCampaignStages::Collect(const CampaignInfo& campaign) {
  PlacesByRewardHash stages;
  if (!campaign.Status.Enabled) return stages;
  for (const auto& chapter : campaign.Chapters) {
    if (IsOutOfReach(chapter->Status)) continue;
    for (const auto& act : chapter->Acts) {
      for (const auto& stage : act->Stages) {
        if (!stage->Status.Enabled && campaign.IsAvailableDailyChallenge()) break;
        const std::string hash = stage->GetRewardHashReference();
        if (!hash.empty()) stages[hash].push_back(stage);
      }
    }
  }
  return stages;
}

template <class T>
static std::ptrdiff_t IndexIn(const std::vector<std::shared_ptr<T>>& all, const T& item) {
  return std::ranges::find(all, &item, [](const auto& other) { return other.get(); }) - all.begin();
}

void ResourceSearchCampaignStages::Arrange(Places& stages) const {
  std::set<const ChapterInfo*> chapters;  // chapters of which a locked stage is listed already
  std::erase_if(stages, [&](const auto& stage) {
    return !stage->Status.Enabled && !chapters.insert(&*stage->Act->Chapter).second;
  });
  std::ranges::sort(stages, {}, [](const auto& stage) {
    const ActInfo& act = *stage->Act;
    const ChapterInfo& chapter = *act.Chapter;
    return std::tuple(!stage->Status.Enabled, IndexIn(chapter.Campaign->Chapters, chapter), IndexIn(chapter.Acts, act),
                      IndexIn(act.Stages, *stage));
  });
}

void ResourceSearchCampaignStages::GetCampaignStagesSources(const std::string& itemId, ECampaignGroupFlags group,
                                                            Places& stages) const {
  using enum ECampaignGroupFlags;
  if (group != DailyGoals && group != Fixed && group != Event) return;
  for (const auto& campaign : CampaignsProvider::GetCampaignList(group)) {
    AddPlaces(campaign->CampaignId(), itemId, stages);
  }
}

}  // namespace Quib
