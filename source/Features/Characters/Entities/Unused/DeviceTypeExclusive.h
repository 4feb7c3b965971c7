#pragma once

#include "engine/scene/Component.h"

namespace Quib {

ENUM(DeviceType, LowEnd = 0, HighEnd = 1);

// An object only for weak devices, or only for strong ones. On the others it is destroyed at once.
class DeviceTypeExclusive : public Engine::Component {
 public:
  void HandleCreation() override;

 private:
  DeviceType deviceType{};
  bool activeObject = false;                // `target` is authored inactive and has to be switched on
  Engine::Ref<Engine::SceneObject> target;  // null: the component's own object
  DESCRIBED(DeviceTypeExclusive)
};

}  // namespace Quib
