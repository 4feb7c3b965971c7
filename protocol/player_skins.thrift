// The player's skins, regions and skills. id identifies the player's item, itemId the catalogue item; quantity is the
// total owned, never a change. clientData is any text that the server stores for the client.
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
