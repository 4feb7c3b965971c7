#include "source/Features/Campaign/Stages/CampaignResourceGatedButtonViewModel.h"

#include "source/Features/Store/StoreStates.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CampaignResourceGatedButtonViewModel, ResourceGatedButtonViewModel);

void CampaignResourceGatedButtonViewModel::InitializeStates() {
  ResourceGatedButtonViewModel::InitializeStates();
  _teamSelectionFacade = ServiceLookup();
}

void CampaignResourceGatedButtonViewModel::SetData(const Engine::Any& data) {
  CheckStateInitialization();
  ResourceGatedButtonViewModel::SetData(data.As<ResourceGatedButtonData>() ? data : PriceOfPrizeBattle());
}

ResourceGatedButtonData CampaignResourceGatedButtonViewModel::PriceOfPrizeBattle() const {
  return {.ResourceId = _teamSelectionFacade->GetBattleCostItemId(),
          .ResourceCost = _teamSelectionFacade->GetBattleCostQuantity(),
          .NotEnoughResourcePopupUIState = StoreStates::BUY_ENERGY_POPUP};
}

}  // namespace Quib
