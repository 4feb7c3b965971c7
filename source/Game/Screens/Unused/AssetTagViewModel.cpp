#include "source/Game/Screens/Unused/AssetTagViewModel.h"

#include "engine/render/Texture.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Assets/CharacterTagAssetBundleHelper.h"
#include "source/Common/Util/SpriteHelper.h"

namespace Quib {

DESCRIBE(AssetTagViewModel, ViewModel, Icon, ShowLoadingWheel, AssetBundleName);

void AssetTagViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* text = data.As<std::string>();
  const std::string tag = text ? *text : "";
  const Engine::Ref<Engine::Sprite> shown = Icon;
  if (shown && shown->Name == tag) return;
  AssetHandleHelper::Clear(_iconAssetHandle);
  Icon = nullptr;
  ShowLoadingWheel = !tag.empty() && Load(tag);
}

bool AssetTagViewModel::Load(const std::string& tag) {
  const auto show = Engine::Bind<&AssetTagViewModel::Show>(this);
  if (AssetBundleName.empty()) return CharacterTagAssetBundleHelper::LoadSpriteFromAtlas(tag, _iconAssetHandle, show);
  _iconAssetHandle = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
      tag,
      Engine::Bind(
          this, [this](const AssetHandleRef& handle) { Show(SpriteHelper::CreateSpriteFromAsset(handle->Asset())); }),
      AssetBundleName);
  return true;
}

void AssetTagViewModel::Show(const Engine::Ref<Engine::Sprite>& icon) {
  Icon = icon;
  ShowLoadingWheel = false;
}

void AssetTagViewModel::HandleDestruction() {
  AssetHandleHelper::Clear(_iconAssetHandle);
  ViewModel::HandleDestruction();
}

}  // namespace Quib
