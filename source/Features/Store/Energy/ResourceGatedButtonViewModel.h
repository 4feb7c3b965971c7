#pragma once

#include <optional>
#include <string>

#include "source/Common/FSM/FSMButtonViewModel.h"

namespace Quib {

class InventoryFacade;
struct InventoryItemsMessage;

struct ResourceGatedButtonData {
  std::string ResourceId;  // the item that the button costs
  int32_t ResourceCost = 0;
  std::string NotEnoughResourcePopupUIState;  // the popup that sells that item
  bool operator==(const ResourceGatedButtonData&) const = default;
};

// A button that costs something. If the player can't pay, the price has another colour, and a tap opens the popup that
// sells the missing item.
class ResourceGatedButtonViewModel : public FSMButtonViewModel {
 public:
  PropertyBinding<int32_t> ResourceButtonActivationCost;
  PropertyBinding<Engine::Color> ResourceButtonColor;
  PropertyBinding<bool> ResourceButtonInteractive, IsCampaignEnergy, IsGem, IsGold;

  void SetData(const Engine::Any& data) override;  // ResourceGatedButtonData
  void OnShow() override;
  void OnHide() override;
  void InitializeStates() override;
  void UpdateState() override;

 protected:
  std::shared_ptr<IState> _notEnoughResourceState, _enoughResouceState, _waitingState;

 private:
  void SendToShop();
  void OnInventoryItems(const InventoryItemsMessage& message);
  void OnWaitingStarted(const WaitingStateStarted& message);
  void OnWaitingFinished(const WaitingStateFinished& message);

  Engine::Color _refreshEnabledTextColor, _refreshDisabledTextColor{1, 0, 0, 1};
  std::optional<ResourceGatedButtonData> _currentResourceGatedButtonData = ResourceGatedButtonData();
  DESCRIBED(ResourceGatedButtonViewModel)
};

}  // namespace Quib
