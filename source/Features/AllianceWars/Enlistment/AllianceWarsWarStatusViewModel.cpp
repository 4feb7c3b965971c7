#include "source/Features/AllianceWars/Enlistment/AllianceWarsWarStatusViewModel.h"

#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsConfigurationData.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsWarStatusViewModel, WarPanelViewModel, MemberCount, MapIcon, MapName, MemberRange,
         NotEnoughMembers, OpenSeeMembersWindow);

void AllianceWarsWarStatusViewModel::UpdateView() {
  const auto wars = The<AllianceWarsFacade>();
  const auto map = wars->GetCurrentWarMapPreviewData();
  MemberCount = std::to_string(wars->GetAptPlayerList().size());
  NotEnoughMembers = !map;
  if (const std::string icon = map ? map->IconPath() : ""; MapIcon != icon) MapIcon = icon;  // avoids flicker
  MapName = map ? map->TitleKey() : "";
  MemberRange = map ? std::to_string(map->MinEligiblePlayers) + "-" + std::to_string(map->MaxEligiblePlayers) : "-";
}

void AllianceWarsWarStatusViewModel::OpenSeeMembersWindow() { The<AllianceWarsFacade>()->OpenSeeMembersWindow(); }

}  // namespace Quib
