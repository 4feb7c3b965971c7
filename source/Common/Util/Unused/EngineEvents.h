#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/ui/Controls.h"

namespace Quib {

// Events whose calls the data wires.
using EngineEventMaterial = Engine::AuthoredEvent<Engine::Ref<Engine::Material>>;
using EngineEventTexture = Engine::AuthoredEvent<Engine::Ref<Engine::Texture>>;
using EngineEventCamera = Engine::AuthoredEvent<Engine::Ref<Engine::Camera>>;
using EngineEventBool = Engine::AuthoredEvent<bool>;

}  // namespace Quib
