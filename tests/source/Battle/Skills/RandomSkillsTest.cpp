// Random skills that use everything in the designers' language, more than anybody would write as a sample.

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <ranges>
#include <sstream>

#include "engine/core/SubtractiveRandom.h"
#include "source/Battle/BattleLogger.h"
#include "source/Battle/DataImport/ConditionPhrases.h"
#include "source/Battle/DataImport/EffectPhrases.h"
#include "source/Battle/DataImport/MomentPhrases.h"
#include "source/Battle/Score/ScoringRules.h"
#include "tests/support/TestBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;
using Texts = std::vector<std::string>;

namespace {

// Whether passives are skipped while they can't be triggered, as in the game.
enum class PassiveRuns { WhenTriggered, Always };

// The vocabulary for the skills.
struct Language {
  Texts Moments, Conditions, Effects;

  static const Language& Whole() {
    static const Language whole{NewVadovMomentFactory::GetPhrases(), NewVadovConditionFactory::GetPhrases(),
                                NewVadovEffectFactory::GetPhrases()};
    return whole;
  }
};

class Designer {
 public:
  Designer(int32_t seed, PassiveRuns passiveRuns, const Language& language)
      : _random(seed), _passiveRuns(passiveRuns), _language(language) {}

  int32_t Draw(int32_t from, int32_t to) { return _random.Next(from, to); }
  std::shared_ptr<const ISkill> MakeSkill(const std::string& id, bool isActive) {
    std::vector<Trigger> triggers;
    for (int32_t count = Draw(1, 3); count > 0; --count) {
      Effects effects;
      for (int32_t left = Draw(1, 4); left > 0; --left) effects.push_back(MakeEffect());
      triggers.emplace_back(isActive ? MomentValidator() : MakeMoment(),
                            isActive || Draw(0, 2) == 0 ? Condition() : MakeCondition(), std::move(effects));
      if (_passiveRuns == PassiveRuns::Always) triggers.back().When = Preconditions::Always;
    }
    const std::string animation = Draw(0, 2) == 0 ? "" : "dance";
    const auto skillType = isActive          ? ESkillType::Active
                           : Draw(0, 8) == 0 ? ESkillType::Injectable
                                             : ESkillType::Passive;
    if (!isActive && Draw(0, 4) == 0) {
      return std::make_shared<ToggleSkill>(id, id, "", animation, "", "", 0, 0, "1", skillType, MakeCondition(),
                                           std::move(triggers));
    }
    auto skill =
        std::make_shared<ISkill>(id, id, "", animation, "", "", 0, Draw(0, 3), "1", skillType, std::move(triggers));
    if (!isActive && Draw(0, 12) == 0) skill->MarkNotAvailable("Nobody can read it.");
    return skill;
  }

