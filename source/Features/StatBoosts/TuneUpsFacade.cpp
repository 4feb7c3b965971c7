#include "source/Features/StatBoosts/TuneUpsFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "protocol/tune_ups.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<TuneUpsFacade> _entry(8);
static const InitializeInventoryFacade::Step _connect(10,
                                                      [] { The<TuneUpsFacade>()->Initialize(The<CharacterFacade>()); });

TuneUpsFacade::TuneUpsFacade(Engine::Ref<TuneUpsService> tuneUpsService, Engine::Ref<InventoryFacade> inventoryFacade,
                             Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<RegionFacade> regionFacade)
    : _tuneUpsService(std::move(tuneUpsService)),
      _inventoryFacade(std::move(inventoryFacade)),
      _gameItemFacade(std::move(gameItemFacade)),
      _regionFacade(std::move(regionFacade)) {}

void TuneUpsFacade::Initialize(Engine::Ref<CharacterFacade> characterFacade) {
  _characterFacade = std::move(characterFacade);
  ReadAtoms();
  RequestAdvTuneUpCfgFinished().Add(Engine::Bind<&TuneUpsFacade::ReadAtoms>(this));
  Morvent::MessageRouter::AddListener<DataModelUpdated>(Engine::Bind<&TuneUpsFacade::HandleDataModel>(this));
}
void TuneUpsFacade::HandleDataModel(const DataModelUpdated&) { _tuneUpsService->RequestGetAdvancedTuneUpsConfig(); }

// ---- The player's actions

bool TuneUpsFacade::IsAdvTuneUpAvailable() const {
  return AdvancedTuneUpsConfig().IsReady &&
         _inventoryFacade->IsPlayerFeatureAvailable(PlayerFeatureType::AdvancedTuneUps);
}
bool TuneUpsFacade::UpgradeCharacterQuality(const std::string& characterId, const std::string& recipeId) {
  return _tuneUpsService->RequestUpgradeCharacterQuality(characterId, recipeId);
}
bool TuneUpsFacade::UpgradeCharacterEvolution(const std::string& characterId, const std::string& recipeId) {
  return _tuneUpsService->RequestCharacterEvolution(characterId, recipeId);
}
void TuneUpsFacade::RequestCollectAtoms(Engine::Callback<void()> collected, Engine::Callback<void()> failed) {
  _tuneUpsService->RequestCollectAtomsRequest(std::move(collected), std::move(failed));
}

// ---- Atoms

void TuneUpsFacade::ReadAtoms() {
  _atomMaterialsByRegion.clear();
  if (!AdvancedTuneUpsConfig().IsReady) return;
  for (const std::string& id : AdvancedTuneUpsConfig().Config->AtomMaterials) {
    const Material material = GetMaterialById(id);
    if (const auto region = RegionOf(material)) _atomMaterialsByRegion[region->Id()] = material;
  }
}

std::shared_ptr<GIRegion> TuneUpsFacade::RegionOf(const Material& material) const {
  return !material || material->RelatedRegionList().empty() ? nullptr : GetRegionById(material->RelatedRegionList()[0]);
}

TuneUpsFacade::Characters TuneUpsFacade::GetMaxedOutCharacters() const {
  Characters characters = _characterFacade->GetUnlockedCharactersList();
  const int32_t maxQuality = _characterFacade->GetMaxQuality();
  std::erase_if(characters, [&](const auto& character) {
    return character->Quality() < maxQuality || character->Pieces() <= 0 || !character->RegionData ||
           !GetAtomMaterial(character->RegionData->Id()) || GetAtomMultiplier(*character) <= 0;
  });
  return characters;
}

TuneUpsFacade::Material TuneUpsFacade::GetAtomMaterial(const std::string& regionId) const {
  const auto material = _atomMaterialsByRegion.find(regionId);
  return material == _atomMaterialsByRegion.end() ? nullptr : material->second;
}
bool TuneUpsFacade::IsItemAnAtom(const std::string& itemId) const {
  return std::ranges::any_of(_atomMaterialsByRegion, [&](const auto& entry) { return entry.second->Id() == itemId; });
}

int16_t TuneUpsFacade::GetAtomMultiplier(const CharacterDataInfo& character) const {
  if (!AdvancedTuneUpsConfig().IsReady || !character.GICharPieces) return -1;
  const Client::SortedMap<std::string, int16_t>& multipliers =
      AdvancedTuneUpsConfig().Config->AtomMultipliersPerCharacterPiece;
  const auto multiplier = multipliers.find(character.GICharPieces->Id());
  return multiplier == multipliers.end() ? int16_t(-1) : multiplier->second;
}

std::string TuneUpsFacade::GetLocalizedRegionName(const std::string& materialId) const {
  const auto region = RegionOf(GetMaterialById(materialId));
  return region ? _regionFacade->GetLocalizedRegionName(region->Name()) : "";
}
TuneUpsFacade::Material TuneUpsFacade::GetMaterialById(const std::string& id) const {
  return _gameItemFacade->GetGameItemById<GIMaterial>(id);
}
std::shared_ptr<GIRegion> TuneUpsFacade::GetRegionById(const std::string& id) const {
  return _regionFacade->GetRegion(id);
}

// ---- The stats that evolutions bring

void TuneUpsFacade::GetAllTuneUpStats(const CharacterDataInfo& character, Stats& stats) const {
  const auto battleData = VadovDataProviderFactory::GetFactory();
  if (!battleData) return;
  std::vector<std::string> ids;
  battleData->GetCharacterDataProvider()->GetCharacterData(character.GameItemId())->GetAllTuneUpStatsIds(ids);
  for (const std::string& id : ids) stats.push_back(id.empty() ? nullptr : _dataProvider.GetTuneUpStatsData(id));
}

void TuneUpsFacade::GetTuneUpStatsAtEvolution(const CharacterDataInfo& character, int32_t evolution,
                                              Stats& stats) const {
  Stats all;
  GetAllTuneUpStats(character, all);
  for (int32_t level = 0; level <= evolution && size_t(level) < all.size(); ++level) {
    if (all[size_t(level)]) stats.push_back(all[size_t(level)]);
  }
}

std::shared_ptr<const TuneUpStatsData> TuneUpsFacade::GetUnlockedTuneUpStatsAtEvo(const CharacterDataInfo& character,
                                                                                  int32_t evolution) const {
  Stats all;
  GetAllTuneUpStats(character, all);
  return evolution >= 0 && size_t(evolution) < all.size() ? all[size_t(evolution)] : nullptr;
}

}  // namespace Quib
