#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// The player's league in the arena, the progress to the next one, and the end of the season. A tap opens the ranking.
class ArenaTournamentLeagueCardViewModel : public ViewModel {
 public:
  PropertyBinding<bool> EventCardIsLoading, ShowTimer;
  PropertyBinding<std::string> RemainingTime, LeagueTitle;
  PropertyBinding<Engine::Ref<Engine::Texture>> LeagueImage;
  PropertyBinding<Engine::Ref<UIPaletteAsset>> UIPalette;
  PropertyBinding<std::string> MilestoneProgressionText;
  PropertyBinding<std::string> MilestoneTitleLocKey;  // "": there is no higher league, or the player's isn't known
  PropertyBinding<float> MilestoneProgression;

  void OnShow() override;
  void OnHide() override;
  void OnCardClick();

 private:
  void RequestLeague();
  void ShowSeason();
  void HandleSeasonEnd();
  void ShowLeague();
  void SetMilestoneInfo(const std::string& leagueId);

  ServerCountdown _season{RemainingTime, Engine::Bind<&ArenaTournamentLeagueCardViewModel::HandleSeasonEnd>(this)};
  LeaderboardLeaguePalleteLoader _look;
  DESCRIBED(ArenaTournamentLeagueCardViewModel)
};

}  // namespace Quib
