#include "source/Game/Catalogue/AssetFacade.h"

#include "engine/assets/Resources.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleTree.h"
#include "source/Common/Assets/NullAssetHandle.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/SpriteHelper.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Paths = AssetBundlePaths;

static const InitializeInventoryFacade::Entry<AssetFacade> _entry(4);

static std::shared_ptr<GIAsset> FindAsset(const std::string& assetId) {
  return Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>()->GetGameItemById<GIAsset>(assetId);
}
static AssetHandleRef Load(const std::string& path, AssetLoadCompleteCallback callback) {
  return AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(path, std::move(callback));
}

// ---- Paths

std::string AssetFacade::GetCharacterIconPath(const GICharacter& character) const {
  return Paths::CharacterIconsLocalPath + character.Name() + ".png";
}
std::string AssetFacade::GetSkillIconPath(const std::string& iconName) const {
  return Paths::SkillIconsLocalPath + iconName + (iconName.starts_with("skill_icon") ? ".tif" : ".png");
}
std::string AssetFacade::GetIconPath(const GIBaseItem& material) const { return GetIconPath(material.Name()); }
std::string AssetFacade::GetIconPath(const std::string& iconName) const {
  return Paths::MaterialIconsLocalPath + iconName + ".png";
}
std::string AssetFacade::GetStoreIconPath(const std::string& iconName) const {
  return Paths::ShopIconsLocalPath + iconName + ".png";
}
std::string AssetFacade::GetBuildingIconPath(const std::string& buildingName) const {
  return Paths::ShopBuildingIconLocalPath + buildingName + ".png";
}
std::string AssetFacade::GetClipPath(const std::string& characterFamily, const std::string& clipName) const {
  return "assets/characters/" + characterFamily + "/_shared/animations/exported/animations/" + clipName + ".anim";
}

std::string AssetFacade::GetMappedAssetEnginePath(const IAssetMapHolder& holder, EAssetType type,
                                                  const std::string& folderPath) const {
  const auto asset = FindAsset(holder.AssetsMap()[type]);
  if (asset && !asset->EnginePath().empty()) return asset->EnginePath();
  if (type != EAssetType::Icon) return "";
  return folderPath + (asset ? asset->Name() : holder.ItemName()) + ".png";
}

std::string AssetFacade::GetAssetEnginePath(const std::string& assetId) const {
  auto asset = FindAsset(assetId);
  return asset ? asset->EnginePath() : "";
}
std::string AssetFacade::GetMerchandisingAsset(const Merchandising& merchandising, EAssetType type) const {
  return GetAssetEnginePath(merchandising.GetAssetId(type));
}

// ---- Assets

AssetHandleRef AssetFacade::GetAssetFromAssetMapByType(const IAssetMapHolder& holder,
                                                       AssetLoadCompleteCallback callback, EAssetType type,
                                                       Engine::Any context) const {
  const std::string path = GetMappedAssetEnginePath(holder, type);
  if (path.empty()) return std::make_shared<NullAssetHandle>(path, std::move(context));
  return AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(path, std::move(callback), "", std::move(context));
}

AssetHandleRef AssetFacade::GetAssetByIdAsync(const std::string& assetId, AssetLoadCompleteCallback callback,
                                              const std::string& assetBundlePath, Engine::Any context) const {
  const std::string path = GetAssetEnginePath(assetId);
  if (path.empty()) return nullptr;
  return AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(path, std::move(callback),
                                                             Engine::ToLower(assetBundlePath), std::move(context));
}

void AssetFacade::GetSpriteByAssetIdAsync(const std::string& assetId, Receiver<SpriteRef> callback,
                                          const std::string& assetBundlePath) const {
  GetAssetByIdAsync(
      assetId, [callback](const AssetHandleRef& handle) { callback(GetSpriteFromAssetHandle(handle)); },
      assetBundlePath);
}

AssetHandleRef AssetFacade::GetWedgeIcon(const std::string& assetId, AssetLoadCompleteCallback callback) const {
  return GetAssetByIdAsync(assetId, std::move(callback));
}
AssetHandleRef AssetFacade::GetMappedAssetById(const std::string& assetId, AssetLoadCompleteCallback callback) const {
  auto asset = FindAsset(assetId);
  return asset ? GetMappedAssetByName(asset->Name(), std::move(callback)) : nullptr;
}
AssetHandleRef AssetFacade::GetMappedAssetByName(const std::string& assetMappingName,
                                                 AssetLoadCompleteCallback callback) const {
  return Load(assetMappingName, std::move(callback));
}
AssetHandleRef AssetFacade::GetRibbonMaterial(const std::string& regionName, AssetLoadCompleteCallback callback) const {
  return Load("Assets/ui/materials/gamemodes/ribbons/ribbon_material_" + Engine::ToLower(regionName) + ".asset",
              std::move(callback));
}
AssetFacade::SpriteRef AssetFacade::GetSpriteFromAssetHandle(const AssetHandleRef& handle) {
  return handle ? SpriteHelper::CreateSpriteFromAsset(handle->Asset()) : nullptr;
}

// ---- Characters and crates

