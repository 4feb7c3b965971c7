#pragma once

#include "source/Features/StatBoosts/TuneUpsService.h"

namespace Quib {

class CharacterDataInfo;
class CharacterFacade;
class GICharacter;
class GIMaterial;
class GIRegion;
struct TuneUpStatsData;

// Raises the rank and the evolution of the player's characters.
class TuneUpsFacade : public Engine::Object {
 public:
  using Characters = std::vector<Engine::Ref<CharacterDataInfo>>;
  using Material = std::shared_ptr<GIMaterial>;
  using Stats = std::vector<std::shared_ptr<const TuneUpStatsData>>;

  void Initialize(Engine::Ref<CharacterFacade> /*characterFacade*/) { Engine::NotBuilt("TuneUpsFacade::Initialize"); }
  const Quib::AdvancedTuneUpsConfig& AdvancedTuneUpsConfig() const {
    Engine::NotBuilt("TuneUpsFacade::AdvancedTuneUpsConfig");
  }
  Engine::Event<>& RequestAdvTuneUpCfgFinished() { Engine::NotBuilt("TuneUpsFacade::RequestAdvTuneUpCfgFinished"); }
  bool IsAdvTuneUpAvailable() const { Engine::NotBuilt("TuneUpsFacade::IsAdvTuneUpAvailable"); }
  void UpgradeCharacterQuality(const std::string& /*characterId*/, const std::string& /*recipeId*/) {
    Engine::NotBuilt("TuneUpsFacade::UpgradeCharacterQuality");
  }
  void UpgradeCharacterEvolution(const std::string& /*characterId*/, const std::string& /*recipeId*/) {
    Engine::NotBuilt("TuneUpsFacade::UpgradeCharacterEvolution");
  }

  // ---- Atoms. Null: there is none
  void RequestCollectAtoms(Engine::Callback<void()> /*collected*/, Engine::Callback<void()> /*failed*/) {
    Engine::NotBuilt("TuneUpsFacade::RequestCollectAtoms");
  }
  Characters GetMaxedOutCharacters() const {  // with pieces left over
    Engine::NotBuilt("TuneUpsFacade::GetMaxedOutCharacters");
  }
  Material GetAtomMaterial(const std::string& /*regionId*/) const {
    Engine::NotBuilt("TuneUpsFacade::GetAtomMaterial");
  }
  Material GetAtomMaterialFromCacheById(const std::string& /*materialId*/) const {
    Engine::NotBuilt("TuneUpsFacade::GetAtomMaterialFromCacheById");
  }
  bool IsItemAnAtom(const std::string& /*itemId*/) const { Engine::NotBuilt("TuneUpsFacade::IsItemAnAtom"); }
  int16_t GetAtomMultiplier(const CharacterDataInfo& /*character*/) const {  // -1: unknown
    Engine::NotBuilt("TuneUpsFacade::GetAtomMultiplier");
  }
  std::string GetLocalizedRegionName(const std::string& /*materialId*/) const {
    Engine::NotBuilt("TuneUpsFacade::GetLocalizedRegionName");
  }
  Material GetMaterialById(const std::string& /*id*/) const { Engine::NotBuilt("TuneUpsFacade::GetMaterialById"); }
  std::shared_ptr<GIRegion> GetRegionById(const std::string& /*id*/) const {
    Engine::NotBuilt("TuneUpsFacade::GetRegionById");
  }

  // ---- What evolutions bring
  void GetTuneUpStatsAtEvolution(const CharacterDataInfo& /*character*/, int32_t /*evolution*/,
                                 Stats& /*stats*/) const {
    Engine::NotBuilt("TuneUpsFacade::GetTuneUpStatsAtEvolution");
  }
  void GetAllTuneUpStats(const CharacterDataInfo& /*character*/, Stats& /*stats*/) const {
    Engine::NotBuilt("TuneUpsFacade::GetAllTuneUpStats");
  }
  std::shared_ptr<const TuneUpStatsData> GetUnlockedTuneUpStatsAtEvo(const CharacterDataInfo& /*character*/,
                                                                     int32_t /*evolution*/) const {
    Engine::NotBuilt("TuneUpsFacade::GetUnlockedTuneUpStatsAtEvo");
  }

 protected:
  TuneUpsFacade() = default;
};

}  // namespace Quib
