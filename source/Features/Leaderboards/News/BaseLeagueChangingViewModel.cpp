#include "source/Features/Leaderboards/News/BaseLeagueChangingViewModel.h"

#include "source/Features/Leaderboards/LeaderboardFacade.h"

namespace Quib {

DESCRIBE(BaseLeagueChangingViewModel, InitializableViewModel, LeaguePalette, LeagueName);

void BaseLeagueChangingViewModel::LoadLeague(const std::shared_ptr<LeaderboardLeagueInfo>& league) {
  LeagueName = league ? LeaderboardFacade::NameOf(*league) : "";  // at once: the look may take long
  LeaderboardFacade::LoadLeaderboardLeagueAssets(_look, league,
                                                 Engine::Bind<&BaseLeagueChangingViewModel::OnLeagueAssetLoaded>(this));
}

void BaseLeagueChangingViewModel::OnLeagueAssetLoaded(const LeaderboardLeagueAssets& assets, const std::string&) {
  LeaguePalette = assets.Pallete;
}

void BaseLeagueChangingViewModel::OnHide() {
  InitializableViewModel::OnHide();
  _look.Dispose();
  LeaguePalette = nullptr;
  LeagueName = "";
}

}  // namespace Quib
