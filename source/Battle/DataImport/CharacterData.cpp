#include "source/Battle/DataImport/CharacterData.h"

#include <algorithm>
#include <iterator>

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/DataImport/DataFiles.h"
#include "source/Battle/Skills/ISkill.h"

namespace Quib::Battle {

DESCRIBE(JsonAttributeData, void, BaseValue, QualityMultiplier, LevelMultiplier, EvolutionMultiplier, EvolutionBonus,
         PromotionMultiplier);
DESCRIBE(JsonCharacterDataFile, void, CharacterId, OverrideCharacterId, CharacterName, CombatTags, StatsScreenTags,
         NemesisTags, StartingSkillIds, EvoSkillIdUnlocks, EvoTuneUpStatsIds, MaxPower, Attack, Defense, Health, Speed,
         Critical);

static const CustomFloatArray _one({1}, {0});  // not CustomFloatArray::One, which may be initialised later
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

static CustomFloat GetEntry(const CustomFloatArray& table, int32_t index) {
  if (index < 0 || table.Length() == 0) {
    throw Engine::OutOfRangeError("A stat has no value for " + std::to_string(index) + ".", "index");
  }
  return table[size_t(std::min(index, table.Length() - 1))];
}

CustomFloat AttributeData::GetStatValue(int32_t quality, int32_t level, int32_t evolution, int32_t promotion,
                                        CustomFloat totalGadgetsBoost) const {
  CustomFloat promotionFactor =
      _promotionMultiplier.Length() > 0 ? GetEntry(_promotionMultiplier, promotion) : CustomFloat::One;
  CustomFloat value = CustomFloat(_baseValue) * GetEntry(_qualityMultiplier, quality) *
                      GetEntry(_levelMultiplier, level) * promotionFactor * GetEntry(_evolutionMultiplier, evolution) *
                      (1 + totalGadgetsBoost);
  return (value + GetEntry(_evolutionBonus, evolution)).Ceiling();
}

CustomFloat AttributeData::GetStatValue(int32_t quality, int32_t level, int32_t evo, int32_t promotion,
                                        CustomFloat boost, CustomFloat totalGadgetsBoost) const {
  return (GetStatValue(quality, level, evo, promotion, totalGadgetsBoost) * (1 + boost)).Ceiling();
}

int32_t AttributeData::GetIntegerValue(int32_t quality, int32_t level, int32_t evo, int32_t promotion,
                                       CustomFloat boost, CustomFloat totalGadgetsBoost) const {
  return GetStatValue(quality, level, evo, promotion, boost, totalGadgetsBoost).ToInt();
}

CharacterData::CharacterData(std::string characterId, std::string overrideCharacterId, std::string characterName,
                             std::vector<std::string> combatTags, std::vector<std::string> statsScreenTags,
                             std::vector<std::string> nemesisTags, std::vector<std::string> startingSkillIds,
                             std::vector<std::string> evoSkillIdUnlocks, std::vector<std::string> evoTuneUpStatsIds,
                             int32_t maxPower, AttributeData attack, AttributeData defense, AttributeData health,
                             AttributeData speed, AttributeData criticalChance)
    : CharacterId(std::move(characterId)),
      OverrideCharacterId(std::move(overrideCharacterId)),
      CharacterName(std::move(characterName)),
      CombatTags(std::move(combatTags)),
      StatsScreenTags(std::move(statsScreenTags)),
      NemesisTags(std::move(nemesisTags)),
      MaxPower(maxPower),
      Attack(std::move(attack)),
      Defense(std::move(defense)),
      Health(std::move(health)),
      Speed(std::move(speed)),
      CriticalChance(std::move(criticalChance)),
      _fighterTags(CombatTags.begin(), CombatTags.end()),
      _fighterNemesisTags(NemesisTags.begin(), NemesisTags.end()),
      _startingSkillIds(std::move(startingSkillIds)),
      _evoSkillIdUnlocks(std::move(evoSkillIdUnlocks)),
      _evoTuneUpStatsIds(std::move(evoTuneUpStatsIds)),
      _allUnlockableSkills(_startingSkillIds) {
  std::ranges::copy_if(_evoSkillIdUnlocks, std::back_inserter(_allUnlockableSkills), IsValidSkillId);
}

CharacterData CharacterData::EmptyData() {
  const std::vector<std::string> empty = {""};
  return CharacterData("", "", "", empty, empty, empty, empty, empty, empty, 0, AttributeData::EmptyData,
                       AttributeData::EmptyData, AttributeData::EmptyData, AttributeData::EmptyData,
                       AttributeData::EmptyData);
}

void CharacterData::GetSkillsAtEvolution(int32_t evolution, IVadovSkillDataProvider& skillDataProvider,
                                         std::vector<std::string_view>& skills) const {
  const auto first = std::ptrdiff_t(skills.size());
  skills.insert(skills.end(), _startingSkillIds.begin(), _startingSkillIds.end());
  for (int32_t i = 0; i <= evolution && i < int32_t(_evoSkillIdUnlocks.size()); ++i) {
    const std::string& id = _evoSkillIdUnlocks[size_t(i)];
    if (!IsValidSkillId(id)) continue;
    const ISkill* skill = skillDataProvider.GetSkill(id).get();
    if (!skill) {
      Engine::Log::Error("[GetSkillsAtEvolution] No data found for skill " + id);
    } else if (skill->Dependency.empty()) {
      skills.push_back(id);
    } else {
      auto isUpgraded = [&](std::string_view other) {
        return Engine::CompareText(other, skill->Dependency, true) == 0;
      };
      std::replace_if(skills.begin() + first, skills.end(), isUpgraded, id);
    }
  }
}

void CharacterData::GetEvolutionSkillUnlocks(std::vector<std::string>& skillUnlocks) const {
  skillUnlocks.insert(skillUnlocks.end(), _evoSkillIdUnlocks.begin(), _evoSkillIdUnlocks.end());
}

void CharacterData::GetAllUnlockableSkills(std::vector<std::string>& unlockableSkills) const {
  unlockableSkills.insert(unlockableSkills.end(), _allUnlockableSkills.begin(), _allUnlockableSkills.end());
}

void CharacterData::GetAllTuneUpStatsIds(std::vector<std::string>& unlockableTuneUpStats) const {
  unlockableTuneUpStats.insert(unlockableTuneUpStats.end(), _evoTuneUpStatsIds.begin(), _evoTuneUpStatsIds.end());
}

bool CharacterData::IsValidSkillId(std::string_view skillId) {
  return !skillId.empty() && Engine::CompareText(TrimBlanks(skillId), "none", true) != 0;
}

int32_t CharacterData::GetDependencyIndex(const std::vector<std::string>& skillIdList, std::string_view dependencyId) {
  auto isMeant = [&](const std::string& id) { return Engine::CompareText(id, dependencyId, true) == 0; };
  auto found = std::ranges::find_if(skillIdList, isMeant);
  return found == skillIdList.end() ? -1 : int32_t(found - skillIdList.begin());
}

CharacterData JsonCharacterDataParser::ParseFile(std::string_view json, const IJsonParser& jsonParser) {
  return ParseFile(jsonParser.FromJson<JsonCharacterDataFile>(json));
}

CharacterData JsonCharacterDataParser::ParseFile(const JsonCharacterDataFile& jsonCharacterDataFile) {
  const JsonCharacterDataFile& file = jsonCharacterDataFile;
  return CharacterData(file.CharacterId, file.OverrideCharacterId, file.CharacterName, file.CombatTags,
                       file.StatsScreenTags, file.NemesisTags, file.StartingSkillIds, file.EvoSkillIdUnlocks,
                       file.EvoTuneUpStatsIds, file.MaxPower, CreateAttributeData(file.Attack),
                       CreateAttributeData(file.Defense), CreateAttributeData(file.Health),
                       CreateAttributeData(file.Speed), CreateAttributeData(file.Critical));
}

AttributeData JsonCharacterDataParser::CreateAttributeData(const JsonAttributeData& jsonAttributeData) {
  const JsonAttributeData& data = jsonAttributeData;
  int32_t baseValue = 0;
  if (!ReadInteger(data.BaseValue, baseValue)) {
    throw Engine::FormatError("The base value '" + data.BaseValue + "' isn't a whole number.");
  }
  return AttributeData(
      baseValue, CustomFloatArray::ParseArray(data.QualityMultiplier),
      CustomFloatArray::ParseArray(data.LevelMultiplier), CustomFloatArray::ParseArray(data.PromotionMultiplier),
      CustomFloatArray::ParseArray(data.EvolutionMultiplier), CustomFloatArray::ParseArray(data.EvolutionBonus));
}

JsonCharacterDataProvider::JsonCharacterDataProvider(std::string version, std::string statsFolder,
                                                     std::shared_ptr<const IJsonParser> jsonParser)
    : _version(std::move(version)), _statsFolder(std::move(statsFolder)), _jsonParser(std::move(jsonParser)) {}

const std::shared_ptr<const CharacterData>& JsonCharacterDataProvider::GetCharacterData(std::string_view characterId) {
  if (const auto* known = _loadedCharacters.Find(characterId)) return *known;
  if (!IsFileName(characterId)) throw Engine::FileError("This isn't a valid character id.", std::string(characterId));
  auto character = ParseFileAt(_statsFolder + GetCharacterDataKey(characterId) + ".json", [&](const std::string& json) {
    return std::make_shared<const CharacterData>(JsonCharacterDataParser::ParseFile(json, *_jsonParser));
  });
  return _loadedCharacters.Add(characterId, std::move(character));
}

std::string JsonCharacterDataProvider::GetCharacterDataKey(std::string_view characterId) {
  return "stats_" + std::string(characterId);
}

}  // namespace Quib::Battle
