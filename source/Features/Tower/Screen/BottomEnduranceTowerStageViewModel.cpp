#include "source/Features/Tower/Screen/BottomEnduranceTowerStageViewModel.h"

#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BottomEnduranceTowerStageViewModel, InitializableViewModel, InvasionEnergyCost, HasEnoughEnergy, EnergyIcon);

void BottomEnduranceTowerStageViewModel::Initialize() {
  ListenWhileShown<&BottomEnduranceTowerStageViewModel::HandleInventory,
                   &BottomEnduranceTowerStageViewModel::HandleEnergies>(this);
}

void BottomEnduranceTowerStageViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  _energyId = _data->Floor->EnduranceTower->EnergyId;
  The<GameEnergyService>()->AddListenerToEnergyUpdate(
      _energyId, Engine::Bind<&BottomEnduranceTowerStageViewModel::ShowCost>(this));
  ShowEnergy();
  ShowCost();
}

void BottomEnduranceTowerStageViewModel::OnHide() {
  The<GameEnergyService>()->RemoveListenerToEnergyUpdate(
      _energyId, Engine::Bind<&BottomEnduranceTowerStageViewModel::ShowCost>(this));
  _newestIcon.Forget();
  EnergyIcon = nullptr;
  AssetHandleHelper::Clear(_iconHandle);
  ViewModelOf::OnHide();
}

void BottomEnduranceTowerStageViewModel::SelectStage(const std::shared_ptr<EnduranceTowerStageInfo>& stage) {
  The<EnduranceTowerBattleModeFacade>()->SelectEnduranceTowerStage(stage);
}

// Until now neither the energy's icon was known nor when it refills.
void BottomEnduranceTowerStageViewModel::HandleEnergies(const EnergyCacheReadyMessage&) {
  if (_data) ShowPart(*this, Engine::Any(_data));
}

void BottomEnduranceTowerStageViewModel::HandleInventory(const InventoryItemsMessage& message) {
  const auto isEnergy = [this](const auto& item) { return item->ItemId == _energyId; };
  if (_data && std::ranges::any_of(message.Items, isEnergy)) ShowCost();
}

void BottomEnduranceTowerStageViewModel::ShowCost() {
  InvasionEnergyCost = std::to_string(_data->EnergyCost);
  HasEnoughEnergy = The<EnduranceTowerBattleModeFacade>()->HasEnoughEnergy(*_data);
}

void BottomEnduranceTowerStageViewModel::ShowEnergy() {
  const auto energy = The<GameItemFacade>()->GetGameItemById<GIBaseItem>(_energyId);
  if (!energy) return;
  const auto show = [this](const AssetHandleRef& icon) { EnergyIcon = icon->Asset().As<Engine::Texture>(); };
  _iconHandle =
      The<AssetFacade>()->GetAssetFromAssetMapByType(*energy, _newestIcon.MakeCallback(show), EAssetType::Icon);
}

}  // namespace Quib
