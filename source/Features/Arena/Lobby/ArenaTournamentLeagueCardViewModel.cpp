#include "source/Features/Arena/Lobby/ArenaTournamentLeagueCardViewModel.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardLeagueInfo.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaTournamentLeagueCardViewModel, ViewModel, EventCardIsLoading, ShowTimer, RemainingTime, LeagueTitle,
         LeagueImage, UIPalette, MilestoneProgressionText, MilestoneTitleLocKey, MilestoneProgression, OnCardClick);

using Self = ArenaTournamentLeagueCardViewModel;

static std::string LeaderboardId() {
  return The<LeaderboardFacade>()->GetLeaderboardId(PlayerFeatureType::ArenaTournaments);
}

void ArenaTournamentLeagueCardViewModel::OnShow() {
  ViewModel::OnShow();
  The<LeaderboardFacade>()->LeaderboardReadyCallback.Add(Engine::Bind<&Self::RequestLeague>(this));
  RequestLeague();
}

void ArenaTournamentLeagueCardViewModel::OnHide() {
  The<LeaderboardFacade>()->LeaderboardReadyCallback.Remove(Engine::Bind<&Self::RequestLeague>(this));
  ViewModel::OnHide();
  _season.Clear();
  _look.Dispose();
}

// Called again when the server has sent the leagues, because the card may be shown before.
void ArenaTournamentLeagueCardViewModel::RequestLeague() {
  ShowSeason();
  EventCardIsLoading = true;
  const auto show = Engine::Bind(this, [this](const auto&...) { ShowLeague(); });
  The<LeaderboardFacade>()->GetLeagueRankInfo(LeaderboardId(), "", show, show);
}

void ArenaTournamentLeagueCardViewModel::ShowSeason() {
  const int64_t end = The<LeaderboardFacade>()->GetSeasonEnd(LeaderboardId());
  ShowTimer = end > 0;
  if (ShowTimer) _season.Set(end);
}
// The server may take a while to know the next season.
void ArenaTournamentLeagueCardViewModel::HandleSeasonEnd() {
  const auto leagues = The<LeaderboardFacade>();
  leagues->CheckEndOfSeason(LeaderboardId());
  const bool isNextKnown = leagues->GetSeasonEnd(LeaderboardId()) > The<GlobalTimeFacade>()->ServerTime();
  isNextKnown ? RequestLeague() : ShowSeason();
}

// A player without a league sees only the number of masks.
void ArenaTournamentLeagueCardViewModel::ShowLeague() {
  if (!IsShown()) return;
  const auto league = The<LeaderboardFacade>()->GetPlayerLeagueInfo(LeaderboardId());
  const auto show = [this](const LeaderboardLeagueAssets& assets, const std::string&) {
    EventCardIsLoading = false;
    UIPalette = assets.Pallete;
    LeagueTitle = assets.LeagueName;
    LeagueImage = assets.Pallete ? assets.Pallete->SecondaryImage : nullptr;
  };
  LeaderboardFacade::LoadLeaderboardLeagueAssets(_look, league, Engine::Bind(this, show));
  SetMilestoneInfo(league ? league->LeagueId : "");
}

void ArenaTournamentLeagueCardViewModel::SetMilestoneInfo(const std::string& leagueId) {
  const auto leagues = The<LeaderboardFacade>();
  const auto next = leagues->GetNextLeague(LeaderboardId(), leagueId);
  const int32_t current = leagues->GetCurrentEloAmount(LeaderboardId());
  const int32_t target = next ? next->MinRankTrophies : current;
  const auto text = [](int32_t masks) { return StringUtils::ToUnitPresentation(std::to_string(masks), 7); };
  MilestoneProgression = target > 0 ? float(current) / float(target) : 1;
  MilestoneTitleLocKey = next ? "leaderboard_panel_" + next->LeagueNameLocalizationKey : "";
  MilestoneProgressionText = text(current) + "/" + text(target);
}

void ArenaTournamentLeagueCardViewModel::OnCardClick() {
  if (!UIManagerUtils::IsAtUIState(ArenaStates::ARENA_TOURNAMENT_HUB)) return;
  The<EventLeaderboardFacade>()->GoToCompetitiveLeaderboard(PlayerFeatureType::ArenaTournaments);
}

}  // namespace Quib
