#include <gtest/gtest.h>

#include "source/Battle/Behaviors/VadovAIBehaviorController.h"
#include "source/Battle/DataImport/AIBehavior.h"
#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

using Turns = std::vector<VadovAITurnData>;

// The fighter on the right has this behaviour, and skills of three families, of which the third isn't ready yet.
struct Computer {
  explicit Computer(std::vector<VadovAICondition> conditions, std::vector<std::string> tags = {}) {
    auto data = std::make_shared<TestBattleData>();
    data->AddBehavior("plan", std::make_shared<VadovAIBehavior>("plan", std::move(conditions)));
    Fighter ogre{.Id = "ogre", .Tags = std::move(tags)};
    for (const char* id : {"hit_1", "roar_2"}) ogre.Skills.push_back(MakeSkill(id, ESkillType::Active, {}));
    ogre.Skills.push_back(std::make_shared<ISkill>("rest_1", "rest_1", "", "", "", "", 3, 3, "1", ESkillType::Active,
                                                   std::vector<Trigger>()));
    Model = MakeModel({{.Id = "a"}, {.Id = "b"}}, {ogre}, 12345, data, {"plan"});
    VadovStateContext turn(*Model);
    Model->Team2[0]->OnTurnStart(turn);
  }
  std::string Decide() {
    VadovAIBehaviorController controller(*Model);
    controller.ProcessAIBehavior(*Model->Team2[0]);
    const VadovCharacter* target = controller.Context.OverwriteTarget;
    return std::string(*controller.Context.SkillId) + (target ? ">" + target->GameItemId() : "");
  }
  std::shared_ptr<VadovModel> Model;
};
static const Condition _always, _never = ConstantCondition(false);

TEST(AIBehaviorTest, TheFirstMatchingConditionDecides) {
  Turns hit{{{{"hit", 100}}, false}}, roar{{{{"roar", 100}}, false}}, wait{{{{"nOnE", 100}}, false}};
  EXPECT_EQ(Computer({{_never, true, hit}, {_always, false, roar}, {_always, true, hit}}).Decide(), "roar_2");
  EXPECT_EQ(Computer({{_always, false, wait}, {_always, false, hit}}).Decide(), "");
  EXPECT_EQ(Computer({{_never, false, hit}}).Decide(), "");
  EXPECT_EQ(Computer({{_always, false, hit}, {_always, true, hit}}, {"status_stun"}).Decide(), "");
  EXPECT_EQ(Computer({{_always, true, hit}}, {"status_stun"}).Decide(), "hit_1");
}

TEST(AIBehaviorTest, TurnsRepeatInOrderWhateverWasChosen) {
  Turns turns{{{{"hit", 100}}, false}, {{{"none", 0}}, false}, {{{"roar", 100}}, false}};
  Computer computer({{_always, false, turns}});
  std::string story;
  for (int32_t i = 0; i < 5; ++i) story += computer.Decide() + " ";
  EXPECT_EQ(story, "hit_1  roar_2 hit_1  ");
  EXPECT_THROW(VadovAICondition{}.GetTurnSkills(0), Engine::OutOfRangeError);
}

TEST(AIBehaviorTest, OnlyUsableSkillsDrawRandomNumbers) {
  // the first random numbers up to a hundred are 4, 79, 80
  Turns choices{{{{"rest", 100}, {"fly", 100}, {"hit", 3}, {"roar", 78}, {"hit", 80}, {"roar", 100}}, false}};
  Computer computer({{_always, false, choices}});
  EXPECT_EQ(computer.Decide(), "hit_1");
  EXPECT_EQ(CountSteps(*computer.Model), 3);
}

TEST(AIBehaviorTest, TheComputerTargetsAFighterFromItsCondition) {
  Computer computer({{_always, false, {{{{"hit", 100}}, true}}}});
  EXPECT_EQ(computer.Decide(), "hit_1>ogre");  // draws 78 of 100, so the third of the three targets
  EXPECT_EQ(CountSteps(*computer.Model), 2);
}
