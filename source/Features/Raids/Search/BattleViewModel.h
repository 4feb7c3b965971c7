#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Crates/CrateInjectionEventInfo.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class MatchmakingEntry;
struct MatchmakingSearchResult;

// The opponents whose crates the player may raid, and the events that put more crates into play. When the opponents
// expire, others are searched.
class BattleViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsSearching, NoOpponentFound;
  PropertyBinding<std::string> ActionText;            // says why there are no opponents
  PropertyBinding<std::string> TextPrizeBattleTitle;  // a key
  PropertyBinding<int32_t> RemainingCompetitivePlayRefreshes;
  PropertyBinding<bool> RefreshButtonInteractive;
  PropertyBinding<std::vector<std::shared_ptr<MatchmakingEntry>>> BankList;
  PropertyBinding<std::vector<CrateInjectionEventInfo>> CardInjectionInfoList;

  void OnShow() override;
  void OnHide() override;
  void SearchOpponent();  // other opponents, a limited number of times

 private:
  void BeginSearch();
  void ApplyResult(const std::shared_ptr<MatchmakingSearchResult>& result);
  void ShowOpponents(const MatchmakingSearchResult& result);
  void ShowNoOpponents();
  void ShowRefreshesLeft();
  void ShowEvents();
  void Search();

  int32_t _refreshes = 0;  // how many refreshes the server has counted
  ServerAlarm _expiry{Engine::Bind<&BattleViewModel::Search>(this)};
  DESCRIBED(BattleViewModel)
};

}  // namespace Quib
