#include "source/Features/StatBoosts/StatBoostServiceOnline.h"

#include "client/ServiceResponse.h"
#include "protocol/endpoints/economy.h"
#include "protocol/player_models.h"
#include "protocol/stat_boost_operations.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<StatBoostServiceOnline> _entry(43);

// An upgrade that the game has already shown and taken payment for.
struct StatBoostServiceOnline::UpgradeRequestData : IUndoableCommand {
  StatBoostServiceOnline& Owner;
  std::string GroupId, CategoryId;
  int16_t CurrentLevel, TargetLevel;
  std::vector<RecipeIngredient> Cost;
  InventoryService::Quantities Left;  // what was left of each cost item after paying

  UpgradeRequestData(StatBoostServiceOnline& owner, std::string groupId, std::string categoryId, int16_t currentLevel,
                     int16_t targetLevel, std::vector<RecipeIngredient> cost)
      : Owner(owner),
        GroupId(std::move(groupId)),
        CategoryId(std::move(categoryId)),
        CurrentLevel(currentLevel),
        TargetLevel(targetLevel),
        Cost(std::move(cost)) {}
  void Undo() override { Owner.Undo(*this); }
  bool HasLeft(const std::vector<TPlayerMaterial>& materials) const {
    return std::ranges::all_of(materials, [this](const TPlayerMaterial& material) {
      const auto left = Left.find(material.ItemId);
      return left != Left.end() && left->second == material.Quantity;
    });
  }
};

StatBoostServiceOnline::StatBoostServiceOnline(ClientServices& parent, Engine::Ref<InventoryService> inventoryService)
    : IClientSubService(parent), _inventoryService(std::move(inventoryService)) {
  _inventoryService->OnItemsReported.Add(Engine::Bind<&StatBoostServiceOnline::DeductPendingCosts>(this));
}

// ---- Loading, refunds

void StatBoostServiceOnline::RequestGet(Engine::Callback<void(const Config&, const PlayerInfo&)> received,
                                        FailureListener failed) {
  auto handleResponse = [this, received = std::move(received)](const TStatBoostGetResponse& response) {
    _isOtherCallPending = false;
    ApplyState(response);
    received(_config, _playerInfo);
    OnUpdateConfig.Raise();
    SendNext();
  };
  auto handleFailure = [this, failed = std::move(failed)](const ErrorResponse& error) {
    _isOtherCallPending = false;
    NotifyFailure(EServiceErrorGroup::Unknown, error);
    failed(error);
    SendNext();
  };
  _otherCalls.push_back([this, handleResponse = std::move(handleResponse), handleFailure = std::move(handleFailure)] {
    TStatBoostGetRequest request;
    request.RetrieveConfigs = true;
    Call<StatBoostGet>(request, {}, Engine::Bind(this, handleResponse), Engine::Bind(this, handleFailure));
  });
  SendNext();
}

// Upgrades that haven't been sent yet are missing in the response, so they are added again.
void StatBoostServiceOnline::ApplyState(const TStatBoostGetResponse& response) {
  _config = std::make_shared<StatBoostConfig>(*response.Config, *_inventoryService);
  _playerInfo = std::make_shared<StatBoostPlayerInfo>(response, _config);
  ShowWaiting();
}
void StatBoostServiceOnline::ShowWaiting() {
  for (const Request& upgrade : _upgrades) ShowUpgrade(*upgrade);
}

void StatBoostServiceOnline::RequestRefund(const std::string& tabId, Engine::Callback<void(const Drops&)> refunded,
                                           FailureListener failed) {
  auto handleResponse = [this, refunded = std::move(refunded)](const TStatBoostRefundResponse& response) {
    _isOtherCallPending = false;
    OnUpdatePlayerInfo.Raise();
    refunded(GIItemDropEntity::ConvertListFromTItemDrop(response.RefundedItems));
    ShowWaiting();  // upgrades bought since the refund was sent are not part of it
    OnUpdatePlayerInfo.Raise();
    SendNext();
  };
  auto handleFailure = [this, failed = std::move(failed)](const ErrorResponse& error) {
    _isOtherCallPending = false;
    OnOutdated.Raise();
    _inventoryService->MakeFailureAfterReload(failed)(error);
    SendNext();
  };
  _otherCalls.push_back(
      [this, tabId, handleResponse = std::move(handleResponse), handleFailure = std::move(handleFailure)] {
        TStatBoostRefundRequest request;
        request.TabId = tabId;
        Call<StatBoostRefund>(request,
                              {.Group = EServiceErrorGroup::StatBoost, .AfterLostResponse = CallRules::FailThenReload},
                              Engine::Bind(this, handleResponse), Engine::Bind(this, handleFailure));
      });
  SendNext();
}

void StatBoostServiceOnline::UpdateGroupsLockState(const std::vector<std::string>& unlockGroups) {
  if (_config) _config->UpdateGroupsLockState(unlockGroups);
}

// ---- Upgrades in the game

