#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Alliance/AllianceFacade.h"

namespace Quib {

struct AllianceMemberTooltipContext {
  std::string PlayerId;
  float TooltipYPosition = 0;  // of the member's row, in world coordinates
  ERoleInAlliance OwnRole = ERoleInAlliance::Unknown, PlayerRole = ERoleInAlliance::Unknown;
};

// The menu of the player's possible actions on a member who ranks lower. It opens at that member's row.
class AllianceMemberTooltipViewModel : public ViewModel {
 public:
  PropertyBinding<bool> EnableTooltip, DisplayTooltip, ShowPromoteButton, ShowKickButton;
  PropertyBinding<Engine::Vector3> TooltipPosition;

  void HandleDisable() override;  // closes when its page does
  void SetTooltipData(const AllianceMemberTooltipContext& context);
  void CloseTooltip();

  void OnProfileClick();
  void OnPromoteClick() { PerformAction(&AllianceFacade::PromoteAllianceMember); }
  void OnDemoteClick() { PerformAction(&AllianceFacade::DemoteAllianceMember); }
  void OnKickClick() { PerformAction(&AllianceFacade::KickAllianceMemberWithConfirmationPopup); }
  void OnOutsideClick() { CloseTooltip(); }

 private:
  void PerformAction(void (AllianceFacade::*what)(const std::string& memberId));

  std::string _memberId;
  DESCRIBED(AllianceMemberTooltipViewModel)
};

}  // namespace Quib
