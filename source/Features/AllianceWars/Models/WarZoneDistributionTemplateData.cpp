#include "source/Features/AllianceWars/Models/WarZoneDistributionTemplateData.h"

#include "protocol/war_visuals.h"

namespace Quib {

WarZoneBand::WarZoneBand(EWarZone zone, const Client::TWarZoneBand& record)
    : Identifier(record.Identifier),
      WarZone(zone),
      Order(record.Order),
      MinDistanceBetweenNodes(float(record.MinDistanceBetweenNodes)),
      MaxDistanceBetweenNodes(float(record.MaxDistanceBetweenNodes)),
      MinNodes(record.MinNodes),
      MaxNodes(record.MaxNodes),
      AnchorBandId(record.AnchorWarBandReference) {
  for (const Client::TBandPoint& point : record.BandPoints) {  // in the record z is the height
    BandPoints.push_back({{float(point.X), float(point.Z), float(point.Y)}, point.Order});
  }
}

WarZoneDistributionTemplateData::WarZoneDistributionTemplateData(const Client::TWarZoneDistributionTemplate& record)
    : Identifier(record.Id), Name(record.Name) {
  for (const auto& [zone, bands] : record.ZoneConfigMap) {
    if (zone < int32_t(EWarZone::Center) || zone > int32_t(EWarZone::Right)) continue;
    for (const Client::TWarZoneBand& band : bands) Bands.emplace_back(EWarZone(zone), band);
  }
}

}  // namespace Quib
