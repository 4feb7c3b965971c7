#pragma once

#include "engine/core/Callback.h"

namespace Engine {

struct SceneObject;

// Raised for each tap with the object that handles it, just before its handler runs.
Event<SceneObject&>& Tapped();

}  // namespace Engine
