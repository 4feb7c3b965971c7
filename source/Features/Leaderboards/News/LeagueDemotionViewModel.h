#pragma once

#include "engine/core/Routine.h"
#include "source/Features/Leaderboards/News/BaseLeagueChangingViewModel.h"

namespace Quib {

// Tells players that they have fallen to a lower league, and leads there.
class LeagueDemotionViewModel : public BaseLeagueChangingViewModel {
 public:
  PropertyBinding<bool> ShowContent;

  void SetData(const Engine::Any& data) override;  // a LeagueDemotionMessage
  void OnShow() override;
  void OnHide() override;
  void OnConfirmPressed();

 protected:
  void OnLeagueAssetLoaded(const LeaderboardLeagueAssets& assets, const std::string& leagueAssetId) override;

 private:
  Engine::Routine ShowAnyway();

  std::shared_ptr<LeaderboardLeagueInfo> _league;
  Engine::RoutineHandle _waitsForLook;
  DESCRIBED(LeagueDemotionViewModel)
};

}  // namespace Quib
