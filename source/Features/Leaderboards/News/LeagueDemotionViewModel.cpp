#include "source/Features/Leaderboards/News/LeagueDemotionViewModel.h"

#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

DESCRIBE(LeagueDemotionViewModel, BaseLeagueChangingViewModel, ShowContent, OnConfirmPressed);

void LeagueDemotionViewModel::SetData(const Engine::Any& data) {
  BaseLeagueChangingViewModel::SetData(data);
  const auto* message = data.As<LeagueDemotionMessage>();
  _league = message ? message->Info : nullptr;
}

void LeagueDemotionViewModel::OnShow() {
  BaseLeagueChangingViewModel::OnShow();
  ShowContent = false;
  LoadLeague(_league);
}

void LeagueDemotionViewModel::OnHide() {
  BaseLeagueChangingViewModel::OnHide();
  if (!_league) return;
  const auto feature = The<LeaderboardFacade>()->GetLeaderboardFeature(_league->LeaderboardId);
  The<EventLeaderboardFacade>()->GoToCompetitiveLeaderboard(feature);
}

void LeagueDemotionViewModel::OnLeagueAssetLoaded(const LeaderboardLeagueAssets& assets,
                                                  const std::string& leagueAssetId) {
  BaseLeagueChangingViewModel::OnLeagueAssetLoaded(assets, leagueAssetId);
  ShowContent = true;
}

void LeagueDemotionViewModel::OnConfirmPressed() { ClosePopup(*this); }

}  // namespace Quib
