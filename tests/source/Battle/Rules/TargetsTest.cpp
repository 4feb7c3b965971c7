#include <gtest/gtest.h>

#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;
using enum ETargetType;

static std::string Names(const CharacterList& characters) {
  std::string names;
  for (const VadovCharacter* character : characters) names += character->GameItemId();
  return names;
}

// a, b, c against d, e, f; c and e are knocked out.
struct TargetsTest : testing::Test {
  TargetsTest() : Model(MakeModel({{.Id = "a"}, {.Id = "b"}, {.Id = "c"}}, {{.Id = "d"}, {.Id = "e"}, {.Id = "f"}})) {
    for (int32_t down : {2, 4}) Model->AllCharacters[size_t(down)]->Damage(5000);
  }
  std::string Find(ETargetType type, size_t self = 0) {
    return Names(Model->Validator().GetTargets(type, *Model->AllCharacters[self]));
  }
  std::shared_ptr<VadovModel> Model;
};

TEST_F(TargetsTest, EachTypeReachesItsGroupInSlotOrder) {
  Model->TurnOwner = Model->Team2[0];
  struct Case {
    ETargetType Type;
    const char* OfB;
    const char* OfF;
  };
  for (const Case& each : {
           Case{None, "", ""},
           Case{TurnOwner, "d", "d"},
           Case{Self, "b", "f"},
           Case{AllTeamMembers, "abc", "def"},
           Case{AllAllies, "ac", "de"},
           Case{AllEnemies, "df", "ab"},
           Case{AllCharacters, "abcdef", "abcdef"},
           Case{AnyEnemy, "def", "abc"},
           Case{EachAlly, "ac", "de"},
           Case{ConditionalTargetX, "abcdef", "abcdef"},
           Case{RandomDeadAlly, "c", "e"},
           Case{ETargetType(68), "", ""},
       }) {
    EXPECT_EQ(Find(each.Type, 1), each.OfB) << Engine::EnumName(each.Type);
    EXPECT_EQ(Find(each.Type, 5), each.OfF) << Engine::EnumName(each.Type);
  }
}

TEST_F(TargetsTest, TargetingWithoutASelectionFails) {
  EXPECT_THROW(Find(SelectedTarget), VadovGameplayException);
  EXPECT_TRUE(Model->Validator().GetTargetSet(TurnOwner, *Model->AllCharacters[0]).empty());
  Model->TurnOwner = Model->Team2[0];  // too late
  EXPECT_THROW(Find(PreviousTarget), VadovGameplayException);
}

TEST_F(TargetsTest, TheBestTargetsOfAGroupAreFound) {
  auto stats = [&](size_t index) -> VadovCharacterStats& { return Model->AllCharacters[index]->Stats; };
  stats(0).Attack.AddFlatBonus(CustomFloat(-50));
  stats(3).Health.AddBaseMultiplierBonus(CustomFloat(1));  // 2000 of 2000
  Model->AllCharacters[3]->Damage(500);                    // a smaller share, but a higher number
  Model->AllCharacters[5]->ShiftActionTimer(CustomFloat(1, -1), VadovModel::MaxActionTimer);
  struct Case {
    ETargetType Type;
    const char* OfA;
  };
  for (const Case& each : {
           Case{AllyWithLowestAttack, "b"},
           Case{TeamMemberWithLowestAttack, "a"},
           Case{TeamMemberWithHighestAttack, "b"},
           Case{EnemyWithLowestCurrentHp, "d"},
           Case{EnemyWithLowestRawHp, "f"},
           Case{EnemyWithHighestRawHp, "d"},
           Case{EnemyWithHighestMaxHp, "d"},
           Case{EnemyWithHighestTurnMeter, "f"},
           Case{EnemyWithLowestSpeed, "d"},  // if equal, the earlier one
           Case{EnemyWithHighestSpeed, "d"},
           Case{EnemyWithHighestDefense, "d"},
       }) {
    EXPECT_EQ(Find(each.Type), each.OfA) << Engine::EnumName(each.Type);
  }
  Model->AllCharacters[1]->Damage(5000);
  EXPECT_EQ(Find(AllyWithLowestAttack), "");
}

