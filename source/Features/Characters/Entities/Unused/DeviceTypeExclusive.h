#pragma once

#include "engine/scene/Component.h"

namespace Quib {

ENUM(DeviceType, LowEnd = 0, HighEnd = 1);

// An object for weak devices only, or for strong ones only: on the others it goes at once.
class DeviceTypeExclusive : public Engine::Component {
 public:
  void HandleCreation() override;

 private:
  DeviceType deviceType{};
  bool activeObject = false;                // it was switched off, so that it doesn't load where it isn't wanted
  Engine::Ref<Engine::SceneObject> target;  // none: the component's own
  DESCRIBED(DeviceTypeExclusive)
};

}  // namespace Quib
