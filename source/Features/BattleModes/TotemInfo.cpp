#include "source/Features/BattleModes/TotemInfo.h"

#include "protocol/assets.h"
#include "protocol/crates.h"
#include "source/Common/Util/TextIn.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"

namespace Quib {

static void LoadPath(const GameItemFacade& catalogue, const std::string& assetId, std::string& path) {
  if (assetId.empty()) return;
  auto asset = catalogue.GetGameItemById<GIAsset>(assetId);
  path = asset ? asset->EnginePath() : "";
}

void TotemInfo::LoadAssetPaths(const GameItemFacade& gameItemFacade) {
  LoadPath(gameItemFacade, TotemAssetId, TotemAssetPath);
  LoadPath(gameItemFacade, TotemImageId, ImagePath);
}

std::shared_ptr<InjectedSkillsTotemInfo> InjectedSkillsTotemInfo::Of(const Client::Nested<Client::TTotem>& record) {
  if (!record.IsSet()) return nullptr;
  auto totem = std::make_shared<InjectedSkillsTotemInfo>();
  totem->TotemAssetId = TextIn(record->AssetsMap, Client::TEAssetType::BATTLE_TOTEM);
  totem->TotemImageId = TextIn(record->AssetsMap, Client::TEAssetType::BATTLE_TOTEM_IMAGE);
  totem->Title = TextIn(record->LocalizationKeysMap, "TITLE");
  totem->Description = TextIn(record->LocalizationKeysMap, "DESCRIPTION");
  for (const auto& skill : record->SkillEntryList) {
    totem->SkillEntries.push_back({skill.SkillReference, skill.SkillDescriptionLocalizationKeyOverride});
    totem->AttackerInjectedSkills.push_back(skill.SkillReference);
  }
  return totem;
}

}  // namespace Quib
