// Energies: resources that refill by themselves.
namespace * quib.protocol.energies

include "assets.thrift"

struct TGameEnergy {
  1: optional string id
  2: optional string name
  3: optional map<assets.TEAssetType, string> assetsMap
  4: optional map<string, string> localizationKeysMap  // by role: "TITLE"
  5: optional i32 requiredLevel  // of the player
  6: optional i32 defaultCap  // maximum reached by automatic refills
  7: optional i64 rechargePeriod  // milliseconds; 0: no refills
  8: optional i32 rechargeAmount  // per period
  9: optional i32 startingAmount  // must be granted by the server: an energy missing in the player's items stays at 0
  10: optional bool warEnergy
  11: optional string relatedConversionProductId  // the product that buys more
}

struct TListGameEnergyResponse {
  1: optional list<TGameEnergy> gameEnergyReponse
}
