#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/alliance_membership.h"
#include "protocol/chat.h"
#include "protocol/player_models.h"

namespace Quib::Samples {

// An alliance and who wants to join. A negative time at which a member was last there counts back from now.
struct Alliance {
  Client::TPlayerAlliance Facts;
  std::vector<Client::TJoinRequest> Requests;
};
struct Alliances {
  std::map<std::string, Alliance> ById;
};

// A player's relation to alliances.
struct Membership {
  std::string AllianceId, ClientData;
  Client::TEStateInAlliance State = Client::TEStateInAlliance::NEW;
  int64_t JoinedOn = 0;
};

Alliance& AllianceOf(Visit& visit);  // the player's; refuses players without one
// As the records number them: 0 leader, 4 co-leader, 1 officer, 2 member.
void RequireRole(Visit& visit, int32_t lowest,
                 Client::TECustomErrorType refusal = Client::TECustomErrorType::ERROR_ALLIANCE_INVALID_PERMISSION);
// Joins whatever the alliance's policy is; the player leaves the present one.
Client::TPlayerAlliance JoinInvited(Visit& visit, const std::string& allianceId);
void TellAlliance(Visit& visit, Client::TListPlayerModelsResponse& told);
Client::TPlayerAlliance FactsOf(Visit& visit, const Alliance& alliance);  // as everybody sees it now

// The crate that its members earn together.
std::vector<Client::TAllianceEvent> CratesOf(Visit& visit, const Alliance& alliance);  // tells who has brought how much
void TellCrate(Visit& visit, Client::TListPlayerModelsResponse& told);
void AddCratePoints(Visit& visit, int32_t points);

// What has been said on a channel.
struct ChatHistory {
  Client::TRetrieveMessagesResponse Said;
  size_t Replies = 0;  // of residents, also those that are no longer kept
};
struct ChatHistories {
  std::map<std::string, ChatHistory> ByChannel;
};
std::string ChannelOf(const std::string& allianceId);
// Tells all members what has happened to one of them: "alliance_joined".
void Notice(Visit& visit, const std::string& allianceId, const std::string& key, const ServerPlayer& member);

}  // namespace Quib::Samples
