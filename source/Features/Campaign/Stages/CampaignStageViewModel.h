#pragma once

#include "source/Common/ViewModels/CardOf.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

class BaseBottomStageViewModel;
struct CampaignUpdatedMessage;
struct StageUpdatedMessage;

// The card of a stage: its enemies and its rewards. Its lower part begins the battle.
class CampaignStageViewModel : public CardOf<StageInfo> {
 public:
  PropertyBinding<std::string> Title, GameItemName, ShortDescription;
  PropertyBinding<int32_t> Stars;
  PropertyBinding<bool> HasWinLimit;
  PropertyBinding<std::string> WinLimitText;  // "3/5"
  PropertyBinding<std::vector<std::shared_ptr<GICharacterAttributeData>>> Defenders;
  PropertyBinding<int32_t> Power;
  PropertyBinding<std::string> RewardsTitle;
  PropertyBinding<std::vector<std::shared_ptr<RewardDrop>>> PossibleRewards;
  PropertyBinding<bool> ShowRewardsLoadingWheel;
  PropertyBinding<bool> Enabled;
  PropertyBinding<std::string> LockedDescription;
  PropertyBinding<bool> RecentlyUnlocked;
  PropertyBinding<bool> IsChallenge;

  const std::shared_ptr<StageInfo>& Stage() const { return _data; }  // null: the card is empty
  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void SelectStage();
  void AutoWin();

 private:
  void HandleCampaign(const CampaignUpdatedMessage& message);
  void HandleStage(const StageUpdatedMessage& message);
  void ShowAll();
  void ShowBasics();
  void ShowDefenders();
  void ShowRewards();
  void ShowStatus();
  const Engine::Ref<BaseBottomStageViewModel>& Bottom() const { return IsChallenge ? _challenge : _campaign; }

  Engine::Ref<BaseBottomStageViewModel> _campaign, _challenge;  // the lower part, by the kind of chapter
  DESCRIBED(CampaignStageViewModel)
};

}  // namespace Quib
