#include "source/Features/Goals/BattlePass/BattlePassHomeIconViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/GoalsStates.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = BattlePassHomeIconViewModel;

DESCRIBE(BattlePassHomeIconViewModel, InitializableViewModel, BattlePassEventAvailable, IsPremiumPlayer, DisplayTimer,
         BattlePassNotificationBadgeBinding, CurrentProgressTxt, Timer, CurrentProgressVal, PremiumIconBundle,
         OpenBattlePassScreen, _progressBarSpeed, _timeToDisplayTimer);

void BattlePassHomeIconViewModel::Initialize() { _events = The<EventQuestServiceOnline>(); }

void BattlePassHomeIconViewModel::OnShow() {
  InitializableViewModel::OnShow();
  UpdateBattlePass();
  _events->OnEventQuestsUpdated.Add(Engine::Bind<&Self::HandleEvents>(this));
  _events->OnIsPremiumBattlePassUpdated.Add(Engine::Bind<&Self::HandlePremium>(this));
}

void BattlePassHomeIconViewModel::OnHide() {
  _events->OnEventQuestsUpdated.Remove(Engine::Bind<&Self::HandleEvents>(this));
  _events->OnIsPremiumBattlePassUpdated.Remove(Engine::Bind<&Self::HandlePremium>(this));
  _end.Clear();
  InitializableViewModel::OnHide();
}

static bool AnyClaimable(const EventQuestServiceOnline::Events& events) {
  return std::ranges::any_of(events, [](const auto& event) { return event->HasClaimableQuest(); });
}

void BattlePassHomeIconViewModel::UpdateBattlePass() {
  const auto battlePass = _events->BattlePass;
  BattlePassEventAvailable = battlePass != nullptr;
  UpdateTimer();
  if (!battlePass) return;
  IsPremiumPlayer = _events->IsPremiumBattlePass;
  const auto& season = battlePass->BattlePassInfo;
  const std::string icon = season ? season->PremiumIconAssetMap[EAssetType::Icon] : "";
  if (!icon.empty()) PremiumIconBundle = The<AssetFacade>()->GetAssetEnginePath(icon);
  BattlePassNotificationBadgeBinding = InGameNotificationUtils::FormatClaimable(
      battlePass->HasClaimableQuest() || AnyClaimable(_events->BattlePassQuests));

  const auto& milestone = battlePass->NextAvailableQuest ? battlePass->NextAvailableQuest : battlePass->LastQuest;
  if (std::exchange(_milestone, milestone) != milestone) _progress.Set(0);
  const int32_t all = std::max(1, int32_t(battlePass->RelatedQuests.size()));
  const int32_t reached = battlePass->NextAvailableQuestIndex < 0 ? all : battlePass->NextAvailableQuestIndex;
  CurrentProgressTxt = std::to_string(reached);
  _progress.GoTo(float(reached) / float(all), _progressBarSpeed);
}

void BattlePassHomeIconViewModel::UpdateTimer() {
  _end.Clear();
  Timer = "";
  if (_events->BattlePass) _end.Set(_events->BattlePass->EndDate);
  const float left = _end.SecondsLeft();
  DisplayTimer = left > 0 && left <= float(_timeToDisplayTimer);
  if (left <= 0) _end.Clear();
}

void BattlePassHomeIconViewModel::OpenBattlePassScreen() {
  const bool hasMilestone = _events->BattlePass && _events->BattlePass->HasClaimableQuest();
  const bool hasOnlyQuestRewards = !hasMilestone && AnyClaimable(_events->BattlePassQuests);
  Morvent::UIManager::Instance().ChangeState(hasOnlyQuestRewards ? GoalsStates::BATTLE_PASS_1
                                                                 : GoalsStates::BATTLE_PASS);
}

}  // namespace Quib
