#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Rewards/RewardsFacade.h"

namespace Quib {

class EndMatchFacade;
class EndMatchSystem;
class GIItemDropEntity;
class GIModel;
struct IStageInfo;

// The end of a battle in the campaign, a daily challenge or a raid: the stars, and the rewards once the server has
// answered.
class EndMatchViewModel : public ViewModel {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  static constexpr size_t GRID_LAYOUT_LIMIT_COUNT = 10;

  PropertyBinding<bool> IsCampaign, IsCompetitive, IsVictory;
  PropertyBinding<bool> Star1, Star2, Star3;
  PropertyBinding<bool> HasRewards, UseGridLayout;
  PropertyBinding<Drops> Rewards, GridRewards;  // GridRewards is used when there are too many for one row
  PropertyBinding<bool> HasTrophyUpdate, WonCrate, RewardLimitReached;
  PropertyBinding<std::shared_ptr<GIModel>> Crate;  // its picture shows when it was won
  PropertyBinding<int32_t> Trophies;
  PropertyBinding<std::string> RewardLimitRefreshTime;
  PropertyBinding<bool> ResponseReceived;
  PropertyBinding<bool> TrophyShowEnded, CrateShowStarted, CrateShowEnded;
  PropertyBinding<bool> OnEndMatchBinding;  // the screen is visible again after another one covered it

  void OnShow() override;
  void HandleDestruction() override;

  // ---- Called by the animations

  Engine::Event<> StarCame, StarsShown;  // for components that count the player's stars
  void OnStarInAnimation() { StarCame.Raise(); }
  void OnShowStarsFinished() { StarsShown.Raise(); }
  void OnTrophyAnimationFinished();
  void StartCrateAnimation();
  void OnScrolledRewards();

 private:
  void OnEndMatchRequestSuccess();
  void SetEndMatchValueBindings();
  void ShowTrophies();
  void RequestRewards();
  void ApplyTables(const RewardsFacade::Tables& tables);
  void ShowRewards(const Drops& rewards);
  void OnCrateAnimationFinished();

  std::shared_ptr<IStageInfo> _stage;
  Engine::Ref<EndMatchFacade> _endMatchFacade;
  Engine::Ref<EndMatchSystem> _endMatchSystem;
  bool _isWaitingForTrophies = false;
  DESCRIBED(EndMatchViewModel)
};

}  // namespace Quib
