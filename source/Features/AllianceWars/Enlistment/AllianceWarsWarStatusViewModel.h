#pragma once

#include "source/Features/AllianceWars/Enlistment/WarPanelViewModel.h"

namespace Quib {

// The number of members who can fight, and the map for that number.
class AllianceWarsWarStatusViewModel : public WarPanelViewModel {
 public:
  PropertyBinding<std::string> MemberCount;
  PropertyBinding<std::string> MapIcon, MapName;  // a path and a text's key
  PropertyBinding<std::string> MemberRange;       // how many fighters the map is for: "1-14"
  PropertyBinding<bool> NotEnoughMembers;         // too few for any map

  void UpdateView() override;
  void OpenSeeMembersWindow();
  DESCRIBED(AllianceWarsWarStatusViewModel)
};

}  // namespace Quib
