#include <gtest/gtest.h>

#include "source/Battle/Skills/EffectHandler.h"
#include "source/Battle/Skills/SkillHandler.h"
#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

TEST(EffectHandlerTest, EveryEffectOfTheDataIsHandled) {
  for (EEffectKind kind : Engine::EnumValues<EEffectKind>()) {
    if (kind == EEffectKind::None || kind == EEffectKind::StatusEffectUnit) continue;
    const auto& operations = EffectHandler::Operations(kind);
    EXPECT_TRUE(bool(operations.Hit) != bool(operations.Handle)) << Engine::EnumName(kind);
    EXPECT_EQ(bool(operations.OnRemove),
              bool(operations.OnApply) && kind != EEffectKind::ChangeAbsoluteResistanceEffect)
        << Engine::EnumName(kind);
  }
  EXPECT_NE(EffectHandler::Operations(EEffectKind::DamageEffect).Hit,
            EffectHandler::Operations(EEffectKind::DamagePercentEffect).Hit);
}

TEST(EffectHandlerTest, OnlyUncertainEffectsDrawRandomNumbers) {
  auto count = [](CustomFloat chance, EOutcomeKind expected) {
    OneAgainstOne battle({.Id = "left"}, {.Id = "right"}, 12345);
    AmbianceEffect effect;
    effect.Chance = chance;
    effect.Target = ETargetType::AllCharacters;
    EffectHandler::RunEffect(&effect, battle.Context, battle.Attacker);
    EXPECT_EQ(battle.Context.NewOutcomes.size(), 2u);
    for (const BaseEffectOutcome* outcome : battle.Context.NewOutcomes) EXPECT_EQ(outcome->Kind, expected);
    int32_t next = battle.Model->Validator().GetRandomInt(0, 1000000), steps = 0;
    for (Xorshift32Random fresh(12345); fresh.Next(0, 1000000) != next;) ++steps;
    return steps;
  };
  EXPECT_EQ(count(CustomFloat::One, EOutcomeKind::AmbianceOutcome), 0);
  EXPECT_EQ(count(CustomFloat::Zero, EOutcomeKind::MissOutcome), 4);
}

TEST(EffectHandlerTest, EffectsStillReachFightersWhoFellInTheSameAction) {
  OneAgainstOne battle;
  AmbianceEffect effect;
  effect.Target = ETargetType::SelectedTarget;
  battle.Defender.Damage(1000);
  EffectHandler::RunEffect(&effect, battle.Context, battle.Attacker);
  EXPECT_TRUE(battle.Context.NewOutcomes.empty());
  battle.Defender.SetHasDiedJustNow(true);
  EffectHandler::RunEffect(&effect, battle.Context, battle.Attacker);
  EXPECT_EQ(battle.Context.NewOutcomes.size(), 1u);
}

TEST(EffectHandlerTest, AnAreaHitIsRecordedOnceWithReactionsAfterEachEffect) {
  auto atAreaHit = ConditionalMomentValidator(
      ConditionBuilder().AddMomentConstraint(EActivationMoment::OnAOEDamageActivation).Build(ETargetType::Self));
  auto reaction = MakeSkill("answer", ESkillType::Passive, One<AmbianceEffect>(), std::move(atAreaHit));
  auto storm = [](bool isInvisible) {
    auto effect = std::make_unique<DamageEffect>();
    effect->Power = CustomFloat(1, -1);
    effect->Target = ETargetType::AllEnemies;
    effect->Invisible = isInvisible;
    return effect;
  };
  std::vector<Trigger> triggers;
  for (bool isInvisible : {false, false, true}) {  // nobody reacts to the third one
    Effects effects;
    effects.push_back(storm(isInvisible));
    triggers.emplace_back(MomentValidator(), Condition(), std::move(effects));
  }
  ISkill skill("storm", "storm", "", "", "", "", 0, 0, "1", ESkillType::Active, std::move(triggers));
  auto model = MakeModel({{.Id = "storm"}}, {{.Id = "a", .Skills = {reaction}}, {.Id = "b"}});
  VadovStateContext context(*model);
  model->SkillHandler->RunSkill(skill, EActivationMoment::ActiveSkillExecution, context, *model->Team1[0], false);
  auto count = [&](EOutcomeKind kind) {
    return std::ranges::count_if(context.NewOutcomes, [&](const auto* outcome) { return outcome->Kind == kind; });
  };
  EXPECT_EQ(count(EOutcomeKind::DamageOutcome), 6);
  EXPECT_EQ(count(EOutcomeKind::AOEDealsDamageOutcome), 2);
  EXPECT_EQ(count(EOutcomeKind::AOETakesDamageOutcome), 2);
  EXPECT_EQ(count(EOutcomeKind::AmbianceOutcome), 2);
}
