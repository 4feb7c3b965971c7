#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Features/Campaign/ECampaignGroupFlags.h"

namespace Quib {

class CampaignInfo;
class GICampaignEvent;
class PlayerItemLiveOpsEvent;

// Finds the campaigns that the player is offered, including those that are still locked.
struct CampaignsProvider {
  // Open ones first, then by the priority of their events or their own.
  static std::vector<std::shared_ptr<CampaignInfo>> GetCampaignList(ECampaignGroupFlags groups);
  // The event that opens a campaign. Null: the campaign doesn't depend on an event, or isn't open.
  static std::shared_ptr<GICampaignEvent> GetCampaignEvent(const std::string& campaignId);
  static std::shared_ptr<PlayerItemLiveOpsEvent> GetCampaignEventPlayerItem(const std::string& campaignId);
};

}  // namespace Quib
