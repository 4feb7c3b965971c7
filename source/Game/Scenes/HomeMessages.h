#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace Quib {

// The screen whose touches move the camera.
ENUM(EInputSystem, HomeInput, MissionsInput);
struct SetInputMessage {
  EInputSystem Input = EInputSystem::HomeInput;
};

struct CentralizeCameraMessage {  // moves the camera to this place
  Engine::Vector3 WorldPos;
  Engine::Callback<void()> Callback;  // called when the camera has arrived, or another message sends it elsewhere
};
ENUM(EHomeSlotType, Unassigned, AllianceWars);
struct HomeSlotFocusMessage {  // moves the camera to this house of the town
  EHomeSlotType HomeSlotType = EHomeSlotType::Unassigned;
};

}  // namespace Quib
