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

  virtual void GetProductRewardInfo(const std::string& /*productId*/, ListListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::GetProductRewardInfo");
  }
  virtual void ListProductRewardInfos(const Ids& /*productIds*/, ListsListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::ListProductRewardInfos");
  }
  virtual void GetRewardHashInfo(const std::string& /*rewardHash*/, ListListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::GetRewardHashInfo");
  }
  virtual void GetGachaRewardHashInfo(const std::string& /*rewardHash*/, ListListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::GetGachaRewardHashInfo");
  }
  virtual void ListRewardHashInfo(const Ids& /*rewardHashes*/, ListsListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::ListRewardHashInfo");
  }
  virtual void ListGachaRewardHashInfo(const Ids& /*rewardHashes*/, ListsListener /*known*/, Done /*failed*/) {
    Engine::NotBuilt("RewardInfoServiceOnline::ListGachaRewardHashInfo");
  }
};

}  // namespace Quib
