// The player's characters and energies.
namespace * quib.protocol.player_characters

include "prices.thrift"

struct TPlayerCharacter {
  1: optional string id
  2: optional string itemId  // id in the catalogue
  3: optional i32 quantity
  4: optional string clientData
  5: optional i16 level
  6: optional i16 quality
  7: optional i32 totalExperience
  8: optional i32 currentLevelExperience  // gained within the level
  9: optional i32 evolution
  10: optional i32 promotionLevel  // the activated level
}

struct TListPlayerCharacterResponse {
  1: optional list<TPlayerCharacter> playerCharacterList
}

struct TPlayerEnergyEntry {
  1: optional string id
  2: optional string itemId  // id in the catalogue
  3: optional i64 lastUpdate  // server time of the last refill in milliseconds
  4: optional i32 capOverride  // for the war energy: the total shown
  5: optional i32 currentAmount  // at the time lastUpdate
}

struct TPlayerEnergy {
  1: optional string id
  2: optional list<TPlayerEnergyEntry> playerEnergies
}

struct TListPlayerEnergyResponse {
  1: optional list<TPlayerEnergy> playerEnergyList
}

// The number of times the player has bought each product; later purchases may cost more.
struct TPlayerEnergyPaymentCounters {
  1: optional list<prices.TPlayerCounterPlayerPayment> playerCounterPlayerPayment
}
