#include "source/Features/Alliance/Profile/AllianceLeaderboardItemViewModel.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceWords.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BaseAllianceLeaderboardItemViewModel, ViewModel, IsOwnPlayer, RankPosition, AllianceName, AllianceFlag,
         OnItemPressed);
DESCRIBE(AllianceLeaderboardItemViewModel, BaseAllianceLeaderboardItemViewModel, TrophyCount, MemberCount);
DESCRIBE(AllianceLeaderboardCentralizerComponent, ScrollRectItemCentralizer);

void BaseAllianceLeaderboardItemViewModel::Show(const BaseAllianceLeaderboardItemInfo& alliance) {
  _allianceId = alliance.AllianceId;
  RankPosition = std::to_string(alliance.RankPosition);
  AllianceName = AllianceWords::Name(alliance.AllianceTag, alliance.AllianceName);
  AllianceFlag = alliance.AllianceFlag;
  IsOwnPlayer = !alliance.IsOutOfLeaderboardRange && The<AllianceFacade>()->GetCurrentAllianceId() == _allianceId;
}
void BaseAllianceLeaderboardItemViewModel::OnItemPressed() {
  The<InfoButtonFacade>()->ShowAllianceInfoPopup(_allianceId);
}

void AllianceLeaderboardItemViewModel::SetData(const Engine::Any& data) {
  const auto* alliance = data.As<AllianceLeaderboardItemInfo>();
  if (!alliance) return;
  Show(*alliance);
  TrophyCount = StringUtils::ToUnitPresentationCommaOnly(alliance->TrophyCount);
  MemberCount = AllianceWords::Members(alliance->MemberCount);
}

}  // namespace Quib
