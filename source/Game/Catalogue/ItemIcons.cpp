// The icons in the setup, and the callbacks that wait for them.
#include "engine/assets/Resources.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemSetup.h"

namespace Quib {

AssetFacade::AssetFacade() {
  _gameItemAssetHandle = AssetBundleResources::LoadAsync<GameItemSetup>(
      GameItemSetup::Path, Engine::Bind<&AssetFacade::ProcessGameItemSetup>(this), true);
}
AssetFacade::~AssetFacade() { AssetHandleHelper::Clear(_gameItemAssetHandle); }

void AssetFacade::ProcessGameItemSetup(const Engine::Ref<GameItemSetup>& setup) {
  if (setup) ReadIcons(*setup);
  _iconsLoaded = true;
  for (const auto& onReady : std::exchange(_onIconsReady, {})) onReady();
}

void AssetFacade::ReadIcons(const GameItemSetup& setup) {
  _icons.clear();
  auto add = [&](const ItemIconSetup& item) -> ItemIcons& {
    return _icons[item.Id] = {.Regular = item.Icon, .Small = item.SmallIcon, .Special = item.SpecialIcon};
  };
  for (const auto* items : {&setup.currencies, &setup.tokens, &setup.potions}) {
    for (const ItemIconSetup& item : *items) add(item);
  }
  for (const RegionIconSetup& region : setup.regionInfo.regions) {
    ItemIcons& icons = add(region);
    icons.IconMeshMaterialInfo = region.IconMeshMaterialInfo;
    icons.TazoMeshMaterialInfo = region.TazoMeshMaterialInfo;
    icons.BaseMeshMaterialInfo = setup.regionInfo.banksBaseMeshMaterialInfo;
    if (region.SmallIcon) icons.Tag = region.SmallIcon->Name;
    icons.RegionColor = region.RegionColor;
  }
  if (!setup.missionSlotIcons.Id.empty()) add(setup.missionSlotIcons).IgnoreIndividualIconsBundlePath = true;
}

// The callback gets null if the setup has no such item, or could not be loaded.
void AssetFacade::WithIcons(const std::string& itemId, Engine::Callback<void(const ItemIcons*)> callback) {
  auto icons = _icons.find(itemId);
  if (icons != _icons.end()) return callback(&icons->second);
  if (_iconsLoaded) return callback(nullptr);
  _onIconsReady.push_back(Engine::Bind(this, [this, itemId, callback] { WithIcons(itemId, callback); }));
}

AssetFacade::SpriteRef AssetFacade::ItemIcons::Of(EIconType type) const {
  const SpriteRef& wanted = type == EIconType::Small ? Small : type == EIconType::Special ? Special : Regular;
  for (const SpriteRef* icon : {&wanted, type == EIconType::Regular ? &Small : &Regular, &Small, &Special}) {
    if (*icon) return *icon;
  }
  return {};
}

void AssetFacade::TryGetGameItemIconByTypeAsync(const std::string& itemId, EIconType type,
                                                Receiver<SpriteRef> callback) {
  WithIcons(itemId, [type, callback](const ItemIcons* icons) { callback(icons ? icons->Of(type) : SpriteRef()); });
}
void AssetFacade::GetGameItemSetupIconByIdAsync(const std::string& itemId, Receiver<SpriteRef> callback,
                                                EIconType type) {
  TryGetGameItemIconByTypeAsync(itemId, type, [callback](const SpriteRef& icon) {
    callback(icon ? icon : Engine::Resources::Load<Engine::Sprite>("Icons/Characters/under_dev"));
  });
}
void AssetFacade::GetGameItemIconTagByIdAsync(const std::string& itemId, Receiver<std::string> callback) {
  WithIcons(itemId, [callback](const ItemIcons* icons) { callback(icons ? icons->Tag : ""); });
}
void AssetFacade::GetIconMeshMaterialInfoByIdAsync(const std::string& itemId, Receiver<MeshMaterialInfo> callback) {
  if (itemId.empty()) return callback({});
  WithIcons(itemId,
            [callback](const ItemIcons* icons) { callback(icons ? icons->IconMeshMaterialInfo : MeshMaterialInfo()); });
}
void AssetFacade::GetTazoMeshMaterialInfoByIdAsync(const std::string& itemId, Receiver<MeshMaterialInfo> callback) {
  if (itemId.empty()) return callback({});
  WithIcons(itemId,
            [callback](const ItemIcons* icons) { callback(icons ? icons->TazoMeshMaterialInfo : MeshMaterialInfo()); });
}
void AssetFacade::GetRegionColorAsync(const std::string& regionId, Receiver<Engine::Color> callback) {
  WithIcons(regionId, [callback](const ItemIcons* icons) {
    callback(icons && icons->RegionColor ? *icons->RegionColor : Engine::Color{1, 0, 1, 1});
  });
}

// ---- Icons as handles

// An icon that is loaded already, for screens that expect a handle.
struct FoundIcon : IAssetHandle {
  std::string Path;
  Engine::Ref<Engine::Object> Icon;
  Engine::Any Given;

