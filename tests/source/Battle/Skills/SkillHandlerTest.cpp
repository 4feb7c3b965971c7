#include "source/Battle/Skills/SkillHandler.h"

#include <gtest/gtest.h>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Skills/PassiveHandler.h"
#include "source/Battle/Skills/TriggerHandler.h"
#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

// An effect that only adds an outcome.
static Effects Shout(CustomFloat chance = CustomFloat::One, ETargetType target = ETargetType::Self) {
  return One<AmbianceEffect>([&](auto& effect) {
    effect.Chance = chance;
    effect.Target = target;
  });
}

template <class Set = AsItIs>
static Effects Blow(CustomFloat power, Set set = {}) {
  return One<DamageEffect>([&](auto& blow) {
    blow.Power = power;
    blow.Target = ETargetType::SelectedTarget;
    set(blow);
  });
}

static MomentValidator At(EActivationMoment moment) {
  return ConditionalMomentValidator(ConditionBuilder().AddMomentConstraint(moment).Build(ETargetType::Self));
}

struct Battlefield {
  std::shared_ptr<VadovModel> Model;
  std::string Errors;

  explicit Battlefield(std::vector<std::shared_ptr<const ISkill>> skills,
                       std::shared_ptr<TestBattleData> data = std::make_shared<TestBattleData>())
      : Model(MakeModel({{.Id = "left", .Skills = std::move(skills)}}, {{.Id = "right"}}, 1, std::move(data))),
        Left(*Model->Team1[0]),
        Right(*Model->Team2[0]),
        Context(*Model) {
    Model->MessageRouter.AddLogErrorListener([this](const std::string& message) { Errors += message; });
    Model->TurnOwner = &Left;
    Model->SelectedTarget = &Right;
  }
  VadovCharacter &Left, &Right;
  VadovStateContext Context;

  void Run(const std::shared_ptr<const ISkill>& skill) {
    Model->SkillHandler->RunSkill(*skill, EActivationMoment::ActiveSkillExecution, Context, Left, false);
  }
  std::vector<EFlowEventKind> EventKinds() const {
    std::vector<EFlowEventKind> kinds;
    for (const BaseVadovFlowEvent* flowEvent : Context.Events) kinds.push_back(flowEvent->Kind);
    return kinds;
  }
};

TEST(SkillHandlerTest, OnlyPassivesFailSilently) {
  using enum EFlowEventKind;
  Battlefield field({});
  field.Run(MakeSkill("buff", ESkillType::Passive, Shout(CustomFloat::Zero)));
  EXPECT_TRUE(field.EventKinds().empty());
  EXPECT_TRUE(field.Context.NewOutcomes.empty());

  field.Run(MakeSkill("blow", ESkillType::Passive,
                      Blow(CustomFloat::One, [](auto& blow) { blow.Chance = CustomFloat::Zero; })));
  field.Run(MakeSkill("nothing", ESkillType::Active, {}));
  EXPECT_EQ(field.EventKinds(),
            (std::vector<EFlowEventKind>{CharacterSkillVadovFlowEvent, CharacterSkillVadovFlowEvent}));
  EXPECT_EQ(field.Context.NewOutcomes.size(), 1u);
}

TEST(SkillHandlerTest, AFailingSkillEndsAloneAndLeavesNoTargets) {
  Battlefield field({});
  field.Model->SelectedTarget = nullptr;
  Effects effects = Shout();
  effects.push_back(std::move(Shout(CustomFloat::One, ETargetType::SelectedTarget)[0]));
  auto depth = field.Model->Validator().GetTargetDepth();
  field.Run(MakeSkill("blind", ESkillType::Active, std::move(effects)));
  EXPECT_NE(field.Errors.find("Skill name: blind"), std::string::npos) << field.Errors;
  EXPECT_TRUE(field.EventKinds().empty());
  EXPECT_TRUE(field.Context.NewOutcomes.empty());
  EXPECT_EQ(field.Model->Validator().GetTargetDepth().Moment, depth.Moment);

  field.Run(MakeSkill("loud", ESkillType::Active, Shout()));
  EXPECT_EQ(field.Context.NewOutcomes.size(), 1u);
}

