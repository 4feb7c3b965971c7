#include "source/Features/Campaign/Stages/CampaignStageViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Features/Campaign/Stages/BaseBottomStageViewModel.h"
#include "source/Features/Rewards/StageRewards.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CampaignStageViewModel, InitializableViewModel, Title, GameItemName, ShortDescription, Stars, HasWinLimit,
         WinLimitText, Defenders, Power, RewardsTitle, PossibleRewards, ShowRewardsLoadingWheel, Enabled,
         LockedDescription, RecentlyUnlocked, IsChallenge, SelectStage, AutoWin, _campaign, _challenge);

void CampaignStageViewModel::Initialize() {
  ListenWhileShown<&CampaignStageViewModel::HandleCampaign, &CampaignStageViewModel::HandleStage>(this);
}

void CampaignStageViewModel::OnShow() {
  CardOf::OnShow();
  ClearBindings();
  if (!_data || !_data->GameItem()) return;
  IsChallenge = _data->Act->Chapter->IsChallenge();
  ShowPart(Bottom(), _data);
  ShowAll();
  The<StageRewards>()->OnChanged.Add(Engine::Bind<&CampaignStageViewModel::ShowRewards>(this));
}

void CampaignStageViewModel::OnHide() {
  The<StageRewards>()->OnChanged.Remove(Engine::Bind<&CampaignStageViewModel::ShowRewards>(this));
  ShowPart(_campaign, {});
  ShowPart(_challenge, {});
  PossibleRewards = {};
  CardOf::OnHide();
}

void CampaignStageViewModel::SelectStage() { Bottom()->SelectStage(_data); }
void CampaignStageViewModel::AutoWin() { BaseBottomStageViewModel::AutoWin(_data); }

void CampaignStageViewModel::HandleCampaign(const CampaignUpdatedMessage& message) {
  if (_data && message.Campaign->CampaignId() == CampaignOf(*_data).CampaignId()) ShowAll();
}
void CampaignStageViewModel::HandleStage(const StageUpdatedMessage& message) {
  if (!_data || !_data->GameItem() || message.Stage->StageId() != _data->StageId()) return;
  ShowBasics();
  ShowStatus();
}

// ---- What the card shows

void CampaignStageViewModel::ShowAll() {
  if (!_data->GameItem()) return;  // the catalogue no longer has the stage
  ShowBasics();
  ShowDefenders();
  ShowRewards();
  ShowStatus();
}

void CampaignStageViewModel::ShowBasics() {
  const auto item = _data->GameItem();
  Title = The<CampaignBattleModeFacade>()->GetMatchTitle(*_data);
  Stars = _data->MaximumStarCount;
  HasWinLimit = item->WinLimit() > 0;
  WinLimitText = StringUtils::TryFormat("{0}/{1}", _data->RemainingCompletionsInPeriod, item->WinLimit());
  GameItemName = item->Name();
  ShortDescription = Localized(CampaignTexts::DescriptionKey(*item));
}

void CampaignStageViewModel::ShowDefenders() {
  auto defenders = The<CampaignBattleModeFacade>()->MakeDefenders(*_data);
  Power = ClientBattleUtils::GetTeamPowerSum(defenders, Battle::CustomFloat());
  Defenders = std::move(defenders);
}

void CampaignStageViewModel::ShowRewards() {
  RewardsTitle = Localized(_data->AlreadyBeatenStage() ? "campaign_subsequent_reward" : "campaign_1st_time_reward");
  const auto drops = The<StageRewards>()->Find(_data->GetRewardHashReference(), _data->Status.Enabled, true);
  ShowRewardsLoadingWheel = !drops;
  PossibleRewards = drops.value_or(RewardHelper::Drops());
}

void CampaignStageViewModel::ShowStatus() {
  Enabled = _data->Status.Enabled;
  RecentlyUnlocked = Enabled && _data->JustUnlocked;
  if (Enabled) {
    _data->ResetJustUnlockedFlag();
    Bottom()->UpdateStageEnabled(_data);
  } else {
    LockedDescription = The<CampaignBattleModeFacade>()->GetStageUnlockDescription(*_data);
    Bottom()->UpdateStageDisabled();
  }
}

}  // namespace Quib
