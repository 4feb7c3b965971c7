#include "source/Features/AllianceWars/Overview/AllianceWarsOverviewMembersTab.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"

namespace Quib {

using Page = AllianceWarsOverviewMembersTab;
using Sorting = EAllianceWarsMemberSorting;

DESCRIBE(AllianceWarsOverviewMembersTab, TabElementViewModel, FirstAllianceName, SecondAllianceName, ThirdAllianceName,
         FourthAllianceName, SelectedAllianceOption, SelectedSortOption, IsLoading, DropDownAllianceIsDown,
         DropDownSortIsDown, Members, ToggleAllianceDropDown, ToggleSortDropDown, CloseDropDowns, ShowAllAlliance,
         ShowOnlyFirstAlliance, ShowOnlySecondAlliance, ShowOnlyThirdAlliance, ShowOnlyFourthAlliance,
         SortBySuccessfulAttacks, SortByTotalAttempts, SortBySuccessfulDefenses, SortByWarCoins);

void Page::OnTabSelected(const Engine::Any&) {
  CloseDropDowns();
  _tabController->GetContextAsync(_latestResponse.MakeCallback([this, wheel = GuardFlag(IsLoading)](
                                                                   const Engine::Any& score) { ApplyScore(score); }),
                                  GetTabId());
}
void Page::OnTabUnselected() {
  _latestResponse.Forget();
  CloseDropDowns();
}

void Page::ApplyScore(const Engine::Any& score) {
  _score = score.TryShare<WarOverallScoreStateInfo>();
  if (!_score) return;
  PropertyBinding<std::string>* const names[] = {&FirstAllianceName, &SecondAllianceName, &ThirdAllianceName,
                                                 &FourthAllianceName};
  const auto& alliances = _score->AlliancesRanking;
  for (size_t i = 0; i < std::size(names); ++i) *names[i] = i < alliances.size() ? alliances[i]->AllianceName : "";
  _sorting = Sorting::WINS;
  ShowAllAlliance();
}

// ---- Choosing the alliance and the order

void Page::ToggleAllianceDropDown() {
  DropDownAllianceIsDown = !DropDownAllianceIsDown;
  DropDownSortIsDown = false;
}
void Page::ToggleSortDropDown() {
  DropDownSortIsDown = !DropDownSortIsDown;
  DropDownAllianceIsDown = false;
}

void Page::ShowAlliance(int32_t rank) {
  DropDownAllianceIsDown = false;
  if (!_score || rank >= int32_t(_score->AlliancesRanking.size())) return;
  const auto alliance = rank < 0 ? nullptr : _score->AlliancesRanking[size_t(rank)];
  _allianceId = alliance ? alliance->AllianceId : "";
  SelectedAllianceOption = alliance ? PlayerText::Show(EPlayerText::AllianceName, alliance->AllianceName)
                                    : Localized(AllianceWarsConstants::FILTER_ALL_ALLIANCES);
  SortBy(_sorting);
}

void Page::SortBy(Sorting sorting) {
  _sorting = sorting;
  DropDownSortIsDown = false;
  SelectedSortOption =
      Localized("alliance_wars_overview_contribution_label_" + Engine::ToLower(Engine::EnumName(sorting)));
  if (_score) Members = InOrder(_score->PlayersRanking, _allianceId, sorting);
}

Page::Players Page::InOrder(const Players& all, const std::string& allianceId, Sorting sorting) {
  static constexpr int32_t WarPlayerRankingItemInfo::* counts[] = {
      &WarPlayerRankingItemInfo::BattlesWon, &WarPlayerRankingItemInfo::TotalAttempts,
      &WarPlayerRankingItemInfo::SuccessfulDefenses, &WarPlayerRankingItemInfo::WarCoins};
  Players shown;
  for (const auto& player : all) {
    const bool isWanted = allianceId.empty() || (player->AllianceInfo && player->AllianceInfo->Id == allianceId);
    if (isWanted) shown.push_back(std::make_shared<WarPlayerRankingItemInfo>(*player));
  }
  const auto count = counts[size_t(sorting)];
  std::ranges::stable_sort(shown, std::greater(), [count](const auto& player) { return (*player).*count; });
  int32_t position = 0;
  for (const auto& player : shown) player->Position = ++position;
  return shown;
}

}  // namespace Quib
