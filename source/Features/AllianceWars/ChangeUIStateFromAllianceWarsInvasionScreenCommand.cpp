#include "source/Features/AllianceWars/ChangeUIStateFromAllianceWarsInvasionScreenCommand.h"

#include "framework/UI/UIManager.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

ChangeUIStateFromAllianceWarsInvasionScreenCommand::ChangeUIStateFromAllianceWarsInvasionScreenCommand(
    const WarNodeStateInfo& node)
    : BaseQueueCommand(EQueuePriority::UIState_AllianceWarsNodePopup, true, false),
      _allianceId(node.AllianceId),
      _nodeId(node.Id) {
  AddConstraint(std::make_shared<const AtOneOfTheseUiStatesConstraint>(
      std::vector<std::string>{UIStateConstants::ALLIANCE_WARS_INVASION}));
}

void ChangeUIStateFromAllianceWarsInvasionScreenCommand::Execute() {
  const auto wars = The<AllianceWarsFacade>();
  const auto war = wars ? wars->GetWarGroupStateInfo() : nullptr;
  const auto node = war ? war->GetNodeData(_allianceId, _nodeId) : Engine::Ref<WarNodeStateInfo>();
  if (node) Morvent::UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_ENEMY_NODE_POPUP, node);
  BaseQueueCommand::Execute();
}

}  // namespace Quib
