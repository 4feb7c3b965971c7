#include "source/Features/Alliance/Members/JoinedAllianceHeaderViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AllianceWords.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(JoinedAllianceHeaderViewModel, AllianceHeaderBaseViewModel, AllianceName, TrophyCount, AllianceFlag);

void JoinedAllianceHeaderViewModel::HandleCreation() {
  AllianceHeaderBaseViewModel::HandleCreation();
  ListenWhileShown<&JoinedAllianceHeaderViewModel::Show>(this);
}
void JoinedAllianceHeaderViewModel::OnShow() {
  AllianceHeaderBaseViewModel::OnShow();
  Show({});
  The<AllianceFacade>()->RequestRefreshedAlliance();
}

void JoinedAllianceHeaderViewModel::Show(const AllianceUpdatedMessage&) {
  const auto alliances = The<AllianceFacade>();
  if (!alliances->IsPlayerInAlliance()) return;  // kicked: the former alliance stays until the popup is read
  const auto& alliance = alliances->PlayerItemAlliance;
  AllianceName = alliance->Name;
  TrophyCount = AllianceWords::Trophies(alliance->TrophySum);
  AllianceFlag = alliance->AllianceFlagSourceAndPaletteAssetIds();
}

}  // namespace Quib
