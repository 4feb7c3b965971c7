#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"

namespace Quib {

class LeaderboardLeagueInfo;

// A popup with news about a league, with the league's name and look.
class BaseLeagueChangingViewModel : public InitializableViewModel {
 public:
  PropertyBinding<Engine::Ref<UIPaletteAsset>> LeaguePalette;
  PropertyBinding<std::string> LeagueName;

  void OnHide() override;

 protected:
  void LoadLeague(const std::shared_ptr<LeaderboardLeagueInfo>& league);
  // Also called if the look can't be loaded; `assets` is then without it.
  virtual void OnLeagueAssetLoaded(const LeaderboardLeagueAssets& assets, const std::string& leagueAssetId);

 private:
  LeaderboardLeaguePalleteLoader _look;
  DESCRIBED(BaseLeagueChangingViewModel)
};

}  // namespace Quib
