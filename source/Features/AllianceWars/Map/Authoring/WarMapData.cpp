#include "source/Features/AllianceWars/Map/Authoring/WarMapData.h"

#include "protocol/war_maps.h"
#include "source/Features/AllianceWars/Models/WarMapConfig.h"
#include "source/Features/AllianceWars/Models/WarZoneDistributionTemplateData.h"

namespace Quib {

DESCRIBE(WarNodeData, void, Identifier, Name, WarZone, WarZoneBandId, NodeBuffs, MinimumAllianceRole,
         DefenseCharacterRestrictionId, AllowedDefeats, DisableTimeMap, AssetsMap, LocalizationMap,
         AnchorDistributionParentId, ConnectedNodeIds, Order, ZoneIndex);
DESCRIBE(WarMapData, void, Identifier, Name, WarZoneVisualTemplateId, WarZoneDistributionTemplateId, Nodes,
         AllowedPerPlayerDefences, AllowedPerPlayerAttacks, IndividualBuffIds, UndefendedNodePoints);
DESCRIBE(WarMapDataContainer, Engine::DataAsset, WarMapData);
DESCRIBE(WarMapStudio, Engine::Component);

Client::TWarNode WarNodeData::ToTWarNode() const {
  Client::TWarNode node;
  node.Id = Identifier;
  node.Name = Name;
  node.WarZone = int32_t(WarZone);
  node.WarNodeBandId = WarZoneBandId;
  node.MinimumAllianceRole = MinimumAllianceRole;
  node.AllowedDefeats = AllowedDefeats;
  node.AnchorDistributionParent = AnchorDistributionParentId;
  node.Order = Order;
  node.Paths = ConnectedNodeIds;
  return node;
}

static Client::TWarZoneBand ToRecord(const WarZoneBand& band) {
  Client::TWarZoneBand record;
  record.Identifier = band.Identifier;
  record.Order = band.Order;
  record.MaxDistanceBetweenNodes = band.MaxDistanceBetweenNodes;
  record.MinDistanceBetweenNodes = band.MinDistanceBetweenNodes;
  record.MinNodes = band.MinNodes;
  record.MaxNodes = band.MaxNodes;
  record.AnchorWarBandReference = band.AnchorBandId;
  for (const BandPointData& point : band.BandPoints) {  // in the record z is the height
    Client::TBandPoint& pointRecord = record.BandPoints.emplace_back();
    pointRecord.Order = point.Order;
    pointRecord.X = point.Position.X;
    pointRecord.Y = point.Position.Z;
    pointRecord.Z = point.Position.Y;
  }
  return record;
}

std::shared_ptr<WarMapConfig> WarMapData::ToWarMapConfig(
    const WarZoneDistributionTemplateData& distributionTemplate) const {
  Client::TWarMap map;
  map.Id = Identifier;
  map.Name = Name;
  map.WarZoneVisualTemplate->Id = WarZoneVisualTemplateId;
  map.WarZoneDistributionTemplate->Id = WarZoneDistributionTemplateId;
  map.WarZoneDistributionTemplate->Name = distributionTemplate.Name;
  for (const WarZoneBand& band : distributionTemplate.Bands) {
    map.WarZoneDistributionTemplate->ZoneConfigMap[int32_t(band.WarZone)].push_back(ToRecord(band));
  }
  map.AllowedDefensesPerPlayer = AllowedPerPlayerDefences;
  map.AllowedAttacksPerPlayer = AllowedPerPlayerAttacks;
  for (const std::string& id : IndividualBuffIds) map.IndividualBuffsList.emplace_back().Id = id;
  map.UndefendedNodePoints = UndefendedNodePoints;
  for (const WarNodeData& node : Nodes) map.WarNodesList.push_back(node.ToTWarNode());
  return std::make_shared<WarMapConfig>(map);
}

}  // namespace Quib
