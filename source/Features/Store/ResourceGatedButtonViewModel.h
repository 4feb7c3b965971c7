#pragma once

#include <optional>
#include <string>

#include "source/Common/FSM/FSMButtonViewModel.h"

namespace Quib {

class InventoryFacade;
struct InventoryItemsMessage;

struct ResourceGatedButtonData {
  std::string ResourceId;  // what the button costs
  int32_t ResourceCost = 0;
  std::string NotEnoughResourcePopupUIState;  // sells it
  bool operator==(const ResourceGatedButtonData&) const = default;
};

// A button that costs something. A player who can't pay sees it in the price's colour, and the click leads him to the
// popup that sells what he lacks.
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
