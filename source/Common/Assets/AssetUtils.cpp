/*
 * Releases the assets that the renderers of a scene object use. UnloadTemplate gathers meshes,
 * materials and textures and hands them to UnloadAsset, which releases data assets only.
 */
#include "source/Common/Assets/AssetUtils.h"

#include "engine/assets/Resources.h"
#include "engine/render/Renderer.h"

namespace Quib {

// Textures are looked up by these names alone. One that a material holds under another name is not
// released here.
static const Engine::NameId _knownTextureIds[] = {"_MainTex",    "_SplatTex",   "_ToonShade1", "_ToonShade2",
                                                  "_ToonShade3", "_ToonShade4", "_EyeTex",     "_EyeLid"};

void AssetUtils::UnloadAsset(const Engine::Ref<Engine::Object>& asset) {
  if (asset.As<Engine::DataAsset>()) Engine::Resources::Release(asset);
}

void AssetUtils::UnloadTemplate(const Engine::Ref<Engine::SceneObject>& objectTemplate) {
  for (const Engine::Renderer* renderer : objectTemplate->FindAllBelow<Engine::Renderer>(true)) {
    UnloadAsset(renderer->Mesh);
    for (const auto& material : renderer->SharedMaterials) {
      if (!material) continue;
      UnloadAsset(material);
      for (Engine::NameId name : _knownTextureIds) {
        if (material->Has(name)) UnloadAsset(material->Get<Engine::Ref<Engine::Texture>>(name));
      }
    }
  }
}

}  // namespace Quib
