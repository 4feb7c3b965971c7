#pragma once

#include "source/Common/ViewModels/ScrollRectData.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Rewards/RewardDropContext.h"

namespace Quib {

class AnimatedCollectionContext;
struct RewardDropMessage;

// Shows the rewards of a purchase: the drops of its context, or without one those of the next RewardDropMessage.
class StoreRewardsPopupViewModel : public ViewModelOf<RewardDropContext> {
 public:
  PropertyBinding<std::string> TextTopTitle;
  PropertyBinding<std::shared_ptr<AnimatedCollectionContext>> Rewards;
  PropertyBinding<Quib::ScrollRectData> NewestCard;  // the view follows the cards as they come in

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void Close();
  void DispatchTriggerNow() {}  // called by older clips; nothing to do

 private:
  void ShowRewards(const std::string& rewardId, const GIItemDropEntity::List& drops);
  void HandleRewards(const RewardDropMessage& message);
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void Fire(const std::string& trigger);

  std::string _showItemsTrigger = "show_items", _showCollectTrigger = "show_collect";
  DESCRIBED(StoreRewardsPopupViewModel)
};

}  // namespace Quib
