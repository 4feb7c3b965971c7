/*
 * Compares the texts shown for skills, stats and status effects with the localization keys they
 * are built from. The fixture prepares a scene and makes the localization service return keys, so
 * the expected strings don't depend on a translation. Both tests walk a table of pairs, the text
 * produced first and the text expected second.
 */
#include <gtest/gtest.h>

#include "source/Battle/Skills/Enumerations.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

using namespace Battle;

struct BattleTextsTest : testing::Test, TestScene {
  BattleTextsTest() {
    Load("");
    LocalizationService::ShowLocalizationKeysOnly = true;  // each text is its own key
  }
};

TEST_F(BattleTextsTest, EachTextHasItsKey) {
  // Keys are not derived in one uniform way, so a renamed enumerator can change a key.
  // DebuffAccuracyDown becomes debuff_accuracy_down, Sturdy gains a status_ prefix and IdleSwap
  // turns into idleswap without an underscore.
  const std::pair<std::string, std::string> cases[] = {
      {GetSkillName("jump"), "skill_name_jump"},
      {GetSkillName("jump", "v2"), "skill_name_v2_jump"},
      {GetSkillTypeDescription(ESkillType::Active, true), "char_description_skill_basic_attack"},
      {GetSkillTypeDescription(ESkillType::Invisible), "-"},
      {GetSynergySkillTitle(ESkillType::Rivalry, "jump", ""), "char_skill_nemesis"},
      {GetStatName(ECharacterStat::Defense), "info_effect_change_defense_power"},
      {GetStatName(ECharacterStat::IgnoreDodge), "UNKNOWN STAT: IgnoreDodge"},
      {GetLocalizedStatusEffectName(EStatusEffectType::DebuffAccuracyDown), "info_status_effect_debuff_accuracy_down"},
      {GetLocalizedStatusEffectName(EStatusEffectType::Sturdy), "info_status_effect_status_sturdy"},
      {GetLocalizedStatusEffectName(EStatusEffectType::DamageResistanceUp),
       "info_status_effect_status_damage_resistance_up"},
      {GetLocalizedStatusEffectName(EStatusEffectType::IdleSwap), "info_status_effect_idleswap"},
      {GetGrantResistTypeName(EVadovEffectResist::StealStatusEffect),
       "info_grant_resist_vadov_effect_steal_status_effect"},
      {GetResistEffectDescription(EVadovEffectResist::PercentDamage), "info_resist_vadov_effect_percentdamage"},
      {GetLocalizedStatusEffectDescription(EStatusEffectType::Stun, 2), "info_status_effect_desc_stun"},
  };
  for (const auto& [text, key] : cases) EXPECT_EQ(text, key);
}

TEST_F(BattleTextsTest, SkillDescriptionsContainTheCharactersValues) {
  LocalizationCharacterAttributes owner;
  owner.Attack = 1234;
  owner.Health = 2'000'000'000;
  owner.CriticalChance = 0;
  // A placeholder [percent-stat] becomes that share of the owner's stat: 150 percent of 1234 is
  // 1851. 200 percent of 2000000000 gives 4000000000, which doesn't fit in 32 signed bits. Capital
  // letters, a negative or oversized percentage and an unclosed bracket leave the text as it was.
  const std::pair<std::string, std::string> cases[] = {
      {"[150-attack] and [50-criticalchance]", "1851 and 0"},
      {"[150-Attack] [x-attack] [150-attack", "[150-Attack] [x-attack] [150-attack"},
      {"[[200-health]]", "[4000000000]"},
      {"[99999999999-attack] [-5-attack] []", "[99999999999-attack] [-5-attack] []"},
  };
  for (const auto& [text, shown] : cases) { EXPECT_EQ(GetSkillDescription(text, "", owner), "skill_desc_" + shown); }
}

}  // namespace
}  // namespace Quib
