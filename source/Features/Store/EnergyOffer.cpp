#include "source/Features/Store/EnergyOffer.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Store/ShopEnergyData.h"
#include "source/Features/Store/StoreStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/MissingItems.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void OfferEnergy(const std::string& energyId, int32_t needed, std::shared_ptr<GIConversionProduct> product) {
  const bool isCampaigns = energyId == The<InventoryFacade>()->Token.CampaignEnergyId;
  Morvent::UIManager::Instance().ChangeState(
      StoreStates::BUY_ENERGY_POPUP,
      ShopEnergyData{.ConversionProduct = std::move(product),
                     .CostItemId = energyId,
                     .CostQuantity = needed,
                     .EnergyType = isCampaigns ? EEnergyPopupType::CampaignEnergy : EEnergyPopupType::CustomEnergy});
}

void EndEnergyOffer() {
  if (UIManagerUtils::IsAtUIState(StoreStates::BUY_ENERGY_POPUP)) Morvent::UIManager::Instance().DisableLayer(1);
}

void OfferMissing(const std::string& itemId, int32_t amount) {
  const bool isEnergy = itemId == The<InventoryFacade>()->Token.CampaignEnergyId ||
                        The<GameItemFacade>()->GetGameItemById<GIGameEnergy>(itemId);
  isEnergy ? OfferEnergy(itemId, amount) : MissingItems::Find(itemId, amount);
}

TopBarPreviewFacade::DynamicItem EnergyCounter(const std::string& energyId) {
  const auto item = energyId.empty() ? nullptr : The<GameItemFacade>()->GetModelById(energyId);
  if (!item) return {};
  if (!std::dynamic_pointer_cast<GIGameEnergy>(item)) return {energyId, {}};
  return {energyId, [](const std::string& id) { OfferEnergy(id); }};
}

}  // namespace Quib
