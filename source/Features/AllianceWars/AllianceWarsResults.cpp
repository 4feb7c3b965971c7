// The log, the scores and the rewards of a war.

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsRewardsLoader.h"
#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"
#include "source/Features/AllianceWars/AllianceWarsWarLog.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"

namespace Quib {

// ---- The log

void AllianceWarsFacade::ReadLog() {
  if (IsEnlistmentPhase() || OnWarLogUpdatedEvent.Count() == 0) return;
  _warLog->GetWarLog(_eventData,
                     Engine::Bind(this, [this](const Entries& lines) { OnWarLogUpdatedEvent.Raise(lines); }));
}
void AllianceWarsFacade::GetOlderWarLog(int64_t date, Engine::Callback<void(const Entries&)> callback) {
  _warLog->GetOlderWarLog(_eventData, date, std::move(callback));
}

// ---- Scores

void AllianceWarsFacade::GetOverallScore(
    Engine::Callback<void(const std::shared_ptr<WarOverallScoreStateInfo>&)> callback) {
  static constexpr int32_t alliancesInWar = 4;
  if (_overallScore && _overallScore->IsUpdated()) return callback(_overallScore);
  const auto war = GetWarGroupStateInfo();
  if (!war) return;
  auto storeScore = [this, callback = std::move(callback)](const std::shared_ptr<WarOverallScoreStateInfo>& score) {
    _overallScore = score;
    callback(score);
  };
  _allianceWarsService->GetOverallScore(_eventData->Identifier, war->Identifier, war->Alliances,
                                        alliancesInWar * _allianceFacade->GetMaxAllianceSize(),
                                        Engine::Bind(this, std::move(storeScore)));
}

void AllianceWarsFacade::GetInvasionResult(
    Engine::Callback<void(const std::shared_ptr<AllianceWarsInvasionResult>&)> callback, int32_t invasionNumber,
    Id playerAllianceId) {
  if (!_eventData) return;
  _allianceWarsService->GetInvasionResult(_eventData->Identifier, WarGroupId(), invasionNumber, playerAllianceId,
                                          std::move(callback));
}

void AllianceWarsFacade::GetPlayerMilestoneScore(Engine::Callback<void(int32_t)> callback, Done failed) {
  const std::string war = WarGroupId();
  if (war.empty()) return callback(0);
  _allianceWarsService->RequestPlayerState(_eventData->Identifier, war, std::move(callback), std::move(failed));
}

// ---- Rewards

void AllianceWarsFacade::ClaimWarResultRewards(Engine::Callback<void(const Drops&)> successCallback,
                                               Failed errorCallback) {
  if (!_eventData) return errorCallback(nullptr);
  _allianceWarsService->ClaimWarResultRewards(
      _eventData->Identifier, WarGroupId(), std::move(successCallback),
      [failed = std::move(errorCallback)](const Client::ErrorResponse& error) { failed(&error); });
}

void AllianceWarsFacade::LoadRewardsInfo() {
  if (_eventData) _rewardsLoader->LoadRewardsInfo(*_eventData->Configuration);
}
bool AllianceWarsFacade::AreRewardsLoaded() const { return _rewardsLoader->IsLoaded(); }
bool AllianceWarsFacade::AreRewardsLoading() const { return _rewardsLoader->IsLoading(); }
bool AllianceWarsFacade::HaveRewardsFailed() const { return _rewardsLoader->HasFailed(); }
std::shared_ptr<RewardInfoList> AllianceWarsFacade::GetRewardInfoFromHash(Id hash) const {
  return _rewardsLoader->GetRewardInfoFromHash(hash);
}
Engine::Event<>& AllianceWarsFacade::OnRewardsLoaded() { return _rewardsLoader->OnRewardInfoLoaded; }

}  // namespace Quib
