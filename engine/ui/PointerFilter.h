#pragma once

#include "engine/ui/Pointer.h"

namespace Engine {

// For an InputModule that lets only some fingers and buttons reach the interface.
void ProcessPointers(bool (*isWanted)(const Touch& touch));

}  // namespace Engine
