// The player's items, with a record type for each kind. id identifies the player's item, itemId the catalogue item;
// quantity is the total owned, never a change. clientData is any text that the server stores for the client.
namespace * quib.protocol.player_items

struct TPlayerToken {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerTokenResponse {
  1: optional list<TPlayerToken> playerTokenList
}

struct TPlayerPotion {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerPotionResponse {
  1: optional list<TPlayerPotion> playerPotionList
}

struct TPlayerCurrency {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerCurrencyResponse {
  1: optional list<TPlayerCurrency> playerCurrencyList
}

struct TPlayerMaterial {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerMaterialResponse {
  1: optional list<TPlayerMaterial> playerMaterialList
}

struct TPlayerCharacterPiece {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerCharacterPieceResponse {
  1: optional list<TPlayerCharacterPiece> playerCharacterPieceList
}

struct TPlayerVanity {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerVanityResponse {
  1: optional list<TPlayerVanity> playerVanityList
}

struct TPlayerHouse {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
  5: optional i16 level
  6: optional i32 coordX
  7: optional i32 coordY
  8: optional i32 coordZ
}

struct TListPlayerHouseResponse {
  1: optional list<TPlayerHouse> playerHouseList
}

struct TPlayerBank {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
  5: optional i16 level
}

struct TListPlayerBankResponse {
  1: optional list<TPlayerBank> playerBankList
}
