#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

namespace Battle {
class AttributeData;
class CharacterData;
struct CustomFloatArray;
struct JsonAttributeData;
struct JsonCharacterDataFile;
}  // namespace Battle

// A table of decimal numbers as data assets store it, half as large as the battle's own.
struct SimpleCustomFloatArray {
  std::vector<int32_t> values;
  std::vector<int8_t> exponents;

  SimpleCustomFloatArray() = default;
  // OverflowError: a number has too many digits.
  explicit SimpleCustomFloatArray(const Battle::CustomFloatArray& numbers);
  explicit operator Battle::CustomFloatArray() const;
  RECORD(SimpleCustomFloatArray)
};

struct StatsAttributeData {
  int32_t BaseValueInt = 0;
  SimpleCustomFloatArray QualityMultiplierArray, LevelMultiplierArray, EvolutionMultiplierArray,
      PromotionMultiplierArray, EvolutionBonusArray;
  RECORD(StatsAttributeData)
};

// The designers' data for one character: the asset "stats_<id>".
struct StatsDataAsset : Engine::DataAsset {
  std::string CharacterId, OverrideCharacterId, CharacterName;
  std::vector<std::string> CombatTags, StatsScreenTags, NemesisTags;
  std::vector<std::string> StartingSkillIds, EvoSkillIdUnlocks, EvoTuneUpStatsIds;
  int32_t MaxPower = 0;
  StatsAttributeData Attack, Defense, Health, Speed, Critical;

  void ImportFromJSon(const Battle::JsonCharacterDataFile& jsonStatsFile);  // throws FormatError, OverflowError
  static StatsAttributeData ImportFromJSon(const Battle::JsonAttributeData& jsonAttributeData);
  Battle::CharacterData GetCharacterData() const;
  static Battle::AttributeData CreateAttributeData(const StatsAttributeData& data);
  DESCRIBED(StatsDataAsset)
};

}  // namespace Quib
