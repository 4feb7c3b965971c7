// The buildings in the player's city: vanities, houses and banks, and the regions to which they belong.
namespace * quib.protocol.buildings

include "assets.thrift"

struct TVanity {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<string> relatedRegionList
  6: optional map<assets.TEAssetType, string> assetsMap
}

struct TListVanityResponse {
  1: optional list<TVanity> vanityList
}

struct THouse {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<string> relatedRegionList
  6: optional list<string> ownerIds
  7: optional map<assets.TEAssetType, string> assetsMap
  8: optional i32 coordX
  9: optional i32 coordY
  10: optional i32 coordZ
  11: optional bool isUncollectable
}

struct TListHouseResponse {
  1: optional list<THouse> houseList
}

struct TUpdatePlayerHousePositionRequest {
  1: optional string houseId
  2: optional i32 coordX
  3: optional i32 coordY
  4: optional i32 coordZ
}

// Banks are numbered by the player level that unlocks them.
struct TBank {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<string> relatedRegionList
  7: optional map<assets.TEAssetType, string> assetsMap
}

struct TListBankResponse {
  1: optional list<TBank> bankList
}

struct TRegion {
  1: optional string id
  2: optional string name  // "south" reads "south_name", "region_short_name_south", "gacha_sidebutton_gacha_south"
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional string defaultGachaReference
  6: optional map<assets.TEAssetType, string> assetsMap
  7: optional map<string, string> localizationKeysMap  // by role: "TITLE"
}

struct TListRegionResponse {
  1: optional list<TRegion> regionList
}
