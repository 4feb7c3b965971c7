#include "source/Game/Catalogue/GameItemService.h"

#include "client/ListModels.h"
#include "client/QuibPlatformFacade.h"
#include "protocol/account_progress.h"
#include "protocol/campaign_lists.h"
#include "protocol/endpoints/battle.h"
#include "protocol/endpoints/economy.h"
#include "protocol/endpoints/platform.h"
#include "protocol/endpoints/player.h"
#include "protocol/energies.h"
#include "protocol/feature_switches.h"
#include "protocol/game_models.h"
#include "protocol/reverse_lookup.h"
#include "protocol/values.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/ModelList.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<GameItemService> _entry(4);

static PersistentDataCache CacheOfModels() { return {TListModelsResponse::Own, "dataModels", "dataModelVersion"}; }
static std::string& Version() { return QuibPlatformFacade::Instance().DataModelVersion; }

GameItemService::GameItemService(ClientServices& parent, Engine::Ref<FeatureItemService> featureService,
                                 Engine::Ref<FixedCampaignModelsService> fixedCampaignModelsService)
    : IClientSubService(parent),
      _featureService(std::move(featureService)),
      _fixedCampaignModelsService(std::move(fixedCampaignModelsService)),
      _cache(CacheOfModels()) {
  _featureService->OnFeaturesReceived.Add(
      Engine::Bind(this, [this](const FeatureItemService::Response& response) { Add(response); }));
  _fixedCampaignModelsService->OnSegmentationUpdate.Add(
      Engine::Bind(this, [this](const FixedCampaignModelsService::Response& response) { Add(response); }));
}

// ---- The start

void GameItemService::Initialize() {
  Status = EStatus::Requesting;
  Call<GetBackendDmVersion>({},
                            Engine::Bind(this, [this](const TString& version) { InitializeDataModel(version.Value); }),
                            Engine::Bind(this, [this] { InitializeDataModel(""); }));
}

void GameItemService::InitializeDataModel(const std::string& version) {
  if (_newestResponse) return;  // an update was faster
  Status = EStatus::Initializing;
  Version() = version;
  if (!version.empty() && _cache.GetCachedVersion() == version) return LoadFromDevice(version);
  _fixedCampaignModelsService->DeleteCache();
  RequestDataModels(RequestQueue::Default);
}

void GameItemService::LoadFromDevice(const std::string& version) {
  _cache.LoadDataAsync().WhenDone(Engine::Bind(this, [this](const PersistentDataCache::Record& record) {
    if (_newestResponse) return;  // the server's response was faster
    if (!record) return RequestDataModels(RequestQueue::Default);
    _usingCachedModels = true;
    MakeModels(std::static_pointer_cast<const TListModelsResponse>(record), {});
  }));
  _fixedCampaignModelsService->InitializeRequests(version);
}

void GameItemService::AfterInitialize() { ListGameEnergies(); }

void GameItemService::Dispose() {
  if (QuibPlatformFacade::Initialized()) Version().clear();
  IClientSubService::Dispose();
}

// ---- Loading it

void GameItemService::RequestDataModels(RequestQueue priority, Done onFinish) {
  auto handleReply = [this, onFinish,
                      start = Engine::Time::Real()](const TypedParsedServiceResponse<TListModelsResponse>& reply) {
    if (Status != EStatus::Ready) {  // during the game, it delays no start
      AnalyticsManager::Instance().TrackListModelsRequest(Engine::Time::Real() - start, "ListModels");
    }
    StoreDataModels(reply.ServiceResponse(), onFinish);
  };
  Call(std::make_shared<ListModels>(Version(), nullptr, nullptr, nullptr),
       {.Group = EServiceErrorGroup::GameItem, .Priority = priority, .IsNeededToStart = true},
       Engine::Bind(this, std::move(handleReply)), Engine::Bind(this, [this, onFinish] {
         GoOnWithOldModels();
         onFinish();
       }));
}

// Uses the version of the current models again. If the server refuses it as outdated, the newer models are requested.
void GameItemService::GoOnWithOldModels() {
  if (_response) {
    Version() = _response->DataModelVersion;
  } else {
    Status = EStatus::Error;
  }
}

void GameItemService::StoreDataModels(const ListedModels& response, const Done& onFinish) {
  if (!response || response->DataModelVersion.empty()) {  // a real catalogue has a version
    ReportUnusable();
    return onFinish();
  }
  Version() = response->DataModelVersion;
  _usingCachedModels = false;
  _cache.SaveDataAsync(response, Version());
  _fixedCampaignModelsService->InitializeRequests(Version());
  MakeModels(response, onFinish);
}

void GameItemService::ReportUnusable() {
  GoOnWithOldModels();
  NotifyCriticalError(*ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::GameItem, nullptr, nullptr));
}

void GameItemService::UpdateDataModel(Done onFinish) {
  _cache.DeleteCache();
  _fixedCampaignModelsService->DeleteCache();
  Version().clear();
  auto request = [this, onFinish](const std::string& version) {
    Version() = version;
    RequestDataModels(RequestQueue::High, onFinish);
  };
  Call<GetBackendDmVersion>({.Priority = RequestQueue::High},
                            Engine::Bind(this, [request](const TString& version) { request(version.Value); }),
                            Engine::Bind(this, [request] { request(""); }));
}

void GameItemService::DismissCachedModels() {
  if (std::exchange(_usingCachedModels, false)) UpdateDataModel({});
}

