#pragma once

#include "source/Features/AllianceWars/Enlistment/WarPanelViewModel.h"

namespace Quib {

// How many members can fight, and on which map they would.
class AllianceWarsWarStatusViewModel : public WarPanelViewModel {
 public:
  PropertyBinding<std::string> MemberCount;
  PropertyBinding<std::string> MapIcon, MapName;  // a path, a key
  PropertyBinding<std::string> MemberRange;       // of that map: "1-14"
  PropertyBinding<bool> NotEnoughMembers;         // for any map

  void UpdateView() override;
  void OpenSeeMembersWindow();
  DESCRIBED(AllianceWarsWarStatusViewModel)
};

}  // namespace Quib
