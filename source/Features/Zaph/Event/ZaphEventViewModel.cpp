#include "source/Features/Zaph/Event/ZaphEventViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Rewards/StageRewards.h"
#include "source/Features/Zaph/Event/ZaphTabsViewModel.h"
#include "source/Features/Zaph/Event/ZaphTopBar.h"
#include "source/Features/Zaph/ZaphBadges.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphEventViewModel, ZaphEventPart, IsLoading, StageList);

void ZaphEventViewModel::Initialize() { ListenWhileShown<&ZaphEventViewModel::HandleEnergies>(this); }

void ZaphEventViewModel::OnShow() {
  ZaphEventPart::OnShow();
  if (!_data) return;
  const auto events = The<ZaphEventFacade>();
  events->OnZaphStagesCacheUpdated.Add(Engine::Bind<&ZaphEventViewModel::HandleStages>(this));
  events->OnZaphStagesFailed.Add(Engine::Bind<&ZaphEventViewModel::HandleFailure>(this));
  _bar = HoldZaphTopBar({_data}, 1);
  // Reading the value marks the badge as seen.
  NotificationBadgeManager::Instance().GetNotificationValue<ZaphEventNotificationBadgeNode>(_data->Id);
  IsLoading = true;
  if (!events->GetCachedStages(_data).empty()) ShowStages();
  events->TryRefreshBattleAchievementStatus(_data);
}

void ZaphEventViewModel::OnHide() {
  const auto events = The<ZaphEventFacade>();
  events->OnZaphStagesCacheUpdated.Remove(Engine::Bind<&ZaphEventViewModel::HandleStages>(this));
  events->OnZaphStagesFailed.Remove(Engine::Bind<&ZaphEventViewModel::HandleFailure>(this));
  _trends.Forget();
  _bar = nullptr;
  StageList = {};
  ZaphEventPart::OnHide();
}

void ZaphEventViewModel::HandleEnergies(const EnergyCacheReadyMessage&) {  // the top bar couldn't show it before
  if (_data) _bar = HoldZaphTopBar({_data}, 1);
}

// ---- Stages

void ZaphEventViewModel::HandleStages(const std::shared_ptr<ZaphEventInfo>& event) {
  if (event == _data) ShowStages();
}
void ZaphEventViewModel::HandleFailure(const std::shared_ptr<ZaphEventInfo>& event) {
  if (event == _data && IsLoading) The<BackButtonFacade>()->GoBack();
}

int32_t ZaphEventViewModel::StageToFight(const std::vector<ZaphEventInfo::Stage>& stages) {
  const auto isNext = [](const auto& stage) { return stage->IsUnlocked() && !stage->IsBeaten(); };
  const auto last = std::find_if(stages.rbegin(), stages.rend(), isNext);
  return int32_t(last == stages.rend() ? stages.size() : size_t(stages.rend() - last)) - 1;
}

// Stops at the first stage for which the server has sent none.
static void ApplyTrends(const ZaphEventInfo& event, const ZaphEventViewModel::Toons& toons) {
  for (const auto& stage : event.Stages) {
    const auto trends = toons.find(stage->StageId);
    if (trends == toons.end()) return;
    stage->TrendingToons = trends->second;
  }
}

void ZaphEventViewModel::ShowStages() {
  The<ZaphEventFacade>()->GetTrendingToons(
      _data, _trends.MakeCallback([event = _data](const Toons& toons) { ApplyTrends(*event, toons); }));
  std::vector<std::string> rewards;
  for (const auto& stage : _data->Stages) rewards.push_back(stage->GetRewardHash());
  The<StageRewards>()->Request(rewards);
  StageList = RecyclerContext{.Elements = _data->Stages,
                              .TargetIndex = StageToFight(_data->Stages),
                              .Behavior = ERecyclerListBehavior::CenterAtTarget};
  IsLoading = false;
  OpenAchievementsIfRequested();
}

void ZaphEventViewModel::OpenAchievementsIfRequested() {
  if (!_data || IsLoading || !The<ZaphEventFacade>()->ShouldRedirectToAchievementsTab()) return;
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind(this, [this] {
    if (IsShown()) ZaphTabsViewModel::Open(ZaphStates::ZAPH_ACHIEVEMENTS, _data);
  }));
}

}  // namespace Quib
