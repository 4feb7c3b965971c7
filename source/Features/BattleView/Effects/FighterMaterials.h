#pragma once

#include <vector>

#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace Quib {

// The materials of a fighter's body, which from then on are his alone. A picture without one gets one.
std::vector<Engine::Ref<Engine::Material>> FighterMaterials(const Engine::SceneObject& fighter);

}  // namespace Quib
