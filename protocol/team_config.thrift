// The number of teams that a player can save, and the predefined teams.
namespace * quib.protocol.team_config

include "assets.thrift"

struct TTeamFeatureConfig {
  1: optional string id
  2: optional map<string, string> localizationKeysMap  // by role: "TEAM_DEFAULT_NAME", "TEAM_FINAL_NAME"
  3: optional list<string> playerBadges  // image paths
  4: optional map<i8, i8> slotsByInitialLevel  // number of saved teams, by the player level from which it applies
  5: optional list<string> iconTags
}

struct TPrioritizedCharacter {
  1: optional i8 priority  // lower first
  2: optional string characterId  // empty: an empty slot
}

// Colours are hex texts: RRGGBB or RRGGBBAA, with or without "#".
struct TTeamConfig {
  1: optional string id
  2: optional map<assets.TEAssetType, string> assetsMap  // ICON is the badge
  3: optional map<string, string> localizationKeysMap  // by role: "TITLE", "DESCRIPTION", "RIBBON_TEXT"
  4: optional string bgColorTop
  5: optional string bgColorCenter
  6: optional string bgColorBottom
  7: optional list<TPrioritizedCharacter> characters  // in slot order
  8: optional string ribbonColor
  9: optional i8 minPlayerLevel
  10: optional i8 maxPlayerLevel
}

struct TPrioritizedTeam {
  1: optional i8 priority  // decides between teams of equal power, lower first
  2: optional string teamId
}

struct TTeamSectionConfig {
  1: optional string id
  2: optional i8 priority  // lower first
  3: optional map<string, string> localizationKeysMap  // by role: "TITLE"
  4: optional list<TPrioritizedTeam> teams
}

struct TTeamsGetConfigResponse {
  1: optional TTeamFeatureConfig feature
  2: optional list<TTeamConfig> teams
  3: optional list<TTeamSectionConfig> sections
}
