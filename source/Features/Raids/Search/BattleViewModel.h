#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Crates/CrateInjectionEventInfo.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class MatchmakingEntry;
struct MatchmakingSearchResult;

// Whose crates the player may raid, and which events put more crates into play. Opponents who can't be had any longer make
// way for others.
class BattleViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsSearching, NoOpponentFound;
  PropertyBinding<std::string> ActionText;            // where there are no opponents: why
  PropertyBinding<std::string> TextPrizeBattleTitle;  // a key
  PropertyBinding<int32_t> RemainingCompetitivePlayRefreshes;
  PropertyBinding<bool> RefreshButtonInteractive;
  PropertyBinding<std::vector<std::shared_ptr<MatchmakingEntry>>> BankList;
  PropertyBinding<std::vector<CrateInjectionEventInfo>> CardInjectionInfoList;

  void OnShow() override;
  void OnHide() override;
  void SearchOpponent();  // others, as often as he may

 private:
  void BeginSearch();
  void TakeResult(const std::shared_ptr<MatchmakingSearchResult>& result);
  void ShowOpponents(const MatchmakingSearchResult& result);
  void ShowNobody();
  void ShowRefreshesLeft();
  void ShowEvents();
  void Search();

  int32_t _refreshes = 0;  // that the server has counted
  ServerAlarm _expiry{Engine::Bind<&BattleViewModel::Search>(this)};
  DESCRIBED(BattleViewModel)
};

}  // namespace Quib
