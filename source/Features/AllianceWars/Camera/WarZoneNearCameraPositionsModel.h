#pragma once

#include "engine/scene/Component.h"
#include "source/Features/AllianceWars/AllianceWarsMessages.h"

namespace Quib {

struct WarZoneCameraPositionData {
  EWarZone WarZone = EWarZone::Center;
  Engine::Ref<Engine::SceneObject> CameraPosition;
  RECORD(WarZoneCameraPositionData)
};

// The camera's near view of each zone.
class WarZoneNearCameraPositionsModel : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> FindTransformByWarZone(EWarZone zone) const;  // null, and logged: none

 private:
  std::vector<WarZoneCameraPositionData> _warZoneCameraData;
  DESCRIBED(WarZoneNearCameraPositionsModel)
};

}  // namespace Quib
