#pragma once

#include <memory>
#include <string>
#include <unordered_map>

namespace Quib {

class ActInfo;
class CampaignInfo;
class StageInfo;

class RewardInfoList;

struct CampaignActRewardUpdatedMessage {  // what the stages of the act that is shown can bring
  std::unordered_map<std::string, std::shared_ptr<RewardInfoList>> RewardHashInfoMap;
};
struct CampaignsListUpdatedMessage {};
struct CampaignUpdatedMessage {  // the player has come further in it
  std::shared_ptr<CampaignInfo> Campaign;
};
struct StageUpdatedMessage {
  std::shared_ptr<StageInfo> Stage;
};
struct ActSelectedMessage {
  std::shared_ptr<ActInfo> SelectedAct;
};

}  // namespace Quib