void StatBoostServiceOnline::Upgrade(const std::vector<RecipeIngredient>& upgradeIngredients,
                                     const std::string& groupId, const std::string& categoryId, int16_t currentLevel,
                                     int16_t targetLevel) {
  const auto upgrade =
      std::make_shared<UpgradeRequestData>(*this, groupId, categoryId, currentLevel, targetLevel, upgradeIngredients);
  if (!_playerInfo || !TryConsumeItems(*upgrade)) {
    return QuibDebug::LogError("Could not upgrade Stat Boost: Player has no sufficient funds!");
  }
  _undoList.Add(upgrade);
  _upgrades.push_back(upgrade);
  ShowUpgrade(*upgrade);
  OnUpdatePlayerInfo.Raise();
  SendNext();
}

// Takes either all items or none.
bool StatBoostServiceOnline::TryConsumeItems(UpgradeRequestData& upgrade) {
  for (size_t i = 0; i < upgrade.Cost.size(); ++i) {
    const auto& [itemId, amount] = upgrade.Cost[i];
    const auto item = _inventoryService->GetItemByItemId(itemId);
    if ((item ? item->Quantity : 0) >= amount) {
      upgrade.Left[itemId] = _inventoryService->ConsumeItem(itemId, amount);
      continue;
    }
    while (i-- > 0) _inventoryService->AddItem(upgrade.Cost[i].ItemId, upgrade.Cost[i].Amount);
    return false;
  }
  return true;
}

void StatBoostServiceOnline::ShowUpgrade(const UpgradeRequestData& upgrade) {
  _playerInfo->UpdateBoostLevel(upgrade.GroupId, upgrade.CategoryId, upgrade.TargetLevel);
}

// The server's amounts don't contain the payment of upgrades that haven't been sent yet, so it is subtracted again.
void StatBoostServiceOnline::DeductPendingCosts(const Items& items) {
  for (const auto& item : items) {
    for (const Request& waiting : _upgrades) {
      for (const auto& [itemId, amount] : waiting->Cost) {
        if (itemId == item->ItemId) waiting->Left[itemId] = _inventoryService->ConsumeItem(itemId, amount);
      }
    }
  }
}

// If an amount isn't the one that this upgrade left, the server has sent a newer one, which must not be changed.
void StatBoostServiceOnline::Undo(const UpgradeRequestData& upgrade) {
  _playerInfo->UpdateBoostLevel(upgrade.GroupId, upgrade.CategoryId, upgrade.CurrentLevel);
  for (const auto& [itemId, amount] : upgrade.Cost) {
    const auto item = _inventoryService->GetItemByItemId(itemId);
    if (item && item->Quantity == upgrade.Left.at(itemId)) _inventoryService->AddItem(itemId, amount);
  }
}

// ---- Sending upgrades

void StatBoostServiceOnline::SendNext() {
  if (IsRequestingUpgrade || _isOtherCallPending) return;
  if (!_upgrades.empty()) return TryRequestNextUpgrade();
  if (_otherCalls.empty()) return;
  _isOtherCallPending = true;
  const auto send = std::move(_otherCalls.front());
  _otherCalls.pop_front();
  send();
}

void StatBoostServiceOnline::TryRequestNextUpgrade() {
  const Request upgrade = _upgrades.front();
  _upgrades.pop_front();
  IsRequestingUpgrade = true;
  TStatBoostUpgradeRequest request;
  request.GroupId = upgrade->GroupId;
  request.CategoryId = upgrade->CategoryId;
  request.LevelFrom = upgrade->CurrentLevel;
  request.LevelTo = upgrade->TargetLevel;
  Call<StatBoostUpgrade>(request,
                         {.Priority = RequestQueue::High,
                          // Confirm applies the changes of the response, once it has checked the waiting upgrades.
                          .ShouldApplyChanges = false,
                          .AfterLostResponse = CallRules::FailThenReload},
                         Engine::Bind(this, [this, upgrade](const Reply& reply) { Confirm(upgrade, reply); }),
                         Engine::Bind(this, [this, upgrade] { HandleFailure(upgrade); }));
}

void StatBoostServiceOnline::Confirm(const Request& upgrade, const Reply& reply) {
  _undoList.NotifySuccess(upgrade);
  const bool isAsPredicted =
      upgrade->HasLeft(reply.ModifiedPlayerModels()->PlayerMaterialListResponse->PlayerMaterialList);
  if (!isAsPredicted) UndoWaiting();  // with the correct amounts the player might not have bought them
  _parent.PassOnChanges(reply);
  if (!isAsPredicted) OnOutdated.Raise();
  EndUpgrade();
}

void StatBoostServiceOnline::UndoWaiting() {
  if (_upgrades.empty()) return;
  const Request first = _upgrades.front();
  _upgrades.clear();
  _undoList.NotifyError(first);
  OnUpdatePlayerInfo.Raise();
}

// The server may have done the upgrade anyway, or the game had wrong amounts: both are loaded again.
void StatBoostServiceOnline::HandleFailure(const Request& upgrade) {
  _upgrades.clear();
  _undoList.NotifyError(upgrade);
  OnUpdatePlayerInfo.Raise();
  _inventoryService->UpdatePlayerModels({});
  OnOutdated.Raise();
  EndUpgrade();
}

void StatBoostServiceOnline::EndUpgrade() {
  IsRequestingUpgrade = false;
  SendNext();
  if (!IsRequestingUpgrade) OnAllConfirmed.Raise();
}

}  // namespace Quib
