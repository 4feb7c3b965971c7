// The player's actions with items. None of these calls is resent after a lost response, because it could take effect
// twice.

#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/economy.h"
#include "protocol/endpoints/platform.h"
#include "protocol/game_models.h"
#include "protocol/player_gadgets.h"
#include "protocol/player_models.h"
#include "protocol/recipe_requests.h"
#include "protocol/recipe_responses.h"
#include "protocol/shared_crates.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/CharacterUnlockRefusedMessage.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/IGadgetService.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

// False for level-ups, which the game starts by itself. An error is shown if they are refused, but not if their
// response is lost.
template <class TCall>
static constexpr bool _isTapped =
    !std::same_as<TCall, ProcessUpgradePlayerLevelRecipe> && !std::same_as<TCall, ProcessUpgradeCharacterLevelRecipe>;

// After a failure, reloads the inventory: the server may have processed the call, and the screen already shows its
// result.
template <class TCall, class T>
void InventoryService::SendOnce(const T& record, EServiceErrorGroup group,
                                ResponseListener<typename TCall::Response> done, Done failed) {
  const CallRules rules{.Group = _isTapped<TCall> ? group : EServiceErrorGroup::Unknown,
                        .Priority = RequestQueue::High,
                        .AfterLostResponse = CallRules::FailThenReload};
  Call<TCall>(record, rules, std::move(done),
              Engine::Bind(this, [this, group, failed = std::move(failed)](const ErrorResponse& error) {
                failed();
                if (!_isTapped<TCall> && error.IsRefusal()) NotifyFailure(group, error);
                error.IsRefusal() ? Reload() : ReloadAfterLostResponse();
              }));
}

// Reloads the inventory, then calls the callback. For a response that doesn't contain what was paid for.
void InventoryService::CallAfterReload(Done callback) {
  _afterReload.push_back(std::move(callback));
  Reload();
}

// ---- The player's level

void InventoryService::RequestUpgradePlayerLevel(const std::string& recipeId, Done failed) {
  if (!_claimedItems.insert(recipeId).second) return;
  TUpgradePlayerLevelRecipeRequest request;
  request.RecipeId = recipeId;
  auto reportResult = [this, level = ExperienceFilter->Level] {
    if (ExperienceFilter->Level <= level) return Morvent::MessageRouter::RaiseMessage(LevelUpRefusedMessage{});
    AnnounceLevelUp({GetItemsByType(EPlayerItemType::Experience).at(0), {}, {}});
  };
  auto handleReply = [this, recipeId, reportResult](const ParsedServiceResponse& reply) {
    _claimedItems.erase(recipeId);
    const auto& progress = reply.ModifiedPlayerModels()->PlayerAccountProgressionListResponse;
    progress->PlayerAccountProgressionList.empty() ? CallAfterReload(reportResult) : AnnounceLevelUp(LevelUpIn(reply));
  };
  auto handleFailure = [this, recipeId, reportResult = std::move(reportResult), failed = std::move(failed)] {
    _claimedItems.erase(recipeId);
    _afterReload.push_back(reportResult);
    failed();
  };
  SendOnce<ProcessUpgradePlayerLevelRecipe>(request, EServiceErrorGroup::Inventory,
                                            Engine::Bind(this, std::move(handleReply)),
                                            Engine::Bind(this, std::move(handleFailure)));
}

LevelUpMessage InventoryService::LevelUpIn(const ParsedServiceResponse& reply) const {
  const TListPlayerModelsResponse& changed = reply.ModifiedPlayerModels();
  LevelUpMessage message;
  PlayerItemDropAsync::ParseRequestDrops(reply.RequestItemDrops(), message.ItemDrops);
  const auto& progress = changed.PlayerAccountProgressionListResponse->PlayerAccountProgressionList;
  message.Experience = std::make_shared<PlayerItemExperience>(progress.at(0));
  for (const TPlayerBank& bank : changed.PlayerBankListResponse->PlayerBankList) {
    if (auto building = GetItemByPlayerItemId<PlayerItemBank>(bank.Id)) message.NewBuildings.push_back(building);
  }
  return message;
}

