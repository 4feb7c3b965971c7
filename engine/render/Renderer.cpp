#include "engine/render/Renderer.h"

namespace Engine {

DESCRIBE(Mesh, DataAsset, VertexCount);
DESCRIBE(Renderer, Component, SharedMaterials, SortingOrder, Mesh, Points, StartColor, EndColor);
DESCRIBE(MeshRenderer, Renderer);
DESCRIBE(SkinnedRenderer, Renderer);
DESCRIBE(SpriteRenderer, Renderer, Sprite, Color);
DESCRIBE(LineRenderer, Renderer);
DESCRIBE(TrailRenderer, Renderer);
DESCRIBE(ParticleSystem, Component, Duration, StartLifetime, StartLifetimeMultiplier, StartColor);

std::vector<Ref<Material>>& Renderer::Materials() {
  if (!std::exchange(_hasOwnMaterials, true)) {
    for (Ref<Material>& material : SharedMaterials) {
      if (material) material = CopyAsset(material);
    }
  }
  return SharedMaterials;
}

bool Renderer::IsVisible() const { return IsActiveAndEnabled(); }

void ParticleSystem::Advance(float seconds) {
  for (ParticleSystem* system : Owner().FindAllBelow<ParticleSystem>(true)) system->Age += seconds;
}

}  // namespace Engine
