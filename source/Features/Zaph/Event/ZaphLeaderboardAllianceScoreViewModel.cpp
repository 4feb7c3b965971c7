#include "source/Features/Zaph/Event/ZaphLeaderboardAllianceScoreViewModel.h"

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphLeaderboardAllianceScoreViewModel, InitializableViewModel, HasLeaderboard, Points, LeaderboardIcon,
         OpenZaphRelatedEvent);

void ZaphLeaderboardAllianceScoreViewModel::OnShow() {
  HasLeaderboard = _data != nullptr;
  Points = _data ? StringUtils::ToUnitPresentationCommaOnly(_data->Competitor.Score) : "";
  const std::string icon = _data && _data->Config ? _data->Config->ScoreIcon : "";
  DownloadableAssetHelper::DownloadAndFillRawImage(icon, this, LeaderboardIcon);
  ViewModelOf::OnShow();
}

void ZaphLeaderboardAllianceScoreViewModel::OnHide() {
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, LeaderboardIcon);
  _data = nullptr;
  ViewModelOf::OnHide();
}

void ZaphLeaderboardAllianceScoreViewModel::OpenZaphRelatedEvent() {
  The<ZaphEventFacade>()->OpenRelatedLeaderboardPopup(_data);
}

}  // namespace Quib