void InventoryService::AnnounceLevelUp(const LevelUpMessage& message) {
  _featureService->RequestGameFeatures();
  if (auto energies = _parent.Get<GameEnergyService>()) energies->RequestUpdatedPlayerEnergy();
  AnalyticsManager::Instance().TrackLevelUp(ExperienceFilter->Level);
  Morvent::MessageRouter::RaiseMessage(message);
}

// ---- Characters

void InventoryService::RequestUpgradeCharacterLevel(const std::string& characterId, const std::string& recipeId,
                                                    Done failed) {
  TUpgradeCharacterLevelRecipeRequest request;
  request.CharacterId = characterId;
  request.RecipeId = recipeId;
  SendOnce<ProcessUpgradeCharacterLevelRecipe>(request, EServiceErrorGroup::Inventory, {}, std::move(failed));
}

void InventoryService::RequestConsumePotions(const std::string& characterId, const std::string& recipeId,
                                             const std::vector<std::shared_ptr<GIPotion>>& potions,
                                             Engine::Callback<void(bool isDone)> callback) {
  TConsumePotionRecipeRequest request;
  request.CharacterId = characterId;
  request.RecipeId = recipeId;
  for (const auto& potion : potions) ++request.PotionIdsAndCycles[potion->Id()];
  Call<ProcessConsumePotionRecipeWithMultiplier>(
      request, {.Group = EServiceErrorGroup::Inventory, .AfterLostResponse = CallRules::ReloadThenFail},
      [callback] { callback(true); }, [callback] { callback(false); });
}

void InventoryService::RequestUnlockCharacter(const std::string& characterId, const std::string& recipeId) {
  if (!_claimedItems.insert(characterId).second) return;
  TUnlockCharacterRecipeRequest request;
  request.CharacterId = characterId;
  request.RecipeId = recipeId;
  auto reportResult = [this, characterId] {
    const Item character = GetItemByItemId(characterId);
    if (!character) return Morvent::MessageRouter::RaiseMessage(CharacterUnlockRefusedMessage{characterId});
    PurchaseListeners.Raise({character, {}});
  };
  auto handleReply = [this, characterId, reportResult](const ParsedServiceResponse&) {
    _claimedItems.erase(characterId);
    GetItemByItemId(characterId) ? reportResult() : CallAfterReload(reportResult);
  };
  auto handleFailure = [this, characterId, reportResult = std::move(reportResult)] {
    _claimedItems.erase(characterId);
    _afterReload.push_back(reportResult);
  };
  SendOnce<ProcessUnlockCharacterRecipe>(request, EServiceErrorGroup::Inventory,
                                         Engine::Bind(this, std::move(handleReply)),
                                         Engine::Bind(this, std::move(handleFailure)));
}

// ---- Crates: their state changes at once, so that a second tap does nothing

// Changes the crate's state. Returns a callback that undoes this, unless the server has sent another state since.
static Engine::Callback<void()> ChangeState(const std::shared_ptr<PlayerItemCrate>& crate, ECrateState state) {
  return [crate, state, before = std::exchange(crate->State, state)] {
    if (crate->State == state) crate->State = before;
  };
}

