#pragma once

#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/AllianceWars/Enlistment/AllianceWarsMemberItemViewModel.h"
#include "source/Features/AllianceWars/Enlistment/WarPanelViewModel.h"

namespace Quib {

// The members who may fight; below them, before the war, those who may not.
class AllianceWarsMemberListViewModel : public WarPanelViewModel {
 public:
  PropertyBinding<std::vector<AllianceWarsMemberItemData>> MemberList;
  PropertyBinding<std::string> Title, AllianceName, Description;
  PropertyBinding<std::string> MemberCount;  // "12/10": how many may fight, and how many are needed
  PropertyBinding<bool> IsAllianceLeader;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> PlayerAllianceFlag;

  void OnHide() override;
  void UpdateView() override;
  void CloseMemberListWindowPressed();
  void ManagerMembersPressed();
  DESCRIBED(AllianceWarsMemberListViewModel)
};

}  // namespace Quib
