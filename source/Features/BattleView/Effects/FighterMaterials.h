#pragma once

#include <vector>

#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace Quib {

// The materials of a fighter's body, copied so that changes don't reach other fighters. A picture without a material
// gets one.
std::vector<Engine::Ref<Engine::Material>> FighterMaterials(const Engine::SceneObject& fighter);

}  // namespace Quib
