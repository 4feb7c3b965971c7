#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/alliance_membership.h"
#include "protocol/chat.h"
#include "protocol/player_models.h"

namespace Quib::Samples {

// An alliance and the players who want to join it. A negative time of a member's last visit counts back from now.
struct Alliance {
  Client::TPlayerAlliance Facts;
  std::vector<Client::TJoinRequest> Requests;
};
struct Alliances {
  std::map<std::string, Alliance> ById;
};

// The roles of members, with their numbers in the records.
struct Role {
  enum : int32_t { Leader = 0, Officer = 1, Member = 2, Coleader = 4 };
};

// A player's relation to alliances.
struct Membership {
  std::string AllianceId, ClientData;
  Client::TEStateInAlliance State = Client::TEStateInAlliance::NEW;
  int64_t JoinedOn = 0;
};

Alliance& OwnAlliance(ServerCall& call);  // the player's alliance; refuses players without one
// Refuses players with a lower role: RequireRole(call, Role::Officer).
void RequireRole(ServerCall& call, int32_t lowest,
                 Client::TECustomErrorType refusal = Client::TECustomErrorType::ERROR_ALLIANCE_INVALID_PERMISSION);
// Lets the player join under any policy of the alliance, and leave the current one.
Client::TPlayerAlliance JoinInvited(ServerCall& call, const std::string& allianceId);
void FillAlliance(ServerCall& call, Client::TListPlayerModelsResponse& response);
Client::TPlayerAlliance FactsOf(ServerCall& call, const Alliance& alliance);  // the public data as of now

// The crate that its members earn together.
std::vector<Client::TAllianceEvent> CratesOf(ServerCall& call, const Alliance& alliance);  // with each member's points
void FillCrate(ServerCall& call, Client::TListPlayerModelsResponse& response);
void AddCratePoints(ServerCall& call, int32_t points);

// The messages of a chat channel.
struct ChatHistory {
  Client::TRetrieveMessagesResponse History;
  size_t Replies = 0;  // the number of replies by residents, including those that were deleted
};
struct ChatHistories {
  std::map<std::string, ChatHistory> ByChannel;
};
std::string ChannelOf(const std::string& allianceId);
// Sends all members a notice about one of them: "alliance_joined".
void Notice(ServerCall& call, const std::string& allianceId, const std::string& key, const ServerPlayer& member);

}  // namespace Quib::Samples