void GameItemService::RefreshListModels() { RequestDataModels(RequestQueue::Default); }

void GameItemService::DeleteListModelsCache() { CacheOfModels().DeleteCache(); }

// ---- Creating its models

void GameItemService::MakeModels(const ListedModels& response, Done onFinish) {
  _newestResponse = response;
  auto models =
      Engine::RunInBackground([response] { return std::make_shared<CatalogueIndex>(ModelList::Read(response)); });
  models.WhenDone(Engine::Bind(this, [this, response, onFinish](const std::shared_ptr<CatalogueIndex>& made) {
    if (!made) {
      ReportUnusable();
    } else if (response == _newestResponse) {  // otherwise a newer one is being processed
      Publish(response, std::move(*made));
    }
    onFinish();
  }));
}

// Replaces all models between two frames, so that no code sees a mixture of old and new ones.
void GameItemService::Publish(const ListedModels& response, CatalogueIndex models) {
  ListedModels before = std::exchange(_response, response);
  if (_models.OfType(GameItemType::Unknown).empty()) {
    std::swap(_models, models);
  } else {
    _models.Add(models);
    if (before) _models.DetachFromResponse(before);
  }
  Engine::RunOnWorker([before = std::move(before), models = std::move(models)] {});  // freeing them takes a while
  Status = EStatus::Ready;
  for (const auto& early : std::exchange(_earlyResponses, {})) Add(early);
  FindOffers(*response);
  ModelList::NotifyReaders(*response);
  GetTitles();
  OnListModelsReceived.Raise();
}

void GameItemService::FindOffers(const TListModelsResponse& response) {
  _offersByItemId.clear();
  for (const auto& offer : response.StoreOffersLiveOpsEventListResponse->StoreOffersLiveOpsEventList) {
    if (!GetModelById(offer.Id)) continue;  // the offer was invalid
    for (const std::string& itemId : offer.ReverseLookupFor) {
      if (!itemId.empty()) _offersByItemId[itemId].push_back({offer.Id, offer.Priority});
    }
  }
}

void GameItemService::Add(const std::shared_ptr<const TBase>& response) {
  if (Status != EStatus::Ready) return _earlyResponses.push_back(response);
  _models.Add(ModelList::Read(response));
  ModelList::NotifyReaders(*response);
}

// ---- Models from other calls

void GameItemService::GetTitles() {
  auto handleReply = [this](const TypedParsedServiceResponse<TListGameTitleResponse>& reply) {
    if (auto titles = reply.ServiceResponse()) Add(titles);
  };
  Call<ListGameTitles>({.Group = EServiceErrorGroup::PlayerProfile}, Engine::Bind(this, handleReply));
}

void GameItemService::ListGameEnergies(Done callback) {
  auto handleReply = [this, callback](const TypedParsedServiceResponse<TListGameEnergyResponse>& reply) {
    if (auto energies = reply.ServiceResponse()) Add(energies);
    callback();
    OnGameEnergyUpdated.Raise();
  };
  // Not repeated if a caller waits for the response: the caller may count responses, and must not also be notified of a
  // failure first.
  Call<ListGameEnergy>({.Group = EServiceErrorGroup::GameEnergy, .ShouldRetryEachMinute = !callback},
                       Engine::Bind(this, std::move(handleReply)), callback);
}

void GameItemService::RequestUpdateCampaignModels(std::vector<std::string> campaignIds, RequestQueue priority,
                                                  Engine::Callback<void(const TListCampaignModelsResponse&)> onSuccess,
                                                  Engine::Callback<void(const ErrorResponse&)> onError) {
  TListCampaignModelsRequest request;
  request.CampaignIds = std::move(campaignIds);
  auto handleReply = [this, onSuccess](const TypedParsedServiceResponse<TListCampaignModelsResponse>& reply) {
    auto campaigns = reply.ServiceResponse();
    if (campaigns) Add(campaigns);
    onSuccess(campaigns ? *campaigns : TListCampaignModelsResponse::None());
  };
  Call<ListCampaignModels>(request, {.Priority = priority}, Engine::Bind(this, std::move(handleReply)),
                           [onError](const ErrorResponse& error) { onError(error); });
}

void GameItemService::AddClientSideGameItem(const std::shared_ptr<GIModel>& model) {
  _models.Add(model->Type(), {model});
}
void GameItemService::UpdateClientSideGameItemList(GameItemType type, const Models& models) {
  _models.Add(type, models);
}

void GameItemService::CacheCharacterPromotions(const std::vector<TCharacterPromotion>& promotions) {
  Models models;
  for (const TCharacterPromotion& promotion : promotions) models.push_back(MakeItem<GICharacterPromotion>(promotion));
  _models.Add(GICharacterPromotion::List, models);
}

// ---- Lookups

std::shared_ptr<GIModel> GameItemService::GetModelById(std::string_view id) const { return _models.ById(id); }
std::shared_ptr<GIModel> GameItemService::GetModelByName(std::string_view name, GameItemType type) const {
  return _models.ByName(name, type);
}
const GameItemService::Models& GameItemService::GetGameItemsByType(GameItemType type) const {
  return _models.OfType(type);
}
const std::vector<GameItemService::OfferIdWithPriority>& GameItemService::GetCachedOffersByItemId(
    const std::string& itemId) const {
  static const std::vector<OfferIdWithPriority> none;
  auto found = _offersByItemId.find(itemId);
  return found == _offersByItemId.end() ? none : found->second;
}

}  // namespace Quib
