#include "source/Common/Bindings/BaseBundleImageBinding.h"

#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(BaseBundleImageBinding, BaseBundleGraphicBinding, SetNativeSize, _disableImageComponentOnAwake,
         _disableImageComponentOnStart);

void BaseBundleImageBinding::HandleCreation() {
  BaseBundleGraphicBinding::HandleCreation();
  if (_disableImageComponentOnAwake) HideEmptyImage();
}

void BaseBundleImageBinding::HandleSceneStart() {
  BaseBundleGraphicBinding::HandleSceneStart();
  if (_disableImageComponentOnStart) HideEmptyImage();
}

void BaseBundleImageBinding::HideEmptyImage() {
  auto image = GraphicContainer();
  if (image && _isEmpty) image->SetEnabled(false);
}

void BaseBundleImageBinding::HandleEnable() {
  BaseBundleGraphicBinding::HandleEnable();
  ShowGivenTexture();
}

void BaseBundleImageBinding::SetValue(const Engine::Any& value) {
  _givenTexture = value.As<Engine::Texture>();
  BaseBundleGraphicBinding::SetValue(_givenTexture ? Engine::Any() : value);  // cancels the current load
  ShowGivenTexture();
}

void BaseBundleImageBinding::ShowGivenTexture() {
  if (!_givenTexture) return;
  DisableLoadingWheel(false);
  if (auto image = GraphicContainer()) image->Color.A = 1;
  SetAsset(_givenTexture);
}

void BaseBundleImageBinding::SetAsset(const Engine::Ref<Engine::Texture>& asset) {
  _isEmpty = !asset;
  auto image = GraphicContainer();
  if (!image) return;
  image->SetEnabled(!_isEmpty);
  SetTexture(asset);
  if (asset && SetNativeSize) image->UseNativeSize();
}

}  // namespace Quib
