#include "source/Battle/Flow/SkillUse.h"

#include <gtest/gtest.h>

#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

static Effects Strike() {
  return One<DamageEffect>([](auto& strike) { strike.Target = ETargetType::SelectedTarget; });
}

static FlowEventList UseFirstSkill(VadovModel& model) {
  model.TurnOwner = model.Team1[0];
  model.SetInput(*model.Team2[0], model.TurnOwner->ActiveSkills()[0]->Id);
  FlowEventList events;
  SkillUse(model).UseSelectedSkill(events);
  return events;
}

TEST(SkillUseTest, ACounterattackTriggersPassivesButNoCounterattack) {
  auto counters = ConditionBuilder()
                      .AddXConstraint(ETargetType::Self)
                      .AddXConstraint(CounterattacksConstraint())
                      .Build(ETargetType::Self);
  auto shout = MakeSkill("shout", ESkillType::Passive, One<AmbianceEffect>(), {}, std::move(counters));
  auto model =
      MakeModel({{.Id = "ember", .Counter = 1, .Skills = {MakeSkill("strike", ESkillType::Active, Strike())}}},
                {{.Id = "thorn", .Counter = 1, .Skills = {MakeSkill("sting", ESkillType::Active, Strike()), shout}}});
  std::vector<std::string> events;
  for (const BaseVadovFlowEvent* flowEvent : UseFirstSkill(*model)) {
    const auto* skill = flowEvent->As<CharacterSkillVadovFlowEvent>();
    events.push_back(skill ? skill->UsedSkill->Id : Engine::EnumName(flowEvent->Kind));
  }
  EXPECT_EQ(events, (std::vector<std::string>{"strike", "CounterVadovFlowEvent", "sting", "shout"}));
  EXPECT_EQ(model->SelectedTarget, model->Team2[0]);
}

TEST(SkillUseTest, AStunnedFighterDoesNotCounterattack) {
  Effects effects = Strike();
  Add<GrantTagEffect>(effects, [](auto& grant) {
    grant.ApplyTags({TagManager::StatusEffect::Stun});
    grant.Target = ETargetType::SelectedTarget;
  });
  auto model = MakeModel({{.Id = "ember", .Skills = {MakeSkill("daze", ESkillType::Active, std::move(effects))}}},
                         {{.Id = "thorn", .Counter = 1, .Skills = {MakeSkill("sting", ESkillType::Active, Strike())}}});
  for (const BaseVadovFlowEvent* flowEvent : UseFirstSkill(*model))
    EXPECT_FALSE(flowEvent->As<CounterVadovFlowEvent>());
}

TEST(SkillUseTest, NestedAssistsEndAfterTheSixth) {
  Effects effects = Strike();
  Add<AssistEffect>(effects, [](auto& assist) {
    assist.Power = CustomFloat(5, -1);
    assist.Target = ETargetType::AllAllies;
  });
  auto rally = MakeSkill("rally", ESkillType::Active, std::move(effects));
  auto model = MakeModel({{.Id = "chief", .Skills = {rally}}, {.Id = "drum", .Skills = {rally}}},
                         {{.Id = "wall", .Health = 100000}});
  int32_t uses = 0, assists = 0;
  for (const BaseVadovFlowEvent* flowEvent : UseFirstSkill(*model)) {
    uses += flowEvent->As<CharacterSkillVadovFlowEvent>() != nullptr;
    assists += flowEvent->As<AssistVadovFlowEvent>() != nullptr;
  }
  EXPECT_EQ(uses, 7);
  EXPECT_EQ(assists, 12);  // each is reported twice, when it begins and when it ends
  // Assistants attack with half their strength, and regain it afterwards.
  for (VadovCharacter* character : model->Team1) EXPECT_EQ(character->Stats.Attack.CurrentValue(), CustomFloat(100));
}

TEST(SkillUseTest, AssistsThatTriggerSeveralOthersEnd) {
  auto rally = MakeSkill("rally", ESkillType::Active, One<AssistEffect>([](auto& assist) {
                           assist.Target = ETargetType::AllAllies;
                           assist.AssistantTargetType = ETargetType::EachEnemy;
                         }));
  auto model = MakeModel({{.Id = "chief", .Skills = {rally}}, {.Id = "drum", .Skills = {rally}}},
                         {{.Id = "wall", .Health = 100000}, {.Id = "ogre", .Health = 100000}});
  EXPECT_LE(UseFirstSkill(*model).size(), 310u);  // a hundred assists, each begun, played and ended
}
