#include "source/Features/Rewards/RewardInfoServiceOnline.h"

#include "protocol/endpoints/engagement.h"
#include "protocol/odds_disclosure.h"
#include "source/Features/Rewards/RewardTableBuilder.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<RewardInfoServiceOnline> _entry(28);
static constexpr CallRules _rules{
    .Group = EServiceErrorGroup::RewardInfo, .Priority = RequestQueue::High, .ShouldReportFirst = true};

// ---- Products

void RewardInfoServiceOnline::GetProductRewardInfo(const std::string& productId, ListListener callback, Done failed) {
  Client::TGetProductRewardInfoRequest request;
  request.ProductIdentifier = productId;
  const auto handleResponse = [this, productId, callback](const Client::TGetProductRewardInfoResponse& response) {
    callback(RewardTableBuilder(*_gameItemService).Build(productId, *response.Info));
  };
  Call<Client::GetProductRewardInfo>(request, _rules, handleResponse, std::move(failed));
}

void RewardInfoServiceOnline::ListProductRewardInfos(const Ids& productIds, ListsListener callback, Done failed) {
  Client::TListProductRewardInfoRequest request;
  request.ProductIdentifiers = productIds;
  const auto handleResponse = [this, callback](const Client::TListRewardInfoResponse& response) {
    Lists tables;
    for (const auto& [productId, info] : response.ProductRewardInfos) {
      tables[productId] = RewardTableBuilder(*_gameItemService).Build(productId, info);
    }
    callback(tables);
  };
  Call<Client::ListProductRewardInfo>(request, _rules, handleResponse, std::move(failed));
}

// ---- Hashes. The response has the lists by hash; a list's Id is that of the reward

template <class TCall>
void RewardInfoServiceOnline::RequestHash(const std::string& rewardHash, ListListener callback, Done failed) {
  Client::TGetHashInfoRequest request;
  request.HashIdentifier = rewardHash;
  const auto handleResponse = [this, callback](const Client::TGetRewardInfoResponse& response) {
    callback(RewardTableBuilder(*_gameItemService).Build(response.Info->RewardId, *response.Info));
  };
  Call<TCall>(request, _rules, handleResponse, std::move(failed));
}
void RewardInfoServiceOnline::GetRewardHashInfo(const std::string& rewardHash, ListListener callback, Done failed) {
  RequestHash<Client::GetHashInfo>(rewardHash, std::move(callback), std::move(failed));
}
void RewardInfoServiceOnline::GetGachaRewardHashInfo(const std::string& rewardHash, ListListener callback,
                                                     Done failed) {
  RequestHash<Client::GetGachaHashInfo>(rewardHash, std::move(callback), std::move(failed));
}

template <class TCall>
void RewardInfoServiceOnline::RequestHashes(const Ids& rewardHashes, ListsListener callback, Done failed) {
  Client::TListHashInfoRequest request;
  request.HashIdentifiers = rewardHashes;
  const auto handleResponse = [this, callback](const Client::TListHashInfoResponse& response) {
    Lists tables;
    for (const auto& [rewardHash, info] : response.HashInfoMap) {
      tables[rewardHash] = RewardTableBuilder(*_gameItemService).Build(info.RewardId, info);
    }
    callback(tables);
  };
  Call<TCall>(request, _rules, handleResponse, std::move(failed));
}
void RewardInfoServiceOnline::ListRewardHashInfo(const Ids& rewardHashes, ListsListener callback, Done failed) {
  RequestHashes<Client::ListHashInfo>(rewardHashes, std::move(callback), std::move(failed));
}
void RewardInfoServiceOnline::ListGachaRewardHashInfo(const Ids& rewardHashes, ListsListener callback, Done failed) {
  RequestHashes<Client::ListGachaHashInfo>(rewardHashes, std::move(callback), std::move(failed));
}

}  // namespace Quib
