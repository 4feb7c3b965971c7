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

// How an event ended: the best three and the player's own place, then his rewards. It shares its state with the end of
// tournaments, and shows nothing without a context of its own.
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

  int32_t Place() const;  // of the player: 1 to 3, else 0
  void ShowFinalists();
  void StartRankingAnimation();
  void TakeRewards(const Drops& drops);
  Engine::Routine LeaveInTime();
  static void ShowRewards(const EventLeaderboardInfo& event, const Drops& drops);

  Engine::Ref<Engine::Animator> _rankingsAnimator;
  float _delayBeforeOutAnimation = 2;
  StaticViewModelsHelper _firstPlayerHelper, _secondPlayerHelper, _thirdPlayerHelper, _fourthOrOnPlayerHelper;
  double _showsUntil = 0;  // game time
  Drops _rewards;          // that he has yet to see
  DESCRIBED(EventLeaderboardClaimRewardsViewModel)
};

}  // namespace Quib
