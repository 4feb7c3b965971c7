/*
 * Picks the facade's campaigns that belong to the requested groups and puts them in display order.
 * Events take part twice: they decide whether an event campaign is available, and their priority
 * replaces the campaign's own in the sort.
 */
#include "source/Features/Campaign/CampaignsProvider.h"

#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static bool IsAvailable(const CampaignInfo& campaign, ECampaignGroupFlags groups) {
  const Engine::Ref<LiveOpsEventFacade> events = ServiceLookup();
  // The whole group must be set in the flags, so a group of several bits doesn't match on one of
  // them.
  auto has = [groups](ECampaignGroupFlags group) { return (groups & group) == group; };
  // One matching group is enough. Without the event service, the event group matches nothing,
  // while the other groups still work.
  return (has(ECampaignGroupFlags::Event) && events && CampaignInfo::IsAvailableEventCampaign(campaign, *events)) ||
         (has(ECampaignGroupFlags::Fixed) && CampaignInfo::IsAvailableFixedCampaign(campaign)) ||
         (has(ECampaignGroupFlags::DailyGoals) && CampaignInfo::IsAvailableDailyCampaign(campaign));
}

static std::pair<bool, int32_t> RankOf(const CampaignInfo& campaign) {
  const auto event = CampaignsProvider::GetCampaignEvent(campaign.CampaignId());
  // Pairs compare their first part first and false sorts before true, so an open campaign with
  // priority 9 precedes a locked one with priority 1. Within each half, lower numbers come first.
  return {!campaign.Status.Enabled, event ? event->Priority() : campaign.Priority};
}

std::vector<std::shared_ptr<CampaignInfo>> CampaignsProvider::GetCampaignList(ECampaignGroupFlags groups) {
  const Engine::Ref<CampaignBattleModeFacade> facade = ServiceLookup();
  auto campaigns = facade->Campaigns();
  // This erases from a local copy of the list; the campaigns in it are still shared with the
  // facade.
  std::erase_if(campaigns, [&](const auto& one) { return one->DisabledByCompletion || !IsAvailable(*one, groups); });
  // A stable sort keeps the facade's order for campaigns of equal rank.
  std::ranges::stable_sort(campaigns, {}, [](const auto& one) { return RankOf(*one); });
  return campaigns;
}

std::shared_ptr<GICampaignEvent> CampaignsProvider::GetCampaignEvent(const std::string& campaignId) {
  const auto event = GetCampaignEventPlayerItem(campaignId);
  return event ? event->GetGameItem<GICampaignEvent>() : nullptr;
}
std::shared_ptr<PlayerItemLiveOpsEvent> CampaignsProvider::GetCampaignEventPlayerItem(const std::string& campaignId) {
  const Engine::Ref<LiveOpsEventFacade> events = ServiceLookup();
  return events ? events->GetPlayerEventByCampaignId(campaignId) : nullptr;
}

}  // namespace Quib
