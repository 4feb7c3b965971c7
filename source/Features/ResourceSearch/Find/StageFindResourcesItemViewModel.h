#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class BaseBottomStageViewModel;
struct CampaignUpdatedMessage;
struct StageUpdatedMessage;

// A stage that may bring the item. Its button begins the battle at once, or leads to the stage's act while it is
// locked.
class StageFindResourcesItemViewModel : public ViewModelOf<StageInfo> {
 public:
  PropertyBinding<std::string> CampaignTitle, CampaignType, StageTitle;
  PropertyBinding<std::string> GameItemName;  // the tutorial finds the stage's button by it
  PropertyBinding<std::vector<std::shared_ptr<RewardDrop>>> Rewards;
  PropertyBinding<bool> ShowRewardsLoadingWheel;
  PropertyBinding<bool> IsLocked;
  PropertyBinding<std::string> LockedText;
  PropertyBinding<bool> HasWinLimit;
  // "2/5"; the time until there are new attempts.
  PropertyBinding<std::string> RemainingAttemptsText, AttemptsTimerText;
  PropertyBinding<bool> IsEventTimerEnabled;
  PropertyBinding<std::string> EventTimerText;
  PropertyBinding<std::string> DailyChallangesEnergyText;                         // "1/3", for the whole chapter
  PropertyBinding<bool> ShowChallangeButtons, ShowCampaignButtons, ShowGoButton;  // one of them

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void GoToAct();
  void Attack();
  void AutoWin();

 private:
  void HandleCampaign(const CampaignUpdatedMessage& message);
  void HandleStage(const StageUpdatedMessage& message);
  void ShowAll();
  void ShowPlace();
  void ShowStatus();
  void ShowRewards();
  void ShowTimes();
  const Engine::Ref<BaseBottomStageViewModel>& Bottom() const;

  Engine::Ref<BaseBottomStageViewModel> _bottomCampaignViewModel, _bottomChallengeViewModel;
  ServerCountdown _attemptsClock{AttemptsTimerText}, _eventClock{EventTimerText};
  DESCRIBED(StageFindResourcesItemViewModel)
};

}  // namespace Quib
