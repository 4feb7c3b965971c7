#include "source/Features/ResourceSearch/Find/StageFindResourcesItemViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Features/Campaign/Stages/BaseBottomStageViewModel.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Rewards/StageRewards.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StageFindResourcesItemViewModel, InitializableViewModel, CampaignTitle, CampaignType, StageTitle, GameItemName,
         Rewards, ShowRewardsLoadingWheel, IsLocked, LockedText, HasWinLimit, RemainingAttemptsText, AttemptsTimerText,
         IsEventTimerEnabled, EventTimerText, DailyChallangesEnergyText, ShowChallangeButtons, ShowCampaignButtons,
         ShowGoButton, GoToAct, Attack, AutoWin, _bottomCampaignViewModel, _bottomChallengeViewModel);

static std::string TitleOf(const std::shared_ptr<GIBaseItem>& item) {
  return item ? Localized(CampaignTexts::TitleKey(*item)) : "";
}
static std::string OutOf(int32_t left, int32_t all) { return StringUtils::TryFormat("{0}/{1}", left, all); }

template <class T>
static int32_t NumberIn(const std::vector<std::shared_ptr<T>>& all, const T& one) {
  return int32_t(std::ranges::find(all, &one, [](const auto& other) { return other.get(); }) - all.begin()) + 1;
}

void StageFindResourcesItemViewModel::Initialize() {
  ListenWhileShown<&StageFindResourcesItemViewModel::HandleCampaign, &StageFindResourcesItemViewModel::HandleStage>(
      this);
}

void StageFindResourcesItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data) return;
  ShowPart(Bottom(), _data);
  ShowAll();
  The<StageRewards>()->OnChanged.Add(Engine::Bind<&StageFindResourcesItemViewModel::ShowRewards>(this));
}

void StageFindResourcesItemViewModel::OnHide() {
  The<StageRewards>()->OnChanged.Remove(Engine::Bind<&StageFindResourcesItemViewModel::ShowRewards>(this));
  _attemptsClock.Clear();
  _eventClock.Clear();
  ShowPart(_bottomCampaignViewModel, {});
  ShowPart(_bottomChallengeViewModel, {});
  Rewards = {};
  ViewModelOf::OnHide();
}

void StageFindResourcesItemViewModel::GoToAct() {
  if (_data) The<CampaignBattleModeFacade>()->SelectAct(_data->Act->shared_from_this());
}
void StageFindResourcesItemViewModel::Attack() {
  if (_data) Bottom()->SelectStage(_data);
}
void StageFindResourcesItemViewModel::AutoWin() {
  if (_data) BaseBottomStageViewModel::AutoWin(_data);
}

void StageFindResourcesItemViewModel::HandleCampaign(const CampaignUpdatedMessage& message) {
  if (_data && message.Campaign->CampaignId() == CampaignOf(*_data).CampaignId()) ShowAll();
}
void StageFindResourcesItemViewModel::HandleStage(const StageUpdatedMessage& message) {
  if (_data && message.Stage->StageId() == _data->StageId()) ShowAll();
}

// ---- Content

const Engine::Ref<BaseBottomStageViewModel>& StageFindResourcesItemViewModel::Bottom() const {
  return _data->Act->Chapter->IsChallenge() ? _bottomChallengeViewModel : _bottomCampaignViewModel;
}

void StageFindResourcesItemViewModel::ShowAll() {
  if (!_data->GameItem()) return;  // a newer catalogue doesn't have the stage any more
  ShowPlace();
  ShowStatus();
  ShowRewards();
  ShowTimes();
}

void StageFindResourcesItemViewModel::ShowPlace() {
  const ActInfo& act = *_data->Act;
  const ChapterInfo& chapter = *act.Chapter;
  const CampaignInfo& campaign = *chapter.Campaign;
  const auto item = campaign.GameItem();
  const bool isEvent = item && item->CampaignType() == ECampaignType::Event;
  GameItemName = _data->GameItem()->Name();
  CampaignTitle = chapter.IsChallenge() ? TitleOf(chapter.GameItem()) : TitleOf(item);
  CampaignType = Localized(chapter.IsChallenge() ? "reverselookup_v2_daily_challenge"
                           : isEvent             ? "reverselookup_v2_event_campaign"
                                                 : "reverselookup_v2_main_campaign");
  StageTitle = Localized("reverselookup_v2_stage_counter", NumberIn(campaign.Chapters, chapter),
                         NumberIn(chapter.Acts, act), NumberIn(act.Stages, *_data));
}

void StageFindResourcesItemViewModel::ShowStatus() {
  const bool isOpen = _data->Status.Enabled, isChallenge = _data->Act->Chapter->IsChallenge();
  ShowChallangeButtons = isOpen && isChallenge;
  ShowCampaignButtons = isOpen && !isChallenge;
  ShowGoButton = IsLocked = !isOpen;
  LockedText = The<CampaignBattleModeFacade>()->GetStageUnlockDescription(*_data);
  if (!Bottom()) return;
  isOpen ? Bottom()->UpdateStageEnabled(_data) : Bottom()->UpdateStageDisabled();
}

void StageFindResourcesItemViewModel::ShowRewards() {
  const auto drops = The<StageRewards>()->Find(_data->GetRewardHashReference(), true, false);
  ShowRewardsLoadingWheel = !drops;
  Rewards = drops.value_or(RewardHelper::Drops());
}

void StageFindResourcesItemViewModel::ShowTimes() {
  const ChapterInfo& chapter = *_data->Act->Chapter;
  const CampaignInfo& campaign = *chapter.Campaign;
  HasWinLimit = _data->GameItem()->WinLimit() > 0 && _data->Status.Enabled && !chapter.IsChallenge();
  RemainingAttemptsText = OutOf(_data->RemainingCompletionsInPeriod, _data->GameItem()->WinLimit());
  if (chapter.IsChallenge() && chapter.GameItem()) {
    DailyChallangesEnergyText = OutOf(chapter.ChallengeRemainingCompletions, chapter.GameItem()->AllowedCompletions());
  }
  _attemptsClock.Set(campaign.NextResetTime);
  const auto item = campaign.GameItem();
  const auto event = item && item->CampaignType() == ECampaignType::Event
                         ? The<LiveOpsEventFacade>()->GetPlayerEventByCampaignId(campaign.CampaignId())
                         : nullptr;
  IsEventTimerEnabled = event != nullptr;
  if (event) _eventClock.Set(event->GetDateToChangeState());
}

}  // namespace Quib
