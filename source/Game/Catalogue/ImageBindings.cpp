/*
 * Puts sprites and textures on the image components of the bindings' objects. ImageBinding and
 * IndexBasedImageSourceBinding set a sprite directly. RawImageBinding goes through loading, on and
 * off states, and HandleFrame then carries on a fade that Show began. DownloadableRawImageBinding
 * drives those states from a download, which it starts when it has an address and its object is
 * active, and drops when the object is disabled. The image component is looked up in
 * HandleCreation, and without one nothing is shown.
 */
#include "source/Game/Catalogue/ImageBindings.h"

#include "engine/assets/Resources.h"
#include "engine/core/Time.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UiRect.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Downloads/DownloadableAssetSystem.h"

namespace Quib {

DESCRIBE(ImageBinding, BaseLoadingWheelBinding, SetNativeSizeAfterBinding, CustomMaterial);
DESCRIBE(IndexBasedImageSourceBinding, Binding, _sources, _ignoreCase);
DESCRIBE(RawImageBinding, Binding, _maxLoadingTimeWithoutFadeIn, _fadeInDuration, _setNativeSizeAfterBinding,
         _skipLoadingWheelInitialization, _disableImageWhenNullValue, _targetAlpha, _loadingWheel);
DESCRIBE(DownloadableRawImageBinding, RawImageBinding);

// ---- Sprites

void ImageBinding::HandleCreation() {
  BaseLoadingWheelBinding::HandleCreation();
  _image = Owner().Find<Engine::Image>();
}

void ImageBinding::SetValue(const Engine::Any& value) { SetSprite(value.As<Engine::Sprite>()); }
void ImageBinding::SetSprite(const Engine::Ref<Engine::Sprite>& sprite) {
  if (!_image) return;
  _image->SetEnabled(bool(sprite));
  // Also assigned when null, so that a hidden image doesn't hold on to the previous sprite.
  _image->OverrideSprite = sprite;
  if (!sprite) return;
  UseIconMaterial(*_image, CustomMaterial);
  if (SetNativeSizeAfterBinding) _image->UseNativeSize();
}

void ImageBinding::UseIconMaterial(Engine::Graphic& graphic, const std::string& material) {
  if (graphic.Material) return;
  graphic.Material = Engine::Resources::Load<Engine::Material>(material.empty() ? "material_icon_material" : material);
}

// The default of -1 makes a value without a number count as out of range. With three sources, 2
// gives the last one, while 3 and -1 give null.
template <class T>
static Engine::Ref<T> At(const std::vector<Engine::Ref<T>>& sources, const Engine::Any& place) {
  const int64_t index = place.ToInt(-1);
  return index >= 0 && size_t(index) < sources.size() ? sources[size_t(index)] : nullptr;
}

void IndexBasedImageSourceBinding::HandleCreation() {
  Binding::HandleCreation();
  _image = Owner().Find<Engine::Image>();
}
// A text is matched against the sprite names, and the first match wins; other values are taken as
// an index. If nothing fits, the image keeps the sprite it has.
void IndexBasedImageSourceBinding::SetValue(const Engine::Any& value) {
  if (!_image) return;
  Engine::Ref<Engine::Sprite> chosen;
  if (const auto* name = value.As<std::string>()) {
    const auto found = std::ranges::find_if(_sources, [&](const Engine::Ref<Engine::Sprite>& source) {
      return source && Engine::CompareText(source->Name, *name, _ignoreCase) == 0;
    });
    if (found != _sources.end()) chosen = *found;
  } else {
    chosen = At(_sources, value);
  }
  if (chosen) _image->Sprite = chosen;
}

// ---- Textures

void RawImageBinding::HandleCreation() {
  Binding::HandleCreation();
  _rawImage = Owner().Find<Engine::RawImage>();
  // Stays invisible until Show or LegacySetValue sets the alpha for a texture.
  if (_rawImage) _rawImage->Color.A = 0;
}

// Makes the wheel when loading is first shown, then reuses it. If the resource can't be loaded,
// _loadingWheel stays null, which is why its users check it, and the next loading state tries
// again.
void RawImageBinding::InitializeLoadingWheel() {
  if (_loadingWheel || _skipLoadingWheelInitialization) return;
  const auto wheel = Engine::Resources::Load<Engine::SceneObject>("LoadingWheelSmall");
  if (!wheel) return;
  _loadingWheel = Engine::Copy(wheel, Owner());
  _loadingWheel->SetLocalPosition({});
  _loadingWheel->SetLocalScale({1, 1, 1});
  if (auto rect = _loadingWheel->Find<Engine::UiRect>()) rect->AnchoredPosition = {};
}

void RawImageBinding::SetValue(const Engine::Any& value) {
  if (!_rawImage) return;
  if (const auto* setup = value.As<RawImageBindingSetup>()) return Show(*setup);
  LegacySetValue(value.As<Engine::Texture>());
}

void RawImageBinding::Show(const RawImageBindingSetup& setup) {
  // Checked here as well as in SetValue, because the download binding calls Show directly.
  if (!_rawImage) return;
  using enum ERawImageBindingState;
  const bool isLoading = setup.RawImageBindingState == Loading, isOn = setup.RawImageBindingState == On;
  if (isLoading) {
    InitializeLoadingWheel();
    _loadingStartTime = Engine::Time::UnscaledNow();
  }
  if (_loadingWheel) _loadingWheel->SetActive(isLoading);
  _rawImage->Texture = isOn ? setup.Texture : nullptr;
  _rawImage->SetEnabled(isOn && setup.Texture);
  if (!isOn || !setup.Texture) return;
  if (_setNativeSizeAfterBinding) _rawImage->UseNativeSize();
  // The time counts from the last loading state. With the default limit of 0.2 s, a texture that
  // arrives after 0.1 s appears at once with _targetAlpha, and one that arrives after 0.5 s starts
  // at alpha 0 and fades in.
  _isFadingIn = Engine::Time::UnscaledNow() - _loadingStartTime > _maxLoadingTimeWithoutFadeIn;
  _rawImage->Color.A = _isFadingIn ? 0 : _targetAlpha;
}

void RawImageBinding::LegacySetValue(const Engine::Ref<Engine::Texture>& texture) {
  // Ends a running fade, or HandleFrame would go on changing the alpha set below.
  _isFadingIn = false;
  _rawImage->Texture = texture;
  _rawImage->Color.A = texture ? 1 : 0;
  if (texture && _setNativeSizeAfterBinding) _rawImage->UseNativeSize();
  if (_disableImageWhenNullValue) _rawImage->SetEnabled(bool(texture));
  if (_loadingWheel) _loadingWheel->SetActive(false);
}

void RawImageBinding::HandleFrame() {
  if (!_isFadingIn || !_rawImage) return;
  float& alpha = _rawImage->Color.A;
  // With the default 0.3 s and frames of 0.03 s, alpha grows by about 0.1 a frame and reaches 1
  // after some ten frames. A _targetAlpha of 0.5 is reached in half the time, since the speed
  // doesn't depend on it. The cap makes alpha end exactly on the target, which stops the fade.
  alpha = std::min(alpha + Engine::Time::Delta() / _fadeInDuration, _targetAlpha);
  _isFadingIn = alpha < _targetAlpha;
}

// ---- Downloads

void DownloadableRawImageBinding::SetValue(const Engine::Any& value) {
  // The old download is dropped and the image turned off before the address changes. A value that
  // isn't a text leaves the address empty, so Load returns early and the image stays off.
  Unload();
  const auto* address = value.As<std::string>();
  _address = address ? *address : "";
  Load();
}
void DownloadableRawImageBinding::HandleEnable() {
  // SetValue may already have started the download, so it is started here only if there is no
  // handle.
  if (!_downloadHandle) Load();
  RawImageBinding::HandleEnable();
}
void DownloadableRawImageBinding::HandleDisable() {
  RawImageBinding::HandleDisable();
  Unload();
}

// Keeps _address, so that HandleEnable can load the same picture again.
void DownloadableRawImageBinding::Unload() {
  _picture.Forget();
  DownloadableAssetHelper::Clear(_downloadHandle);
  Show(RawImageBindingSetup::Off);
}

void DownloadableRawImageBinding::Load() {
  using Texture = Engine::Ref<Engine::Texture>;
  // For an inactive object the address is just remembered; HandleEnable calls Load later.
  if (_address.empty() || !Owner().IsActiveInScene()) return;
  // Must come before the request: if the answer arrived during LoadAsset, showing the loading
  // state afterwards would cover the finished picture.
  Show(RawImageBindingSetup::Loading);
  auto showPicture = _picture.MakeCallback([this](const Texture& picture) {
    Show({picture ? ERawImageBindingState::On : ERawImageBindingState::Off, picture});
  });
  _downloadHandle = DownloadableAssetSystem::Instance().LoadAsset<Texture>(
      _address, DownloadableAssetConversion::ToTexture2D(),
      [showPicture](const DownloadableAssetRef<Texture>& asset) mutable { showPicture(asset->Asset()); },
      [showPicture]() mutable { showPicture(Texture()); });
}

}  // namespace Quib