  std::string AssetPath() const override { return Path; }
  Engine::Ref<Engine::Object> Asset() const override { return Icon; }
  Engine::Any Context() const override { return Given; }
  void Unload() override { Path.clear(), Icon = nullptr, Given = {}; }
  bool IsNull() const override { return false; }
};

// Calls back in the next frame, as when an asset is really loaded, because only then does the screen have its handle.
static Engine::Routine Deliver(AssetHandleRef handle, AssetLoadCompleteCallback callback) {
  co_await Engine::NextFrame();
  if (handle->Asset()) callback(handle);
}

void AssetFacade::LoadIcon(const std::shared_ptr<AssetHandleWrapper>& wrapper,
                           const std::shared_ptr<GIBaseItem>& gameItem, AssetLoadCompleteCallback callback,
                           Engine::Any context, EIconType type) {
  if (!wrapper) return;
  if (!gameItem) {
    wrapper->AssetHandle = nullptr;
    return;
  }
  TryGetGameItemIconByTypeAsync(
      gameItem->Id(), type, Engine::Bind(this, [=, this](const SpriteRef& icon) {
        if (!icon) {
          const std::string path =
              GetMappedAssetEnginePath(*gameItem, EAssetType::Icon, AssetBundlePaths::MaterialIconsLocalPath);
          wrapper->AssetHandle = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(path, callback, "", context);
          return;
        }
        auto found = std::make_shared<FoundIcon>();
        found->Path = gameItem->Name(), found->Icon = icon, found->Given = context;
        wrapper->AssetHandle = found;
        Morvent::EventProxy::StartCoroutine(Deliver(found, callback));
      }));
}

AssetHandleRef AssetFacade::LoadMaterialIconFallback(const std::shared_ptr<GIBaseItem>& gameItem,
                                                     AssetLoadCompleteCallback callback) const {
  if (!gameItem) return nullptr;
  return AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(GetIconPath(*gameItem), std::move(callback), "", gameItem);
}

std::vector<std::string> AssetFacade::GetAllBundleIconsPaths(EIconType type) const {
  std::vector<std::string> paths;
  auto catalogue = Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>();
  for (const auto& [id, icons] : _icons) {
    if (icons.IgnoreIndividualIconsBundlePath) continue;
    if (type == EIconType::Special) {
      if (icons.Special)
        paths.push_back(AssetBundlePaths::MaterialSpecialIconsLocalPath + icons.Special->Name + ".png");
    } else if (auto item = catalogue->GetGameItemById(id)) {
      paths.push_back(item->Type() == GameItemType::Potion ? GetXpIconPath() : GetIconPath(*item));
    }
  }
  return paths;
}

}  // namespace Quib
