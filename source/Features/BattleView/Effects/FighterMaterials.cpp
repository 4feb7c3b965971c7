#include "source/Features/BattleView/Effects/FighterMaterials.h"

#include "engine/render/Renderer.h"

namespace Quib {

std::vector<Engine::Ref<Engine::Material>> FighterMaterials(const Engine::SceneObject& fighter) {
  std::vector<Engine::Ref<Engine::Material>> all;
  for (Engine::Renderer* renderer : fighter.FindAllBelow<Engine::Renderer>(true)) {
    const bool isPicture = dynamic_cast<Engine::SpriteRenderer*>(renderer) != nullptr;
    if (!isPicture && !dynamic_cast<Engine::SkinnedRenderer*>(renderer)) continue;
    if (isPicture && renderer->SharedMaterials.empty()) {
      renderer->SharedMaterials.push_back(Engine::CreateAsset<Engine::Material>());
    }
    for (const auto& material : renderer->Materials()) {
      if (material) all.push_back(material);
    }
  }
  return all;
}

}  // namespace Quib
