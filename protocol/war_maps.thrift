// The maps on which alliance wars are fought: nodes to defend and attack, and the buffs of both sides.
namespace * quib.protocol.war_maps

include "assets.thrift"
include "crates.thrift"
include "war_visuals.thrift"

// One level of a buff. It is inactive when its node has been defeated or cut off.
struct TBuffMapSkills {
  1: optional string activeSkill
  2: optional string inactiveSkill
  3: optional i32 activeSkillPowerBonus  // 5,000 is 5%
  4: optional i32 inactiveSkillPowerBonus  // 5,000 is 5%
  5: optional i32 inactiveLevel
}

struct TBuffMap {
  1: optional string id  // also the id of the pool to which war coins are donated
  2: optional string name
  3: optional map<assets.TEAssetType, string> assetsMap  // ICON is the palette
  4: optional map<string, string> localizationKeysMap  // "TITLE" and "DESCRIPTION"
  5: optional map<i32, TBuffMapSkills> skillProgressionMap  // levels, by the war coins that unlock them
  6: optional i32 weight
}

struct TWarNodeType {
  1: optional string id
  2: optional string name
  3: optional i32 bombAmountOnDestroy  // in addition to one for each defeat
  4: optional i32 hp  // number of defending teams of the node
  5: optional i32 nodeVisualType  // 0 ship, 1 tower, 2 cannon
  6: optional i32 allowedDefeats  // for each team
}

struct TWarNode {
  1: optional string id
  2: optional string name
  3: optional map<assets.TEAssetType, string> assetsMap
  4: optional map<string, string> localizationKeysMap  // "TITLE"
  5: optional i32 warZone  // numbered as in the zone templates
  6: optional string warNodeBandId  // the TWarZoneBand on which it is placed
  7: optional TBuffMap nodeBuffId  // the defence buff itself; absent: none
  8: optional i32 minimumAllianceRole  // while the node is locked: a TERoleInAlliance, or 4 for a co-leader
  9: optional crates.TBrawlCharacterRestrictions defenseRestrictions
  10: optional crates.TBrawlCharacterRestrictions attackRestrictions
  11: optional i32 allowedDefeats  // not used: the value of the node type applies
  12: optional string anchorDistributionParent  // nodes of a band with the same anchor are placed together
  13: optional list<string> paths  // the nodes to which this one leads
  14: optional i32 order  // on the band
  15: optional i32 attackCost  // war energy
  16: optional TWarNodeType warNodeType
}

struct TWarMap {
  1: optional string id
  2: optional string name
  3: optional war_visuals.TWarZoneVisualTemplate warZoneVisualTemplate
  4: optional war_visuals.TWarZoneDistributionTemplate warZoneDistributionTemplate
  5: optional list<TWarNode> warNodesList
  6: optional i32 allowedDefensesPerPlayer
  7: optional i32 allowedAttacksPerPlayer
  8: optional i32 allowedPerPlayerPerNodeWins
  9: optional i64 battleTimeoutInMillis
  10: optional list<TBuffMap> individualBuffsList  // the attack buffs
  11: optional i32 undefendedNodePoints
}
