#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Missions/PossibleReward.h"
#include "source/Features/Missions/Screen/MissionViewModel.h"

namespace Quib {

class GIModel;
class IdleMissionRewardTierViewModel;

// Shows what the mission can bring, from the player's tier up to the last.
class MissionsPossibleRewardsPopupViewModel : public MissionViewModel {
 public:
  struct PopupCloseMessage {};  // the tutorial may wait for it

  PropertyBinding<bool> IsLeftButtonEnabled, IsRightButtonEnabled;
  PropertyBinding<bool> ShowNoRewardsText;  // no character is on the mission
  PropertyBinding<std::string> RibbonText, VaultInfoText;
  PropertyBinding<RecyclerContext> Rewards;

  void OnShow() override;
  void OnHide() override;
  void OnLeftButtonClicked() { Turn(-1); }
  void OnRightButtonClicked() { Turn(1); }
  void ClosePopup();

 private:
  void UpdateMission() override;
  void Turn(int32_t by);

  Engine::Ref<IdleMissionRewardTierViewModel> _rewardTierViewModel;
  int32_t _currentTierView = 1;
  DESCRIBED(MissionsPossibleRewardsPopupViewModel)
};

// One of these rewards. A tap explains it.
class MissionsPossibleRewardItemViewModel : public ViewModelOf<PossibleReward> {
 public:
  PropertyBinding<bool> IsLocked;  // only a higher tier has it
  PropertyBinding<bool> IsCharacter;
  PropertyBinding<bool> IsCurrentTier;  // true also while the reward is locked
  PropertyBinding<std::string> Amount;  // "10-20"
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;  // whose pieces they are
  PropertyBinding<Indexed2DValue> TazoIndex;

  void SetData(const Engine::Any& data) override;
  void OnRewardClick();
  DESCRIBED(MissionsPossibleRewardItemViewModel)
};

}  // namespace Quib
