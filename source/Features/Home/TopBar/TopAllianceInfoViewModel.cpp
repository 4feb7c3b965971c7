#include "source/Features/Home/TopBar/TopAllianceInfoViewModel.h"

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceWords.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TopAllianceInfoViewModel, InitializableViewModel, Name, Trophies, LeaderboardInfos, ShowLeaderboard,
         ShowTopAlliancesPopup);
DESCRIBE(AllianceEventIcon, ViewModel, ScoreIcon);

using Self = TopAllianceInfoViewModel;

void TopAllianceInfoViewModel::Initialize() {
  const auto alliances = The<AllianceFacade>();
  alliances->OnAllianceChanged.Add(Engine::Bind(this, [this](EAllianceChangeType) { Refresh(); }));
  alliances->OnAllianceDataRefreshed.Add(Engine::Bind<&Self::Refresh>(this));
  alliances->OnAllianceTopBarUpdated.Add(Engine::Bind<&Self::HandleTopBar>(this));
}

void TopAllianceInfoViewModel::OnShow() {
  InitializableViewModel::OnShow();
  Refresh();
}

void TopAllianceInfoViewModel::HandleEnable() {
  InitializableViewModel::HandleEnable();
  HandleTopBar({});
}

void TopAllianceInfoViewModel::Refresh() {
  const auto alliances = The<AllianceFacade>();
  const auto alliance = alliances->IsPlayerInAlliance() ? alliances->PlayerItemAlliance : nullptr;
  Name = alliance ? AllianceWords::Name(alliance->Tag, alliance->Name, '\n') : "";
  Trophies = alliance ? alliance->TrophySum : 0;
}

// Ignores ids of unknown leaderboards.
void TopAllianceInfoViewModel::HandleTopBar(const std::vector<std::string>& leaderboardIds) {
  std::vector<std::shared_ptr<EventLeaderboardInfo>> infos;
  for (const std::string& id : leaderboardIds) {
    if (auto info = The<EventLeaderboardFacade>()->GetEventLeaderboardInfo(id)) infos.push_back(std::move(info));
  }
  ShowLeaderboard = !infos.empty();
  LeaderboardInfos = std::move(infos);
}

void TopAllianceInfoViewModel::ShowTopAlliancesPopup() { The<AllianceFacade>()->OpenTopAlliancesPopup(); }

void AllianceEventIcon::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  ScoreIcon = _data && _data->Config ? _data->Config->ScoreIcon : "";
}

}  // namespace Quib
