#include "source/Features/Store/Energy/ResourceGatedButtonViewModel.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Common/FSM/BindingStateDecorator.h"
#include "source/Common/FSM/ButtonStates.h"
#include "source/Features/Store/ShopEnergyData.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ResourceGatedButtonViewModel, FSMButtonViewModel, ResourceButtonActivationCost, ResourceButtonColor,
         ResourceButtonInteractive, IsCampaignEnergy, IsGem, IsGold, _refreshEnabledTextColor,
         _refreshDisabledTextColor);

void ResourceGatedButtonViewModel::InitializeStates() {
  FSMButtonViewModel::InitializeStates();
  ResourceButtonColor = _refreshEnabledTextColor;
  _enoughResouceState =
      std::make_shared<BindingStateDecorator<bool>>(ResourceButtonInteractive, true, false, _visibleState);
  auto inPriceColor = std::make_shared<BindingStateDecorator<Engine::Color>>(
      ResourceButtonColor, _refreshDisabledTextColor, _refreshEnabledTextColor, _enoughResouceState);
  _notEnoughResourceState = std::make_shared<ActionButtonStateDecorator>(
      Engine::Bind<&ResourceGatedButtonViewModel::SendToShop>(this), inPriceColor);
  _waitingState = std::make_shared<BindingStateDecorator<bool>>(ResourceButtonInteractive, false, true, _visibleState);
}

void ResourceGatedButtonViewModel::SetData(const Engine::Any& data) {
  const auto* given = data.As<ResourceGatedButtonData>();
  _currentResourceGatedButtonData = given ? std::optional(*given) : std::nullopt;
  if (!given) return;
  const InventoryFacade& inventory = *The<InventoryFacade>();
  IsCampaignEnergy = given->ResourceId == inventory.Token.CampaignEnergyId;
  IsGem = given->ResourceId == inventory.Currency.GemId;
  IsGold = given->ResourceId == inventory.Currency.GoldId;
  ResourceButtonActivationCost = given->ResourceCost;
  FSMButtonViewModel::SetData(data);
}

void ResourceGatedButtonViewModel::UpdateState() {
  if (!_currentResourceGatedButtonData) return;
  const auto& [resourceId, cost, popup] = *_currentResourceGatedButtonData;
  ChangeStateTo(The<InventoryFacade>()->GetItemQuantity(resourceId) < cost ? _notEnoughResourceState
                                                                           : _enoughResouceState);
}

void ResourceGatedButtonViewModel::SendToShop() {
  if (!_currentResourceGatedButtonData) return;
  const auto& [resourceId, cost, popup] = *_currentResourceGatedButtonData;
  Morvent::UIManager::Instance().ChangeState(
      popup, ShopEnergyData{nullptr, resourceId, cost, EEnergyPopupType::CampaignEnergy});
}

void ResourceGatedButtonViewModel::OnShow() {
  FSMButtonViewModel::OnShow();
  using Morvent::MessageRouter;
  MessageRouter::AddListener<InventoryItemsMessage>(
      Engine::Bind<&ResourceGatedButtonViewModel::OnInventoryItems>(this));
  MessageRouter::AddListener<WaitingStateStarted>(Engine::Bind<&ResourceGatedButtonViewModel::OnWaitingStarted>(this));
  MessageRouter::AddListener<WaitingStateFinished>(
      Engine::Bind<&ResourceGatedButtonViewModel::OnWaitingFinished>(this));
}

void ResourceGatedButtonViewModel::OnHide() {
  using Morvent::MessageRouter;
  MessageRouter::RemoveListener<InventoryItemsMessage>(
      Engine::Bind<&ResourceGatedButtonViewModel::OnInventoryItems>(this));
  MessageRouter::RemoveListener<WaitingStateStarted>(
      Engine::Bind<&ResourceGatedButtonViewModel::OnWaitingStarted>(this));
  MessageRouter::RemoveListener<WaitingStateFinished>(
      Engine::Bind<&ResourceGatedButtonViewModel::OnWaitingFinished>(this));
  FSMButtonViewModel::OnHide();
}

void ResourceGatedButtonViewModel::OnInventoryItems(const InventoryItemsMessage& message) {
  const auto isResource = [this](const auto& item) {
    return item && item->ItemId == _currentResourceGatedButtonData->ResourceId;
  };
  if (_currentResourceGatedButtonData && std::ranges::any_of(message.Items, isResource)) UpdateState();
}

void ResourceGatedButtonViewModel::OnWaitingStarted(const WaitingStateStarted& message) {
  const bool isOwn =
      message.State && (message.State == _enoughResouceState || message.State == _notEnoughResourceState);
  if (isOwn) ChangeStateTo(_waitingState);
}

void ResourceGatedButtonViewModel::OnWaitingFinished(const WaitingStateFinished&) { UpdateState(); }

}  // namespace Quib
