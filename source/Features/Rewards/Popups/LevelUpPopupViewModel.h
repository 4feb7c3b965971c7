#pragma once

#include "source/Common/Util/AnimatedCollectionList.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Rewards/Items/ItemIconViewModels.h"
#include "source/Game/Inventory/LevelUpRequestQueueCommand.h"

namespace Quib {

struct LevelUpRefusedMessage;
struct RewardScreenBackgroundClickMessage;

// Celebrates a new level of the player. It opens while the level's rewards are still being requested; they appear after
// the response. A tap shows them all at once, or closes the popup if they have all appeared.
class LevelUpPopupViewModel : public ViewModel, public IQuibUIActivatorObserver {
 public:
  using Drops = AnimatedCollectionList<LevelUpRewardDrop>;

  PropertyBinding<int32_t> Level;
  PropertyBinding<std::shared_ptr<Drops>> LevelUpRewards, LevelUpUnlocks;
  PropertyBinding<bool> HasRewards, OnlyRewards;  // OnlyRewards: nothing is unlocked
  PropertyBinding<bool> ContinueTrigger;          // set when the server has responded

  bool HasActivatedOnce() const override { return _hasActivatedOnce; }
  // Also listens while the popup is hidden, because the response may arrive before it is shown.
  void SetUIActive(bool active) override;
  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

  void OnBackgroundClick();
  void OnScrollRectChanged();  // closes tooltips, whose rewards have moved away
  void OnAnimationReachEnd() { _animationEnded = true; }
  void Continue();
  bool RewardsLoaded() const { return !_levelUpRewards->empty() || !_levelUpUnlocks->empty(); }

 private:
  using Message = std::shared_ptr<const LevelUpMessage>;
  void HandleLevelUp(const LevelUpMessage& message);
  void HandleRefusal(const LevelUpRefusedMessage& message);
  void HandleBackgroundClick(const RewardScreenBackgroundClickMessage& message);
  void Apply(const Message& message);
  void AddNewMissionSlot(const Message& message);
  void Sort(const std::shared_ptr<GIItemDropEntity>& drop, const Message& message);
  void ShowDrops();
  void Skip();

  float _animatedRewardsDefaultTime = 0.13f;  // seconds between two rewards
  const std::shared_ptr<Drops> _levelUpRewards = std::make_shared<Drops>(), _levelUpUnlocks = std::make_shared<Drops>();
  LevelUpData _data;
  Message _early;                   // a message that arrived before the popup was shown
  bool _hasMessage = false;         // the level's rewards are known
  bool _animSkipScheduled = false;  // a tap before that: the rewards will show at once
  bool _animationEnded = false;
  bool _isScrolling = false, _hasActivatedOnce = false;
  DESCRIBED(LevelUpPopupViewModel)
};

}  // namespace Quib