 private:
  const std::string& Pick(const Texts& texts) { return texts[size_t(Draw(0, int32_t(texts.size())))]; }
  ETargetType PickTargetType() {
    static const std::vector<ETargetType> types = Engine::EnumValues<ETargetType>();
    static constexpr ETargetType common[] = {
        ETargetType::Self,       ETargetType::SelectedTarget,    ETargetType::AnyEnemy,  ETargetType::AllAllies,
        ETargetType::AllEnemies, ETargetType::EachEnemy,         ETargetType::TurnOwner, ETargetType::PreviousTarget,
        ETargetType::RandomAlly, ETargetType::ConditionalTargetX};
    return Draw(0, 2) == 0 ? types[size_t(Draw(1, int32_t(types.size())))] : common[Draw(0, std::size(common))];
  }
  // As a designers' phrase: "All Enemies".
  std::string PickTarget() {
    const ETargetType targetType = PickTargetType();
    std::string words;
    for (char letter : Engine::EnumName(targetType)) {
      if (std::isupper(letter)) words += ' ';
      words += letter;
    }
    return targetType == ETargetType::SelectedTarget ? "Target Enemy" : words.substr(1);
  }
  // If one phrase can't use a parameter, another one can.
  std::string PickParameter() {
    static const Texts parameters = {"marked",
                                     "marked",
                                     "none",
                                     "status_negative",
                                     "is_dead",
                                     "status_stun",
                                     "is_disabled",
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
    static const Texts common = {"assist",    "deal damage", "grant extra action", "grant skill",
                                 "grant tag", "remove tag",  "apply status effect"};
    static const Texts powers = {"1", "1-2", "cf(1,0)", "cf(2,0)", "cf(3,-1)", "cf(-3,-1)"};
    static const Texts durations = {"0", "1", "2", "1-3", "permanent", "toggle", "has skill"};
    static const Texts chances = {"", "", "cf(5,-1)"};
    return MakeReadable([&] {
      return NewVadovEffectFactory::CreateEffect("", Pick(Draw(0, 3) == 0 ? common : _language.Effects),
                                                 Pick(durations), Pick(chances), Pick(powers), PickTarget(),
                                                 PickParameter(), "1");
    });
  }
  MomentValidator MakeMoment() {
    if (Draw(0, 5) == 0) return ConditionalMomentValidator(BuildCondition());
    return MakeReadable([&] {
      return NewVadovMomentFactory::CreateMomentEvaluator(Pick(_language.Moments),
                                                          PickTarget() + "," + PickParameter());
    });
  }
  // Conditions in code can also express what no phrase can.
  Condition BuildCondition() {
    using Is = EComparisonOperator;
    ConditionBuilder condition;
    for (int32_t left = Draw(0, 3); left > 0; --left) {
      const CharacterConstraint constraints[] = {
          TargetTypeConstraint(PickTargetType()),
          TargetTypeConstraint(PickTargetType()),
          LogicalConstraint(ComparisonParameter(StatParameter(ECharacterStat(Draw(1, 6)), false), Is::GreaterThan,
                                                ConstantFloatParameter(CustomFloat(5, -1)))),
          VadovTeamConstraint(EVadovTeam(Draw(0, 2))),
          HasTagConstraint("marked"),
          DoesNotHaveTagConstraint("is_dead"),
          TurnOwnerConstraint(),
          TagComparerConstraint("marked", CustomFloat(Draw(0, 3)), Is::LessThan),
          TagComparerConstraint("marked", PickTargetType(), Is::GreaterOrEqual),
          StatComparerConstraint(StatParameter(ECharacterStat::Speed, false), PickTargetType(), Is::GreaterThan)};
      const CharacterConstraint& constraint = constraints[Draw(0, std::size(constraints))];
      Draw(0, 3) == 0 ? condition.AddZConstraint(constraint) : condition.AddXConstraint(constraint);
    }
    for (int32_t left = Draw(0, 3); left > 0; --left) {
      const CustomFloat threshold(Draw(3, 10), -1);
      const OutcomeConstraint constraints[] = {HealthFallsBelowConstraint(threshold),
                                               HealthRisesAboveConstraint(threshold),
                                               DealsDamageConstraint(),
                                               ReceivesTagConstraint("marked"),
                                               LosesTagConstraint("marked"),
                                               CounterattacksConstraint(),
                                               KnocksOutConstraint()};
      const OutcomeConstraint& constraint = constraints[Draw(0, std::size(constraints))];
      Draw(0, 2) == 0 ? condition.AddZConstraint(constraint) : condition.AddXConstraint(constraint);
    }
    if (Draw(0, 3) == 0) condition.AddMomentConstraint(EActivationMoment(Draw(1, 20)));
    return condition.Build(PickTargetType());
  }
  Condition MakeCondition() {
    if (Draw(0, 3) == 0) return BuildCondition();
    static const Texts common = {"character x with tag y", "character x without tag y", "x hp is above y", "chance"};
    auto pickPhrase = [&] { return Pick(Draw(0, 2) == 0 ? _language.Conditions : common); };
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

  Engine::SubtractiveRandom _random;
  const PassiveRuns _passiveRuns;
  const Language& _language;
};

BattleInstanceData MakeBattle(int32_t seed, PassiveRuns passiveRuns = PassiveRuns::WhenTriggered,
                              const Language& language = Language::Whole()) {
  Designer designer(seed, passiveRuns, language);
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
  BattleInstanceData battle = MakeBattleData(left, right, seed, data);
  auto pickPassive = [&] { return skills[size_t(designer.Draw(4, 12))]->Id; };
  if (designer.Draw(0, 3) == 0) battle.AttackerInjectedSkills = {pickPassive()};
  if (designer.Draw(0, 3) == 0) battle.DefenderInjectedSkills = {pickPassive()};
  if (designer.Draw(0, 3) == 0) {
    battle.ScoringRules = {
        std::make_shared<InjectableScoringRule>("rule", "rule", "", 10, pickPassive(), false, std::nullopt)};
  }
  return battle;
}

uint32_t GetDigest(std::string_view text) {
  uint32_t digest = 2166136261;
  for (char letter : text) digest = (digest ^ uint8_t(letter)) * 16777619;
  return digest;
}

// The events of a battle in some turns, and at the end everybody's state and the random numbers.
class Course {
 public:
  std::vector<uint32_t> Digests;
  std::string Chosen;  // the event at the chosen place, in words
  bool IsEndless = false;

  explicit Course(BattleInstanceData data, size_t chosenPlace = SIZE_MAX) : _chosenPlace(chosenPlace) {
    BattleInstance battle(std::move(data));
    battle.BattleLogger->LogItems = BattleLogItems::All;
    battle.BattleLogger->LogMethod =
        battle.BattleLogger->LogErrorMethod = [&](const std::string& text) { Report(text); };
    battle.BattleEvent.Add([&](BattleInstance&, const VadovFlowEventArgs& e) { HandleEvent(*e.VadovFlowEvent); });
    try {
      battle.StartBattle();
    } catch (const EndlessBattleException&) {
      IsEndless = true;
      return;
    } catch (const VadovGameplayException&) {
      // No fighter has a skill left.
    }
    VadovModel& model = *battle.VadovModel;
    std::string end =
        std::to_string(model.TurnCount) + " " + std::to_string(model.Validator().GetRandomInt(0, INT32_MAX));
    for (const VadovCharacter* character : model.AllCharacters) end += character->ToString();
    Report(end);
  }

 private:
  void Report(const std::string& text) {
    if (Digests.size() == _chosenPlace) Chosen = text;
    Digests.push_back(GetDigest(text));
  }
  void HandleEvent(const BaseVadovFlowEvent& flowEvent) {
    static constexpr size_t maximum = 3000;
    if (Digests.size() > maximum) throw EndlessBattleException("Long enough.");
    Report(Engine::EnumName(flowEvent.Kind));
    const auto* inputRequest = flowEvent.As<WaitForInputVadovFlowEvent>();
    if (!inputRequest || ++_responses == 20) return;
    BattlePooledList<VadovActiveSkill*> usable;
    inputRequest->TurnOwner->GetAvailableSkills(usable, false);
    inputRequest->Input(*inputRequest->ValidTargets.back(),
                        usable.empty() ? "" : usable[size_t(_responses) % usable.size()]->Id);
  }

  const size_t _chosenPlace;
  int32_t _responses = 0;
};

// The recorded results of battles, by seed. Their skills use only the phrases that existed when the set began. A new
// phrase changes none of them, and the next recording starts a new set with it.
struct RecordedSet {
  Language Known;
  std::vector<std::pair<int32_t, uint32_t>> Ends;
};
constexpr const char* _recordedSets = "tests/source/Battle/Skills/recorded_random_skills.txt";
constexpr std::pair<const char*, Texts Language::*> _kinds[] = {
    {"moment", &Language::Moments}, {"condition", &Language::Conditions}, {"effect", &Language::Effects}};

std::vector<RecordedSet> ReadSets() {
  std::vector<RecordedSet> sets;
  std::ifstream file(_recordedSets);
  for (std::string kind, text; file >> kind && std::getline(file >> std::ws, text);) {
    if (kind == "battle") {
      auto& [seed, end] = sets.back().Ends.emplace_back();
      std::istringstream(text) >> seed >> end;
      continue;
    }
    if (sets.empty()) sets.emplace_back();
    if (!sets.back().Ends.empty()) sets.push_back({sets.back().Known, {}});
    for (const auto& [name, phrases] : _kinds) {
      if (kind == name) (sets.back().Known.*phrases).push_back(text);
    }
  }
  return sets;
}

void RecordSets() {
  static constexpr int32_t battlesOfASet = 500;
  std::vector<RecordedSet> sets = ReadSets();
  RecordedSet next{sets.empty() ? Language() : sets.back().Known, {}};
  bool hasNewPhrases = false;
  for (const auto& [_, phrases] : _kinds) {
    for (const std::string& phrase : Language::Whole().*phrases) {
      if (std::ranges::count(next.Known.*phrases, phrase) > 0) continue;
      (next.Known.*phrases).push_back(phrase);
      hasNewPhrases = true;
    }
  }
  if (hasNewPhrases) sets.push_back(std::move(next));
  std::ofstream file(_recordedSets);
  Language written;
  for (const RecordedSet& set : sets) {
    for (const auto& [name, phrases] : _kinds) {
      for (const std::string& phrase : std::views::drop(set.Known.*phrases, (written.*phrases).size())) {
        file << name << " " << phrase << "\n";
      }
    }
    written = set.Known;
    for (int32_t seed = 1, ended = 0; ended < battlesOfASet; ++seed) {
      const Course course(MakeBattle(seed, PassiveRuns::WhenTriggered, set.Known));
      if (course.IsEndless) continue;
      file << "battle " << seed << " " << course.Digests.back() << "\n";
      ++ended;
    }
  }
}

}  // namespace

// Recorded together with the battles of the sample set.
TEST(RandomSkillsTest, BattlesWithRandomSkillsEndAsRecorded) {
  if (std::getenv("RECORD_BATTLES")) return RecordSets();
  const std::vector<RecordedSet> sets = ReadSets();
  ASSERT_FALSE(sets.empty());
  for (const RecordedSet& set : sets) {
    for (const auto& [seed, end] : set.Ends) {
      EXPECT_EQ(Course(MakeBattle(seed, PassiveRuns::WhenTriggered, set.Known)).Digests.back(), end)
          << "the battle of seed " << seed << " in the set of " << set.Known.Effects.back();
    }
  }
}

// Passives are skipped while they can't be triggered. The battle must be the same as if they were always run.
TEST(RandomSkillsTest, SkippingIdlePassivesDoesNotChangeABattle) {
  const int32_t count = std::getenv("LONG_RUNS") ? 5000 : 300;
  for (int32_t seed = 1; seed <= count; ++seed) {
    const Course usual(MakeBattle(seed)), always(MakeBattle(seed, PassiveRuns::Always));
    // Endless battles are stopped after a number of steps. Skipped passives take no steps, so one battle may stop
    // earlier than the other. Only the events that both have reached are compared.
    const size_t common = std::min(usual.Digests.size(), always.Digests.size());
    const auto [one, other] = std::ranges::mismatch(usual.Digests, always.Digests);
    const auto place = size_t(one - usual.Digests.begin());
    if (place == common && (usual.Digests.size() == always.Digests.size() || usual.IsEndless || always.IsEndless))
      continue;
    FAIL() << "The battle of seed " << seed << " goes on with\n"
           << Course(MakeBattle(seed), place).Chosen << "\ninstead of\n"
           << Course(MakeBattle(seed, PassiveRuns::Always), place).Chosen;
  }
}
