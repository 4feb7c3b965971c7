/*
 * Carries a character's stats from the parsed JSON into a data asset, and from the asset into the
 * battle's own CharacterData. ImportFromJSon fills the asset's fields and turns the texts of each
 * attribute into numbers; GetCharacterData later builds the battle record from those fields
 * without parsing anything. Number tables pass through SimpleCustomFloatArray, which narrows
 * values to 32 bits on import and widens them again on the way out. Bad or oversized numbers
 * therefore show up at import, as exceptions.
 */
#include "source/Game/BattleData/StatsDataAsset.h"

#include "engine/core/Error.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/DataImport/CharacterData.h"

namespace Quib {

using Battle::CustomFloatArray;

DESCRIBE(SimpleCustomFloatArray, void, values, exponents);
DESCRIBE(StatsAttributeData, void, BaseValueInt, QualityMultiplierArray, LevelMultiplierArray, EvolutionMultiplierArray,
         PromotionMultiplierArray, EvolutionBonusArray);
DESCRIBE(StatsDataAsset, Engine::DataAsset, CharacterId, OverrideCharacterId, CharacterName, CombatTags,
         StatsScreenTags, NemesisTags, StartingSkillIds, EvoSkillIdUnlocks, EvoTuneUpStatsIds, MaxPower, Attack,
         Defense, Health, Speed, Critical);

SimpleCustomFloatArray::SimpleCustomFloatArray(const CustomFloatArray& numbers) : exponents(numbers.Exponents) {
  for (int64_t value : numbers.Values) {
    // The cast to 32 bits and back must give the same number. 3000000000 would come back as
    // -1294967296, so it throws instead of being stored wrongly.
    if (value != int32_t(value)) {
      throw Engine::OverflowError(std::to_string(value) + " has more digits than a data asset can keep.");
    }
    values.push_back(int32_t(value));
  }
}

SimpleCustomFloatArray::operator CustomFloatArray() const { return {{values.begin(), values.end()}, exponents}; }

void StatsDataAsset::ImportFromJSon(const Battle::JsonCharacterDataFile& jsonStatsFile) {
  const Battle::JsonCharacterDataFile& file = jsonStatsFile;
  CharacterId = file.CharacterId;
  OverrideCharacterId = file.OverrideCharacterId;
  CharacterName = file.CharacterName;
  CombatTags = file.CombatTags;
  StatsScreenTags = file.StatsScreenTags;
  NemesisTags = file.NemesisTags;
  StartingSkillIds = file.StartingSkillIds;
  EvoSkillIdUnlocks = file.EvoSkillIdUnlocks;
  EvoTuneUpStatsIds = file.EvoTuneUpStatsIds;
  MaxPower = file.MaxPower;
  // The fields above are already overwritten when one of these calls throws, so after an exception
  // the asset holds a mixture of new and old data.
  Attack = ImportFromJSon(file.Attack);
  Defense = ImportFromJSon(file.Defense);
  Health = ImportFromJSon(file.Health);
  Speed = ImportFromJSon(file.Speed);
  Critical = ImportFromJSon(file.Critical);
}

StatsAttributeData StatsDataAsset::ImportFromJSon(const Battle::JsonAttributeData& jsonAttributeData) {
  const Battle::JsonAttributeData& data = jsonAttributeData;
  StatsAttributeData attribute;
  if (!Battle::ReadInteger(data.BaseValue, attribute.BaseValueInt)) {
    throw Engine::FormatError("The base value '" + data.BaseValue + "' is no whole number.");
  }
  // Parses the texts at the battle's full width first; the narrowing in the constructor then
  // rejects what doesn't fit.
  auto read = [](const std::vector<std::string>& texts) {
    return SimpleCustomFloatArray(CustomFloatArray::ParseArray(texts));
  };
  attribute.QualityMultiplierArray = read(data.QualityMultiplier);
  attribute.LevelMultiplierArray = read(data.LevelMultiplier);
  attribute.EvolutionMultiplierArray = read(data.EvolutionMultiplier);
  attribute.PromotionMultiplierArray = read(data.PromotionMultiplier);
  attribute.EvolutionBonusArray = read(data.EvolutionBonus);
  return attribute;
}

Battle::CharacterData StatsDataAsset::GetCharacterData() const {
  return Battle::CharacterData(CharacterId, OverrideCharacterId, CharacterName, CombatTags, StatsScreenTags,
                               NemesisTags, StartingSkillIds, EvoSkillIdUnlocks, EvoTuneUpStatsIds, MaxPower,
                               CreateAttributeData(Attack), CreateAttributeData(Defense), CreateAttributeData(Health),
                               CreateAttributeData(Speed), CreateAttributeData(Critical));
}

Battle::AttributeData StatsDataAsset::CreateAttributeData(const StatsAttributeData& data) {
  // Promotion goes before evolution here, the reverse of their order in StatsAttributeData. The
  // tables share one type, so the compiler can't notice two swapped arguments.
  return Battle::AttributeData(
      data.BaseValueInt, CustomFloatArray(data.QualityMultiplierArray), CustomFloatArray(data.LevelMultiplierArray),
      CustomFloatArray(data.PromotionMultiplierArray), CustomFloatArray(data.EvolutionMultiplierArray),
      CustomFloatArray(data.EvolutionBonusArray));
}

}  // namespace Quib
