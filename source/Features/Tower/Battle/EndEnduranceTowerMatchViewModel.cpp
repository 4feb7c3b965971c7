#include "source/Features/Tower/Battle/EndEnduranceTowerMatchViewModel.h"

#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Game/Scenes/SoundManager.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EndEnduranceTowerMatchViewModel, LeaveBattleButtonViewModel, ProgressBar, IsVictory, TriggerRetry, HasTimer,
         Rewards, StashRewards, CurrentRewardsInStash, Timer, VictoryLabel, AnimateProgressBar, OnClickTryAgain,
         MinRewardSlotsVisible, ProgressBarFillingSpeed);

void EndEnduranceTowerMatchViewModel::Initialize() {
  LeaveBattleButtonViewModel::Initialize();
  _towers = The<EnduranceTowerFacade>();
}

std::string EndEnduranceTowerMatchViewModel::EventId() const {
  const auto& event = _towers->GetCurrentEventInfo();
  return event ? event->Id() : "";
}

void EndEnduranceTowerMatchViewModel::OnShow() {
  LeaveBattleButtonViewModel::OnShow();
  _stage = std::dynamic_pointer_cast<EnduranceTowerStageInfo>(_endMatchSystem->Stage());
  _isBarAnimating = false;
  _fillingProgress = 0;
  IsVictory = _endMatchSystem->IsVictory;
  const auto progress = _towers->GetStashProgress(EventId());
  _currentProgress = progress.Normalized;
  _nextProgress = std::min(progress.Normalized + progress.Step, 1.f);
  ProgressBar = _currentProgress;
  HasTimer = _towers->StartEventTimer(EventId(), _clock);
  _endMatchSystem->CallAfterResponse(Engine::Bind<&EndEnduranceTowerMatchViewModel::OnEndMatchResponse>(this));
}

void EndEnduranceTowerMatchViewModel::OnHide() {
  LeaveBattleButtonViewModel::OnHide();
  Rewards.Clear();
  StashRewards.Clear();
  CurrentRewardsInStash.Clear();
  _clock.Clear();
}

void EndEnduranceTowerMatchViewModel::HandleFrame() {
  if (!_isBarAnimating) return;
  _fillingProgress += Engine::Time::Delta() * ProgressBarFillingSpeed;
  ProgressBar = Engine::Lerp(_currentProgress, _nextProgress, _fillingProgress);
  _isBarAnimating = _fillingProgress <= 1;
}

// ---- The server's response

void EndEnduranceTowerMatchViewModel::OnEndMatchResponse() {
  if (!IsActiveAndEnabled()) return;
  SoundManager::SkipPlayBgm();
  IsVictory ? ShowVictory() : ShowDefeat();
}

void EndEnduranceTowerMatchViewModel::ShowVictory() {
  if (!_stage) return ShowRewards({});
  const bool isLastOfFloor = _stage->Floor && _stage->Floor->Stages.back() == _stage;
  VictoryLabel = isLastOfFloor ? VICTORY_FLOOR_KEY : VICTORY_NORMAL_KEY;
  RewardsFacade::Ids hashes{_stage->RewardHash, _stage->StashRewardHash};
  std::erase(hashes, "");
  The<RewardsFacade>()->ListRewardHashInfo(hashes, Engine::Bind<&EndEnduranceTowerMatchViewModel::ShowRewards>(this),
                                           Engine::Bind(this, [this] { ShowRewards({}); }));
}

// The response lists all drops together. Those that are only in the stash's table have been added to the stash.
void EndEnduranceTowerMatchViewModel::ShowRewards(const RewardsFacade::Tables& tables) {
  const auto mayHold = [&tables](const std::string& hash, const std::string& itemId) {
    const auto table = tables.find(hash);
    return table != tables.end() && table->second->IsItemInReward(itemId);
  };
  Drops own, stashed;
  for (const auto& drop : _endMatchSystem->Rewards) {
    const bool isStashed =
        _stage && !mayHold(_stage->RewardHash, drop->ItemId) && mayHold(_stage->StashRewardHash, drop->ItemId);
    (isStashed ? stashed : own).push_back(drop);
  }
  Rewards = std::move(own);
  StashRewards = std::move(stashed);
}

void EndEnduranceTowerMatchViewModel::ShowDefeat() {
  const auto state = _towers->GetCachedState(EventId());
  Drops stash = state ? state->StashContent : Drops();
  stash.resize(std::max(stash.size(), size_t(MinRewardSlotsVisible)));  // empty places
  CurrentRewardsInStash = std::move(stash);
  TriggerRetry = true;
}

void EndEnduranceTowerMatchViewModel::OnClickTryAgain() {
  const auto* event = _towers->GetActiveEvent(EventId());
  // An EndDate of 0: it never ends.
  const bool isOn = event && (event->EndDate <= 0 || event->EndDate > The<GlobalTimeFacade>()->ServerTime());
  The<EnduranceTowerBattleModeFacade>()->ShouldAutoRedirectToLastBattle = isOn;
  LeaveBattle();
}

}  // namespace Quib
