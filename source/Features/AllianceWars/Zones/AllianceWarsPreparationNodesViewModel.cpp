/*
 * Tells the player during the preparation which structure they defend, or asks them to choose one.
 * The text and the buff icon are worked out anew from the player's map when the screen opens,
 * after each reload of the war and at each change of a node's assignment, so the choice itself is
 * not stored here. A separate button leads to the matchups.
 */
#include "source/Features/AllianceWars/Zones/AllianceWarsPreparationNodesViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(AllianceWarsPreparationNodesViewModel, BaseAllianceWarsNodesViewModel, DefenseFeedbackText, ShowBuffIcon, Buff,
         OnMatchupsButtonPressed);

void AllianceWarsPreparationNodesViewModel::OnShow() {
  BaseAllianceWarsNodesViewModel::OnShow();
  _allianceWarsFacade->OnNodeAssignUpdateDelegate.Add(
      Engine::Bind<&AllianceWarsPreparationNodesViewModel::SetupDefenseFeedback>(this));
}
void AllianceWarsPreparationNodesViewModel::OnHide() {
  BaseAllianceWarsNodesViewModel::OnHide();
  _allianceWarsFacade->OnNodeAssignUpdateDelegate.Remove(
      Engine::Bind<&AllianceWarsPreparationNodesViewModel::SetupDefenseFeedback>(this));
}

void AllianceWarsPreparationNodesViewModel::SetupDefenseFeedback(const std::string&) {
  // A war without a map and a map without an assigned node end alike: the icon hides and the text
  // asks for a choice.
  const auto map = _allianceWarsFacade->GetMapData("");
  const auto node = map ? map->GetPlayerAssignedNode() : nullptr;
  const auto buff =
      node && node->HasDefenseBuff() ? map->BuffCache->GetDefenseBuffById(node->Config->DefenseBuffId) : nullptr;
  // Without a buff the old value stays, which ShowBuffIcon = false keeps out of sight.
  if (buff) Buff = BuffPaletteLoadData{buff->BuffMap->BuffPaletteId};
  ShowBuffIcon = buff != nullptr;
  DefenseFeedbackText =
      node ? Localized(AllianceWarsConstants::STRUCTURE_ASSIGNED_FEEDBACK, Localized(node->Config->Title))
           : Localized(AllianceWarsConstants::SELECT_STRUCTURE_FEEDBACK);
}

void AllianceWarsPreparationNodesViewModel::OnMatchupsButtonPressed() {
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_WARS_MATCHUP);
}

}  // namespace Quib
