#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class BaseBottomStageViewModel;
struct CampaignUpdatedMessage;
struct StageUpdatedMessage;

// A stage whose win may bring what the player looks for: he fights there at once, or goes to its act while it is locked.
class StageFindResourcesItemViewModel : public ViewModelOf<StageInfo> {
 public:
  PropertyBinding<std::string> CampaignTitle, CampaignType, StageTitle;
  PropertyBinding<std::string> GameItemName;  // by which the tutorial knows the stage's button
  PropertyBinding<std::vector<std::shared_ptr<RewardDrop>>> Rewards;
  PropertyBinding<bool> ShowRewardsLoadingWheel;
  PropertyBinding<bool> IsLocked;
  PropertyBinding<std::string> LockedText;
  PropertyBinding<bool> HasWinLimit;
  PropertyBinding<std::string> RemainingAttemptsText, AttemptsTimerText;  // "2/5", and until there are new ones
  PropertyBinding<bool> IsEventTimerEnabled;
  PropertyBinding<std::string> EventTimerText;
  PropertyBinding<std::string> DailyChallangesEnergyText;                         // "1/3" of the whole chapter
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
