#pragma once

#include <memory>
#include <string>

#include "engine/core/Type.h"

namespace Quib {

namespace Client {
struct TWarNodeState;
}

ENUM(EAllianceWarsPusherMessage, RemoveTeamMessage = 0, AssignTeamMessage = 1, UpdateViewersMessage = 2,
     EndAttackMessage = 3, DefenseBuffContributionMessage = 4, TeamEnlistMessage = 5, UnlockNodeMessage = 6,
     StartAttackMessage = 7, PreparationStartedMessage = 8, PreInvasionStartedMessage = 9, InvasionStartedMessage = 10,
     CelebrationStartedMessage = 11, AttackBuffContributionMessage = 12, WarLogMessage = 13, UpdateTeamMessage = 14,
     ForceUpdateViewersMessage = 15);

// An update about a war, from the server or another member. Fields that its type doesn't use are empty. It is also
// raised as a message for screens.
struct AllianceWarsMessage {
  EAllianceWarsPusherMessage MessageType = EAllianceWarsPusherMessage::RemoveTeamMessage;
  int64_t Timestamp = 0;                                // the server's, in milliseconds
  std::string EventId, WarGroupId, AllianceId, NodeId;  // AllianceId: the owner of the node's map
  std::string Player, PlayerName;                       // the member who has acted
  std::shared_ptr<Client::TWarNodeState> NodeState;     // the node after the change
  bool IsViewing = false;
  std::string BuffId;
  int32_t TotalContributions = 0;
};

}  // namespace Quib
