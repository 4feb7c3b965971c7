#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Tower/Screen/EnduranceTowerStageContext.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

class BottomEnduranceTowerStageViewModel;

// One reward on the card of a stage.
struct EnduranceTowerStageRewardContext {
  bool IsStash = false;  // the reward is added to the stash
  std::shared_ptr<Quib::RewardDrop> RewardDrop;
};

// The card of a stage: its defenders, and what a victory brings. The lower part has the button that begins the battle.
class EnduranceTowerStageViewModel : public ViewModelOf<EnduranceTowerStageContext> {
 public:
  PropertyBinding<std::string> Title, ShortDescription;
  PropertyBinding<int32_t> Power;
  PropertyBinding<std::string> LockedDescription;
  PropertyBinding<std::string> WonDescription;  // a key
  PropertyBinding<bool> Enabled, HasWon, Locked;
  PropertyBinding<bool> UnlocksStash;  // after a victory the player can claim the stash
  PropertyBinding<std::vector<std::shared_ptr<GICharacterAttributeData>>> Defenders;
  PropertyBinding<bool> ShowRewardsLoadingWheel;
  PropertyBinding<std::vector<std::shared_ptr<EnduranceTowerStageRewardContext>>> PossibleRewards;

  std::shared_ptr<EnduranceTowerStageInfo> Stage() const;  // null if there is none
  void OnShow() override;
  void OnHide() override;
  void HandleDisable() override;
  void SelectStage();

 private:
  void ShowDefenders();
  void ShowRewards();
  void ShowStatus();

  Engine::Ref<BottomEnduranceTowerStageViewModel> _bottom;
  DESCRIBED(EnduranceTowerStageViewModel)
};

}  // namespace Quib