TEST(SkillHandlerTest, ATriggeredSkillSeesTheOutcomesOfItsCaller) {
  auto data = std::make_shared<TestBattleData>();
  auto afterKnockout = ConditionBuilder()
                           .AddXConstraint(ETargetType::Self)
                           .AddXConstraint(KnocksOutConstraint())
                           .Build(ETargetType::Self);
  data->AddSkill(MakeSkill("cheer", ESkillType::Active, Shout(), {}, std::move(afterKnockout)));
  data->AddSkill(MakeSkill("again", ESkillType::Active, One<UseSkillEffect>([](auto& use) { use.SkillId = "again"; })));
  Battlefield field({}, data);
  Effects effects = Blow(CustomFloat(100), [](auto& blow) { blow.Invisible = true; });
  Add<UseSkillEffect>(effects, [](auto& use) { use.SkillId = "cheer"; });
  field.Run(MakeSkill("finish", ESkillType::Active, std::move(effects)));
  ASSERT_TRUE(field.Right.IsKnockedOut());
  EXPECT_TRUE(field.Context.NewOutcomes.back()->As<AmbianceOutcome>());

  field.Run(data->GetSkillDataProvider()->GetSkill("again"));
  EXPECT_NE(field.Errors.find("without end"), std::string::npos) << field.Errors;
  EXPECT_THROW(field.Model->SkillHandler->QueueSkill(*data->GetSkillDataProvider()->GetSkill("cheer")),
               Engine::InvalidOperationError);
}

TEST(SkillHandlerTest, AToggleReportsEachSwitchAndActsWhenSwitchedOn) {
  using enum EFlowEventKind;
  std::vector<Trigger> triggers;
  triggers.emplace_back(MomentValidator(), Condition(), Shout());
  Battlefield field({});
  ToggleSkill data("rage", "rage", "", "", "", "", 0, 0, "1", ESkillType::Passive,
                   CountTagCondition(ETargetType::Self, "wound", EActivationMoment::None, false), std::move(triggers));
  VadovPassiveSkill& skill = VadovPassiveSkill::Create(data, field.Model->Arena);
  auto run = [&] {
    field.Context.Events.Clear();
    field.Model->SkillHandler->RunSkill(skill, EActivationMoment::AfterSkill, field.Context, field.Left, false);
    return field.EventKinds();
  };
  EXPECT_TRUE(run().empty());
  field.Left.Tags.AddOrIncreaseTag(Tag("wound"));
  EXPECT_EQ(run(), (std::vector<EFlowEventKind>{CharacterToggleSkillFlowEvent, CharacterSkillVadovFlowEvent}));
  EXPECT_TRUE(run().empty());
  field.Left.Tags.RemoveTag(Tag("wound"));
  EXPECT_EQ(run(), (std::vector<EFlowEventKind>{CharacterToggleSkillFlowEvent, OutOfTurnOutcomesVadovFlowEvent}));
  EXPECT_EQ(field.Context.NewOutcomes.size(), 1u);
}

TEST(TriggerHandlerTest, AMaximumIsAppliedAndRemovedWithItsCause) {
  // A tag for every "rage" that the fighter has.
  auto perRage = CountTagCondition(ETargetType::Self, "rage", EActivationMoment::AfterSkill, true);
  auto skill = MakeSkill("horns", ESkillType::Passive, One<GrantTagEffect>([](auto& grant) {
                           grant.ApplyTags({Tag("horn")});
                           grant.Duration = EffectDuration::HasSkill();
                         }),
                         {}, std::move(perRage));
  Battlefield field({skill});
  const Tag rage("rage"), horn("horn");
  for (int32_t count : {2, 3, 1, 0}) {
    while (field.Left.Tags.GetTagCount(rage) < count) field.Left.Tags.AddOrIncreaseTag(rage);
    while (field.Left.Tags.GetTagCount(rage) > count) field.Left.Tags.DecreaseOrRemoveTag(rage);
    for (int32_t sweep = 0; sweep < 2; ++sweep) {
      field.Model->PassiveHandler->RunPassives(field.Context, EActivationMoment::TurnStart);
      EXPECT_EQ(field.Left.Tags.GetTagCount(horn), count);
      EXPECT_EQ(field.Left.ActiveEffects.Count(), count);
    }
  }
}

TEST(TriggerHandlerTest, PassivesReactingToEachOtherEndWithTheSkill) {
  auto echo = MakeSkill("echo", ESkillType::Passive,
                        Blow(CustomFloat(1, -2), [](auto& blow) { blow.Target = ETargetType::AllEnemies; }),
                        At(EActivationMoment::BeforeDamageActivation));
  Battlefield field({echo});
  field.Run(MakeSkill("blow", ESkillType::Active, Blow(CustomFloat::One)));
  EXPECT_NE(field.Errors.find("Skill name: blow"), std::string::npos) << field.Errors;
  EXPECT_EQ(field.Model->SelectedTarget, &field.Right);
}

