#include "source/Features/Rewards/RewardInfoServiceOnline.h"

#include "protocol/endpoints/engagement.h"
#include "protocol/odds_disclosure.h"
#include "source/Features/Rewards/RewardTableBuilder.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<RewardInfoServiceOnline> _entry(28);
static constexpr CallRules _rules{
    .Group = EServiceErrorGroup::RewardInfo, .Priority = RequestQueue::High, .ReportsFirst = true};

// ---- Products

void RewardInfoServiceOnline::GetProductRewardInfo(const std::string& productId, ListListener known, Done failed) {
  Client::TGetProductRewardInfoRequest request;
  request.ProductIdentifier = productId;
  const auto take = [this, productId, known](const Client::TGetProductRewardInfoResponse& answer) {
    known(RewardTableBuilder(*_gameItemService).Build(productId, *answer.Info));
  };
  Call<Client::GetProductRewardInfo>(request, _rules, take, std::move(failed));
}

void RewardInfoServiceOnline::ListProductRewardInfos(const Ids& productIds, ListsListener known, Done failed) {
  Client::TListProductRewardInfoRequest request;
  request.ProductIdentifiers = productIds;
  const auto take = [this, known](const Client::TListRewardInfoResponse& answer) {
    Lists tables;
    for (const auto& [productId, info] : answer.ProductRewardInfos) {
      tables[productId] = RewardTableBuilder(*_gameItemService).Build(productId, info);
    }
    known(tables);
  };
  Call<Client::ListProductRewardInfo>(request, _rules, take, std::move(failed));
}

// ---- Hashes. The response has the lists by hash; a list's Id is that of the reward

template <class TCall>
void RewardInfoServiceOnline::AskForHash(const std::string& rewardHash, ListListener known, Done failed) {
  Client::TGetHashInfoRequest request;
  request.HashIdentifier = rewardHash;
  const auto take = [this, known](const Client::TGetRewardInfoResponse& answer) {
    known(RewardTableBuilder(*_gameItemService).Build(answer.Info->RewardId, *answer.Info));
  };
  Call<TCall>(request, _rules, take, std::move(failed));
}
void RewardInfoServiceOnline::GetRewardHashInfo(const std::string& rewardHash, ListListener known, Done failed) {
  AskForHash<Client::GetHashInfo>(rewardHash, std::move(known), std::move(failed));
}
void RewardInfoServiceOnline::GetGachaRewardHashInfo(const std::string& rewardHash, ListListener known, Done failed) {
  AskForHash<Client::GetGachaHashInfo>(rewardHash, std::move(known), std::move(failed));
}

template <class TCall>
void RewardInfoServiceOnline::AskForHashes(const Ids& rewardHashes, ListsListener known, Done failed) {
  Client::TListHashInfoRequest request;
  request.HashIdentifiers = rewardHashes;
  const auto take = [this, known](const Client::TListHashInfoResponse& answer) {
    Lists tables;
    for (const auto& [rewardHash, info] : answer.HashInfoMap) {
      tables[rewardHash] = RewardTableBuilder(*_gameItemService).Build(info.RewardId, info);
    }
    known(tables);
  };
  Call<TCall>(request, _rules, take, std::move(failed));
}
void RewardInfoServiceOnline::ListRewardHashInfo(const Ids& rewardHashes, ListsListener known, Done failed) {
  AskForHashes<Client::ListHashInfo>(rewardHashes, std::move(known), std::move(failed));
}
void RewardInfoServiceOnline::ListGachaRewardHashInfo(const Ids& rewardHashes, ListsListener known, Done failed) {
  AskForHashes<Client::ListGachaHashInfo>(rewardHashes, std::move(known), std::move(failed));
}

}  // namespace Quib
