// The outer record of every reply.
namespace * quib.protocol.envelope

include "error_codes.thrift"
include "game_models.thrift"
include "item_drops.thrift"
include "player_models.thrift"

// Wraps the response of every call, together with the player's data that the call has changed.
struct TResponseWrapper {
  1: optional string thriftResponseType
  2: optional binary thriftResponseData  // the response itself, a record in the compact format
  3: optional player_models.TListPlayerModelsResponse modifiedPlayerModels
  4: optional game_models.TListSharedModelsResponse modifiedSharedModels
  5: optional set<string> removedModelIds  // player items
  6: optional map<string, list<i32>> eventLeaderboardsDeltas  // points added, by the leaderboard's instanceId
  7: optional list<item_drops.TRequestItemDrop> requestItemDrops
}

// The body of a refusal, status 299.
struct TCustomError {
  1: optional error_codes.TECustomErrorType type
  2: optional string info
  3: optional bool expected
}
