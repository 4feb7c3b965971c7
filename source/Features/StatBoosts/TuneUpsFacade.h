#pragma once

#include <map>

#include "source/Features/StatBoosts/TuneUpsService.h"
#include "source/Game/BattleData/TuneUpStatsDataProvider.h"

namespace Quib {

class CharacterDataInfo;
class CharacterFacade;
class GameItemFacade;
class GIMaterial;
class GIRegion;
class InventoryFacade;
class RegionFacade;
struct DataModelUpdated;

// Raises the rank and the evolution of the player's characters.
class TuneUpsFacade : public Engine::Object {
 public:
  using Characters = std::vector<std::shared_ptr<CharacterDataInfo>>;
  using Material = std::shared_ptr<GIMaterial>;
  using Stats = std::vector<std::shared_ptr<const TuneUpStatsData>>;

  TuneUpsFacade(Engine::Ref<TuneUpsService> tuneUpsService, Engine::Ref<InventoryFacade> inventoryFacade,
                Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<RegionFacade> regionFacade);
  void Initialize(Engine::Ref<CharacterFacade> characterFacade);

  const Quib::AdvancedTuneUpsConfig& AdvancedTuneUpsConfig() const { return _tuneUpsService->AdvancedTuneUpsConfig; }
  Engine::Event<>& RequestAdvTuneUpCfgFinished() { return _tuneUpsService->RequestAdvTuneUpCfgFinished; }
  bool IsAdvTuneUpAvailable() const;
  // These return whether a request was sent.
  bool UpgradeCharacterQuality(const std::string& characterId, const std::string& recipeId);
  bool UpgradeCharacterEvolution(const std::string& characterId, const std::string& recipeId);
  // True until the character's new state has been loaded, also after a failure.
  bool IsUpgrading(const std::string& characterId) const { return _tuneUpsService->IsUpgrading(characterId); }

  // ---- Atoms. Null: there is none

  void RequestCollectAtoms(Engine::Callback<void()> collected, Engine::Callback<void()> failed);
  Characters GetMaxedOutCharacters() const;  // those that have pieces left over
  Material GetAtomMaterial(const std::string& regionId) const;
  Material GetAtomMaterialFromCacheById(const std::string& materialId) const { return GetMaterialById(materialId); }
  bool IsItemAnAtom(const std::string& itemId) const;
  int16_t GetAtomMultiplier(const CharacterDataInfo& character) const;  // -1 if unknown
  std::string GetLocalizedRegionName(const std::string& materialId) const;
  Material GetMaterialById(const std::string& id) const;
  std::shared_ptr<GIRegion> GetRegionById(const std::string& id) const;

  // ---- The stats that the evolutions of a character bring, from the first one on. These functions add to the list

  void GetTuneUpStatsAtEvolution(const CharacterDataInfo& character, int32_t evolution, Stats& stats) const;
  // Adds one entry for each evolution, null if it brings no stats.
  void GetAllTuneUpStats(const CharacterDataInfo& character, Stats& stats) const;
  std::shared_ptr<const TuneUpStatsData> GetUnlockedTuneUpStatsAtEvo(const CharacterDataInfo& character,
                                                                     int32_t evolution) const;

 private:
  void ReadAtoms();
  void HandleDataModel(const DataModelUpdated& message);
  std::shared_ptr<GIRegion> RegionOf(const Material& material) const;

  Engine::Ref<TuneUpsService> _tuneUpsService;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<RegionFacade> _regionFacade;
  Engine::Ref<CharacterFacade> _characterFacade;
  mutable TuneUpStatsDataProvider _dataProvider;
  std::map<std::string, Material> _atomMaterialsByRegion;
};

}  // namespace Quib
