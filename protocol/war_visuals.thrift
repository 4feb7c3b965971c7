// The appearance of the zones on a war map, and the possible positions of nodes. The zones are 0 centre, 1 top, 2
// bottom, 3 left, 4 right. Distances are in scene units.
namespace * quib.protocol.war_visuals

include "assets.thrift"

struct TWarZoneVisual {
  1: optional string relatedRegion
  2: optional map<assets.TEAssetType, string> assetsMap  // ICON is the zone's terrain
  3: optional map<string, string> localizationKeysMap
}

struct TWarZoneVisualTemplate {
  1: optional string id
  2: optional string name
  3: optional map<i32, TWarZoneVisual> zoneVisualConfigMap  // by zone
  4: optional map<assets.TEAssetType, string> assetsMap
  5: optional map<string, string> localizationKeysMap
}

// Here z is the height, so x, y and z are the scene's x, z and y.
struct TBandPoint {
  1: optional i32 order
  2: optional double x
  3: optional double y
  4: optional double z
}

// A line in a zone along which nodes are placed.
struct TWarZoneBand {
  1: optional string identifier
  2: optional i32 order
  3: optional double minDistanceBetweenNodes
  4: optional double maxDistanceBetweenNodes
  5: optional i32 minNodes
  6: optional i32 maxNodes
  7: optional string anchorWarBandReference  // the band to which this one is attached when a map is drawn
  8: optional list<TBandPoint> bandPoints
}

struct TWarZoneDistributionTemplate {
  1: optional string id
  2: optional string name
  3: optional map<i32, list<TWarZoneBand>> zoneConfigMap  // by zone
}
