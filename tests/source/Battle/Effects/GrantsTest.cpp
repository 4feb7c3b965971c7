#include "source/Battle/Skills/PassiveHandler.h"
#include "source/Battle/Skills/SkillHandler.h"
#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

static constexpr EffectDuration _oneTurn{EDurationTickEvent::TurnEnd, Interval<int32_t>(1)};

struct GrantsBattle : StatusBattle {
  using StatusBattle::StatusBattle;

  std::string EndTurn() {
    Defender.ActiveEffects.HandleTick(Context, EDurationTickEvent::TurnEnd);
    return TakeStory();
  }
  std::string RunPassives() {
    VadovStateContext context(*Model);
    Model->PassiveHandler->RunPassives(context, EActivationMoment::BattleStart);
    Context.TakeOver(context);
    return TakeStory();
  }
  std::string GrantSkill(const std::string& skillId, EffectDuration duration) {
    return Do<GrantSkillEffect>(Defender, [&](auto& grant) {
      grant.SkillId = skillId;
      grant.Duration = duration;
    });
  }
  std::string RemoveSkill(const std::string& skillId) {
    return Do<RemoveSkillEffect>(Defender, [&](auto& remove) { remove.SkillId = skillId; });
  }
  std::string GrantTag(int32_t count, EffectDuration duration) {
    return Do<GrantTagEffect>(Defender, [&](auto& grant) {
      grant.ApplyTags({Tag("fire")});
      grant.Count = count;
      grant.Duration = duration;
    });
  }
  int32_t CountTag(std::string_view tag) { return Defender.Tags.GetTagCount(Tag(tag)); }
};

static Effects AddAttack(int32_t amount, EffectDuration duration) {
  return One<ChangeStatEffect>([&](auto& change) {
    change.SetChange(ECharacterStat::Attack, EChangeStatMethod::Flat, CustomFloat(amount));
    change.Duration = duration;
  });
}

TEST(GrantsTest, ABuffRemovesItsTemporaryEffectsWhenItEnds) {
  GrantsBattle battle;
  Effects effects = AddAttack(10, EffectDuration::HasSkill());
  effects.push_back(std::move(AddAttack(5, EffectDuration::Permanent())[0]));
  battle.Data->AddSkill(MakeSkill("aura", ESkillType::Passive, std::move(effects)));
  EXPECT_EQ(battle.Do<GrantSpecialBuffEffect>(battle.Defender,
                                              [](auto& grant) {
                                                grant.SkillId = "aura";
                                                grant.Duration = _oneTurn;
                                              }),
            "GrantSpecialBuff");
  EXPECT_EQ(battle.CountTag("aura_active"), 1);
  ASSERT_EQ(battle.Defender.PassiveSkills().size(), 1u);
  battle.Model->SkillHandler->RunSkill(*battle.Defender.PassiveSkills()[0], EActivationMoment::AfterSkill,
                                       battle.Context, battle.Defender, false);
  EXPECT_EQ(battle.Defender.Stats.Attack.CurrentValue(), CustomFloat(115));
  battle.TakeStory();
  EXPECT_EQ(battle.EndTurn(), "ChangeStat ExpireTag RemoveSpecialBuff");
  EXPECT_EQ(battle.Defender.Stats.Attack.CurrentValue(), CustomFloat(105));
  EXPECT_EQ(battle.CountTag("aura_active"), 0);
  EXPECT_TRUE(battle.Defender.PassiveSkills().empty());
}

TEST(GrantsTest, AStunFromABuffEndsWithTheBuff) {
  GrantsBattle battle;
  battle.Data->AddSkill(MakeSkill("nap", ESkillType::Passive, One<ApplyStatusEffect>([](auto& stun) {
                                    stun.StatusEffectTypes = {EStatusEffectType::Stun};
                                    stun.Duration = EffectDuration::HasSkill();
                                    stun.IgnoreDebuffStats = true;
                                  })));
  battle.GrantSkill("nap", _oneTurn);
  battle.Model->SkillHandler->RunSkill(*battle.Defender.PassiveSkills().at(0), EActivationMoment::AfterSkill,
                                       battle.Context, battle.Defender, false);
  battle.TakeStory();
  EXPECT_TRUE(battle.Defender.IsStunned());
  EXPECT_EQ(battle.EndTurn(), "StatusEffectEnded ExpireTag RemoveSkill");
  EXPECT_FALSE(battle.Defender.IsStunned());
}

