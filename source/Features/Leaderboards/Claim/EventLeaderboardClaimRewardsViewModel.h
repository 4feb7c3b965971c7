#pragma once

#include "engine/core/Routine.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/StaticViewModelsHelper.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// How an event ended: the best three and the player's own place, then the player's rewards. The end of tournaments has
// the same UI state, so this view model shows nothing unless the context is its own.
class EventLeaderboardClaimRewardsViewModel : public ViewModelOf<EventLeaderboardClaimRewardsContext> {
 public:
  PropertyBinding<std::string> ScreenTitle, TopMessageText, BottomMessageText;
  PropertyBinding<RawImageBindingSetup> ScoreIcon;
  PropertyBinding<bool> ShowRanking;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

 private:
  using Drops = EventLeaderboardFacade::Service::Drops;

  int32_t Place() const;  // the player's place from 1 to 3; 0: a lower one
  void ShowFinalists();
  void StartRankingAnimation();
  void ApplyRewards(const Drops& drops);
  Engine::Routine LeaveInTime();
  static void ShowRewards(const EventLeaderboardInfo& event, const Drops& drops);

  Engine::Ref<Engine::Animator> _rankingsAnimator;
  float _delayBeforeOutAnimation = 2;
  StaticViewModelsHelper _firstPlayerHelper, _secondPlayerHelper, _thirdPlayerHelper, _fourthOrOnPlayerHelper;
  double _showsUntil = 0;  // game time
  Drops _rewards;          // claimed, but not yet shown to the player
  DESCRIBED(EventLeaderboardClaimRewardsViewModel)
};

}  // namespace Quib
