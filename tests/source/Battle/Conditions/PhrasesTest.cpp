#include "source/Battle/DataImport/ConditionPhrases.h"
#include "source/Battle/DataImport/MomentPhrases.h"
#include "source/Battle/DataImport/TargetPhrases.h"
#include "tests/source/Battle/Conditions/ConditionBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

struct PhrasesTest : testing::Test, ConditionBattle {
  std::string EvaluatePhrase(const char* condition, const char* subject, const char* parameter,
                             EActivationMoment moment = EActivationMoment::AfterSkill) {
    return Evaluate(NewVadovConditionFactory::CreateCondition(condition, subject, parameter), moment);
  }
  std::string EvaluateMoment(const char* phrase, const char* subject,
                             EActivationMoment moment = EActivationMoment::AfterSkill) {
    MomentEvaluation evaluation =
        NewVadovMomentFactory::CreateMomentEvaluator(phrase, subject).Evaluate(moment, Context, Get('a'));
    return evaluation.HasPassed ? Names(evaluation.WTargets) + "/" + Names(evaluation.KTargets) : "no";
  }
};

// Checks who is X and who is Z in each kind of event. In the first phrase, X also contains b, although b has only hit e,
// who isn't marked.
TEST_F(PhrasesTest, AnEventNamesItsFighters) {
  const Tag shield("Shield"), both[] = {Tag("other"), shield};
  const auto& heal = Model->Arena.Make<HealEffect>();
  const auto& hit = Model->Arena.Make<DamageEffect>();
  RecordHit('a', 'd', 600, true);
  RecordHit('b', 'e', 600);
  RecordHit('f', 'c', 500, true, true);
  RecordHeal('f', 'e', 200, heal);  // raises e above half its health again
  RecordHeal('a', 'a', 100, hit);   // what the attacker regains by a hit
  Record<DodgeOutcome>(hit, Get('d'), Get('c'));
  Record<RemoveTagOutcome>(both, hit, Get('a'), Get('d'));
  auto& timed = Model->Arena.Make<GrantTagEffect>();
  timed.ApplyTags({shield});
  Record<ExpireTagOutcome>(timed, Get('a'), Get('b'));
  Record<ReceiveTagOutcome>(timed, Get('e'), Get('f'));

  struct Case {
    const char *Phrase, *Parameter, *Fighters;
  };
  for (const Case& each : {Case{"x lands an attack on character with tag y", "marked", "ab/d"},
                           {"X with tag Y is hit", "marked", "d/ab"},
                           {"x without tag y is hit", "marked", "e/ab"},
                           {"x is hit by someone with tag y", "marked", "d/a"},
                           {"x with tag y lands a critical hit", "marked", "a/d"},
                           {"x without tag y lands a critical hit", "marked", "no"},
                           {"x without tag y dodges", "marked", "c/d"},
                           {"x without tag y heals", "marked", "f/e"},
                           {"x with tag y heals", "marked", "no"},
                           {"x without tag y is healed", "marked", "e/f"},
                           {"x has tag y removed", "SHIELD", "d/a"},
                           {"x loses tag y", "shield", "bd/bd"},
                           {"x receives tag y", "shield", "f/e"},
                           {"x receives tag y", "shiel", "no"},
                           {"x hp falls below y", "cf(5,-1)", "cd/abcdef"},
                           {"x hp rises above y", "cf(5,-1)", "e/abcdef"},
                           {"x with tag y is defeated", "marked", "no"}}) {
    EXPECT_EQ(EvaluatePhrase(each.Phrase, "Any Character", each.Parameter), each.Fighters) << each.Phrase;
  }
  EXPECT_EQ(EvaluateMoment("character w is hit", "Any Enemy"), "de/ab");
  EXPECT_EQ(EvaluateMoment("character w lands an attack", "Self"), "a/d");
  EXPECT_EQ(EvaluateMoment("w hp falls below w2", "All Enemies,cf(4,-1)"), "no");
  EXPECT_EQ(EvaluateMoment("w loses tag w2", "Any Ally,Shield"), "b/b");
  EXPECT_EQ(EvaluateMoment("w loses tag w2", "Any Ally, Shield"), "no");  // the blank belongs to the tag
}

TEST_F(PhrasesTest, AMomentCanBeBoundToATimeAndASubject) {
  using enum EActivationMoment;
  EXPECT_EQ(EvaluateMoment("at the start of character w turn", "Any Ally", TurnStart), "b/abcdef");
  EXPECT_EQ(EvaluateMoment("at the start of character w turn", "Any Ally", TurnEnd), "no");
  EXPECT_EQ(EvaluateMoment("at the start of character w turn", "Self", TurnStart), "no");
  EXPECT_EQ(EvaluateMoment("on damage activation", "Any Enemy", OnDamageActivation), "a/abcdef");
  EXPECT_EQ(EvaluateMoment("at match start", "", BattleStart), "abcdef/abcdef");
  EXPECT_EQ(EvaluateMoment("at the end of character w turn", "", TurnEnd), "no");  // no subject: nobody
  EXPECT_EQ(EvaluateMoment("at the end of character w turn", "None", TurnEnd), "b/abcdef");
  EXPECT_EQ(EvaluateMoment(" None ", "nonsense"), "/");
  EXPECT_EQ(EvaluateMoment("while", "Self"), "/");
}

