#include "source/Features/Rewards/StageRewards.h"

#include "framework/Frames/EventProxy.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<StageRewards> _entry(34);

StageRewards::StageRewards(Engine::Ref<RewardsFacade> rewardsFacade, Engine::Ref<RewardInjection> rewardInjection)
    : _rewardsFacade(std::move(rewardsFacade)), _known({}, std::move(rewardInjection)) {}

void StageRewards::Request(const std::vector<std::string>& hashes) {
  _requested.insert(hashes.begin(), hashes.end());
  const auto handleTables = [this, hashes](const RewardsFacade::Tables& tables) {
    _secondsToNextTry.Reset();
    _known.UpdateRewardHashInfoMap(tables);
    EndRequest(hashes);
  };
  _rewardsFacade->ListRewardHashInfo(hashes, Engine::Bind(this, handleTables),
                                     Engine::Bind(this, [this, hashes] { HandleRefused(hashes); }));
}

void StageRewards::EndRequest(const std::vector<std::string>& hashes) {
  for (const std::string& hash : hashes) _requested.erase(_requested.find(hash));
  OnChanged.Raise();
}

// The player sees a message for each refusal, so the pauses grow.
void StageRewards::HandleRefused(const std::vector<std::string>& hashes) {
  _refused.insert(hashes.begin(), hashes.end());
  EndRequest(hashes);
  Morvent::EventProxy::StopCoroutine(_retryRoutine);
  _retryRoutine = Morvent::EventProxy::InvokeLater(Engine::RealSeconds(_secondsToNextTry.CurrentWaitingTime()),
                                                   Engine::Bind<&StageRewards::Retry>(this));
  _secondsToNextTry.IncrementWaitingTime();
}

// If no card is shown, no request is sent: the next screen sends one when it opens.
void StageRewards::Retry() {
  const auto refused = std::exchange(_refused, {});
  if (OnChanged.Count() > 0) Request({refused.begin(), refused.end()});
}

std::optional<RewardHelper::Drops> StageRewards::Find(const std::string& hash, bool isOpen, bool mergesSame) const {
  if (!FindList(hash)) return std::nullopt;
  RewardHelper::Drops drops;
  _known.UpdateRewardDropsNonAlloc(drops, hash, isOpen, mergesSame);
  return drops;
}

std::optional<RewardInfoListHelper::RewardList> StageRewards::FindList(const std::string& hash) const {
  auto list = _known.GetUpdatedRewards(hash);
  if (!list && !hash.empty() && _requested.contains(hash)) return std::nullopt;
  return list;
}

}  // namespace Quib
