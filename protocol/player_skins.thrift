// The player's skins, regions and skills.
// id names the holding, itemId the item of the catalogue; quantity is the total held, never a change.
// clientData is free text that the server keeps for the client.
namespace * quib.protocol.player_skins

struct TPlayerSkin {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerSkinResponse {
  1: optional list<TPlayerSkin> playerSkinList
}

// A region that the player has unlocked.
struct TPlayerRegion {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerRegionResponse {
  1: optional list<TPlayerRegion> playerRegionList
}

struct TPlayerSkill {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerSkillResponse {
  1: optional list<TPlayerSkill> playerSkillList
}
