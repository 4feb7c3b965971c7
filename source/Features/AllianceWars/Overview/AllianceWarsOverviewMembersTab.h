#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/AllianceWars/Overview/EAllianceOverviewTabs.h"
#include "source/Features/AllianceWars/WarRankingItems.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

class WarOverallScoreStateInfo;

ENUM(EAllianceWarsMemberSorting, WINS = 0, TOTAL_ATTEMPTS = 1, SUCCESSFUL_DEFENSES = 2, COINS_DONATED = 3);

// The members of all alliances in a war, or of one, sorted by their contribution.
class AllianceWarsOverviewMembersTab : public TabElementViewModel {
 public:
  using Players = std::vector<std::shared_ptr<WarPlayerRankingItemInfo>>;

  PropertyBinding<std::string> FirstAllianceName, SecondAllianceName, ThirdAllianceName, FourthAllianceName;
  PropertyBinding<std::string> SelectedAllianceOption, SelectedSortOption;
  PropertyBinding<bool> IsLoading, DropDownAllianceIsDown, DropDownSortIsDown;
  PropertyBinding<Players> Members;

  int32_t GetTabId() const override { return int32_t(EAllianceOverviewTabs::MemberContribution); }
  void OnTabSelected(const Engine::Any&) override;
  void OnTabUnselected() override;

  void ToggleAllianceDropDown();
  void ToggleSortDropDown();
  void CloseDropDowns() { DropDownAllianceIsDown = DropDownSortIsDown = false; }
  void ShowAllAlliance() { ShowAlliance(-1); }
  void ShowOnlyFirstAlliance() { ShowAlliance(0); }
  void ShowOnlySecondAlliance() { ShowAlliance(1); }
  void ShowOnlyThirdAlliance() { ShowAlliance(2); }
  void ShowOnlyFourthAlliance() { ShowAlliance(3); }
  void SortBySuccessfulAttacks() { SortBy(EAllianceWarsMemberSorting::WINS); }
  void SortByTotalAttempts() { SortBy(EAllianceWarsMemberSorting::TOTAL_ATTEMPTS); }
  void SortBySuccessfulDefenses() { SortBy(EAllianceWarsMemberSorting::SUCCESSFUL_DEFENSES); }
  void SortByWarCoins() { SortBy(EAllianceWarsMemberSorting::COINS_DONATED); }

  // New rows for the members of an alliance ("": of all), the best first. Places begin at 1.
  static Players InOrder(const Players& all, const std::string& allianceId, EAllianceWarsMemberSorting sorting);

 private:
  void ApplyScore(const Engine::Any& score);
  void ShowAlliance(int32_t rank);  // 0 for the best alliance; below 0: all
  void SortBy(EAllianceWarsMemberSorting sorting);

  LatestResponse _latestResponse;
  std::shared_ptr<WarOverallScoreStateInfo> _score;
  std::string _allianceId;
  EAllianceWarsMemberSorting _sorting = EAllianceWarsMemberSorting::WINS;
  DESCRIBED(AllianceWarsOverviewMembersTab)
};

}  // namespace Quib
