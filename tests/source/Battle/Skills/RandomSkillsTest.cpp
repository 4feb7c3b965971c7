// Skills that say whatever the designers' language can say, at random: more than anybody would put into a sample.

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>

#include "source/Battle/BattleLogger.h"
#include "source/Battle/Common/SubtractiveRandom.h"
#include "source/Battle/DataImport/ConditionPhrases.h"
#include "source/Battle/DataImport/EffectPhrases.h"
#include "source/Battle/DataImport/MomentPhrases.h"
#include "tests/support/TestBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;
using Texts = std::vector<std::string>;

namespace {

class Designer {
 public:
  explicit Designer(int32_t seed) : _random(seed) {}

  int32_t Draw(int32_t from, int32_t to) { return _random.Next(from, to); }
  std::shared_ptr<const ISkill> MakeSkill(const std::string& id, bool isActive) {
    std::vector<Trigger> triggers;
    for (int32_t count = Draw(1, 3); count > 0; --count) {
      Effects effects;
      for (int32_t left = Draw(1, 4); left > 0; --left) effects.push_back(MakeEffect());
      triggers.emplace_back(isActive ? MomentValidator() : MakeMoment(),
                            isActive || Draw(0, 2) == 0 ? Condition() : MakeCondition(), std::move(effects));
    }
    const std::string animation = Draw(0, 2) == 0 ? "" : "dance";
    const auto skillType = isActive          ? ESkillType::Active
                           : Draw(0, 8) == 0 ? ESkillType::Injectable
                                             : ESkillType::Passive;
    if (!isActive && Draw(0, 4) == 0) {
      return std::make_shared<ToggleSkill>(id, id, "", animation, "", "", 0, 0, "1", skillType, MakeCondition(),
                                           std::move(triggers));
    }
    return std::make_shared<ISkill>(id, id, "", animation, "", "", 0, Draw(0, 3), "1", skillType, std::move(triggers));
  }

 private:
  const std::string& Pick(const Texts& texts) { return texts[size_t(Draw(0, int32_t(texts.size())))]; }
  std::string PickTarget() {
    static const Texts targets = {"Self",
                                  "Target Enemy",
                                  "Any Enemy",
                                  "Any Ally",
                                  "All Enemies",
                                  "All Allies",
                                  "Each Enemy",
                                  "Any Character",
                                  "Turn Owner",
                                  "Random Enemy",
                                  "Random Ally",
                                  "Previous Target",
                                  "Conditional Target X",
                                  "Conditional Target Z",
                                  "Moment Target W",
                                  "Moment Target K",
                                  "Enemy With Lowest Current Hp",
                                  "Ally With Highest Attack"};
    return Pick(targets);
  }
  // What one phrase can't read another can.
  std::string PickParameter() {
    static const Texts parameters = {"marked",
                                     "marked",
                                     "none",
                                     "status_negative",
                                     "is_dead",
                                     "cf(5,-1)",
                                     "cf(3,-1)",
                                     "marked,cf(1,0)",
                                     "marked,Any Enemy",
                                     "Attack,Random Enemy",
                                     "attacking",
                                     "Attack",
                                     "Speed",
                                     "Max HP",
                                     "Stun",
                                     "Chilly, Chilly",
                                     "Frozen",
                                     "Damage Over Time",
                                     "Any Positive",
                                     "Any Negative",
                                     "Any Stat Up, percent damage, critical hit",
                                     "skill0",
                                     "skill4",
                                     "skill5;skill1;skill6"};
    return Pick(parameters);
  }
  template <class Make>
  static auto MakeReadable(Make make) {
    for (;;) {
      try {
        return make();
      } catch (const Engine::Error&) {}
    }
  }
  std::unique_ptr<const BaseEffect> MakeEffect() {
    static const Texts phrases = NewVadovEffectFactory::GetPhrases();
    static const Texts powers = {"1", "1-2", "cf(1,0)", "cf(2,0)", "cf(3,-1)", "cf(-3,-1)"};
    static const Texts durations = {"0", "1", "2", "1-3", "permanent", "toggle", "has skill"};
    static const Texts chances = {"", "", "cf(5,-1)"};
    return MakeReadable([&] {
      return NewVadovEffectFactory::CreateEffect("", Pick(phrases), Pick(durations), Pick(chances), Pick(powers),
                                                 PickTarget(), PickParameter(), "1");
    });
  }
  MomentValidator MakeMoment() {
    static const Texts phrases = NewVadovMomentFactory::GetPhrases();
    return MakeReadable([&] {
      return NewVadovMomentFactory::CreateMomentEvaluator(Pick(phrases), PickTarget() + "," + PickParameter());
    });
  }
  Condition MakeCondition() {
    static const Texts phrases = NewVadovConditionFactory::GetPhrases();
    static const Texts common = {"character x with tag y", "character x without tag y", "x hp is above y", "chance"};
    auto pickPhrase = [&] { return Pick(Draw(0, 2) == 0 ? phrases : common); };
    return MakeReadable([&] {
      std::string condition = pickPhrase(), subject = PickTarget(), parameter = PickParameter();
      while (Draw(0, 2) == 0) {
        condition += ";" + pickPhrase();
        subject += (Draw(0, 2) == 0 ? ";*" : ";") + PickTarget();
        parameter += ";" + PickParameter();
      }
      return NewVadovConditionFactory::CreateCondition(condition, subject, parameter);
    });
  }

