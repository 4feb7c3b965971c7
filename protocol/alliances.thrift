// Alliances in the catalogue: what one may choose for a flag, and the limits that hold for all.
namespace * quib.protocol.alliances

include "assets.thrift"

struct TAlliance {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  // What a flag is made of: assets whose files lie in Assets/UI/Textures/Alliance/. Of others none can be made.
  7: optional list<string> paletteList  // files named flag_palettes.…
  8: optional list<string> sourceList  // files named flag_source.…, each with a small one: "flag_source.owl_small.svg"
}

struct TListAllianceResponse {
  1: optional list<TAlliance> allianceList
}

struct TAllianceConfig {
  1: optional string id
  2: optional string name
  3: optional i32 maxAllianceSize
  4: optional i32 maxSearchListSize
}

struct TListAllianceConfigResponse {
  1: optional list<TAllianceConfig> AllianceConfigList
}
