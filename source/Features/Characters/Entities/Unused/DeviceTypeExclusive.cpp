/*
 * Decides at creation whether an object stays, by comparing the device with deviceType.
 */
#include "source/Features/Characters/Entities/Unused/DeviceTypeExclusive.h"

#include "engine/scene/SceneObject.h"
#include "source/Common/Util/DeviceUtility.h"

namespace Quib {

DESCRIBE(DeviceTypeExclusive, Engine::Component, deviceType, activeObject, target);

void DeviceTypeExclusive::HandleCreation() {
  Engine::SceneObject& object = target ? *target : Owner();
  // On a strong device with deviceType LowEnd this compares false with true, so the object goes.
  if (DeviceUtility::IsLowEndDevice() != (deviceType == DeviceType::LowEnd)) {
    Engine::Destroy(object);
  } else if (activeObject) {
    object.SetActive(true);
  }
}

}  // namespace Quib
