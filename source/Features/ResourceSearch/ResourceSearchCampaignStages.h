#pragma once

#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"
#include "source/Features/ResourceSearch/PlacesByItem.h"

namespace Quib {

struct CampaignUpdatedMessage;

// The stages whose next win may bring an item.
class ResourceSearchCampaignStages : public PlacesByItem<StageInfo> {
 public:
  using Campaigns = std::vector<std::shared_ptr<CampaignInfo>>;

  explicit ResourceSearchCampaignStages(const Campaigns& campaigns);

  // Adds them, open ones first; of the locked ones the first in each chapter. One group at a time.
  void GetCampaignStagesSources(const std::string& itemId, ECampaignGroupFlags group, Places& stages) const;

 private:
  void HandleCampaign(const CampaignUpdatedMessage& message);
  static PlacesByHash Collect(const CampaignInfo& campaign);
  void Arrange(Places& stages) const override;
};

}  // namespace Quib