TEST_F(PhrasesTest, PartsOfAConditionAreSeparatedBySemicolons) {
  Get('d').Damage(600);
  EXPECT_EQ(EvaluatePhrase("character x with tag y ; x hp is below y", "Any Enemy", "marked;cf(5,-1)"), "d/abcdef");
  EXPECT_EQ(EvaluatePhrase("none;x hp is above y", "Any Enemy;* Self", "cf(5,-1)"), "a/abcdef");
  EXPECT_EQ(EvaluatePhrase("none;none;x hp is above y", "Self;Any Ally", ";cf(5,-1)"), "bc/abcdef");
  EXPECT_EQ(EvaluatePhrase("none;never", "*Self", ""), "no");
  EXPECT_EQ(EvaluatePhrase(" NONE ", "nonsense", "nonsense"), "abcdef/abcdef");
}

TEST_F(PhrasesTest, ParametersOfTwoHalves) {
  for (char name : {'a', 'e', 'e', 'e'}) Get(name).Tags.AddOrIncreaseTag(Tag("shield"));
  Get('c').Stats.Attack.AddFlatBonus(CustomFloat(1));
  EXPECT_EQ(EvaluatePhrase("character x with tag y count is greater than y2", "Any Character", " shield , cf(2,0)"),
            "e/abcdef");
  EXPECT_EQ(EvaluatePhrase("character x has less tag y than character y2", "Any Ally", "shield,Self"), "bc/abcdef");
  EXPECT_EQ(EvaluatePhrase("character x has more status y than character y2", "Any Ally", "attack,Self"), "c/abcdef");
  EXPECT_EQ(
      EvaluatePhrase("x in y team is from battle region", "Any Character", "Defending", EActivationMoment::BattleStart),
      "def/abcdef");
}

TEST_F(PhrasesTest, ErrorsNameTheInvalidPart) {
  struct Case {
    const char *Condition, *Subject, *Parameter, *Error;
  };
  const char* badNumber = "[TagManipulationCondition::GetTagAndNumber] bad parameters for this function";
  for (const Case& each :
       {Case{"x with tag y is hit ", "Self", "",
             "[NewVadovConditionFactory::CreateCondition] Invalid condition: x with tag y is hit "},
        {"never", "Selected Target", "", "Invalid content string for type 'ETargetType': 'Selected Target'"},
        {"never", "Any Enemy ", "", "Invalid content string for type 'ETargetType': 'Any Enemy '"},
        {"never", "AnyEnemy", "", "Invalid content string for type 'ETargetType': 'AnyEnemy'"},
        {"character x with tag y count is less than y2", "Self", "shield,", badNumber},
        {"character x with tag y count is less than y2", "Self", ",cf(2,0)", badNumber},
        {"character x with tag y count is less than y2", "Self", "shield,2", badNumber},
        {"character x has more tag y than character y2", "Self", "shield",
         "[TagManipulationCondition::GetTagAndTarget] invalid parameters for this operation"},
        {"character x has more status y than character y2", "Self", "Attack",
         "[TagManipulationCondition::GetStatAndTarget] bad parameters for this function"},
        {"character x has more status y than character y2", "Self", "Current HP,Self", "Unknown stat: 'Current HP'."},
        {"x in y team is from battle region", "Self", "defender",
         "[NewVadovConditionFactory::GetVadovTeamFromParameter] Invalid parameter: defender"}}) {
    try {
      NewVadovConditionFactory::CreateCondition(each.Condition, each.Subject, each.Parameter);
      ADD_FAILURE() << each.Condition;
    } catch (const Engine::ArgumentError& error) { EXPECT_STREQ(error.what(), each.Error); }
  }
  EXPECT_THROW(NewVadovConditionFactory::CreateCondition("chance", "Self", "50%"), Engine::FormatError);
  EXPECT_THROW(NewVadovMomentFactory::CreateMomentEvaluator("w hp falls below w2", "Self"), Engine::FormatError);
  EXPECT_THROW(NewVadovMomentFactory::CreateMomentEvaluator("while", "Self,"), Engine::ArgumentError);
  EXPECT_THROW(NewVadovMomentFactory::CreateMomentEvaluator(" character w is hit", "Self"), Engine::ArgumentError);
}

TEST(TargetPhrasesTest, TargetPhrasesConsistOfTheWordsOfTheirNames) {
  using enum ETargetType;
  for (auto [phrase, type] :
       {std::pair("enemy with highest raw HP", EnemyWithHighestRawHp), std::pair("Target Enemy", SelectedTarget),
        std::pair("Conditional Target X", ConditionalTargetX), std::pair("", TurnOwner), std::pair(" ", TurnOwner),
        std::pair("NONE", TurnOwner)}) {
    EXPECT_EQ(ParseTargetType(phrase, TurnOwner), type) << phrase;
  }
  EXPECT_THROW(ParseTargetType("  ", TurnOwner), Engine::ArgumentError);
  EXPECT_THROW(ParseTargetType("3", TurnOwner), Engine::ArgumentError);
}
