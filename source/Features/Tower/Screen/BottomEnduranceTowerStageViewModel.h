#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

class EnduranceTowerStageInfo;
struct EnergyCacheReadyMessage;
struct InventoryItemsMessage;

// The lower part of a stage's card: the energy that the battle costs, and the button that begins it.
class BottomEnduranceTowerStageViewModel : public ViewModelOf<EnduranceTowerStageInfo> {
 public:
  PropertyBinding<std::string> InvasionEnergyCost;
  PropertyBinding<bool> HasEnoughEnergy;
  PropertyBinding<Engine::Ref<Engine::Texture>> EnergyIcon;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void SelectStage(const std::shared_ptr<EnduranceTowerStageInfo>& stage);  // opens the choice of a team for the stage

 private:
  void HandleEnergies(const EnergyCacheReadyMessage&);
  void HandleInventory(const InventoryItemsMessage& message);
  void ShowCost();
  void ShowEnergy();

  std::string _energyId;
  AssetHandleRef _iconHandle;
  LatestResponse _newestIcon;
  DESCRIBED(BottomEnduranceTowerStageViewModel)
};

}  // namespace Quib
