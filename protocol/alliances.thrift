// Alliance settings in the catalogue: the choices for a flag, and the limits for all alliances.
namespace * quib.protocol.alliances

include "assets.thrift"

struct TAlliance {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  // The parts of a flag: assets whose files are in Assets/UI/Textures/Alliance/. Flags can't have any other parts.
  7: optional list<string> paletteList  // files named flag_palettes.…
  // Files named flag_source.…, each with a small version: "flag_source.owl_small.svg".
  8: optional list<string> sourceList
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
