#include "source/Features/Characters/Figures/TagIconBinding.h"

#include "engine/ui/UiRect.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Assets/CharacterTagAssetBundleHelper.h"
#include "source/Common/Util/SpriteHelper.h"
#include "source/Features/Characters/CharacterHighlightedTagManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TagIconBinding, ImageBinding);
DESCRIBE(RegionIconBinding, TagIconBinding);
DESCRIBE(HighlightedTagBinding, TagIconBinding);

using Tags = CharacterTagAssetBundleHelper;

void TagIconBinding::SetValue(const Engine::Any& value) {
  const auto* tag = value.As<std::string>();
  ShowTag(tag ? Tags::RemoveFullPath(*tag) : "");
}

void TagIconBinding::ShowTag(const std::string& tag) {
  if (tag == _tag && _assetHandle) return;  // it shows or is loading
  _tag = tag;
  const std::string atlas = Tags::GetAtlasPath(tag);
  if (_assetHandle && !atlas.empty() && _assetHandle->AssetPath() == atlas) {  // another icon of the same atlas
    if (_assetHandle->Asset()) ApplyAtlas(_assetHandle);
    return;
  }
  AssetHandleHelper::Clear(_assetHandle);
  SetSprite(nullptr);
  LoadingWheelSetActive(!atlas.empty());
  if (atlas.empty()) return;
  _assetHandle = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
      atlas, Engine::Bind<&TagIconBinding::ApplyAtlas>(this), Tags::GetTagIconBundleName(tag));
}

void TagIconBinding::ApplyAtlas(const AssetHandleRef& atlas) {
  if (_assetHandle && atlas != _assetHandle) return;
  Engine::Ref<Engine::Sprite> icon;
  SpriteHelper::TryLoadSpriteFromAsset(atlas->Asset(), _tag, icon);
  LoadingWheelSetActive(false);
  SetSprite(icon);
}

Engine::Vector3 TagIconBinding::LoadingWheelLocalScale() const {
  constexpr float wheelHeight = 80;  // on a card it would cover the texts around the icon
  const float height = Owner().Require<Engine::UiRect>().Size().Y;
  return Engine::Vector3{1, 1, 1} * std::min(height / wheelHeight, 1.0f);
}

void TagIconBinding::HandleDestruction() {
  AssetHandleHelper::Clear(_assetHandle);
  ImageBinding::HandleDestruction();
}

void RegionIconBinding::SetValue(const Engine::Any& value) {
  const auto* region = value.As<GIRegion>();
  _regionTag.Forget();
  if (!region) return ShowTag("");
  The<AssetFacade>()->GetGameItemIconTagByIdAsync(
      region->Id(), _regionTag.MakeCallback([this](const std::string& tag) { ShowTag(tag); }));
}

void HighlightedTagBinding::HandleCreation() {
  TagIconBinding::HandleCreation();
  if (const auto tags = The<CharacterHighlightedTagManager>()) {
    tags->OnTagsUpdated.Add(Engine::Bind<&HighlightedTagBinding::ShowHighlighted>(this));
  }
}
void HighlightedTagBinding::SetValue(const Engine::Any& value) {
  const auto* character = value.As<GICharacter>();
  _characterId = character ? character->Id() : "";
  ShowHighlighted();
}
void HighlightedTagBinding::ShowHighlighted() { ShowTag(The<CharacterHighlightedTagManager>()->GetTag(_characterId)); }

}  // namespace Quib
