#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/TopBar/TopBarMessages.h"

namespace Quib {

class GIModel;
class UIRewardFollowReference;

ENUM(GenericPrizeState, Free = 0, Busy = 1);

// The icon of a reward, which flies to its counter on the top bar. It can be reused afterwards.
class GachaPrizeItemGenericListViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<int32_t> ComboIndex;  // a UIRewardType
  GenericPrizeState State = GenericPrizeState::Free;

  void SetReward(const std::string& itemId, int32_t amount);
  void CollectHit();                // the icon has reached the counter
  void CollectAnimationFinished();  // the icon has disappeared
  void HandleDisable() override;
  static UIRewardType RewardTypeOf(const GIModel& item);

 private:
  void Aim(UIRewardType type);

  int32_t _amount = 0;
  bool _hasArrived = false;
  Engine::Ref<UIRewardFollowReference> _start, _end;
  DESCRIBED(GachaPrizeItemGenericListViewModel)
};

}  // namespace Quib
