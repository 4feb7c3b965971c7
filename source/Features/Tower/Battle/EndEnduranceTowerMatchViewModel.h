#pragma once

#include "source/Features/BattleModes/End/LeaveBattleButtonViewModel.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class EnduranceTowerFacade;
class EnduranceTowerStageInfo;
class GIItemDropEntity;

// The end of a battle in a tower: the rewards, and what was added to the stash. After a defeat it shows what the stash
// contains, and the player may try again.
class EndEnduranceTowerMatchViewModel : public LeaveBattleButtonViewModel {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  static constexpr const char* VICTORY_NORMAL_KEY = "ui_text_battle_loot_victory";
  static constexpr const char* VICTORY_FLOOR_KEY = "endurance_tower_battle_floor_cleared";

  PropertyBinding<float> ProgressBar;  // the progress to the stash
  PropertyBinding<bool> IsVictory, TriggerRetry, HasTimer;
  PropertyBinding<Drops> Rewards, StashRewards, CurrentRewardsInStash;
  PropertyBinding<std::string> Timer;
  PropertyBinding<std::string> VictoryLabel;  // a key

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;
  void AnimateProgressBar() { _isBarAnimating = true; }  // called by the animation
  void OnClickTryAgain();

 private:
  void OnEndMatchResponse();
  void ShowVictory();
  void ShowDefeat();
  void ShowRewards(const RewardsFacade::Tables& tables);
  std::string EventId() const;

  int32_t MinRewardSlotsVisible = 7;
  float ProgressBarFillingSpeed = 2;  // per second
  std::shared_ptr<EnduranceTowerStageInfo> _stage;
  Engine::Ref<EnduranceTowerFacade> _towers;
  ServerCountdown _clock{Timer};
  float _currentProgress = 0, _nextProgress = 0, _fillingProgress = 0;
  bool _isBarAnimating = false;
  DESCRIBED(EndEnduranceTowerMatchViewModel)
};

}  // namespace Quib
