#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "source/Features/AllianceWars/AllianceWarsMessages.h"

namespace Quib {

namespace Client {
struct TWarZoneBand;
struct TWarZoneDistributionTemplate;
}  // namespace Client

struct BandPointData {
  Engine::Vector3 Position;  // in the scene, y is the height
  int32_t Order = 0;
  int32_t GetOrder() const { return Order; }
};

// A line through a zone on which nodes stand. Distances are in scene units.
struct WarZoneBand {
  std::string Identifier;
  EWarZone WarZone = EWarZone::Center;
  int32_t Order = 0;
  float MinDistanceBetweenNodes = 0, MinDistanceBetweenFamilies = 0, MaxDistanceBetweenNodes = 0;
  int32_t MinNodes = 0, MaxNodes = 0;
  std::string AnchorBandId;  // the band from which this one branches off; "": none
  std::vector<BandPointData> BandPoints;

  WarZoneBand() = default;
  WarZoneBand(EWarZone zone, const Client::TWarZoneBand& record);
  int32_t GetOrder() const { return Order; }
};

// The possible places of nodes on a war's map.
class WarZoneDistributionTemplateData : public Engine::Object {
 public:
  std::string Identifier, Name;
  std::vector<WarZoneBand> Bands;

  WarZoneDistributionTemplateData() = default;
  explicit WarZoneDistributionTemplateData(const Client::TWarZoneDistributionTemplate& record);
};

}  // namespace Quib
