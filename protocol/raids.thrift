// Raids as items of the catalogue and of the player.
namespace * quib.protocol.raids

include "assets.thrift"

enum TEPlayerRaidState {
  PRE_BATTLE = 0,
  STARTED = 1,
  REWARDED = 2,
  ATTACKED_WIN = 3,
  ATTACKED_LOSE = 4,
  ENDED = 5,
}

struct TRaid {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
}

struct TListRaidResponse {
  1: optional list<TRaid> raidList
}

struct TPlayerRaid {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
  5: optional TEPlayerRaidState state
  6: optional string defenderPlayerId
  7: optional i64 stateTimeoutMillis
  8: optional string safeReplacementCrateId
  9: optional i32 seed
}

struct TListPlayerRaidResponse {
  1: optional list<TPlayerRaid> playerRaidList
}
