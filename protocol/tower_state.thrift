// The player's climb through an endurance tower, and the offers shown on its floors.
namespace * quib.protocol.tower_state

include "item_drops.thrift"

enum TEEnduranceTowerBattleState {
  AVAILABLE = 0,
  STARTED = 1,  // started but not finished; the stage can still be played
  // Won, with a stash to claim; claiming it leads to the next stage, or on the top stage to this one, AVAILABLE again.
  COMPLETED = 2,
}

struct TEnduranceTowerCharacter {
  1: optional string characterId
  2: optional i32 lostHp
  3: optional bool isAlive
  4: optional i16 reviveCurveCounter  // revivals so far, which determine the next price
}

// The maps contain characters by id. A missing character is unhurt.
struct TEnduranceTowerState {
  1: optional string enduranceTowerId
  2: optional string currentFloorId
  3: optional string currentStageId
  4: optional TEEnduranceTowerBattleState battleState
  5: optional map<string, TEnduranceTowerCharacter> stageDefenders  // of the current stage
  6: optional map<string, TEnduranceTowerCharacter> playerCollection
  7: optional list<item_drops.TItemDrop> stashContent
  8: optional bool stashLocked
  9: optional bool allStagesAvailable  // whatever the player's position
  10: optional map<string, TEnduranceTowerCharacter> predefinedCollectionStatus  // characters lent by the stages
}

struct TPlayerEnduranceTowerEvent {
  1: optional string eventId
  2: optional i64 startDate  // server time in milliseconds
  3: optional i64 endDate
}

struct TOfferCardsByPriority {
  1: optional map<i32, string> offerCardsByPriority  // store offer events; lower first
} (scope = "EnduranceTower")

struct TOfferCardsFloors {
  1: optional string eventId
  2: optional map<string, TOfferCardsByPriority> offerCardsByFloorId
}
