#include "engine/core/EnumCount.h"
#include "source/Battle/DataImport/EffectPhrases.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

using namespace Quib::Battle;

static std::unique_ptr<const BaseEffect> Create(std::string_view name, std::string_view power = "",
                                                std::string_view parameter = "", std::string_view duration = "2",
                                                std::string_view chance = "", std::string_view target = "") {
  return NewVadovEffectFactory::CreateEffect("none", name, duration, chance, power, target, parameter, "x");
}
template <class T>
static const T& As(const std::unique_ptr<const BaseEffect>& effect) {
  const T* typed = effect ? effect->As<T>() : nullptr;
  if (!typed) throw std::runtime_error("It is another effect.");
  return *typed;
}
static std::string Fail(std::string_view name, std::string_view parameter, std::string_view duration,
                        std::string_view chance) {
  try {
    Create(name, "", parameter, duration, chance);
  } catch (const Engine::ArgumentError& error) { return error.what(); }
  return "";
}

TEST(EffectPhrasesTest, EveryEffectHasItsPhrase) {
  std::set<EEffectKind> kinds;
  for (const std::string& phrase : NewVadovEffectFactory::GetPhrases()) {
    for (const char* parameter : {"", "Stun", "Attack"}) {  // an effect reads only its own words
      try {
        if (const auto effect = Create(phrase, "cf(1,0)", parameter)) kinds.insert(effect->Kind);
      } catch (const Engine::Error&) {}
    }
  }
  // All kinds except None, and StatusEffectUnit, which ApplyStatusEffect creates.
  EXPECT_EQ(kinds.size(), Engine::EnumCount<EEffectKind> - 2);
}

TEST(EffectPhrasesTest, EachEffectParsesItsOwnParameters) {
  auto damage = Create("Deal Damage", "cf(12,-1)", "", "instant", "", "All Enemies");
  EXPECT_EQ(As<DamageEffect>(damage).Power, CustomFloat(12, -1));
  EXPECT_FALSE(As<DamageEffect>(damage).CanDealCriticalDamage || As<DamageEffect>(damage).Invisible);
  EXPECT_EQ(damage->Target, ETargetType::AllEnemies);
  EXPECT_EQ(damage->Chance, CustomFloat::One);
  EXPECT_EQ(damage->FeedbackStep, 0);
  EXPECT_TRUE(As<DamageEffect>(Create("deal invisible basic damage")).CanDealCriticalDamage);
  EXPECT_EQ(As<DamagePercentEffect>(Create("deal percent damage")).Power, CustomFloat::One);
  EXPECT_EQ(As<DamagePercentEffect>(Create("deal invisible percent damage")).Power, CustomFloat::Zero);

  auto statuses = Create("apply status effect", "1-2", "Stun, Silence");
  EXPECT_EQ(As<ApplyStatusEffect>(statuses).Amount, Interval<int32_t>(1, 2));
  EXPECT_EQ(As<ApplyStatusEffect>(statuses).Duration,
            (EffectDuration{EDurationTickEvent::TurnEnd, Interval<int32_t>(2)}));
  auto resistance = Create("grant resistance", "", "Stun, critical hit");
  EXPECT_EQ(As<GrantResistanceEffect>(resistance).StatusEffectResistances, std::vector{EStatusEffectType::Stun});
  EXPECT_EQ(As<GrantResistanceEffect>(resistance).VadovEffectResistances, std::vector{EVadovEffectResist::CriticalHit});
  EXPECT_EQ(As<ChangeAbsoluteResistanceEffect>(Create("grant absolute resistance", "", "Stun", "3")).Duration,
            EffectDuration::Permanent());

  auto tags = Create("grant tag", "cf(2,0)", "a, b c");
  EXPECT_TRUE(std::ranges::equal(As<GrantTagEffect>(tags).AppliedTags, std::vector{Tag("a"), Tag("b"), Tag("c")}));
  EXPECT_EQ(As<GrantTagEffect>(tags).Count, 2);
  auto buff = Create("grant special buff", "vfx:Sparkle, icon:Star, noise, sideicon:x", "glow");
  EXPECT_EQ(As<GrantSpecialBuffEffect>(buff).VfxName, "sparkle");
  EXPECT_EQ(As<GrantSpecialBuffEffect>(buff).BuffStackIcon, "star");
  EXPECT_EQ(As<GrantSpecialBuffEffect>(buff).BuffStackSideIcon, "");
  EXPECT_EQ(As<DecreaseCooldownEffect>(Create("decrease cooldown", "", " None ")).SkillId, "");
  EXPECT_EQ(As<DecreaseCooldownEffect>(Create("decrease warm-up", "", " skill_a ")).SkillId, "skill_a");
  EXPECT_EQ(As<StackSkillsEffect>(Create("stack skills", "", "a; b;")).SkillsToStack,
            (std::vector<std::string>{"a", "b", ""}));
  EXPECT_EQ(As<VisualVadovEffect>(Create("Visual Flytext", "p", "q")).EffectName, "Visual Flytext");
}

TEST(EffectPhrasesTest, SharedParametersMustBeValidEvenIfUnused) {
  EXPECT_EQ(Create(""), nullptr);
  EXPECT_EQ(Create("NONE", "", "", "oops"), nullptr);
  EXPECT_EQ(Fail(" none", "", "1", ""), "Invalid effect name:  none");
  EXPECT_EQ(Fail("deal damage", "", "", "oops"), "Invalid duration value found: \"\"");
  EXPECT_EQ(Fail("idle swap", "", "1", "oops"), "Invalid percent string: \"oops\"");
  EXPECT_EQ(Fail("apply status effect", "Stunned", "1", ""),
            "Invalid content string for type 'EStatusEffectType[]': 'Stunned'");
}
