#pragma once

#include <memory>
#include <string>
#include <unordered_map>

namespace Quib {

class RewardInfoList;

struct CampaignActRewardUpdatedMessage {  // what the stages of the act that is shown can bring
  std::unordered_map<std::string, std::shared_ptr<RewardInfoList>> RewardHashInfoMap;
};

}  // namespace Quib
