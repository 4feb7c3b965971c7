#pragma once

#include "source/Common/Bindings/BaseBundleImageBinding.h"
#include "source/Common/Bindings/BaseBundleLoader.h"

namespace Engine {
struct RawImage;
struct Sprite;
}  // namespace Engine

namespace Quib {

class SetMeshMaterials;

// On whatever kind of image the graphic is. Without a picture it is switched off: it would be a white box.
void ShowPicture(Engine::Graphic& graphic, const Engine::Ref<Engine::Sprite>& picture);

// Shows the picture of a path into the content's bundles, or one that is there already.
class BundleImageBinding : public BaseBundleImageBinding {
 protected:
  void SetTexture(const Engine::Ref<Engine::Texture>& texture) override;
  DESCRIBED(BundleImageBinding)
};
// Names for the other kinds of images.
class BundleRawImageBinding : public BundleImageBinding {
  DESCRIBED(BundleRawImageBinding)
};
class BundleMeshImageBinding : public BundleImageBinding {
  DESCRIBED(BundleMeshImageBinding)
};

// Gives the picture to the shader that draws its graphic. Without shaders it is seen as on other images.
class BundleMaterialImageBinding : public BaseBundleGraphicBinding {
 public:
  void SetAsset(const Engine::Ref<Engine::Texture>& texture) override;

 protected:
  void GiveTo(Engine::Graphic& graphic, const Engine::Ref<Engine::Texture>& texture) const;

  std::string MaterialTextureName;  // what the shader calls it
  DESCRIBED(BundleMaterialImageBinding)
};

// Campaign pictures: nothing of the graphic shows until they are there.
class BundleCampaignRawImageBinding : public BaseBundleLoader {
 public:
  void HandleDisable() override;

 protected:
  void OnAssetLoaded(const Engine::Ref<Engine::Texture>& asset) override;

 private:
  Engine::Ref<Engine::RawImage> _rawImage;  // none: that of its object
  bool _transparentDuringLoad = true;
  DESCRIBED(BundleCampaignRawImageBinding)
};
class BundleCampaignSetMeshMaterialsBinding : public BaseBundleLoader {
 public:
  void HandleDisable() override;

 protected:
  void OnAssetLoaded(const Engine::Ref<Engine::Texture>& asset) override;

 private:
  Engine::Color _defaultColor;
  Engine::Ref<SetMeshMaterials> _setMeshMaterials;  // none: that of its object
  DESCRIBED(BundleCampaignSetMeshMaterialsBinding)
};

}  // namespace Quib
