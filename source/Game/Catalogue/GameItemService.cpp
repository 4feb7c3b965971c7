#include "source/Game/Catalogue/GameItemService.h"

#include "engine/core/Error.h"

namespace Quib {

GameItemService::GameItemService(ClientServices& parent, Engine::Ref<FeatureItemService> featureService,
                                 Engine::Ref<FixedCampaignModelsService> fixedCampaignModelsService)
    : IClientSubService(parent),
      _featureService(std::move(featureService)),
      _fixedCampaignModelsService(std::move(fixedCampaignModelsService)) {}

void GameItemService::Initialize() { Engine::NotBuilt("GameItemService::Initialize"); }
void GameItemService::AfterInitialize() { Engine::NotBuilt("GameItemService::AfterInitialize"); }
void GameItemService::Dispose() { Engine::NotBuilt("GameItemService::Dispose"); }
std::shared_ptr<GIModel> GameItemService::GetModelById(std::string_view) const {
  Engine::NotBuilt("GameItemService::GetModelById");
}
std::shared_ptr<GIModel> GameItemService::GetModelByName(std::string_view, GameItemType) const {
  Engine::NotBuilt("GameItemService::GetModelByName");
}
const GameItemService::Models& GameItemService::GetGameItemsByType(GameItemType) const {
  Engine::NotBuilt("GameItemService::GetGameItemsByType");
}
const std::vector<GameItemService::OfferIdWithPriority>& GameItemService::GetCachedOffersByItemId(
    const std::string&) const {
  Engine::NotBuilt("GameItemService::GetCachedOffersByItemId");
}
void GameItemService::UpdateDataModel(Engine::Callback<void()>) {
  Engine::NotBuilt("GameItemService::UpdateDataModel");
}
void GameItemService::DismissCachedModels() { Engine::NotBuilt("GameItemService::DismissCachedModels"); }
void GameItemService::RefreshListModels() { Engine::NotBuilt("GameItemService::RefreshListModels"); }
void GameItemService::RequestUpdateCampaignModels(std::vector<std::string>,
                                                  Engine::Callback<void(const Client::TListCampaignModelsResponse&)>,
                                                  Engine::Callback<void(const Client::ErrorResponse&)>) {
  Engine::NotBuilt("GameItemService::RequestUpdateCampaignModels");
}
void GameItemService::DeleteListModelsCache() { Engine::NotBuilt("GameItemService::DeleteListModelsCache"); }
void GameItemService::AddClientSideGameItem(const std::shared_ptr<GIModel>&) {
  Engine::NotBuilt("GameItemService::AddClientSideGameItem");
}
void GameItemService::UpdateClientSideGameItemList(GameItemType, const Models&) {
  Engine::NotBuilt("GameItemService::UpdateClientSideGameItemList");
}
void GameItemService::CacheCharacterPromotions(const std::vector<Client::TCharacterPromotion>&) {
  Engine::NotBuilt("GameItemService::CacheCharacterPromotions");
}

}  // namespace Quib
