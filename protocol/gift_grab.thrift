// A run of the gift grab: in each stage the player picks one of four cards, and either wins a prize or busts. The cards
// have the positions 0 to 3.
namespace * quib.protocol.gift_grab

include "gift_grab_config.thrift"
include "item_drops.thrift"
include "item_references.thrift"

enum TEPlayerGiftGrabState {
  WAITING_HIT = 0,  // for the player to pick a card
  BUSTED = 1,  // the player can buy the bust back or give up
  WAITING_CLAIM = 2,  // over; the loot waits
}

struct TPlayerGiftGrabStatus {
  1: optional TEPlayerGiftGrabState currentState
  2: optional string currentStage
  3: optional i32 bustsTaken
  4: optional i32 bustsTakenAtCurrentStage
  5: optional i32 timesPlayed
  6: optional map<string, item_drops.TItemDrop> stashedDropByStageId  // the loot so far
  7: optional i32 playerLevel
  9: optional string instanceId  // identifies the run in requests
  10: optional set<i32> cardsChosenAtCurrentStage
}

struct TGiftGrabPrize {
  1: optional item_drops.TItemDrop itemDrop
  // Contents of the other cards; a missing entry is a bust.
  2: optional map<i32, item_drops.TItemDrop> unselectedItemDrops
}

struct TGiftGrabBust {
  // By the number of busts in the run; the last price applies to all further ones.
  1: optional list<item_references.TQuantifiedGameItemReference> recoveryCost
}

// Either a prize or a bust; if both are set, the prize counts.
struct TGiftGrabHitResult {
  1: optional TGiftGrabPrize prize
  2: optional TGiftGrabBust bust
}

struct TGiftGrabConfigRequest {
}

struct TGiftGrabConfigResponse {
  1: optional gift_grab_config.TGiftGrabConfig giftGrabConfig
  3: optional list<string> rewardItemIds  // all items that can be won
}

struct TGiftGrabEvaluateRequest {
}

struct TGiftGrabEvaluateResponse {
  1: optional TPlayerGiftGrabStatus playerStatus  // absent: no run
  2: optional i32 timesPlayed  // in this period
  3: optional i64 nextResetAt  // end of the period in milliseconds; without it, the player is invited every ten minutes
}

struct TGiftGrabEnterRequest {
}

struct TGiftGrabEnterResponse {
  1: optional TPlayerGiftGrabStatus playerStatus
}

struct TGiftGrabHitRequest {
  2: optional string instanceId
  3: optional i32 cardPosition
}

struct TGiftGrabHitResponse {
  1: optional TGiftGrabHitResult result
}

// Buys a bust back.
struct TGiftGrabRecoverRequest {
  1: optional string instanceId
}

struct TGiftGrabRecoverResponse {
}

// Ends the run and claims its rewards.
struct TGiftGrabExitRequest {
  1: optional string instanceId
}

struct TGiftGrabExitResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
}
