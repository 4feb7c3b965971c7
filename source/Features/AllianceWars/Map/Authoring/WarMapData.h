#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"
#include "source/Features/AllianceWars/AllianceWarsMessages.h"

namespace Quib {

namespace Client {
struct TWarNode;
}
class WarMapConfig;
class WarZoneDistributionTemplateData;

// A node of a war's map as designers write it.
struct WarNodeData {
  std::string Identifier, Name;
  EWarZone WarZone = EWarZone::Center;
  std::string WarZoneBandId;
  std::vector<std::string> NodeBuffs;
  int32_t MinimumAllianceRole = 0;
  std::string DefenseCharacterRestrictionId;
  int32_t AllowedDefeats = 0;
  std::vector<double> DisableTimeMap;
  std::map<std::string, std::string> AssetsMap, LocalizationMap;
  std::string AnchorDistributionParentId;
  std::vector<std::string> ConnectedNodeIds;
  int32_t Order = 0, ZoneIndex = 0;

  int32_t GetOrder() const { return Order; }
  Client::TWarNode ToTWarNode() const;
  RECORD(WarNodeData)
};

struct WarMapData {
  std::string Identifier, Name, WarZoneVisualTemplateId, WarZoneDistributionTemplateId;
  std::vector<WarNodeData> Nodes;
  int32_t AllowedPerPlayerDefences = 0, AllowedPerPlayerAttacks = 0;
  std::vector<std::string> IndividualBuffIds;
  int32_t UndefendedNodePoints = 0;

  // The map in the game's own form, on the bands of a scene.
  std::shared_ptr<WarMapConfig> ToWarMapConfig(const WarZoneDistributionTemplateData& distributionTemplate) const;
  RECORD(WarMapData)
};

struct WarMapDataContainer : Engine::DataAsset {
  Quib::WarMapData WarMapData;
  DESCRIBED(WarMapDataContainer)
};

// Marks a scene in which maps are made.
class WarMapStudio : public Engine::Component {
  DESCRIBED(WarMapStudio)
};

}  // namespace Quib
