#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Services/ClientServices.h"

#include "client/ListFixedCampaignModelsV2.h"
#include "protocol/content_versions.h"
#include "protocol/endpoints/platform.h"
#include "protocol/game_models.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<FixedCampaignModelsService> _entry(3);

static PersistentDataCache CacheOfCampaigns() {
  return {TListFixedCampaignModelsResponse::Own, "fixedCampaignModels", "fixedCampaignModelsVersion"};
}

FixedCampaignModelsService::FixedCampaignModelsService(ClientServices& parent)
    : IClientSubService(parent), _cache(CacheOfCampaigns()) {}

void FixedCampaignModelsService::DeleteListFixedCampaignModelsCache() { CacheOfCampaigns().DeleteCache(); }

void FixedCampaignModelsService::DeleteCache() {
  _cache.DeleteCache();
  _isCurrent = false;
}

void FixedCampaignModelsService::InitializeRequests(const std::string& dmVersion) {
  // Campaigns that belong to another version of the catalogue are outdated.
  if (_isCurrent && dmVersion != _remoteDmVersion) DeleteCache();
  _remoteDmVersion = dmVersion;
  if (_isRequesting || _isCurrent) return;
  _isRequesting = true;
  if (Status != EStatus::Ready) Status = EStatus::Initializing;
  Call<GetCampaignSegmentationVersionV2>({},
                                         Engine::Bind(this,
                                                      [this](const TGetSegmentationVersionResponse& response) {
                                                        InitializeCampaignModels(response.Version);
                                                      }),
                                         Engine::Bind(this, [this] { InitializeCampaignModels(""); }));
}

void FixedCampaignModelsService::InitializeCampaignModels(const std::string& segmentationKey) {
  _remoteSegmentationKey = segmentationKey;
  if (segmentationKey.empty() || _cache.GetCachedVersion() != segmentationKey) return RequestCampaignModels();
  auto handleStored = [this, version = _remoteDmVersion](const PersistentDataCache::Record& record) {
    if (!record || version != _remoteDmVersion) return RequestCampaignModels();
    StoreCampaignModels(std::static_pointer_cast<const TListFixedCampaignModelsResponse>(record));
  };
  _cache.LoadDataAsync().WhenDone(Engine::Bind(this, std::move(handleStored)));
}

void FixedCampaignModelsService::RequestCampaignModels() {
  auto handleReply =
      [this, version = _remoteDmVersion](const TypedParsedServiceResponse<TListFixedCampaignModelsResponse>& reply) {
        if (version != _remoteDmVersion) return RequestCampaignModels();  // a newer catalogue has arrived meanwhile
        Response response = reply.ServiceResponse();
        if (!response) response = std::make_shared<const TListFixedCampaignModelsResponse>();
        // An empty list isn't stored: next time there may be campaigns.
        const bool isEmpty = response->ListCampaignsResponse->CampaignV2List.empty();
        if (!isEmpty) _cache.SaveDataAsync(response, _remoteSegmentationKey);
        StoreCampaignModels(response);
      };
  auto handleFailure = [this] {
    _isRequesting = false;
    if (Status != EStatus::Ready) Status = EStatus::Error;
  };
  Call(std::make_shared<ListFixedCampaignModelsV2>(_remoteDmVersion, _remoteSegmentationKey, nullptr, nullptr, nullptr),
       {.Group = EServiceErrorGroup::GameItem, .IsNeededToStart = true}, Engine::Bind(this, std::move(handleReply)),
       Engine::Bind(this, handleFailure));
}

void FixedCampaignModelsService::StoreCampaignModels(const Response& response) {
  _isRequesting = false;
  _isCurrent = true;
  OnSegmentationUpdate.Raise(response);
  Status = EStatus::Ready;
}

}  // namespace Quib
