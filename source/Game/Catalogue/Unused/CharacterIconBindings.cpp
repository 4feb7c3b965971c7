#include "source/Game/Catalogue/Unused/CharacterIconBindings.h"

#include "source/Game/Catalogue/ImageBindings.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Unused/RelativePositionAsUV1.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GenericItemIconBinding, RewardIconBinding, SetNativeSize, AutoAddRelativePositionAsUv1);
DESCRIBE(CharacterIconBinding, BundleRawImageBinding);
DESCRIBE(CharacterMeshIconBinding, BundleMeshImageBinding);
DESCRIBE(MaterialIconBinding, BundleRawImageBinding);

// ---- Any item

void GenericItemIconBinding::SetValue(const Engine::Any& value) {
  const auto* item = value.As<GIBaseItem>();
  if (item && AutoAddRelativePositionAsUv1) Owner().Require<RelativePositionAsUV1>();
  const auto graphic = GraphicContainer();
  if (item && graphic && item->Type() == GameItemType::Material) ImageBinding::UseIconMaterial(*graphic);
  ShowIcon(item, AssetFacade::EIconType::Regular);
}

void GenericItemIconBinding::SetSprite(const Engine::Ref<Engine::Sprite>& sprite) {
  RewardIconBinding::SetSprite(sprite);
  const auto graphic = GraphicContainer();
  if (graphic && sprite && SetNativeSize) graphic->UseNativeSize();
}

// ---- One kind each

static Engine::Any PathOfCharacterIcon(const Engine::Any& value) {
  const auto* character = value.As<GICharacter>();
  return character ? The<AssetFacade>()->GetCharacterIconPath(*character) : Engine::Any();
}
void CharacterIconBinding::SetValue(const Engine::Any& value) {
  BundleRawImageBinding::SetValue(PathOfCharacterIcon(value));
}
void CharacterMeshIconBinding::SetValue(const Engine::Any& value) {
  BundleMeshImageBinding::SetValue(PathOfCharacterIcon(value));
}

void MaterialIconBinding::SetValue(const Engine::Any& value) {
  const auto* item = value.As<GIBaseItem>();
  BundleRawImageBinding::SetValue(item ? The<AssetFacade>()->GetIconPath(*item) : Engine::Any());
}

}  // namespace Quib
