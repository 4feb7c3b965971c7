#pragma once

#include <optional>

#include "engine/core/Routine.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Bindings/RollingValueBinding.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Common/ViewModels/StaticViewModelsHelper.h"
#include "source/Features/Arena/ArenaClaimMilestoneRewardsContext.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"
#include "source/Features/Arena/TournamentArt.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class GIModel;

// The end of a tournament: the winners, the player's place and masks, then the rewards. It also shows the rewards for a
// milestone. Other rankings use the same UI state, so nothing shows without a context of its own.
class ArenaTournamentClaimRewardsViewModel : public InitializableViewModel {
 public:
  PropertyBinding<int32_t> PlayerPosition;
  PropertyBinding<Engine::Color> RibbonColor, ParticleColor, MaskAmountColor;
  PropertyBinding<std::string> ArenaTitle, Subtitle, MaskRewardAmount;
  PropertyBinding<std::shared_ptr<GIModel>> MaskItem;
  PropertyBinding<RollingValueContext> TotalMaskAmount;
  PropertyBinding<bool> IsOnTop3, HasFirstPlayer, HasSecondPlayer, HasThirdPlayer;
  PropertyBinding<bool> EnableArenaTitle, EnableArenaRanking, IsLoadingAsset, ShowMaskReward;
  PropertyBinding<RawImageBindingSetup> PointsImagePath;
  PropertyBinding<Engine::Vector3> SingleRewardScale, MultipleRewardScale;

  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnSkipLeaderboardAnimation();
  Engine::Color GetPositionColor(int32_t position) const;

 private:
  void OnShowClaimState();
  void OnShowMilestoneContext();
  void LoadArt(const ArenaTournamentInfo& tournament);
  void UpdateCompetitors(std::vector<TournamentLobbyCompetitorContext> competitors);
  void UpdateMasksAmount();
  void UpdateTazoObjectScale();
  Engine::Routine WaitAndTryShowRewards(float delay);
  void ShowRewardsContext();

  Engine::Ref<Engine::Animator> _parentAnimator, _animator;
  StaticViewModelsHelper _firstPlayerHelper, _secondPlayerHelper, _thirdPlayerHelper, _fourthPlayerHelper;
  std::vector<Engine::Color> _particleColorsByPosition = std::vector<Engine::Color>(3, Engine::Color{0, 0, 0, 0});
  Engine::Color _lostMasksColor{1, 0, 0, 1}, _neutralMasksColor{1, 0.92156863f, 0.015686275f, 1};
  float _fullLeaderboardDelay = 4.2f, _shortLeaderboardDelay = 1.5f, _currentMaskDelay = 1;  // seconds
  Engine::Vector3 _singleTazoScale, _multipleTazoScale, _defaultSingleTazoScale, _defaultMultipleTazoScale;

  std::optional<ArenaClaimRewardsContext> _claim;
  std::optional<ArenaClaimMilestoneRewardsContext> _milestone;
  TournamentArt _art;
  Engine::RoutineHandle _waitsForRewards, _countsMasks;
  bool _isSkipped = false;
  DESCRIBED(ArenaTournamentClaimRewardsViewModel)
};

}  // namespace Quib
