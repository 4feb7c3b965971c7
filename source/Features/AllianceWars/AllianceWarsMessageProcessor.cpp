#include "source/Features/AllianceWars/AllianceWarsMessageProcessor.h"

#include "protocol/war_state.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsMessage.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum EAllianceWarsPusherMessage;

static std::shared_ptr<WarGroupStateInfo> WarOf(const AllianceWarsEventData* eventData) {
  return eventData && eventData->StateData() ? eventData->StateData()->WarGroup : nullptr;
}
static bool IsAtWar() { return The<QuibStateManager>()->CurrentState() == GameState::AllianceWars; }

// A message can carry any name, so the name in the list of members is used; the message's only if the player has left.
static std::string MemberNameOf(const WarGroupStateInfo& war, const AllianceWarsMessage& message) {
  const auto alliance = war.GetPlayerItemAlliance();
  const auto viewer = alliance ? alliance->GetAlliancePlayer(message.Player) : nullptr;
  return viewer ? viewer->Name : message.PlayerName;
}

void AllianceWarsMessageProcessor::ProcessMessage(AllianceWarsFacade& facade, AllianceWarsEventData* eventData,
                                                  const AllianceWarsMessage& message) {
  const auto war = WarOf(eventData);
  switch (message.MessageType) {
    case RemoveTeamMessage:
    case AssignTeamMessage:
    case EndAttackMessage:
    case UnlockNodeMessage:
    case StartAttackMessage:
    case UpdateTeamMessage:
      facade.UpdateWarLog();
      if (const auto node = war ? war->GetNodeData(message.AllianceId, message.NodeId) : nullptr) {
        if (message.NodeState) node->Apply(*message.NodeState, message.Timestamp);
      }
      if (message.MessageType == RemoveTeamMessage || message.MessageType == AssignTeamMessage) {
        facade.UpdateAssignedNode(message.NodeId);
      }
      return;
    case UpdateViewersMessage:  // NodeState is ignored: only the server knows who defends a node
      if (!IsAtWar()) return;
      facade.UpdateWarLog();
      if (war) {
        war->UpdateDefenderScreenViewer(message.Player, MemberNameOf(*war, message), message.NodeId, message.AllianceId,
                                        message.IsViewing, message.Timestamp);
      }
      return;
    case DefenseBuffContributionMessage:
      if (!eventData) return;
      return eventData->GetBuffCacheByAllianceId(message.AllianceId)
          ->UpdateDefenseBuffContribution(message.BuffId, message.TotalContributions);
    case AttackBuffContributionMessage:
      if (!eventData) return;
      return eventData->GetBuffCacheByAllianceId(message.AllianceId)
          ->UpdateAttackBuffContribution(message.BuffId, message.TotalContributions);
    case TeamEnlistMessage:
    case PreparationStartedMessage:
    case PreInvasionStartedMessage:
    case InvasionStartedMessage:
    case CelebrationStartedMessage:
      facade.SchedulePhaseRefresh();
      return facade.UpdateWarLog();
    case ForceUpdateViewersMessage:  // handled by AllianceWarsPusherService
      return;
    default:
      QuibDebug::LogError("Unknown Alliance Wars pusher message type " + Engine::EnumName(message.MessageType));
  }
}

}  // namespace Quib
