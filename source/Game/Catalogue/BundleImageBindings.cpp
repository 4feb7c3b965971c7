#include "source/Game/Catalogue/BundleImageBindings.h"

#include "engine/ui/Graphic.h"
#include "source/Common/Components/MeshImage.h"
#include "source/Common/Util/SpriteHelper.h"

namespace Quib {

DESCRIBE(BundleImageBinding, BaseBundleImageBinding);
DESCRIBE(BundleRawImageBinding, BundleImageBinding);
DESCRIBE(BundleMaterialImageBinding, BaseBundleGraphicBinding, MaterialTextureName);
DESCRIBE(BundleCampaignRawImageBinding, BaseBundleLoader, _rawImage, _transparentDuringLoad);

void ShowPicture(Engine::Graphic& graphic, const Engine::Ref<Engine::Sprite>& picture) {
  graphic.SetEnabled(bool(picture));
  const Engine::Ref<Engine::Texture> texture = picture ? picture->Texture : nullptr;
  if (auto* image = dynamic_cast<Engine::Image*>(&graphic)) image->Sprite = picture;
  if (auto* image = dynamic_cast<Engine::RawImage*>(&graphic)) image->Texture = texture;
  if (auto* image = dynamic_cast<MeshImage*>(&graphic)) image->SetTexture(texture);
}

void BundleImageBinding::SetTexture(const Engine::Ref<Engine::Texture>& texture) {
  if (auto graphic = GraphicContainer()) ShowPicture(*graphic, SpriteHelper::CreateSprite(texture));
}

void BundleMaterialImageBinding::SetAsset(const Engine::Ref<Engine::Texture>& texture) {
  if (auto graphic = GraphicContainer()) ApplyTo(*graphic, texture);
}
void BundleMaterialImageBinding::ApplyTo(Engine::Graphic& graphic, const Engine::Ref<Engine::Texture>& texture) const {
  graphic.OwnMaterial()->Set(MaterialTextureName, texture);
  ShowPicture(graphic, SpriteHelper::CreateSprite(texture));
}

// ---- Campaigns

void BundleCampaignRawImageBinding::OnAssetLoaded(const Engine::Ref<Engine::Texture>& asset) {
  if (!_rawImage) _rawImage = Owner().Find<Engine::RawImage>();
  if (!_rawImage) return;
  if (_transparentDuringLoad) _rawImage->Color.A = asset ? 1 : 0;
  _rawImage->Texture = asset;
}
void BundleCampaignRawImageBinding::HandleDisable() {
  BaseBundleLoader::HandleDisable();
  OnAssetLoaded(nullptr);  // otherwise a white box until the picture is loaded again
}

}  // namespace Quib