// A passive that only checks whether it should react doesn't count as nested. Otherwise a hit would fail where passives
// are run one by one, and succeed where they are skipped.
TEST(TriggerHandlerTest, OnlyReactionsCountAsNested) {
  const Tag breath("breath");
  auto hasBreath =
      ConditionBuilder().AddXConstraint(ETargetType::Self).AddXConstraint(HasTagConstraint("breath")).Build({});
  Effects effects = One<RemoveTagEffect>([&](auto& remove) { remove.RemovableTags = {breath}; });
  Add<DamageEffect>(effects, [](auto& blow) {
    blow.Power = CustomFloat(1, -2);
    blow.Target = ETargetType::AllEnemies;
  });
  Battlefield field({MakeSkill("echo", ESkillType::Passive, std::move(effects),
                               At(EActivationMoment::BeforeDamageActivation), std::move(hasBreath))});
  auto blow = MakeSkill("blow", ESkillType::Active, Blow(CustomFloat(1, -2)));
  for (int32_t i = 0; i < 63; ++i) field.Left.Tags.AddOrIncreaseTag(breath);
  field.Run(blow);
  EXPECT_EQ(field.Errors, "");
  for (int32_t i = 0; i < 64; ++i) field.Left.Tags.AddOrIncreaseTag(breath);
  field.Run(blow);
  EXPECT_NE(field.Errors, "");
}

TEST(PassiveHandlerTest, ALoopOfPassivesIsStoppedAndReported) {
  auto echo = MakeSkill("echo", ESkillType::Passive, Shout());
  // The loop is stopped after the same number of rounds if no listener wants its events.
  for (FlowEventKinds wanted : {AllFlowEvents, NeededFlowEvents}) {
    Battlefield field({echo});
    field.Model->WantedEvents = wanted;
    field.Model->PassiveHandler->RunPassives(field.Context, EActivationMoment::TurnStart);
    EXPECT_EQ(field.Context.NewOutcomes.size(), 999u);
    EXPECT_EQ(field.Errors.rfind("!--Start passive loop detected--\nInitial Moment:TurnStart\n", 0), 0u);
    EXPECT_EQ(std::ranges::count(field.EventKinds(), EFlowEventKind::PassiveLoopErrorVadovFlowEvent),
              wanted == AllFlowEvents);
  }
}

TEST(PassiveHandlerTest, OnlyTheFirstRoundOfPassivesUsesTheMoment) {
  auto start = MakeSkill("start", ESkillType::Passive, Shout(), At(EActivationMoment::TurnStart));
  auto after =
      MakeSkill("after", ESkillType::Passive, One<GrantTagEffect>([](auto& grant) { grant.ApplyTags({Tag("calm")}); }),
                At(EActivationMoment::AfterSkill),
                ConditionBuilder()
                    .AddXConstraint(ETargetType::Self)
                    .AddXConstraint(DoesNotHaveTagConstraint("calm"))
                    .Build(ETargetType::Self));
  Battlefield field({after, start});
  field.Model->PassiveHandler->RunPassives(field.Context, EActivationMoment::TurnEnd);
  EXPECT_TRUE(field.Context.NewOutcomes.empty());
  field.Model->PassiveHandler->RunPassives(field.Context, EActivationMoment::TurnStart);
  ASSERT_EQ(field.Context.NewOutcomes.size(), 2u);
  EXPECT_TRUE(field.Context.NewOutcomes[0]->As<AmbianceOutcome>());
  EXPECT_TRUE(field.Context.NewOutcomes[1]->As<ReceiveTagOutcome>());
}

// This test and the next one: a skipped passive must change the previous and the random targets as if it had run.
TEST(PassiveHandlerTest, AnUntriggeredPassiveStillDeterminesItsTargets) {
  auto avenger = MakeSkill("avenger", ESkillType::Passive, Shout(), {},
                           ConditionBuilder()
                               .AddXConstraint(ETargetType::AnyEnemy)
                               .AddXConstraint(KnocksOutConstraint())
                               .Build(ETargetType::AnyEnemy));
  Battlefield field({avenger});
  field.Model->PassiveHandler->RunPassives(field.Context, EActivationMoment::AfterSkill);
  const CharacterList previous = field.Model->Validator().GetTargets(ETargetType::PreviousTarget, field.Left);
  ASSERT_EQ(previous.size(), 1u);
  EXPECT_EQ(previous[0], &field.Right);
}