TEST(RandomTargetsTest, ASkillDrawsNoTargetTwice) {
  auto model = MakeModel({{.Id = "a"}, {.Id = "b"}, {.Id = "c"}, {.Id = "d"}}, {{.Id = "e"}, {.Id = "f"}}, 12345);
  for (size_t down : {3, 5}) model->AllCharacters[down]->Damage(1000);
  auto draw = [&](ETargetType type) { return Names(model->Validator().GetTargets(type, *model->AllCharacters[0])); };
  for (const char* drawn : {"b", "e", "c", ""}) EXPECT_EQ(draw(RandomCharacter), drawn);
  EXPECT_EQ(CountSteps(*model), 3);  // the fourth call finds nobody, and draws no number
  model->Validator().ResetRandomTargets();
  EXPECT_EQ(draw(RandomEnemy), "e");
}

TEST(TargetsForAPlayerTest, TauntingTargetsComeFirstAndHidingNeedsOthers) {
  struct Case {
    const char *First, *Second, *Valid, *Taunting, *Hidden;
  };
  const char *taunt = "status_taunt", *hidden = "status_hidden";
  for (const Case& each : {
           Case{"", "", "xyz", "", ""},
           Case{hidden, "", "yz", "", "x"},
           Case{taunt, hidden, "x", "x", "y"},
           Case{"both", hidden, "x", "x", "y"},
       }) {
    std::vector<Fighter> enemies = {{.Id = "x"}, {.Id = "y"}, {.Id = "z"}, {.Id = "down"}};
    enemies[0].Tags = std::string(each.First) == "both" ? std::vector<std::string>{taunt, hidden}
                                                        : std::vector<std::string>{each.First};
    enemies[1].Tags = {each.Second};
    auto model = MakeModel({{.Id = "a"}}, enemies);
    model->Team2[3]->Damage(1000);
    CharacterList valid, taunting, stealthy, alive;
    model->Validator().GetTargetsFor(*model->Team1[0], valid, taunting, stealthy, alive);
    EXPECT_EQ(Names(valid), each.Valid);
    EXPECT_EQ(Names(taunting), each.Taunting);
    EXPECT_EQ(Names(stealthy), each.Hidden);
    EXPECT_EQ(Names(alive), "xyz");
  }
  auto model = MakeModel({{.Id = "a"}}, {{.Id = "x", .Tags = {hidden}}, {.Id = "y", .Tags = {hidden}}});
  CharacterList valid, taunting, stealthy, alive;
  model->Validator().GetTargetsFor(*model->Team1[0], valid, taunting, stealthy, alive);
  EXPECT_EQ(Names(valid), "xy");
}

TEST_F(TargetsTest, TargetsOfConditionsNest) {
  VadovValidator& validator = Model->Validator();
  auto only = [](int32_t index) {
    CharacterSet characters;
    characters.Add(index);
    return characters;
  };
  validator.PushMomentTargets(only(0), only(1));
  validator.PushConditionalTargets(only(2), only(3));
  VadovValidator::TargetDepth depth = validator.GetTargetDepth();
  EXPECT_EQ(Find(AllEnemies), "df");
  validator.SavePreviousTargetList();
  EXPECT_EQ(Find(PreviousTarget), "");
  validator.PushMomentTargets(only(4), only(5));
  validator.PushConditionalTargets(only(4), only(5));
  EXPECT_EQ(Find(ConditionalTargetX) + Find(ConditionalTargetZ) + Find(MomentTargetW) + Find(MomentTargetK), "efef");
  validator.RestoreTargetDepth(depth);  // as after a skill that failed
  EXPECT_EQ(Find(PreviousTarget), "df");
  EXPECT_EQ(Find(ConditionalTargetX) + Find(ConditionalTargetZ) + Find(MomentTargetW) + Find(MomentTargetK), "cdab");

  validator.PopConditionalTargets();
  validator.PopMomentTargets(false);  // of a condition that hasn't passed, so its targets aren't kept
  EXPECT_EQ(Find(ConditionalTargetX) + Find(ConditionalTargetZ), "cd");
  EXPECT_EQ(Find(MomentTargetW), "abcdef");
}