  SubtractiveRandom _random;
};

BattleInstanceData MakeBattle(int32_t seed) {
  Designer designer(seed);
  std::vector<std::shared_ptr<const ISkill>> skills;
  for (int32_t i = 0; i < 12; ++i) skills.push_back(designer.MakeSkill("skill" + std::to_string(i), i < 4));
  auto makeTeam = [&](const std::string& name) {
    std::vector<Fighter> team;
    for (int32_t i = 0; i < 3; ++i) {
      team.push_back({.Id = name + std::to_string(i),
                      .Attack = designer.Draw(50, 150),
                      .Speed = designer.Draw(80, 130),
                      .Critical = 30,
                      .Tags = i == 0 ? Texts{"marked"} : Texts(),
                      .Skills = {skills[size_t(i)], skills[3]}});
      for (int32_t left = 2; left > 0; --left) team.back().Skills.push_back(skills[size_t(designer.Draw(4, 12))]);
    }
    return team;
  };
  const std::vector<Fighter> left = makeTeam("left"), right = makeTeam("right");
  auto data = std::make_shared<TestBattleData>();
  for (const auto& skill : skills) data->AddSkill(skill);
  return MakeBattleData(left, right, seed, data);
}

// How everybody stands after some turns, and the draws; 0 for a battle without end.
uint32_t PlaySomeTurns(int32_t seed) {
  BattleInstance battle(MakeBattle(seed));
  battle.BattleLogger->LogErrorMethod = [](const std::string&) {};
  int32_t answers = 0;
  auto answer = [&](BattleInstance&, const VadovFlowEventArgs& e) {
    const auto* question = e.VadovFlowEvent->As<WaitForInputVadovFlowEvent>();
    if (++answers == 20) return;
    BattlePooledList<VadovActiveSkill*> usable;
    question->TurnOwner->GetAvailableSkills(usable, false);
    question->Input(*question->ValidTargets.back(), usable.empty() ? "" : usable[size_t(answers) % usable.size()]->Id);
  };
  battle.BattleEvent.Add(answer, EventKindsOf(EFlowEventKind::WaitForInputVadovFlowEvent));
  try {
    battle.StartBattle();
  } catch (const EndlessBattleException&) { return 0; } catch (const VadovGameplayException&) {
    // Nobody is left with a skill.
  }
  VadovModel& model = *battle.VadovModel;
  std::string end =
      std::to_string(model.TurnCount) + " " + std::to_string(model.Validator().GetRandomInt(0, INT32_MAX));
  for (const VadovCharacter* character : model.AllCharacters) end += character->ToString();
  uint32_t digest = 2166136261;
  for (char letter : end) digest = (digest ^ uint8_t(letter)) * 16777619;
  return digest;
}

}  // namespace

// Recorded like the battles of the sample set, by RECORD_BATTLES=1 ./test EndAsRecorded: a line for each that ends.
TEST(RandomSkillsTest, EndAsRecorded) {
  const std::string path = "tests/source/Battle/Skills/recorded_random_skills.txt";
  if (std::getenv("RECORD_BATTLES")) {
    std::ofstream file(path);
    for (int32_t seed = 1; seed <= 600; ++seed) {
      if (uint32_t end = PlaySomeTurns(seed)) file << seed << " " << end << "\n";
    }
    return;
  }
  std::ifstream file(path);
  const std::vector<int64_t> recorded(std::istream_iterator<int64_t>(file), {});
  ASSERT_GT(recorded.size(), 1000u);
  for (size_t i = 0; i < recorded.size(); i += 2) {
    EXPECT_EQ(PlaySomeTurns(int32_t(recorded[i])), recorded[i + 1]) << "the battle of seed " << recorded[i];
  }
}
