#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Campaign/Stages/BaseBottomStageViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

// The lower part for a stage that costs energy. It can be won a limited number of times, and gems reset that limit.
class BottomCampaignStageViewModel : public BaseBottomStageViewModel {
 public:
  PropertyBinding<std::string> InvasionEnergyCost;
  PropertyBinding<bool> UsesCampaignEnergy;  // false: EnergyIcon shows the energy
  PropertyBinding<Engine::Ref<Engine::Texture>> EnergyIcon;
  PropertyBinding<bool> NeedToRefresh;  // the limit is reached
  PropertyBinding<bool> RefreshButtonInteractable;
  PropertyBinding<std::string> RefreshCost;
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBadge;

  void OnHide() override;
  void UpdateStageEnabled(const Stage& stage) override;
  void UpdateStageDisabled() override;
  void SelectStage(const Stage& stage) override;  // or offers to reset the limit

 private:
  void ShowPrice(const Engine::Any& price);
  void ShowEnergy(const std::string& energyId);
  void Refresh(const Stage& stage);

  Engine::Ref<ViewModel> _battlePrice, _winPrice;  // red while the player can't pay
  AssetHandleRef _iconHandle;
  LatestResponse _newestIcon;
  DESCRIBED(BottomCampaignStageViewModel)
};

}  // namespace Quib