void InventoryService::RequestAssignCrate(const std::string& playerCrateId, const std::string& playerBankId,
                                          const std::vector<std::string>& defenderIds) {
  auto crate = GetItemByPlayerItemId<PlayerItemCrate>(playerCrateId);
  if (!crate || crate->State == ECrateState::Assigned) return;
  TAssignSharedCrateToPlayerBankRequest request;
  request.SharedCrateId = playerCrateId;
  request.PlayerBankId = playerBankId;
  request.PlayerCharacterIdSet = defenderIds;
  std::vector<std::string> characters;
  for (const std::string& id : defenderIds) {
    if (const Item defender = GetItemByPlayerItemId(id)) characters.push_back(defender->ItemId);
  }
  auto handleReply = [this, crate, characters](const ParsedServiceResponse& reply) {
    const auto& changed = reply.ModifiedSharedModels()->SharedCrateListResponse->SharedCrateList;
    if (std::ranges::any_of(changed, [&](const TSharedCrate& other) { return other.Id == crate->PlayerItemId; })) {
      auto bank = GetItemByPlayerItemId<PlayerItemBank>(crate->OwnerInfo.PlayerBankId);
      Morvent::MessageRouter::RaiseMessage(AssignCrateMessage{true, std::move(bank), crate});
    }
    if (_gadgetService) _gadgetService->BlockToons(characters, TEBlockedReason::BRAWL);
  };
  // Marks the defenders as busy at once. Otherwise the next crate, in another bank, might be given the same ones.
  crate->OwnerInfo.Defenders = characters;
  auto undoAssignment = [crate, undo = ChangeState(crate, ECrateState::Assigned)] {
    undo();
    if (crate->State != ECrateState::Assigned) crate->OwnerInfo.Defenders.clear();
  };
  SendOnce<AssignSharedCrate>(request, EServiceErrorGroup::Crate, Engine::Bind(this, std::move(handleReply)),
                              std::move(undoAssignment));
}

void InventoryService::RequestDiscardCrate(const std::string& playerCrateId) {
  auto crate = GetItemByPlayerItemId<PlayerItemCrate>(playerCrateId);
  if (!crate || crate->State == ECrateState::Unknown) return;
  TDiscardSharedCrateRequest request;
  request.SharedCrateId = playerCrateId;
  SendOnce<DiscardSharedCrate>(request, EServiceErrorGroup::Crate, {}, ChangeState(crate, ECrateState::Unknown));
}

template <class TCall, class T>
void InventoryService::OpenCrate(const std::string& playerCrateId, const std::string& recipeId,
                                 Engine::Callback<void(const Drops&)> onSuccess, Done onError) {
  T request;
  request.SharedCrateId = playerCrateId;
  request.RecipeId = recipeId;
  // If the response is lost but the crate is gone, it has been opened. Its contents are what the player has got since.
  auto handleFailure = [this, playerCrateId, onSuccess, onError](const ErrorResponse& error) {
    const bool isOpened = !error.IsRefusal() && !GetItemByPlayerItemId(playerCrateId);
    isOpened ? onSuccess(_parent.Get<LostResponses>()->GainsSince(error)) : onError();
  };
  auto handleReply = [onSuccess = std::move(onSuccess)](const TProcessRecipeResponse& response) {
    onSuccess(GIItemDropEntity::Parse(response.ItemDrops));
  };
  Call<TCall>(request,
              {.Group = EServiceErrorGroup::Crate,
               .Priority = RequestQueue::High,
               .AfterLostResponse = CallRules::ReloadThenFail},
              std::move(handleReply), Engine::Bind(this, std::move(handleFailure)));
}

void InventoryService::RequestOpenCrate(const std::string& playerCrateId, const std::string& recipeId,
                                        Engine::Callback<void(const Drops&)> onSuccess, Done onError) {
  OpenCrate<ProcessOpenCrateRecipe, TOpenCrateRecipeRequest>(playerCrateId, recipeId, std::move(onSuccess),
                                                             std::move(onError));
}

void InventoryService::RequestInstantOpenCrate(const std::string& playerCrateId, const std::string& recipeId,
                                               Engine::Callback<void(const Drops&)> onSuccess, Done onError) {
  OpenCrate<ProcessInstantOpenCrateRecipe, TInstantOpenCrateRecipeRequest>(playerCrateId, recipeId,
                                                                           std::move(onSuccess), std::move(onError));
}

}  // namespace Quib
