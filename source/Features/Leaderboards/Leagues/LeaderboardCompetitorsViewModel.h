#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class LeaderboardItemViewModel;
class LocalizationService;
struct EventLeaderboardCompetitor;
struct LeaderboardCompetitorInfo;

// A ranking: the podium of the first three, or in a lower tier of an event of the first two, then a list of the others
// that scrolls to the player. The loading wheel turns for a minimum time, so that it never just flashes.
class LeaderboardCompetitorsViewModel : public ViewModel {
 public:
  using Players = std::vector<LeaderboardCompetitorInfo>;

  PropertyBinding<RecyclerContext> RemainingPlayerList;
  PropertyBinding<std::string> TierString, EmptyDescription, LowPopulatedDescription;
  PropertyBinding<bool> HasPlayers, HasTopPlayersOnly, ShowFourthAndOnPlayers, IsNotEventLowerTier, IsLoading;

  void ClearState();                                        // for when the screen shows another leaderboard
  void OnBeforeSelectLeague();                              // for when it shows another ranking of the same one
  void ShowCompetitiveCompetitors(const Players& players);  // sorted by their places
  void ShowEventLeaderboardCompetitors(const std::vector<EventLeaderboardCompetitor>& players, bool isAllianceEvent,
                                       int32_t tierIndex);
  void HandleFrame() override;

 private:
  void StartLoading();
  void Show(const Players& players, bool areAlliances);

  Engine::Ref<LeaderboardItemViewModel> _first, _second, _third;
  Engine::Ref<LeaderboardItemViewModel> _tierFirst, _tierSecond;
  float _minimumLoadingTime = 0.6f;
  double _loadsUntil = 0;  // game time
  bool _hasResponse = false;
  DESCRIBED(LeaderboardCompetitorsViewModel)
};

}  // namespace Quib
