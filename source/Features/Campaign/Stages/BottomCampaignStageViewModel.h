#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/NewestAnswer.h"
#include "source/Features/Campaign/Stages/BaseBottomStageViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

// … of a stage that takes energy, and that can be won only so often until gems lift the limit.
class BottomCampaignStageViewModel : public BaseBottomStageViewModel {
 public:
  PropertyBinding<std::string> InvasionEnergyCost;
  PropertyBinding<bool> UsesCampaignEnergy;  // else EnergyIcon shows what the stage takes
  PropertyBinding<Engine::Ref<Engine::Texture>> EnergyIcon;
  PropertyBinding<bool> NeedToRefresh;  // the limit is reached
  PropertyBinding<bool> RefreshButtonInteractable;
  PropertyBinding<std::string> RefreshCost;
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBadge;

  void OnHide() override;
  void UpdateStageEnabled(const Stage& stage) override;
  void UpdateStageDisabled() override;
  void SelectStage(const Stage& stage) override;  // or lifts the limit

 private:
  void ShowPrice(const Engine::Any& price);
  void ShowEnergy(const std::string& energyId);
  void Refresh(const Stage& stage);

  Engine::Ref<ViewModel> _battlePrice, _winPrice;  // red while he can't pay
  AssetHandleRef _iconHandle;
  NewestAnswer _newestIcon;
  DESCRIBED(BottomCampaignStageViewModel)
};

}  // namespace Quib
