#pragma once

#include "source/Features/Rewards/RewardInfoServiceOnline.h"

namespace Quib {

// The possible rewards of products, crates, wheels and stages. The tables are kept until they may have changed, for
// example because the player has reached a new level.
class RewardsFacade : public Engine::Object {
 public:
  using Table = RewardInfoServiceOnline::List;
  using Tables = RewardInfoServiceOnline::Lists;  // by product id or hash
  using Found = RewardInfoServiceOnline::ListListener;
  using AllFound = RewardInfoServiceOnline::ListsListener;
  using Failed = RewardInfoServiceOnline::Done;
  using Ids = RewardInfoServiceOnline::Ids;

  explicit RewardsFacade(Engine::Ref<RewardInfoServiceOnline> service);

  virtual void GetProductRewardInfo(const std::string& productId, Found found, Failed failed = {});
  virtual void ListProductRewardInfos(const Ids& productIds, AllFound found, Failed failed = {});
  virtual void GetRewardHashInfo(const std::string& rewardHash, Found found, Failed failed = {});
  virtual void GetGachaRewardHashInfo(const std::string& rewardHash, Found found, Failed failed = {});
  virtual void ListRewardHashInfo(const Ids& rewardHashes, AllFound found, Failed failed = {});
  virtual void ListGachaRewardHashInfo(const Ids& rewardHashes, AllFound found, Failed failed = {});
  virtual Table TryGetCachedHashInfo(const std::string& rewardHash) const;    // null if not known yet
  virtual Table TryGetCachedProductInfo(const std::string& productId) const;  // null if not known yet
  void ResetRewardInfoCache();
  Engine::Event<> OnReset;  // all known tables are out of date

 protected:
  RewardsFacade() = default;

 private:
  using Cache = std::shared_ptr<Tables>;  // a reset creates a new object, so that late responses only fill the old one
  using Request = void (RewardInfoServiceOnline::*)(const std::string& id, Found found, Failed failed);
  using ListRequest = void (RewardInfoServiceOnline::*)(const Ids& ids, AllFound found, Failed failed);
  void Find(const Cache& cache, const std::string& id, Request request, Found found, Failed failed);
  void FindAll(const Cache& cache, const Ids& ids, ListRequest request, AllFound found, Failed failed);

  Engine::Ref<RewardInfoServiceOnline> _service;
  Cache _byProduct = std::make_shared<Tables>(), _byHash = std::make_shared<Tables>();
};

}  // namespace Quib
