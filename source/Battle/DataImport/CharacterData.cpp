#include "source/Battle/DataImport/CharacterData.h"

#include "engine/core/Error.h"
#include "source/Battle/Skills/ISkill.h"

namespace Quib::Battle {

DESCRIBE(JsonAttributeData, void, BaseValue, QualityMultiplier, LevelMultiplier, EvolutionMultiplier, EvolutionBonus,
         PromotionMultiplier);
DESCRIBE(JsonCharacterDataFile, void, CharacterId, OverrideCharacterId, CharacterName, CombatTags, StatsScreenTags,
         NemesisTags, StartingSkillIds, EvoSkillIdUnlocks, EvoTuneUpStatsIds, MaxPower, Attack, Defense, Health, Speed,
         Critical);

static const CustomFloatArray _one({1}, {0});  // this file's own: another file's may be made later
const AttributeData AttributeData::EmptyData;

AttributeData::AttributeData() : AttributeData(0, _one, _one, _one, _one, _one) {}

AttributeData::AttributeData(int32_t baseValue, CustomFloatArray qualityMultiplier, CustomFloatArray levelMultiplier,
                             CustomFloatArray promotionMultiplier, CustomFloatArray evolutionMultiplier,
                             CustomFloatArray evolutionBonus)
    : _baseValue(baseValue),
      _qualityMultiplier(std::move(qualityMultiplier)),
      _levelMultiplier(std::move(levelMultiplier)),
      _promotionMultiplier(std::move(promotionMultiplier)),
      _evolutionMultiplier(std::move(evolutionMultiplier)),
      _evolutionBonus(std::move(evolutionBonus)) {}

CustomFloat AttributeData::GetStatValue(int32_t quality, int32_t level, int32_t evolution, int32_t promotion,
                                        CustomFloat totalGadgetsBoost) const {
  Engine::NotBuilt("AttributeData::GetStatValue");
}
CustomFloat AttributeData::GetStatValue(int32_t quality, int32_t level, int32_t evo, int32_t promotion,
                                        CustomFloat boost, CustomFloat totalGadgetsBoost) const {
  Engine::NotBuilt("AttributeData::GetStatValue");
}
int32_t AttributeData::GetIntegerValue(int32_t quality, int32_t level, int32_t evo, int32_t promotion,
                                       CustomFloat boost, CustomFloat totalGadgetsBoost) const {
  Engine::NotBuilt("AttributeData::GetIntegerValue");
}
CharacterData::CharacterData(std::string characterId, std::string overrideCharacterId, std::string characterName,
                             std::vector<std::string> combatTags, std::vector<std::string> statsScreenTags,
                             std::vector<std::string> nemesisTags, std::vector<std::string> startingSkillIds,
                             std::vector<std::string> evoSkillIdUnlocks, std::vector<std::string> evoTuneUpStatsIds,
                             int32_t maxPower, AttributeData attack, AttributeData defense, AttributeData health,
                             AttributeData speed, AttributeData criticalChance) {
  Engine::NotBuilt("CharacterData::CharacterData");
}
CharacterData CharacterData::EmptyData() { Engine::NotBuilt("CharacterData::EmptyData"); }
void CharacterData::GetSkillsAtEvolution(int32_t evolution, IVadovSkillDataProvider& skillDataProvider,
                                         std::vector<std::string>& skills) const {
  Engine::NotBuilt("CharacterData::GetSkillsAtEvolution");
}
void CharacterData::GetEvolutionSkillUnlocks(std::vector<std::string>& skillUnlocks) const {
  Engine::NotBuilt("CharacterData::GetEvolutionSkillUnlocks");
}
void CharacterData::GetAllUnlockableSkills(std::vector<std::string>& unlockableSkills) const {
  Engine::NotBuilt("CharacterData::GetAllUnlockableSkills");
}
void CharacterData::GetAllTuneUpStatsIds(std::vector<std::string>& unlockableTuneUpStats) const {
  Engine::NotBuilt("CharacterData::GetAllTuneUpStatsIds");
}
bool CharacterData::IsValidSkillId(std::string_view skillId) { Engine::NotBuilt("CharacterData::IsValidSkillId"); }
int32_t CharacterData::GetDependencyIndex(const std::vector<std::string>& skillIdList, std::string_view dependencyId) {
  Engine::NotBuilt("CharacterData::GetDependencyIndex");
}
CharacterData JsonCharacterDataParser::ParseFile(std::string_view json, const IJsonParser& jsonParser) {
  Engine::NotBuilt("JsonCharacterDataParser::ParseFile");
}
CharacterData JsonCharacterDataParser::ParseFile(const JsonCharacterDataFile& jsonCharacterDataFile) {
  Engine::NotBuilt("JsonCharacterDataParser::ParseFile");
}
AttributeData JsonCharacterDataParser::CreateAttributeData(const JsonAttributeData& jsonAttributeData) {
  Engine::NotBuilt("JsonCharacterDataParser::CreateAttributeData");
}
JsonCharacterDataProvider::JsonCharacterDataProvider(std::string version, std::string statsFolder,
                                                     std::shared_ptr<const IJsonParser> jsonParser) {
  Engine::NotBuilt("JsonCharacterDataProvider::JsonCharacterDataProvider");
}
std::shared_ptr<const CharacterData> JsonCharacterDataProvider::GetCharacterData(std::string_view characterId) {
  Engine::NotBuilt("JsonCharacterDataProvider::GetCharacterData");
}
std::string JsonCharacterDataProvider::GetCharacterDataKey(std::string_view characterId) {
  Engine::NotBuilt("JsonCharacterDataProvider::GetCharacterDataKey");
}

}  // namespace Quib::Battle
