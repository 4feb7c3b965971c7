#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Features/Campaign/ECampaignGroupFlags.h"

namespace Quib {

class CampaignInfo;
class GICampaignEvent;
class PlayerItemLiveOpsEvent;

// Which campaigns the player can play now.
struct CampaignsProvider {
  // Open ones first, then by the priority of their events or their own.
  static std::vector<std::shared_ptr<CampaignInfo>> GetCampaignList(ECampaignGroupFlags groups);
  // The event for which a campaign is open. None: it is open at all times, or not at all.
  static std::shared_ptr<GICampaignEvent> GetCampaignEvent(const std::string& campaignId);
  static std::shared_ptr<PlayerItemLiveOpsEvent> GetCampaignEventPlayerItem(const std::string& campaignId);
};

}  // namespace Quib
