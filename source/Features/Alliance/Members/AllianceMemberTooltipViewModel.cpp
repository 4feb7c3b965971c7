/*
 * Shows the action menu for one alliance member. SetTooltipData stores the member and derives the
 * buttons from both roles; each action then closes the menu and runs on the stored member.
 */
#include "source/Features/Alliance/Members/AllianceMemberTooltipViewModel.h"

#include "source/Features/Alliance/Profile/ShowPlayerProfile.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum ERoleInAlliance;

DESCRIBE(AllianceMemberTooltipViewModel, ViewModel, EnableTooltip, DisplayTooltip, ShowPromoteButton, ShowKickButton,
         TooltipPosition, CloseTooltip, OnProfileClick, OnPromoteClick, OnDemoteClick, OnKickClick, OnOutsideClick);

void AllianceMemberTooltipViewModel::HandleDisable() {
  CloseTooltip();
  ViewModel::HandleDisable();
}

void AllianceMemberTooltipViewModel::SetTooltipData(const AllianceMemberTooltipContext& context) {
  _memberId = context.PlayerId;
  // A leader sees the button for whichever member is chosen, a coleader only for plain members.
  ShowPromoteButton = context.OwnRole == Leader || (context.OwnRole == Coleader && context.PlayerRole == Member);
  // Depends on the member's role alone, so a coleader must be demoted before the button appears.
  ShowKickButton = context.PlayerRole == Member;
  TooltipPosition = Engine::Vector3(0, context.TooltipYPosition, 0);
  EnableTooltip = true;
  DisplayTooltip = true;
}
void AllianceMemberTooltipViewModel::CloseTooltip() {
  DisplayTooltip = false;
  EnableTooltip = false;
}

void AllianceMemberTooltipViewModel::OnProfileClick() {
  CloseTooltip();
  ShowPlayerProfile(_memberId);
}
void AllianceMemberTooltipViewModel::PerformAction(void (AllianceFacade::*what)(const std::string&)) {
  // Closing keeps _memberId, so the action still has its target.
  CloseTooltip();
  ((*The<AllianceFacade>()).*what)(_memberId);
}

}  // namespace Quib
