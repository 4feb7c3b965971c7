#include "source/Features/Home/HomeScreenAssetPreloader.h"

#include "engine/assets/Resources.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Game/Scenes/SceneContextChangingMessage.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<HomeScreenAssetPreloader> _entry(59);

DESCRIBE(ItemsFileDataAsset::FileItem, void, Type, FilePath);
DESCRIBE(ItemsFileDataAsset, Engine::DataAsset, _files);

std::string ItemsFileDataAsset::GetAssetFile(EHomeScreenItemType itemType) const {
  auto file = std::ranges::find(_files, itemType, &FileItem::Type);
  return file == _files.end() ? "" : file->FilePath;
}

HomeScreenAssetPreloader::HomeScreenAssetPreloader()
    : _usual(Engine::Resources::Load<ItemsFileDataAsset>("data/HomeScreenItems")) {
  for (auto type : Engine::EnumValues<EHomeScreenItemType>()) {
    _items[size_t(type)].Path = _usual->GetAssetFile(type);
  }
  Morvent::MessageRouter::AddListener<SceneContextChangingMessage>(
      Engine::Bind<&HomeScreenAssetPreloader::HandleNextScenes>(this));
}

void HomeScreenAssetPreloader::HandleNextScenes(const SceneContextChangingMessage& message) {
  if (message.ToState == GameState::Home) Preload();
}

void HomeScreenAssetPreloader::HomeScreenPreloadedAsset::Load() {
  if (!Path.empty()) AssetHandle = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(Path);
}
void HomeScreenAssetPreloader::Preload() {
  if (std::exchange(_startedPreloading, true)) return;
  for (auto& item : _items) item.Load();
}

void HomeScreenAssetPreloader::SetPathForHomeScreenItem(EHomeScreenItemType type, const std::string& path) {
  auto& item = _items[size_t(type)];
  AssetHandleHelper::Clear(item.AssetHandle);
  item.Path = path;
  if (_startedPreloading) item.Load();
}
void HomeScreenAssetPreloader::ResetPathForHomeScreenItem(EHomeScreenItemType type) {
  SetPathForHomeScreenItem(type, _usual->GetAssetFile(type));
}

AssetHandleRef HomeScreenAssetPreloader::GetAssetForHomeScreenItem(EHomeScreenItemType type) const {
  const AssetHandleRef& handle = _items[size_t(type)].AssetHandle;
  return handle && handle->Asset() ? handle : nullptr;
}
bool HomeScreenAssetPreloader::IsDefaultObject(EHomeScreenItemType type) const {
  return GetPathForHomeScreenItem(type) == _usual->GetAssetFile(type);
}

}  // namespace Quib
