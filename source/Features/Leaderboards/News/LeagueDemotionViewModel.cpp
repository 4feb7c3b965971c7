#include "source/Features/Leaderboards/News/LeagueDemotionViewModel.h"

#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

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
  _waitsForLook = StartRoutine(ShowAnyway());
}

// Shows the window even if the league's picture hasn't loaded, because the button that closes it is part of it.
Engine::Routine LeagueDemotionViewModel::ShowAnyway() {
  co_await Engine::RealSeconds(3);
  ShowContent = true;
}

void LeagueDemotionViewModel::OnHide() {
  BaseLeagueChangingViewModel::OnHide();
  StopRoutine(_waitsForLook);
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
