#pragma once

#include "source/Game/Catalogue/CatalogueIndex.h"
#include "source/Game/Catalogue/PersistentDataCache.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TCharacterPromotion;
struct TListCampaignModelsResponse;
struct TListModelsResponse;
}  // namespace Client
class FeatureItemService;
class FixedCampaignModelsService;

// The catalogue of everything in the game. A newer catalogue updates the existing models, all at once, so code that
// holds a model sees its new values.
class GameItemService : public IClientSubService {
 public:
  using Models = CatalogueIndex::Models;
  struct OfferIdWithPriority {
    std::string OfferId;
    int32_t Priority = 0;
  };

  GameItemService(ClientServices& parent, Engine::Ref<FeatureItemService> featureService,
                  Engine::Ref<FixedCampaignModelsService> fixedCampaignModelsService);
  void Initialize() override;
  void AfterInitialize() override;
  void Dispose() override;

  // ---- Lookups

  std::shared_ptr<GIModel> GetModelById(std::string_view id) const;  // null if unknown
  // Returns the first match; Unknown searches all types.
  std::shared_ptr<GIModel> GetModelByName(std::string_view name, GameItemType type) const;
  template <class T>
  std::shared_ptr<T> GetGameItemById(std::string_view id, GameItemType = GameItemType::Unknown) const {
    return std::dynamic_pointer_cast<T>(GetModelById(id));
  }
  const Models& GetGameItemsByType(GameItemType type) const;  // Unknown: all
  bool HasType(GameItemType type) const { return !GetGameItemsByType(type).empty(); }
  // The store offers that contain the item.
  const std::vector<OfferIdWithPriority>& GetCachedOffersByItemId(const std::string& itemId) const;
  const std::shared_ptr<const Client::TListModelsResponse>& Response() const { return _response; }  // null until loaded

  // ---- Loading

  // Requests the catalogue again, whatever is stored on the device. `onFinish` is always called.
  void UpdateDataModel(Engine::Callback<void()> onFinish);
  void DismissCachedModels();  // requests the catalogue again, unless the server has sent it since the start
  void RefreshListModels();    // requests the current version again
  void ListGameEnergies(Engine::Callback<void()> callback = {});
  void RequestUpdateCampaignModels(std::vector<std::string> campaignIds, RequestQueue priority,
                                   Engine::Callback<void(const Client::TListCampaignModelsResponse&)> onSuccess,
                                   Engine::Callback<void(const Client::ErrorResponse&)> onError);
  static void DeleteListModelsCache();

  // ---- Models from other calls

  void AddClientSideGameItem(const std::shared_ptr<GIModel>& model);
  void UpdateClientSideGameItemList(GameItemType type, const Models& models);
  void CacheCharacterPromotions(const std::vector<Client::TCharacterPromotion>& promotions);

  Engine::Event<> OnListModelsReceived;  // the catalogue was loaded or reloaded
  Engine::Event<> OnGameEnergyUpdated;

 private:
  using Done = Engine::Callback<void()>;
  using ListedModels = std::shared_ptr<const Client::TListModelsResponse>;

  void InitializeDataModel(const std::string& version);
  void LoadFromDevice(const std::string& version);
  void RequestDataModels(RequestQueue priority, Done onFinish = {});
  void StoreDataModels(const ListedModels& response, const Done& onFinish);
  void MakeModels(const ListedModels& response, Done onFinish);  // on a worker
  void Publish(const ListedModels& response, CatalogueIndex models);
  void FindOffers(const Client::TListModelsResponse& response);
  void GoOnWithOldModels();
  void ReportUnusable();
  void GetTitles();
  void Add(const std::shared_ptr<const Client::TBase>& response);  // models that aren't in the catalogue's own lists

  CatalogueIndex _models;
  ListedModels _response, _newestResponse;  // _response: the one in use; _newestResponse may still be processed
  std::vector<std::shared_ptr<const Client::TBase>> _earlyResponses;  // responses that came before the catalogue
  bool _usingCachedModels = false;
  std::unordered_map<std::string, std::vector<OfferIdWithPriority>> _offersByItemId;
  Engine::Ref<FeatureItemService> _featureService;
  Engine::Ref<FixedCampaignModelsService> _fixedCampaignModelsService;
  PersistentDataCache _cache;
};

}  // namespace Quib
