#pragma once

#include <vector>

#include "source/Common/Bindings/BaseLoadingWheelBinding.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Downloads/DownloadableAsset.h"
#include "source/Common/Util/LatestResponse.h"

namespace Engine {
struct Graphic;
struct Image;
struct RawImage;
}  // namespace Engine

namespace Quib {

// Shows a sprite on the image of its object, or hides the image if there is none. Derived classes that load the sprite
// show a loading wheel.
class ImageBinding : public BaseLoadingWheelBinding {
 public:
  void HandleCreation() override;
  void OnLoadingWheelInstantiated() override { AddDisableLoadingWheelComponent(); }
  void SetValue(const Engine::Any& value) override;
  void SetSprite(const Engine::Ref<Engine::Sprite>& sprite);

  // Gives the graphic the named material, or the one for icons. A graphic that has a material keeps it.
  static void UseIconMaterial(Engine::Graphic& graphic, const std::string& material = "");

 private:
  Engine::Ref<Engine::Image> _image;
  bool SetNativeSizeAfterBinding = false;
  std::string CustomMaterial;  // one of the built-in resources; "": the one for icons
  DESCRIBED(ImageBinding)
};

// Shows one of its pictures, by index or by name.
class IndexBasedImageSourceBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::vector<Engine::Ref<Engine::Sprite>> _sources;
  bool _ignoreCase = true;
  Engine::Ref<Engine::Image> _image;
  DESCRIBED(IndexBasedImageSourceBinding)
};

// Shows a texture. With a RawImageBindingSetup it also shows that a texture is being loaded, and fades it in if that
// took long.
class RawImageBinding : public Binding {
 public:
  void HandleCreation() override;
  void HandleFrame() override;
  void SetValue(const Engine::Any& value) override;

 protected:
  void Show(const RawImageBindingSetup& setup);
  float _targetAlpha = 1;

 private:
  void LegacySetValue(const Engine::Ref<Engine::Texture>& texture);
  void InitializeLoadingWheel();

  float _maxLoadingTimeWithoutFadeIn = 0.2f, _fadeInDuration = 0.3f;  // seconds
  bool _setNativeSizeAfterBinding = false;
  bool _skipLoadingWheelInitialization = false;  // only shows a wheel that the scene contains, and creates none
  bool _disableImageWhenNullValue = false;
  Engine::Ref<Engine::SceneObject> _loadingWheel;
  Engine::Ref<Engine::RawImage> _rawImage;
  double _loadingStartTime = 0;
  bool _isFadingIn = false;
  DESCRIBED(RawImageBinding)
};

// Downloads and shows the picture at an address, as long as its object is active.
class DownloadableRawImageBinding : public RawImageBinding {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;

 private:
  void Load();
  void Unload();

  std::string _address;
  LatestResponse _picture;
  DownloadableAssetRef<Engine::Ref<Engine::Texture>> _downloadHandle;
  DESCRIBED(DownloadableRawImageBinding)
};

}  // namespace Quib
