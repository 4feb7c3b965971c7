#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GameItemService;
class RewardInfoList;

// Requests what a product or a reward may contain, and how likely each item is.
class RewardInfoServiceOnline : public IClientSubService {
 public:
  using List = std::shared_ptr<RewardInfoList>;
  using Lists = std::unordered_map<std::string, List>;  // by the requested id or hash
  using ListListener = Engine::Callback<void(const List&)>;
  using ListsListener = Engine::Callback<void(const Lists&)>;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;

  RewardInfoServiceOnline(ClientServices& parent, Engine::Ref<GameItemService> gameItemService)
      : IClientSubService(parent), _gameItemService(std::move(gameItemService)) {}
  void Initialize() override { Status = EStatus::Ready; }

  virtual void GetProductRewardInfo(const std::string& productId, ListListener callback, Done failed);
  virtual void ListProductRewardInfos(const Ids& productIds, ListsListener callback, Done failed);
  virtual void GetRewardHashInfo(const std::string& rewardHash, ListListener callback, Done failed);
  virtual void GetGachaRewardHashInfo(const std::string& rewardHash, ListListener callback, Done failed);
  virtual void ListRewardHashInfo(const Ids& rewardHashes, ListsListener callback, Done failed);
  virtual void ListGachaRewardHashInfo(const Ids& rewardHashes, ListsListener callback, Done failed);

 private:
  template <class TCall>
  void RequestHash(const std::string& rewardHash, ListListener callback, Done failed);
  template <class TCall>
  void RequestHashes(const Ids& rewardHashes, ListsListener callback, Done failed);

  Engine::Ref<GameItemService> _gameItemService;
};

}  // namespace Quib
