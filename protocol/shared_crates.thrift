// The crates that players own, defend in their banks and steal from each other.
namespace * quib.protocol.shared_crates

enum TECrateState {
  UNKNOWN = 0,
  UNASSIGNED = 1,
  ASSIGNED = 2,
  READY = 3,  // not used by the game: a crate remains ASSIGNED until it is opened
  OPENED = 4,
}

enum TECrateContestState {
  UNKNOWN = 0,
  NOT_CONTESTED = 1,
  BEING_CONTESTED = 2,
  CONTEST_WIN = 3,
  REVENGE_AVAILABLE = 4,
  SAFE = 5,
}

enum TECrateResultCode {
  ERROR_UPDATING_DELIVERY_SLOT = 0,
  CRATE_NOT_FOUND = 1,
  CRATE_ALREADY_ASSIGNED = 2,
  CRATE_ALREADY_OPENED = 3,
  PLAYER_CRATE_STILL_IN_DELIVERY_AREA = 4,
  PLAYER_CRATE_READY = 5,
  PLAYER_CRATE_NOT_READY = 6,
  SHARED_CRATE_NOT_FOUND = 7,
  PLAYER_CRATE_NOT_ASSIGNED = 8,
  PLAYER_BANK_NOT_FOUND = 9,
  PLAYER_BANK_IS_FULL = 10,
  ERROR_UPDATING_PLAYER_CRATE = 11,
  ERROR_UPDATING_PLAYER_BANK = 12,
  ERROR_DELETING_PLAYER_CRATE = 13,
  ERROR_CREATING_PLAYER_CRATE = 14,
  ERROR_PROCESSING_REWARDS = 15,
  ERROR_SELECTING_REWARDS = 16,
  ERROR_CHANGING_CRATE_OWNER = 17,
  ERROR_ONLY_OWNER_CAN_OPEN_CRATE = 18,
  BANK_NOT_FOUND = 19,
  FAIL_TO_FINISH_REVENGE = 20,
  SUCCESS = 21,
}

// The data of a crate's owner or contestant.
struct TPlayerContestantInformation {
  1: optional string playerBankRegionId
  2: optional list<string> defenders  // characters of the catalogue
  3: optional string playerBankId  // the bank slot that contains the crate
  4: optional i32 trophyAmount
  5: optional i32 playerLevel
}

struct TSharedCrate {
  1: optional string id
  2: optional string itemId  // the TCrate
  3: optional list<string> ownerHistory
  4: optional string ownerId
  5: optional string contestantId  // the other player of a raid on it
  6: optional TPlayerContestantInformation ownerInformation
  7: optional TPlayerContestantInformation contestantInformation
  8: optional TECrateState crateState
  9: optional TECrateContestState crateContestState
  10: optional i64 stateTimeoutMillis
  11: optional i64 readyAtMillis  // server time; 0 or less: the timer has not started
}

struct TListSharedCrateRequest {
}

struct TListSharedCrateResponse {
  1: optional list<TSharedCrate> sharedCrateList
}

struct TAssignSharedCrateToPlayerBankRequest {
  1: optional string sharedCrateId
  2: optional string playerBankId
  3: optional list<string> playerCharacterIdSet  // the defenders, as items of the player
}

struct TDiscardSharedCrateRequest {
  1: optional string sharedCrateId
}

struct TDiscardSharedCrateResponse {
  1: optional TECrateResultCode crateResultCode
}

struct TIsSharedCrateReadyRequest {
  1: optional string sharedCrateId
}

struct TIsSharedCrateReadyResponse {
  1: optional TECrateResultCode crateResultCode
}
