#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace Quib {

// Whose touches move the camera.
ENUM(EInputSystem, HomeInput, MissionsInput);
struct SetInputMessage {
  EInputSystem Input = EInputSystem::HomeInput;
};

struct CentralizeCameraMessage {  // the camera goes there
  Engine::Vector3 WorldPos;
  Engine::Callback<void()> Callback;  // the camera has arrived, or goes elsewhere
};
ENUM(EHomeSlotType, Unassigned, AllianceWars);
struct HomeSlotFocusMessage {  // the camera goes to this place in the city
  EHomeSlotType HomeSlotType = EHomeSlotType::Unassigned;
};

}  // namespace Quib
