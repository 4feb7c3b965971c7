#include "source/Features/Leaderboards/Info/EventLeaderboardAllianceContributionViewModel.h"

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EventLeaderboardAllianceContributionViewModel, InitializableViewModel, CompetitorsInfoList, ScoreIcon,
         IsLoadingData, NoPlayers, HasTopPlayersOnly, EventLeaderboardTitleRibbonColor, _first, _second, _third);
DESCRIBE(EventLeaderboardCompetitorCentralizerComponent, ScrollRectItemCentralizer);

using Competitors = EventLeaderboardInfo::Competitors;

bool EventLeaderboardAllianceContributionViewModel::HasMembers() const {
  const auto alliances = The<AllianceFacade>();
  return _data && _data->IsAllianceEvent && alliances->IsPlayerInAlliance() &&
         !alliances->PlayerItemAlliance->Players.empty();
}

void EventLeaderboardAllianceContributionViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (_data && _data->Config) {
    EventLeaderboardTitleRibbonColor = _data->Config->RibbonColorOf(_data->Competitor.League);
  }
  if (!HasMembers()) return;
  DownloadableAssetHelper::DownloadAndFillRawImage(_data->Config ? _data->Config->ScoreIcon : "", this, ScoreIcon);
  const auto alliances = The<AllianceFacade>();
  const auto show = [this, wheel = GuardFlag(IsLoadingData)](const Competitors& members, const auto&...) {
    ShowMembers(members);
  };
  const auto callback = _members.MakeCallback(show, [] {});
  The<EventLeaderboardFacade>()->GetAllianceIndividualContribution(
      {alliances->GetCurrentAllianceId(), _data->InstanceId, alliances->GetMaxAllianceSize()}, callback, callback);
}

void EventLeaderboardAllianceContributionViewModel::OnHide() {
  _members.Forget();
  ShowMembers({});
  NoPlayers = false;
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, ScoreIcon);
  ViewModelOf::OnHide();
}

void EventLeaderboardAllianceContributionViewModel::ShowMembers(const Competitors& members) {
  // Copied, because rows accept only this type.
  std::vector<LeaderboardCompetitorInfo> rows(members.begin(), members.end());
  const Engine::Ref<LeaderboardItemViewModel> podium[] = {_first, _second, _third};
  NoPlayers = rows.empty();
  HasTopPlayersOnly = !rows.empty() && rows.size() <= std::size(podium);
  for (size_t place = 0; place < std::size(podium); ++place) {
    if (podium[place]) podium[place]->SetData(place < rows.size() ? Engine::Any(rows[place]) : Engine::Any());
  }
  rows.erase(rows.begin(), rows.begin() + int32_t(std::min(rows.size(), std::size(podium))));
  CompetitorsInfoList = rows;
}

}  // namespace Quib
