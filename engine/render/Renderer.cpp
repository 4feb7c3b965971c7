#include "engine/render/Renderer.h"

#include <algorithm>

namespace Engine {

DESCRIBE(Mesh, DataAsset, VertexCount);
DESCRIBE(Renderer, Component, SharedMaterials, SortingOrder, Mesh, Points, StartColor, EndColor);
DESCRIBE(MeshRenderer, Renderer);
DESCRIBE(SkinnedRenderer, Renderer);
DESCRIBE(SpriteRenderer, Renderer, Sprite, Color);
DESCRIBE(LineRenderer, Renderer, Width);
DESCRIBE(TrailRenderer, Renderer);
DESCRIBE(Figure, Component);
DESCRIBE(ParticleSystem, Component, Duration, StartLifetime, StartLifetimeMultiplier, StartColor);

std::vector<Ref<Material>>& Renderer::Materials() {
  if (SharedMaterials == _ownMaterials) return SharedMaterials;
  for (Ref<Material>& material : SharedMaterials) {  // copies materials added since the last call
    const bool isOwn = std::ranges::find(_ownMaterials, material) != _ownMaterials.end();
    if (material && !isOwn) material = CopyAsset(material);
  }
  _ownMaterials = SharedMaterials;
  return SharedMaterials;
}

bool Renderer::IsVisible() const { return IsActiveAndEnabled(); }

void ParticleSystem::Advance(float seconds) {
  for (ParticleSystem* system : Owner().FindAllBelow<ParticleSystem>(true)) system->Age += seconds;
}

}  // namespace Engine
