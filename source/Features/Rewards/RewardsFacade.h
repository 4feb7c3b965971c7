#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

class RewardInfoList;

// What products, crates, wheels and stages may give. The server is asked once for each.
class RewardsFacade : public Engine::Object {
 public:
  using Table = std::shared_ptr<RewardInfoList>;
  using Tables = std::map<std::string, Table>;  // by product or hash
  using Found = Engine::Callback<void(const Table&)>;
  using AllFound = Engine::Callback<void(const Tables&)>;
  using Failed = Engine::Callback<void()>;

  virtual void GetProductRewardInfo(const std::string& /*productId*/, Found /*found*/, Failed /*failed*/ = {}) {
    Engine::NotBuilt("RewardsFacade::GetProductRewardInfo");
  }
  virtual void ListProductRewardInfos(const std::vector<std::string>& /*productIds*/, AllFound /*found*/,
                                      Failed /*failed*/ = {}) {
    Engine::NotBuilt("RewardsFacade::ListProductRewardInfos");
  }
  virtual void GetRewardHashInfo(const std::string& /*rewardHash*/, Found /*found*/, Failed /*failed*/ = {}) {
    Engine::NotBuilt("RewardsFacade::GetRewardHashInfo");
  }
  virtual void GetGachaRewardHashInfo(const std::string& /*rewardHash*/, Found /*found*/, Failed /*failed*/ = {}) {
    Engine::NotBuilt("RewardsFacade::GetGachaRewardHashInfo");
  }
  virtual void ListRewardHashInfo(const std::vector<std::string>& /*rewardHashes*/, AllFound /*found*/,
                                  Failed /*failed*/ = {}) {
    Engine::NotBuilt("RewardsFacade::ListRewardHashInfo");
  }
  virtual void ListGachaRewardHashInfo(const std::vector<std::string>& /*rewardHashes*/, AllFound /*found*/,
                                       Failed /*failed*/ = {}) {
    Engine::NotBuilt("RewardsFacade::ListGachaRewardHashInfo");
  }
  virtual Table TryGetCachedHashInfo(const std::string& /*rewardHash*/) const {  // null: not yet known
    Engine::NotBuilt("RewardsFacade::TryGetCachedHashInfo");
  }
  virtual Table TryGetCachedProductInfo(const std::string& /*productId*/) const {  // null: not yet known
    Engine::NotBuilt("RewardsFacade::TryGetCachedProductInfo");
  }
  void ResetRewardInfoCache() { Engine::NotBuilt("RewardsFacade::ResetRewardInfoCache"); }

 protected:
  RewardsFacade() = default;
};

}  // namespace Quib
