#pragma once

#include "source/Common/Bindings/BaseBundleGraphicBinding.h"

namespace Quib {

// The base of bindings that show a picture on an image of their object. The value is a texture, or a path in the
// bundles.
class BaseBundleImageBinding : public BaseBundleGraphicBinding {
 public:
  bool SetNativeSize = false;  // the image becomes as large as the picture

  void HandleCreation() override;
  void HandleSceneStart() override;
  void HandleEnable() override;
  void SetValue(const Engine::Any& value) override;
  void SetAsset(const Engine::Ref<Engine::Texture>& asset) override;

 protected:
  virtual void SetTexture(const Engine::Ref<Engine::Texture>& texture) = 0;

 private:
  void ShowGivenTexture();
  void HideEmptyImage();

  bool _disableImageComponentOnAwake = false, _disableImageComponentOnStart = true;  // until there is a picture
  Engine::Ref<Engine::Texture> _givenTexture;                                        // in place of a path
  bool _isEmpty = true;
  DESCRIBED(BaseBundleImageBinding)
};

}  // namespace Quib
