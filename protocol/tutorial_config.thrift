// The tutorial in the catalogue: its steps and the campaign stages that belong to it.
namespace * quib.protocol.tutorial_config

include "assets.thrift"
include "item_references.thrift"

enum TETutorialStepType {
  INTRO = 0,
  BASICS = 1,
  CONTEXTUAL_CHARACTERS_UPGRADE = 2,
  CONTEXTUAL_CHARACTERS_ASSIGN_CRATES_AND_DEFENDERS = 3,
  CONTEXTUAL_CHARACTERS_BUILD_MISSION_BUILDINGS = 4,
  CONTEXTUAL_CHARACTERS_UPGRADE_CHARACTERS_HOUSE = 5,
  CONTEXTUAL_PLAYER_NAME = 6,
  CONTEXTUAL_REVENGE = 7,
  CONTEXTUAL_CHARACTERS_EVO_UP = 8,
  CONTEXTUAL_UPGRADE_MISSION_BUILDING = 9,
  CONTEXTUAL_PRESS_AND_HOLD_IN_PREBATTLE_SELECTION_SCREEN = 10,
  CONTEXTUAL_PRESS_AND_HOLD_IN_PRANKING_GAMEPLAY = 11,
  CONTEXTUAL_ALLIANCE_BASICS = 12,
  CONTEXTUAL_ALLIANCE_CHAT = 13,
  CONTEXTUAL_ALLIANCE_MISSIONS = 14,
  CONTEXTUAL_ALLIANCE_PROJECTS = 15,
  CONTEXTUAL_ALLIANCE_WAR = 16,
  CONTEXTUAL_ZAPH_BATTLE = 17,
}

struct TTutorialStep {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional string metadata
  7: optional string label
  8: optional string description
  9: optional i32 key
  10: optional TETutorialStepType type
  11: optional string rewardReference
  12: optional list<string> dependencies
  13: optional list<item_references.TQuantifiedGameItemReference> requiredItemsMap
  14: optional i32 numberOfSubsteps
  15: optional i32 clientPriority
  16: optional string hashReference
}

struct TListTutorialStepResponse {
  1: optional list<TTutorialStep> tutorialStepList
}

struct TTutorialConfig {
  1: optional string id
  2: optional string name
  3: optional list<string> tutorialSteps
  4: optional string metadata
  5: optional list<string> tutorialCampaignStageIds
}

struct TListTutorialConfigResponse {
  1: optional list<TTutorialConfig> tutorialConfigList
}
