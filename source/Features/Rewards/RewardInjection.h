#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

class GIItemDropEntity;
class GIModel;
class RewardInfoList;
class StorePurchasedMaterialData;

// Adds to each reward the points that it brings for events' leaderboards, while these events run.
class RewardInjection : public Engine::Object {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Materials = std::vector<std::shared_ptr<StorePurchasedMaterialData>>;

  // Returns the rewards, followed by these points.
  Drops GetUpdatedRewards(const std::string& rewardId, Drops rewards);
  Materials GetUpdatedRewards(const std::string& rewardId, Materials rewards);
  // Returns the same list if the reward brings no points.
  std::shared_ptr<RewardInfoList> GetUpdatedRewards(const std::string& rewardId,
                                                    const std::shared_ptr<RewardInfoList>& rewards);
  // For several rewards together: each item is listed once.
  Drops GetUpdatedRewards(const std::vector<std::string>& rewardIds, Drops rewards);

 protected:
  struct Points {
    std::shared_ptr<GIModel> Item;
    std::string Icon;
    int32_t Amount = 0;
  };

 private:
  virtual std::vector<Points> PointsFor(const std::string& rewardId) const = 0;
};

}  // namespace Quib
