#include "source/Features/StatBoosts/TuneUpsService.h"

#include "client/ServiceResponse.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/economy.h"
#include "protocol/recipe_requests.h"
#include "protocol/recipe_responses.h"
#include "protocol/tune_ups.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;
using Morvent::MessageRouter;

static const ClientServices::Entry<TuneUpsService> _entry(45);

static constexpr CallRules _upgrading{.Group = EServiceErrorGroup::TuneUps,
                                      .Priority = RequestQueue::High,
                                      .AfterLostResponse = CallRules::FailThenReload};

TuneUpsService::TuneUpsService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService)
    : IClientSubService(parent), _inventoryService(std::move(inventoryService)) {}

void TuneUpsService::Initialize() {
  Status = EStatus::Ready;
  RequestGetAdvancedTuneUpsConfig();
}

void TuneUpsService::RequestGetAdvancedTuneUpsConfig() {
  auto handleReply = [this](const TypedParsedServiceResponse<TGetAdvancedTuneUpsConfigResponse>& reply) {
    const auto response = reply.ServiceResponse();
    AdvancedTuneUpsConfig = {true, response ? response : std::make_shared<const TGetAdvancedTuneUpsConfigResponse>()};
    RequestAdvTuneUpCfgFinished.Raise();
  };
  Call<GetAdvancedTuneUpsConfig>({.ShouldRetryEachMinute = true}, Engine::Bind(this, std::move(handleReply)));
}

void TuneUpsService::RequestCollectAtomsRequest(Engine::Callback<void()> collected, Engine::Callback<void()> failed) {
  Call<CollectAtoms>({.Group = EServiceErrorGroup::TuneUps,
                      .Priority = RequestQueue::Immediate,
                      .AfterLostResponse = CallRules::ReloadThenFail},
                     std::move(collected), std::move(failed));
}

// The listeners for an evolution are also called if it has failed.
bool TuneUpsService::RequestCharacterEvolution(const std::string& characterId, const std::string& recipeId) {
  const auto mark = _upgrades.Begin(characterId);
  if (!mark) return false;
  TUpgradeCharacterEvolutionRecipeRequest request;
  request.CharacterId = characterId;
  request.RecipeId = recipeId;
  auto handleResponse = [this, mark](const TProcessRecipeResponse& response) {
    mark.Release();
    CheckAdvTuneUpsFeatureUnlock(response);
    MessageRouter::RaiseMessage(RequestCharacterEvolutionResultMessage{});
  };
  auto handleFailure = [this, mark](const ErrorResponse& error) {
    MessageRouter::RaiseMessage(RequestCharacterEvolutionResultMessage{});
    ReloadOutdated(mark, error);
  };
  Call<ProcessUpgradeCharacterEvolutionRecipe>(request, _upgrading, Engine::Bind(this, std::move(handleResponse)),
                                               Engine::Bind(this, std::move(handleFailure)));
  return true;
}

bool TuneUpsService::RequestUpgradeCharacterQuality(const std::string& characterId, const std::string& recipeId) {
  const auto mark = _upgrades.Begin(characterId);
  if (!mark) return false;
  TUpgradeCharacterQualityRecipeRequest request;
  request.CharacterId = characterId;
  request.RecipeId = recipeId;
  Call<ProcessUpgradeCharacterQualityRecipe>(
      request, _upgrading, Engine::Bind<&TuneUpsService::CheckAdvTuneUpsFeatureUnlock>(this),
      Engine::Bind(this, [this, mark](const ErrorResponse& error) { ReloadOutdated(mark, error); }));
  return true;
}

// If the response was lost, the upgrade may have unlocked the advanced tune-ups, so the features are loaded, too. The
// mark is held until then, so that the player can't pay twice.
void TuneUpsService::ReloadOutdated(const PendingCalls::Mark& mark, const ErrorResponse& error) {
  if (!error.IsRefusal()) _parent.Get<FeatureItemService>()->RequestGameFeatures();
  _inventoryService->MakeFailureAfterReload([mark](const ErrorResponse&) { mark.Release(); })(error);
}

void TuneUpsService::CheckAdvTuneUpsFeatureUnlock(const TProcessRecipeResponse& response) {
  const std::vector<TItemDrop>& drops = response.ItemDrops;
  if (std::ranges::none_of(drops, [](const TItemDrop& drop) { return drop.ItemId == ADVANCED_TUNE_UPS_FEATURE_ID; }))
    return;
  _inventoryService->AddFeature(ADVANCED_TUNE_UPS_FEATURE_ID, EPlayerItemType::AdvancedTuneUpsUnlocker);
  MessageRouter::RaiseMessage(FeatureUnlockedMessage{});
}

}  // namespace Quib
