#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "source/Battle/Skills/Enumerations.h"
#include "source/Common/Localization/LocalizationService.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

using namespace Battle;

struct BattleTextsTest : testing::Test, TestScene {
  Engine::Ref<LocalizationService> Texts;
  BattleTextsTest() {
    Load("");
    LocalizationService::ShowLocalizationKeysOnly = true;  // each text is its own key
    Texts = Glidan::ServiceFactory::Instance().Resolve<LocalizationService>();
  }
};

TEST_F(BattleTextsTest, EachThingHasItsKey) {
  const std::pair<std::string, std::string> cases[] = {
      {Texts->GetSkillName("jump"), "skill_name_jump"},
      {Texts->GetSkillName("jump", "v2"), "skill_name_v2_jump"},
      {Texts->GetSkillTypeDescription(ESkillType::Active, true), "char_description_skill_basic_attack"},
      {Texts->GetSkillTypeDescription(ESkillType::Invisible), "-"},
      {Texts->GetSynergySkillTitle(ESkillType::Rivalry, "jump", ""), "char_skill_nemesis"},
      {Texts->GetStatName(ECharacterStat::Defense), "info_effect_change_defense_power"},
      {Texts->GetStatName(ECharacterStat::IgnoreDodge), "UNKNOWN STAT: IgnoreDodge"},
      {Texts->GetLocalizedStatusEffectName(EStatusEffectType::DebuffAccuracyDown),
       "info_status_effect_debuff_accuracy_down"},
      {Texts->GetLocalizedStatusEffectName(EStatusEffectType::Sturdy), "info_status_effect_status_sturdy"},
      {Texts->GetLocalizedStatusEffectName(EStatusEffectType::DamageResistanceUp),
       "info_status_effect_status_damage_resistance_up"},
      {Texts->GetLocalizedStatusEffectName(EStatusEffectType::IdleSwap), "info_status_effect_idleswap"},
      {Texts->GetGrantResistTypeName(EVadovEffectResist::StealStatusEffect),
       "info_grant_resist_vadov_effect_steal_status_effect"},
      {Texts->GetResistEffectDescription(EVadovEffectResist::PercentDamage), "info_resist_vadov_effect_percentdamage"},
      {Texts->GetLocalizedStatusEffectDescription(EStatusEffectType::Stun, 2), "info_status_effect_desc_stun"},
      {Texts->GetLocalizedGachaInfoTitle(""), ""},
  };
  for (const auto& [text, key] : cases) EXPECT_EQ(text, key);
  EXPECT_THROW(LocalizationService::GetStatChangeAmount(EStatusEffectType::Stun), Engine::OutOfRangeError);
}

TEST_F(BattleTextsTest, DescriptionsTellWhatTheSkillDoesInTheseHands) {
  LocalizationCharacterAttributes owner;
  owner.Attack = 1234;
  owner.Health = 2'000'000'000;
  owner.CriticalChance = 0;
  const std::pair<std::string, std::string> cases[] = {
      {"[150-attack] and [50-criticalchance]", "1851 and 0"},
      {"[150-Attack] [x-attack] [150-attack", "[150-Attack] [x-attack] [150-attack"},
      {"[[200-health]]", "[4000000000]"},
      {"[99999999999-attack] [-5-attack] []", "[99999999999-attack] [-5-attack] []"},
  };
  for (const auto& [told, read] : cases) {
    EXPECT_EQ(Texts->GetSkillDescription(told, "", owner), "skill_desc_" + read);
  }
}

}  // namespace
}  // namespace Quib
