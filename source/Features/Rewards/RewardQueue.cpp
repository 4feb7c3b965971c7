#include "source/Features/Rewards/RewardQueue.h"

#include "engine/core/Time.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

using Morvent::UIManager;

static constexpr int32_t _layer = UILayerConstants::REWARD_SYSTEM_LAYER;

RewardQueue::RewardQueue() {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&RewardQueue::HandleState>(this));
}

void RewardQueue::HandleState(const std::string&, const std::string& next, int32_t layer, const Engine::Any& context) {
  if (layer != _layer) return;
  if (next != RewardsStates::REWARD_SYSTEM_POPUP && next != RewardsStates::PROMOTION_REWARD_DUPLICATE_UPGRADE) {
    _shown = {};
    // Delayed, because another popup may be opened now in the same layer, and comes first.
    if (!_waiting.empty()) Engine::RunOnMainThread(Engine::Bind<&RewardQueue::ShowNext>(this), true);
    return;
  }
  const Popup popup{next, context};
  if (_shown.State.empty()) {
    _shown = popup;
  } else if (popup != _shown) {
    _waiting.push_back(popup);
    UIManager::Instance().ForceState(_shown.State, _shown.Context);
  }
}

void RewardQueue::ShowNext() {
  if (_waiting.empty() || !UIManagerUtils::GetActiveStateOnLayer(_layer).empty()) return;
  const Popup next = _waiting.front();
  _waiting.pop_front();
  UIManager::Instance().ForceState(next.State, next.Context);
}

}  // namespace Quib
