#include "source/Features/AllianceWars/Celebration/WarRankingViewModels.h"

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(WarAllianceRankingItemViewModel, ViewModel, HasValidData, IsOwnPlayer, AllianceName, AllianceFlag,
         RankPosition, InvasionsWon, BattlesWon, PreferredWidth, PreferredHeight, OnAllianceNameClicked, _ownSize,
         _size);
DESCRIBE(WarPlayerRankingItemViewModel, LeaderboardItemViewModel, BattlesWon);
DESCRIBE(WarAllianceRankingViewModel, ViewModel, _viewModels);
DESCRIBE(WarPlayerRankingViewModel, ViewModel, _viewModels);

void WarAllianceRankingItemViewModel::SetData(const Engine::Any& data) {
  const auto* alliance = data.As<WarAllianceRankingItemInfo>();
  if (!alliance) return;
  _allianceId = alliance->AllianceId;
  HasValidData = true;
  IsOwnPlayer = _allianceId == The<AllianceFacade>()->GetCurrentAllianceId();
  AllianceName = alliance->AllianceName;
  AllianceFlag = alliance->AllianceFlag;
  RankPosition = alliance->RankPosition;
  InvasionsWon = alliance->InvasionsWon;
  BattlesWon = alliance->BattlesWon;
  const Engine::Vector2 size = IsOwnPlayer ? _ownSize : _size;
  PreferredWidth = size.X;
  PreferredHeight = size.Y;
}

void WarAllianceRankingItemViewModel::OnAllianceNameClicked() {
  The<InfoButtonFacade>()->ShowAllianceInfoPopup(_allianceId);
}

void WarPlayerRankingItemViewModel::SetData(const Engine::Any& data) {
  const auto* player = data.As<WarPlayerRankingItemInfo>();
  if (!player) return;
  BattlesWon = player->BattlesWon;
  LeaderboardItemViewModel::SetData(LeaderboardCompetitorInfo(*player));
}

}  // namespace Quib
