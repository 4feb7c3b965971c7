#include "source/Features/Raids/Search/BattleViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Crates/CrateInjectionFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIBattleConfig.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BattleViewModel, ViewModel, IsSearching, NoOpponentFound, ActionText, TextPrizeBattleTitle,
         RemainingCompetitivePlayRefreshes, RefreshButtonInteractive, BankList, CardInjectionInfoList, SearchOpponent);

void BattleViewModel::OnShow() {
  ViewModel::OnShow();
  const auto leagues = The<LeaderboardFacade>();
  leagues->CheckEndOfSeason(leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards));
  The<MatchMakingFacade>()->MatchmakingTargetUpdate.Add(Engine::Bind<&BattleViewModel::ApplyResult>(this));
  const auto events = The<CrateInjectionFacade>();
  events->OnCrateInjectionInfoChanged.Add(Engine::Bind<&BattleViewModel::ShowEvents>(this));
  events->StartRequestRoutine();
  RemainingCompetitivePlayRefreshes = 0;
  RefreshButtonInteractive = false;
  Search();
}

void BattleViewModel::OnHide() {
  _expiry.Clear();
  if (const auto raids = The<MatchMakingFacade>()) {
    raids->MatchmakingTargetUpdate.Remove(Engine::Bind<&BattleViewModel::ApplyResult>(this));
  }
  if (const auto events = The<CrateInjectionFacade>()) {
    events->OnCrateInjectionInfoChanged.Remove(Engine::Bind<&BattleViewModel::ShowEvents>(this));
    events->StopRequestRoutine();
  }
  BankList = {};
  CardInjectionInfoList = {};
  ViewModel::OnHide();
}

// ---- The search

void BattleViewModel::Search() {
  BeginSearch();
  The<MatchMakingFacade>()->SearchMatch();
}
void BattleViewModel::SearchOpponent() {
  RefreshButtonInteractive = false;
  BeginSearch();
  The<MatchMakingFacade>()->RefreshMatches();
}

void BattleViewModel::BeginSearch() {
  _expiry.Clear();
  CardInjectionInfoList = {};
  BankList = {};
  NoOpponentFound = false;
  IsSearching = true;
  ActionText = Localized("battle_target_selection_searching");
  TextPrizeBattleTitle = "battle_Target_selection_searching_line";
}

void BattleViewModel::ApplyResult(const std::shared_ptr<MatchmakingSearchResult>& result) {
  IsSearching = false;
  if (result) _refreshes = result->RefreseshesRemaining;
  if (result && !result->EntryList.empty()) {
    ShowOpponents(*result);
  } else {
    ShowNoOpponents();
  }
  ShowRefreshesLeft();
  ShowEvents();
}

void BattleViewModel::ShowOpponents(const MatchmakingSearchResult& result) {
  NoOpponentFound = false;
  ActionText = "";
  TextPrizeBattleTitle = "battle_target_selection_battle_line";
  BankList = result.EntryList;
  if (result.Expiration > The<GlobalTimeFacade>()->ServerTime()) _expiry.Set(result.Expiration);
}
void BattleViewModel::ShowNoOpponents() {
  NoOpponentFound = true;
  ActionText = Localized("battle_target_selection_no_opponents");
  TextPrizeBattleTitle = "battle_target_selection_no_opponents_line";
  BankList = {};
}

// Also called when no opponent was found: otherwise the button would stay disabled, and the player would be stuck.
void BattleViewModel::ShowRefreshesLeft() {
  const auto rules = The<TeamSelectionFacade>()->GetBattleConfig();
  RemainingCompetitivePlayRefreshes = std::max((rules ? rules->MaximumRefreshesBeforeBattle() : 0) - _refreshes, 0);
  RefreshButtonInteractive = RemainingCompetitivePlayRefreshes > 0;
}

void BattleViewModel::ShowEvents() {
  if (!IsSearching) CardInjectionInfoList = The<CrateInjectionFacade>()->GetCrateInjectionInfo();
}

}  // namespace Quib
