#include "source/Battle/Model/VadovCharacterFactory.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Common/BattleArena.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringRules.h"

namespace Quib::Battle {

// Bosses have bounds of their own.
#define BOUNDS(stat)                                                                                    \
  isBoss ? EGlobalVadovVariable::Boss##stat##MinPercentage : EGlobalVadovVariable::stat##MinPercentage, \
      isBoss ? EGlobalVadovVariable::Boss##stat##MaxPercentage : EGlobalVadovVariable::stat##MaxPercentage

static VadovCharacterStats CreateStats(const VadovCharacterCtorData& ctorData, const CharacterData& data,
                                       const IGlobalVadovDataProvider& globals, bool isBoss) {
  using enum EGlobalVadovVariable;
  int32_t promotion = RankStarFragmentsConfig::GetStarsByRank(ctorData.Quality, ctorData.PromotionLevel).BuffingStars;
  auto getBoost = [&](EStatBoostType type) { return BattleUtils::GetBoostAmountByType(type, ctorData.BoostsMap); };
  auto getGadgetBoost = [&](EStatBoostType type) {
    return BattleUtils::GetBoostAmountByType(type, ctorData.TotalGadgetBoostsMap);
  };
  auto grow = [&](const AttributeData& attribute, CustomFloat boost, CustomFloat gadgetBoost) {
    return attribute.GetStatValue(ctorData.Quality, ctorData.Level, ctorData.Evolution, promotion, boost, gadgetBoost);
  };
  auto growBoosted = [&](const AttributeData& attribute, EStatBoostType type) {
    return grow(attribute, getBoost(type), getGadgetBoost(type));
  };
  auto add = [&](CustomFloat value, EStatBoostType type) { return value + getBoost(type) + getGadgetBoost(type); };

  CustomFloat critical = grow(data.CriticalChance, CustomFloat::Zero, CustomFloat::Zero) / CustomFloat(100);
  int32_t health = growBoosted(data.Health, EStatBoostType::Health).ToInt();
  return VadovCharacterStats(
      HealthStat(health, globals, BOUNDS(MaxHealth), ctorData.LostHp, ctorData.IsAlive),
      FloatRangeStat(growBoosted(data.Attack, EStatBoostType::Attack), globals, BOUNDS(Attack), true),
      FloatRangeStat(growBoosted(data.Defense, EStatBoostType::Defense), globals, BOUNDS(Defense), true),
      FloatRangeStat(growBoosted(data.Speed, EStatBoostType::Speed), globals, BOUNDS(Speed), true),
      FloatRangeStat(add(data.Piercing, EStatBoostType::Piercing), globals, BOUNDS(Piercing), false),
      FloatRangeStat(add(data.CriticalDamage, EStatBoostType::CriticalDamage), globals, BOUNDS(CriticalDamage), false),
      FloatRangeStat(add(data.CriticalDefense, EStatBoostType::CriticalDefense), globals, BOUNDS(CriticalDefense),
                     false),
      FloatRangeStat(add(data.DebuffResistance, EStatBoostType::DebuffResistance), globals, BOUNDS(DebuffResistance),
                     false),
      FloatRangeStat(add(data.DebuffAccuracy, EStatBoostType::DebuffAccuracy), globals, BOUNDS(DebuffAccuracy), false),
      PercentStat(critical, globals, BOUNDS(CriticalChance)), PercentStat(globals[BaseCounterChance]),
      PercentStat(globals[BaseDodgeChance]), PercentStat(globals[BaseLifestealPercentage]),
      PercentStat(globals[BaseIgnoreDefense]), PercentStat(globals[BaseIgnoreDodge]),
      FloatRangeStat(globals[StatusEffectHealingBase], globals, BOUNDS(StatusEffectHealing), false),
      FloatRangeStat(globals[StatusEffectRecoveryBase], globals, BOUNDS(StatusEffectRecovery), false),
      FloatRangeStat(globals[StatusEffectDamageBase], globals, StatusEffectDamageMinPercentage,
                     StatusEffectDamageMaxPercentage, false),
      FloatRangeStat(globals[StatusEffectDamageResistanceBase], globals, StatusEffectDamageResistanceMinPercentage,
                     StatusEffectDamageResistanceMaxPercentage, false),
      PercentStat(globals[BaseIgnoreCounter]));
}
#undef BOUNDS

static Tag GetGameModeTag(EVadovGameMode gameMode) {
  switch (gameMode) {
    case EVadovGameMode::Zaph:
      return TagManager::StatusEffect::GAME_MODE_ZAPH_RND;
    case EVadovGameMode::AllianceWars:
      return TagManager::StatusEffect::GAME_MODE_ALLIANCE_WARS;
    case EVadovGameMode::Arena:
      return TagManager::StatusEffect::GAME_MODE_ARENA;
    case EVadovGameMode::Brawl:
      return TagManager::StatusEffect::GAME_MODE_BRAWL;
    case EVadovGameMode::Campaign:
      return TagManager::StatusEffect::GAME_MODE_CAMPAIGN;
    case EVadovGameMode::EnduranceTower:
      return TagManager::StatusEffect::GAME_MODE_ENDURANCE_TOWER;
    default:
      throw Engine::OutOfRangeError("There are no battles in the game mode " + Engine::EnumName(gameMode) + ".",
                                    "gameMode");
  }
}

static void PopulateCharacterSkill(IVadovSkillDataProvider& skillProvider, std::string_view skillId, BattleArena& arena,
                                   ActiveSkillList& activeSkills, PassiveSkillList& passiveSkills) {
  const ISkill* skill = skillProvider.GetSkill(skillId).get();
  if (!skill) {
    Engine::Log::Error("Could not find skill with skillId = '" + std::string(skillId) + "'");
  } else if (skill->SkillType == ESkillType::Active) {
    activeSkills.push_back(&arena.Make<VadovActiveSkill>(*skill));
  } else {
    passiveSkills.push_back(&VadovPassiveSkill::Create(*skill, arena));
  }
}

VadovCharacter& VadovCharacterFactory::CreateCharacter(const VadovCharacterCtorData& ctorData,
                                                       const IVadovDataProvider& dataProvider, EVadovGameMode gameMode,
                                                       BattleArena& arena) {
  const CharacterData& data = *dataProvider.GetCharacterDataProvider()->GetCharacterData(ctorData.CharacterId);
  IVadovSkillDataProvider& skillProvider = *dataProvider.GetSkillDataProvider();
  VadovCharacterTags tags;
  tags.AddOrIncreaseTag(data.FighterTags());
  bool isBoss = tags.HasTag(TagManager::TAG_BOSS);
  VadovCharacterStats stats = CreateStats(ctorData, data, *dataProvider.GetGlobalDataProvider(), isBoss);
  tags.AddOrIncreaseTag(ctorData.Team == EVadovTeam::Team1 ? TagManager::TAG_LEFT_TEAM : TagManager::TAG_RIGHT_TEAM);
  tags.AddOrIncreaseTag(GetGameModeTag(gameMode));

  std::vector<std::string_view> skillIds(ctorData.InjectedSkills.begin(), ctorData.InjectedSkills.end());
  data.GetSkillsAtEvolution(ctorData.Evolution, skillProvider, skillIds);
  ActiveSkillList activeSkills;
  PassiveSkillList passiveSkills;
  activeSkills.reserve(skillIds.size());
  passiveSkills.reserve(skillIds.size());
  for (std::string_view id : skillIds) PopulateCharacterSkill(skillProvider, id, arena, activeSkills, passiveSkills);
  return arena.Make<VadovCharacter>(ctorData.CharacterId, data.CharacterName, ctorData.RegionId, ctorData.Level,
                                    ctorData.Quality, ctorData.Evolution, ctorData.PromotionLevel, ctorData.Power,
                                    ctorData.Team, stats, std::move(tags), std::move(activeSkills),
                                    std::move(passiveSkills), data.FighterNemesisTags());
}

static void InjectSkill(VadovCharacter& character, const std::string& skillId, const IVadovDataProvider& dataProvider,
                        BattleArena& arena) {
  ActiveSkillList activeSkills;
  PassiveSkillList passiveSkills;
  PopulateCharacterSkill(*dataProvider.GetSkillDataProvider(), skillId, arena, activeSkills, passiveSkills);
  character.InjectScoringRuleSkills(activeSkills, passiveSkills);
}

// Adds the skill of a scoring rule to each fighter that can score with it, or only to the first fighter on behalf of
// all. Each gets an object of its own, because a skill may have a switch or a cooldown.
void VadovCharacterFactory::InjectScoringRulesSkills(const std::vector<VadovCharacter*>& characters,
                                                     const std::vector<std::shared_ptr<IScoringRule>>& scoringRules,
                                                     const IVadovDataProvider& dataProvider, BattleArena& arena) {
  for (const auto& scoringRule : scoringRules) {
    const auto* rule = dynamic_cast<const InjectableScoringRule*>(scoringRule.get());
    if (!rule) continue;
    auto isScorable = [&](const VadovCharacter* character) { return rule->IsScorable(*character); };
    bool isUnused =
        rule->InjectOnlyOnce && rule->HasCharacterRestrictions() && std::ranges::none_of(characters, isScorable);
    if (isUnused) continue;
    for (VadovCharacter* character : characters) {
      bool isMeant = rule->InjectOnlyOnce ? character == characters.front() : isScorable(character);
      if (isMeant) InjectSkill(*character, rule->InjectableSkill, dataProvider, arena);
    }
  }
}

void VadovCharacterFactory::InjectBattleAchievementSkills(
    VadovCharacter& character, const std::vector<std::shared_ptr<IBattleAchievement>>& battleAchievements,
    const IVadovDataProvider& dataProvider, BattleArena& arena) {
  for (const auto& battleAchievement : battleAchievements) {
    const auto* achievement = dynamic_cast<const InjectableBattleAchievement*>(battleAchievement.get());
    if (!achievement) continue;
    InjectSkill(character, achievement->InjectableSkill, dataProvider, arena);
  }
}

}  // namespace Quib::Battle