TEST(GrantsTest, ARemovalRemovesOneOfSeveralEqualSkills) {
  GrantsBattle battle;
  battle.Data->AddSkill(MakeSkill("Slash", ESkillType::Active, {}));
  EXPECT_EQ(battle.GrantSkill("slash", EffectDuration::Permanent()), "GrantSkill");
  EXPECT_EQ(battle.GrantSkill("slash", _oneTurn), "GrantSkill");
  EXPECT_EQ(battle.RemoveSkill("SLASH"), "RemoveSkill");
  EXPECT_EQ(battle.RemoveSkill("SLASH"), "RemoveSkill");
  EXPECT_EQ(battle.RemoveSkill("SLASH"), "");
  EXPECT_EQ(battle.EndTurn(), "");

  std::string error;
  battle.Model->MessageRouter.AddLogErrorListener([&](const std::string& text) { error = text; });
  EXPECT_EQ(battle.GrantSkill("bite", EffectDuration::Instant()), "");
  EXPECT_EQ(error, "[GrantSkillEffectHandler::GrantSkill] Skill not found or preloaded: bite");
}

TEST(GrantsTest, TagsAreCounted) {
  GrantsBattle battle;
  EXPECT_EQ(battle.GrantTag(3, _oneTurn), "ReceiveTag ReceiveTag ReceiveTag");
  EXPECT_EQ(battle.GrantTag(2, EffectDuration::Permanent()), "ReceiveTag ReceiveTag");
  EXPECT_EQ(battle.GrantTag(0, _oneTurn), "");
  EXPECT_EQ(battle.CountTag("fire"), 5);
  EXPECT_EQ(battle.EndTurn(), "ExpireTag ExpireTag ExpireTag");
  EXPECT_EQ(battle.CountTag("fire"), 2);
  auto remove = [&](int32_t count) {
    return battle.Do<RemoveTagEffect>(battle.Defender, [&](auto& remove) {
      remove.RemovableTags = {Tag("fire")};
      remove.Count = count;
    });
  };
  EXPECT_EQ(remove(-1), "");
  EXPECT_EQ(remove(3), "RemoveTag RemoveTag RemoveTag");
  EXPECT_EQ(battle.CountTag("fire"), 0);
  EXPECT_EQ(battle.CountSteps(), 2);
  EXPECT_THROW(battle.GrantTag(INT32_MAX, _oneTurn), VadovGameplayException);
}

TEST(GrantsTest, AStackedPassiveActsInTheSameRound) {
  auto atStart = ConditionalMomentValidator(
      ConditionBuilder().AddMomentConstraint(EActivationMoment::BattleStart).Build(ETargetType::Self));
  auto shift = MakeSkill("shift", ESkillType::Passive,
                         One<StackSkillsEffect>([](auto& stack) { stack.SkillsToStack = {"echo", "none"}; }), atStart);
  GrantsBattle battle({.Id = "a"}, {.Id = "d", .Skills = {shift}});
  battle.Data->AddSkill(MakeSkill("echo", ESkillType::Passive, One<AmbianceEffect>(), atStart));
  battle.Data->AddSkill(MakeSkill("kick", ESkillType::Active, {}));
  auto unstack = [&] { return battle.Do<UnstackSkillsEffect>(battle.Defender); };
  EXPECT_EQ(battle.RunPassives(), "Ambiance");
  EXPECT_EQ(battle.RunPassives(), "Ambiance");  // now only echo
  VadovPassiveSkill* echo = battle.Defender.PassiveSkills()[0];
  EXPECT_EQ(battle.Do<StackSkillsEffect>(battle.Defender,
                                         [](auto& stack) {
                                           stack.SkillsToStack = {"kick", "echo"};
                                           stack.ActiveOnly = true;
                                         }),
            "");
  EXPECT_EQ(battle.Defender.ActiveSkills().size(), 1u);
  EXPECT_EQ(battle.Defender.PassiveSkills(), PassiveSkillList{echo});
  unstack();
  EXPECT_EQ(battle.Defender.PassiveSkills(), PassiveSkillList{echo});
  unstack();
  unstack();
  ASSERT_EQ(battle.Defender.PassiveSkills().size(), 1u);
  EXPECT_EQ(battle.Defender.PassiveSkills()[0]->Id, "shift");
}

TEST(GrantsTest, APassiveThatGrantsItselfEnds) {
  GrantsBattle battle;
  battle.Data->AddSkill(
      MakeSkill("seed", ESkillType::Passive, One<GrantSkillEffect>([](auto& grant) { grant.SkillId = "seed"; })));
  battle.Data->AddSkill(MakeSkill("mask", ESkillType::Passive,
                                  One<StackSkillsEffect>([](auto& stack) { stack.SkillsToStack = {"mask"}; })));
  std::string errors;
  battle.Model->MessageRouter.AddLogErrorListener([&](const std::string& text) { errors += text + "\n"; });
  battle.GrantSkill("mask", EffectDuration::Permanent());
  EXPECT_EQ(battle.RunPassives(), "");
  EXPECT_EQ(std::exchange(errors, ""), "defender has too many skills and can't get more.\n");
  while (battle.Defender.UnstackSkills()) {}
  battle.RemoveSkill("mask");
  battle.GrantSkill("seed", EffectDuration::Permanent());
  battle.RunPassives();
  EXPECT_EQ(errors.rfind("defender has too many skills and can't get more.\n", 0), 0u);
  EXPECT_EQ(battle.RunPassives(), "");
}