std::shared_ptr<GICharacter> AssetFacade::FindModelOf(const std::string& characterId) {
  const auto catalogue = Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>();
  auto character = catalogue->GetGameItemById<GICharacter>(characterId);
  if (!character || !VadovDataProviderFactory::IsInitialized()) return character;
  const auto characters = VadovDataProviderFactory::GetFactory()->GetCharacterDataProvider();
  const std::string& otherId = characters->GetCharacterData(characterId)->OverrideCharacterId;
  auto other = otherId.empty() ? nullptr : catalogue->GetGameItemById<GICharacter>(otherId);
  return other ? other : character;
}

AssetHandleRef AssetFacade::GetCharacterTemplate(const std::string& characterId, int32_t skin,
                                                 AssetLoadCompleteCallback callback, bool loadSync) const {
  auto character = FindModelOf(characterId);
  if (!character) {
    QuibDebug::LogError(
        DebugLogHelper::FormatWithCallerInfo("No characterGameItem was found for '" + characterId + "'"));
    return nullptr;
  }
  UpdateCharacterSkin(*character, skin);
  const std::string path = GetCharacterTemplatePath(GetCharacterFamily(character->Name()), character->Name(), skin);
  auto& loader = AssetBundleLoadFacade::AssetLoader();
  return loadSync ? loader.LoadAsset(path, std::move(callback)) : loader.LoadAssetAsync(path, std::move(callback));
}

void AssetFacade::UpdateCharacterSkin(const GICharacter& giCharacter, int32_t& skin) const {
  if (skin != 0) return;
  const auto inventory = Glidan::ServiceFactory::Instance().Resolve<InventoryFacade>(true);
  const auto item = inventory ? inventory->GetItem(giCharacter.Id()) : nullptr;
  const auto* owned = dynamic_cast<const PlayerItemCharacter*>(item.get());
  const bool hasSkins = owned && giCharacter.EvolutionSkinsMap().size() > 1;
  skin = hasSkins ? giCharacter.RetrieveSkinIndex(owned->EvolutionLevel) : 1;
}

std::string AssetFacade::GetCharacterFamily(const std::string& characterName) {
  const auto bundles = AssetBundleLoadFacade::AssetLoader().BundleTree();
  AssetBundleTreeNode::NodeList families;
  if (bundles) bundles->GetChildren("characters", families);
  auto family = std::ranges::find_if(
      families, [&](const AssetBundleTreeNode* folder) { return folder->Children.contains(characterName); });
  return family == families.end() ? "" : (*family)->LocalPath;
}

std::string AssetFacade::GetCharacterTemplatePath(const std::string& family, const std::string& name, int32_t skin) {
  return Paths::CharacterTemplatesLocalPath + family + "/" + name + "/prefabs/" + name + "_" + std::to_string(skin) +
         ".prefab";
}

static constexpr const char* _anyCrate = "crates/crash_crate";

Engine::SceneObject& AssetFacade::SafeInstantiateCrate(const Engine::Ref<Engine::Object>& sourceAsset) {
  if (auto crate = sourceAsset.As<Engine::SceneObject>()) return Engine::Copy(crate);
  if (sourceAsset) {
    const auto data = sourceAsset.As<Engine::DataAsset>();
    QuibDebug::LogErrorFormat("Invalid crate prefab: {0} - Type:{1}", data ? data->Name : "",
                              sourceAsset->GetType().Name());
  }
  return Engine::Copy(Engine::Resources::Load<Engine::SceneObject>(_anyCrate));
}
AssetFacade::SpriteRef AssetFacade::SafeLoadCrateSprite(const SpriteRef& sourceAsset) {
  return sourceAsset ? sourceAsset : Engine::Resources::Load<Engine::Sprite>(_anyCrate);
}

// ---- What a battle has to load first

void AssetFacade::CheckBundle(const std::string& bundlePath) try {
  auto& bundles = AssetBundleManager::Instance();
  if (!bundles.Contains(bundlePath)) bundles.RequestBundle(bundlePath, true, false);
} catch (const Engine::Error& error) {  // the battle goes on without the bundle
  QuibDebug::LogWarning("No bundle " + bundlePath + ": " + error.what());
}

void AssetFacade::CheckAssetBundleForCharacter(const std::string& characterId,
                                               const Battle::VadovModel& vadovModel) const {
  auto character =
      Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>()->GetGameItemById<GICharacter>(characterId);
  if (!character) return;
  CheckBundle("data/vadov/characters/" + character->Name());
  const auto model = FindModelOf(characterId);
  int32_t skin = 0;
  UpdateCharacterSkin(*model, skin);
  CheckBundle(
      Paths::AssetPathToBundleName(GetCharacterTemplatePath(GetCharacterFamily(model->Name()), model->Name(), skin)));
  auto fighter = std::ranges::find(vadovModel.Team1, characterId, &Battle::VadovCharacter::GameItemId);
  if (fighter == vadovModel.Team1.end()) return;
  for (const Battle::VadovActiveSkill* skill : (*fighter)->ActiveSkills()) {
    CheckBundle(Paths::AssetPathToBundleName(GetSkillIconPath(skill->Icon)));
  }
}

void AssetFacade::CheckAssetBundleForVadovBackground(const std::string& regionId) const {
  auto regions = RegionSetup::Instance();
  if (Engine::CompareText(regions->GetRegionName(regionId), "forest", true) == 0) return;  // ships with the game
  CheckBundle(Paths::GetVadovSceneBundleName(regions->GetVadovSceneName(regionId)));
}

}  // namespace Quib
