#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Common/PublishedMap.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/TagManager.h"

namespace Quib::Battle {

// How a stat grows with quality, level, evolution and promotion. The last entry of a table also applies to everything
// beyond it.
class AttributeData {
 public:
  static const AttributeData EmptyData;

  AttributeData();
  AttributeData(int32_t baseValue, CustomFloatArray qualityMultiplier, CustomFloatArray levelMultiplier,
                CustomFloatArray promotionMultiplier, CustomFloatArray evolutionMultiplier,
                CustomFloatArray evolutionBonus);

  // Rounds up to whole numbers. The boost of gadgets counts before the evolution's bonus, the other boost after it.
  CustomFloat GetStatValue(int32_t quality, int32_t level, int32_t evolution, int32_t promotion,
                           CustomFloat totalGadgetsBoost) const;
  CustomFloat GetStatValue(int32_t quality, int32_t level, int32_t evo, int32_t promotion, CustomFloat boost,
                           CustomFloat totalGadgetsBoost) const;
  int32_t GetIntegerValue(int32_t quality, int32_t level, int32_t evo, int32_t promotion, CustomFloat boost,
                          CustomFloat totalGadgetsBoost) const;

 private:
  int32_t _baseValue;
  CustomFloatArray _qualityMultiplier, _levelMultiplier, _promotionMultiplier, _evolutionMultiplier, _evolutionBonus;
};

// The designers' data for one character.
class CharacterData {
 public:
  std::string CharacterId;
  std::string OverrideCharacterId;  // if set, the screens show this character's model
  std::string CharacterName;
  std::vector<std::string> CombatTags, StatsScreenTags, NemesisTags;
  int32_t MaxPower = 0;
  AttributeData Attack, Defense, Health, Speed, CriticalChance;
  CustomFloat Piercing, CriticalDefense, CriticalDamage, DebuffResistance, DebuffAccuracy;

  CharacterData(std::string characterId, std::string overrideCharacterId, std::string characterName,
                std::vector<std::string> combatTags, std::vector<std::string> statsScreenTags,
                std::vector<std::string> nemesisTags, std::vector<std::string> startingSkillIds,
                std::vector<std::string> evoSkillIdUnlocks, std::vector<std::string> evoTuneUpStatsIds,
                int32_t maxPower, AttributeData attack, AttributeData defense, AttributeData health,
                AttributeData speed, AttributeData criticalChance);
  static CharacterData EmptyData();

  // The tags of its fighters.
  const std::vector<Tag>& FighterTags() const { return _fighterTags; }
  const std::vector<Tag>& FighterNemesisTags() const { return _fighterNemesisTags; }

  // The skills are appended.
  void GetSkillsAtEvolution(int32_t evolution, IVadovSkillDataProvider& skillDataProvider,
                            std::vector<std::string_view>& skills) const;  // texts of this data
  void GetEvolutionSkillUnlocks(std::vector<std::string>& skillUnlocks) const;
  void GetAllUnlockableSkills(std::vector<std::string>& unlockableSkills) const;
  void GetAllTuneUpStatsIds(std::vector<std::string>& unlockableTuneUpStats) const;
  static bool IsValidSkillId(std::string_view skillId);
  static int32_t GetDependencyIndex(const std::vector<std::string>& skillIdList, std::string_view dependencyId);

 private:
  std::vector<Tag> _fighterTags, _fighterNemesisTags;
  std::vector<std::string> _startingSkillIds, _evoSkillIdUnlocks, _evoTuneUpStatsIds, _allUnlockableSkills;
};

// A character's stats as they stand in a file "stats_<id>.json".
struct JsonAttributeData {
  std::string BaseValue;
  std::vector<std::string> QualityMultiplier, LevelMultiplier, EvolutionMultiplier, EvolutionBonus, PromotionMultiplier;
  RECORD(JsonAttributeData)
};
struct JsonCharacterDataFile {
  std::string CharacterId, OverrideCharacterId, CharacterName;
  std::vector<std::string> CombatTags, StatsScreenTags, NemesisTags;
  std::vector<std::string> StartingSkillIds, EvoSkillIdUnlocks, EvoTuneUpStatsIds;
  int32_t MaxPower = 0;
  JsonAttributeData Attack, Defense, Health, Speed, Critical;
  RECORD(JsonCharacterDataFile)
};

struct JsonCharacterDataParser {
  static CharacterData ParseFile(std::string_view json, const IJsonParser& jsonParser);
  static CharacterData ParseFile(const JsonCharacterDataFile& jsonCharacterDataFile);
  static AttributeData CreateAttributeData(const JsonAttributeData& jsonAttributeData);  // throws FormatError
};

class JsonCharacterDataProvider : public IVadovCharacterDataProvider {
 public:
  JsonCharacterDataProvider(std::string version, std::string statsFolder,
                            std::shared_ptr<const IJsonParser> jsonParser);
  const std::string& Version() const override { return _version; }
  const std::shared_ptr<const CharacterData>& GetCharacterData(std::string_view characterId) override;  // FileError
  void Preload(std::string_view characterId) override { GetCharacterData(characterId); }
  static std::string GetCharacterDataKey(std::string_view characterId);

 private:
  std::string _version, _statsFolder;
  std::shared_ptr<const IJsonParser> _jsonParser;
  PublishedMap<std::shared_ptr<const CharacterData>> _loadedCharacters;
};

}  // namespace Quib::Battle
