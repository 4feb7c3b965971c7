// The player's progress in the tutorial.
namespace * quib.protocol.tutorial

include "item_drops.thrift"

struct TPlayerTutorialConfig {
  1: optional string id
  2: optional list<string> completedGroupTags  // "INTRO": the introduction
}

struct TListPlayerTutorialConfigResponse {
  1: optional list<TPlayerTutorialConfig> playerTutorialConfigList  // only the first one is used
}

struct TPlayerTutorialStep {
  1: optional string id
  2: optional string itemId  // id of the step in the catalogue
  3: optional i32 quantity
  4: optional string clientData
  5: optional bool started
  6: optional bool completed
}

struct TListPlayerTutorialStepResponse {
  1: optional list<TPlayerTutorialStep> playerTutorialStepList
}

struct TStartStepRequest {
  1: optional string playerTutorialStepIdentifier
}

struct TCompleteStepRequest {
  1: optional string playerTutorialStepIdentifier
}

struct TCompleteStepResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
}

struct TUpdateTutorialStepMetadataRequest {
  1: optional string tutorialStepId
  2: optional string metadata
  3: optional i32 numberOfSubsteps
}

struct TUpdateTutorialConfigMetadataRequest {
  1: optional string metadata
}

struct TResetPlayerTutorialRequest {
  1: optional string playerId
}
