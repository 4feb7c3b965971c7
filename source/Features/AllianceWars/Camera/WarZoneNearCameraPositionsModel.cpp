#include "source/Features/AllianceWars/Camera/WarZoneNearCameraPositionsModel.h"

#include <algorithm>

#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(WarZoneCameraPositionData, void, WarZone, CameraPosition);
DESCRIBE(WarZoneNearCameraPositionsModel, Engine::Component, _warZoneCameraData);

Engine::Ref<Engine::SceneObject> WarZoneNearCameraPositionsModel::FindTransformByWarZone(EWarZone zone) const {
  const auto found = std::ranges::find(_warZoneCameraData, zone, &WarZoneCameraPositionData::WarZone);
  if (found != _warZoneCameraData.end()) return found->CameraPosition;
  QuibDebug::LogError("Could not found target 'Near - Camera Position' in zone '" + Engine::EnumName(zone) + "'");
  return {};
}

}  // namespace Quib