TEST(PassiveHandlerTest, OnlyPassivesThatCanRunResetTheRandomTargets) {
  auto avenger = MakeSkill("avenger", ESkillType::Passive, Shout(), {},
                           ConditionBuilder().AddXConstraint(KnocksOutConstraint()).Build(ETargetType::Self));
  auto riddle = std::make_shared<ISkill>("riddle", "riddle", "", "", "", "", 0, 0, "1", ESkillType::Passive,
                                         std::vector<Trigger>());
  riddle->MarkNotAvailable("Nobody can read it.");
  auto drawsAgainAfter = [](Battlefield& field) {
    auto draws = [&] {
      return !field.Model->Validator().GetTargets(ETargetType::RandomTeamMember, field.Left).empty();
    };
    EXPECT_TRUE(draws());
    EXPECT_FALSE(draws());
    field.Model->PassiveHandler->RunPassives(field.Context, EActivationMoment::AfterSkill);
    return draws();
  };
  Battlefield unreadable({riddle}), waiting({avenger}), beforeTheFallen({avenger}), afterTheFallen({});
  EXPECT_FALSE(drawsAgainAfter(unreadable));
  EXPECT_TRUE(drawsAgainAfter(waiting));

  // The passives of a knocked-out fighter don't reset the random targets, but an invalid one is still reported.
  for (const auto& skill : {avenger, std::shared_ptr<const ISkill>(riddle)}) {
    afterTheFallen.Right.AddSkill(VadovPassiveSkill::Create(*skill, afterTheFallen.Model->Arena));
  }
  afterTheFallen.Right.Damage(1000);
  EXPECT_FALSE(drawsAgainAfter(afterTheFallen));
  EXPECT_NE(afterTheFallen.Errors.find("invalid skill: 'riddle'"), std::string::npos) << afterTheFallen.Errors;

  // The fighter's own passives still count down its effects that last for a number of skills.
  VadovCharacter& fallen = beforeTheFallen.Right;
  fallen.AddSkill(VadovPassiveSkill::Create(*avenger, beforeTheFallen.Model->Arena));
  fallen.Damage(1000);
  GrantTagEffect curse;
  curse.Duration = {EDurationTickEvent::Skill, Interval<int32_t>(5)};
  VadovTriggerContext context(nullptr, nullptr, *beforeTheFallen.Model);
  fallen.ActiveEffects.Add(context, beforeTheFallen.Model->Arena.Make<ActiveEffect>(context, curse, 5, fallen, fallen));
  EXPECT_TRUE(drawsAgainAfter(beforeTheFallen));
  EXPECT_EQ(fallen.ActiveEffects[0].RemainingTicks, 4);
}

TEST(TriggerHandlerTest, AConditionAboutAllNeedsNoSecondFighter) {
  auto isAnyoneHurt = HealthFallsBelowConstraint(CustomFloat(5, -1));
  Battlefield field({});
  field.Run(MakeSkill("all", ESkillType::Active, Shout(), {},
                      ConditionBuilder().AddZConstraint(isAnyoneHurt).Build(ETargetType::AllCharacters)));
  EXPECT_EQ(field.Context.NewOutcomes.size(), 1u);
  field.Run(MakeSkill("any", ESkillType::Active, Shout(), {},
                      ConditionBuilder().AddZConstraint(isAnyoneHurt).Build(ETargetType::AnyCharacter)));
  EXPECT_EQ(field.Context.NewOutcomes.size(), 1u);
}

TEST(PassiveHandlerTest, AToggleCanSwitchAtAnyMoment) {
  std::vector<Trigger> triggers;
  triggers.emplace_back(At(EActivationMoment::TurnStart), Condition(), Shout());
  Battlefield field({std::make_shared<ToggleSkill>("rage", "rage", "", "", "", "", 0, 0, "1", ESkillType::Passive,
                                                   Condition(), std::move(triggers))});
  field.Model->PassiveHandler->RunPassives(field.Context, EActivationMoment::TurnEnd);
  EXPECT_EQ(field.EventKinds(), std::vector{EFlowEventKind::CharacterToggleSkillFlowEvent});
}
