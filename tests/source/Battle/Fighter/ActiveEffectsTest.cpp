#include "source/Battle/Model/ActiveEffects.h"

#include <gtest/gtest.h>

#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;
using enum EDurationTickEvent;

// A duel in which each test puts its own statuses on the fighters.
struct ActiveEffectsTest : testing::Test, OneAgainstOne {
  ActiveStatusEffect& Put(EStatusEffectType type, EDurationTickEvent tickEvent, int32_t ticks, VadovCharacter& target,
                          ActiveEffect::Form form = ActiveEffect::Form::Status) {
    auto& unit = Model->Arena.Make<StatusEffectUnit>(type, EffectDuration{tickEvent}, ApplyStatusEffect());
    auto& effect = Model->Arena.Make<ActiveStatusEffect>(form, Context, unit, ticks, Attacker, target);
    target.Tags.AddOrIncreaseTag(unit.AppliedTags);
    target.ActiveEffects.Add(Context, effect);
    return effect;
  }
  std::string Left(const VadovCharacter& fighter) const {
    std::string left;
    for (const ActiveEffect* effect : fighter.ActiveEffects) left += std::to_string(effect->RemainingTicks) + " ";
    return left;
  }
};

TEST_F(ActiveEffectsTest, TheTurnInWhichAnEffectStartsDoesNotCount) {
  Put(EStatusEffectType::Stun, TurnEnd, 2, Attacker);
  Put(EStatusEffectType::Stun, TurnStart, 2, Attacker);
  Put(EStatusEffectType::Stun, TurnEnd, 2, Defender);
  Put(EStatusEffectType::Stun, TurnEnd, INT32_MAX, Attacker);
  EXPECT_EQ(Left(Attacker), "3 2 2147483647 ");
  EXPECT_EQ(Left(Defender), "2 ");
}

TEST_F(ActiveEffectsTest, AnEndingEffectRemovesOnlyItsOwnTags) {
  Put(EStatusEffectType::Stun, TurnEnd, 2, Defender);
  Put(EStatusEffectType::Silence, Permanent, 1, Defender);
  Put(EStatusEffectType::Stun, TurnEnd, 1, Defender);
  Put(EStatusEffectType::Taunt, TurnEnd, 1, Defender);
  Context.NewOutcomes.clear();
  Defender.OnTurnEnd(Context);
  EXPECT_EQ(Left(Defender), "1 1 ");
  EXPECT_TRUE(Defender.IsStunned());
  EXPECT_FALSE(Defender.Tags.HasTag(TagManager::StatusEffect::Taunt));
  EXPECT_EQ(Defender.Tags.GetTagCount(TagManager::StatusEffect::IS_DISARMED), 2);
  EXPECT_EQ(std::ranges::count(Context.NewOutcomes, EOutcomeKind::ExpireTagOutcome, &BaseEffectOutcome::Kind), 2);
  Defender.OnTurnEnd(Context);
  EXPECT_EQ(Left(Defender), "1 ");
  EXPECT_FALSE(Defender.IsStunned());
}

TEST_F(ActiveEffectsTest, SomeEventsEndAnEffectEarly) {
  using Form = ActiveEffect::Form;
  for (auto [form, tickEvent, left] : {std::tuple(Form::Status, ChillyStacks, "5 "),
                                       {Form::Status, BreakFreeze, "5 "},
                                       {Form::Chilly, ChillyStacks, ""},
                                       {Form::Chilly, BreakFreeze, "5 "},
                                       {Form::Frozen, BreakFreeze, ""},
                                       {Form::Status, Toggle, ""}}) {
    ActiveEffect& effect = Put(EStatusEffectType::Taunt, TurnEnd, 5, Defender, form);
    Defender.ActiveEffects.HandleTick(Context, tickEvent);
    EXPECT_EQ(Left(Defender), left) << int32_t(form) << " " << Engine::EnumName(tickEvent);
    Defender.ActiveEffects.End(Context, effect);
  }
}

TEST_F(ActiveEffectsTest, TheNumberOfEffectsIsLimited) {
  auto pileUp = [&] {
    for (int32_t i = 0; i < 30000; ++i) Put(EStatusEffectType::Taunt, TurnEnd, 5, Defender);
  };
  EXPECT_THROW(pileUp(), EndlessBattleException);
}

TEST_F(ActiveEffectsTest, ADisabledSkillRemovesItsOwnEffects) {
  const ToggleSkill data("aura", "aura", "", "", "", "", 0, 0, "1", ESkillType::Passive, {}, {});
  VadovPassiveToggleSkill aura(data);
  VadovTriggerContext ofAura(nullptr, &aura, *Model);
  ActiveStatusEffect& other = Put(EStatusEffectType::Taunt, EDurationTickEvent::Toggle, 1, Defender);
  Defender.ActiveEffects.Add(Context, Model->Arena.Make<ActiveStatusEffect>(other, ofAura, Attacker, Defender));
  Defender.ActiveEffects.HandleToggle(Context, aura);
  EXPECT_EQ(Defender.ActiveEffects.Count(), 1);
  EXPECT_EQ(&Defender.ActiveEffects[0], &other);
}
