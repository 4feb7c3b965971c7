// The player's state in arena tournaments, and the configuration of these.
namespace * quib.protocol.arena_states

include "arena_battles.thrift"
include "arena_config.thrift"

// The phase of a pool.
enum TEArenaEventState {
  WAITING = 0,  // for more players
  BATTLES_READY = 1,
  COMPLETED = 2,  // rewards can be claimed
}

struct TArenaParticipant {
  1: optional string playerId
  2: optional bool bot
}

struct TArenaEventStatus {
  1: optional string eventId
  2: optional TEArenaEventState eventState
  3: optional list<string> playersInEvent  // player ids of the pool so far
  4: optional list<arena_battles.TArenaBattle> arenaFinishedBattles
  5: optional string poolId
  6: optional i64 sprintStartTimestamp  // start of the pool's battles, milliseconds
  7: optional map<i32, i32> possibleMaskDeltaPerPosition  // final position, from 1, to masks won or lost
  8: optional list<TArenaParticipant> participants
  9: optional list<string> usedAttackers  // character ids that have attacked in this pool
}

struct TGetArenaTournamentStatesRequest {
  // Keys are tournament ids; true if the server may finish an open battle in that tournament.
  1: optional map<string, bool> eventsRequestedMap
}

struct TGetArenaTournamentStatesResponse {
  1: optional list<TArenaEventStatus> availableEvents
}

struct TGetArenaConfigRequest {
  1: optional list<string> requestedEvents
}

struct TGetArenaConfigResponse {
  1: optional list<arena_config.TArenaTournamentLiveOpsEvent> eventConfigs
}
