#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class RewardInfoList;

// What a product or a reward may hold, and how likely.
class RewardInfoServiceOnline : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using List = std::shared_ptr<RewardInfoList>;
  using Lists = std::unordered_map<std::string, List>;  // by what was asked
  using ListListener = Engine::Callback<void(const List&)>;
  using ListsListener = Engine::Callback<void(const Lists&)>;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  void Initialize() override { Status = EStatus::Ready; }

  void GetProductRewardInfo(const std::string& /*productId*/, ListListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::GetProductRewardInfo");
  }
  void ListProductRewardInfos(const Ids& /*productIds*/, ListsListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::ListProductRewardInfos");
  }
  void GetRewardHashInfo(const std::string& /*rewardHash*/, ListListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::GetRewardHashInfo");
  }
  void GetGachaRewardHashInfo(const std::string& /*rewardHash*/, ListListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::GetGachaRewardHashInfo");
  }
  void ListRewardHashInfo(const Ids& /*rewardHashes*/, ListsListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::ListRewardHashInfo");
  }
  void ListGachaRewardHashInfo(const Ids& /*rewardHashes*/, ListsListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::ListGachaRewardHashInfo");
  }
};

}  // namespace Quib
