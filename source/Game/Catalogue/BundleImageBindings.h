#pragma once

#include "source/Common/Bindings/BaseBundleImageBinding.h"
#include "source/Common/Bindings/BaseBundleLoader.h"

namespace Engine {
struct RawImage;
struct Sprite;
}  // namespace Engine

namespace Quib {

// For any kind of image. Without a picture the graphic is hidden, because it would be a white box.
void ShowPicture(Engine::Graphic& graphic, const Engine::Ref<Engine::Sprite>& picture);

// Shows a picture from the content bundles by its path, or a picture that is loaded already.
class BundleImageBinding : public BaseBundleImageBinding {
 protected:
  void SetTexture(const Engine::Ref<Engine::Texture>& texture) override;
  DESCRIBED(BundleImageBinding)
};
// Names for the other kinds of images.
class BundleRawImageBinding : public BundleImageBinding {
  DESCRIBED(BundleRawImageBinding)
};

// Passes the picture to the shader that draws its graphic. A renderer without shaders shows it like other images.
class BundleMaterialImageBinding : public BaseBundleGraphicBinding {
 public:
  void SetAsset(const Engine::Ref<Engine::Texture>& texture) override;

 protected:
  void ApplyTo(Engine::Graphic& graphic, const Engine::Ref<Engine::Texture>& texture) const;

  std::string MaterialTextureName;  // what the shader calls it
  DESCRIBED(BundleMaterialImageBinding)
};

// For campaign pictures: the graphic stays hidden until they are loaded.
class BundleCampaignRawImageBinding : public BaseBundleLoader {
 public:
  void HandleDisable() override;

 protected:
  void OnAssetLoaded(const Engine::Ref<Engine::Texture>& asset) override;

 private:
  Engine::Ref<Engine::RawImage> _rawImage;  // null: the one on the same object
  bool _transparentDuringLoad = true;
  DESCRIBED(BundleCampaignRawImageBinding)
};

}  // namespace Quib
