#pragma once

#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"
#include "source/Features/Rewards/PlacesByItem.h"

namespace Quib {

struct CampaignUpdatedMessage;

// The stages whose next win may bring an item.
class ResourceSearchCampaignStages : public PlacesByItem<StageInfo> {
 public:
  using Campaigns = std::vector<std::shared_ptr<CampaignInfo>>;

  explicit ResourceSearchCampaignStages(const Campaigns& campaigns);

  // Adds the stages that bring the item: open ones first, and of the locked ones the first in each chapter. `group` is
  // a single flag.
  void GetCampaignStagesSources(const std::string& itemId, ECampaignGroupFlags group, Places& stages) const;

 private:
  void HandleCampaign(const CampaignUpdatedMessage& message);
  static PlacesByRewardHash Collect(const CampaignInfo& campaign);
  void Arrange(Places& stages) const override;
};

}  // namespace Quib
