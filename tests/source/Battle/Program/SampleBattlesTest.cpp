// Battles of the sample set: a replay gives the same result on any thread and in any build.

#include <gtest/gtest.h>

#include <fstream>
#include <thread>

#include "engine/core/SubtractiveRandom.h"
#include "source/Battle/BattleLogger.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Program/BattleDataFolder.h"

using namespace Quib::Battle;

namespace {

bool IsLongRun() { return std::getenv("LONG_RUNS") != nullptr; }

const SampleBattles& Battles() {
  static const SampleBattles battles(BattleDataFolder("Assets/Samples/battle"));
  return battles;
}

// The whole result of a battle: how it ended, everybody's health and action bar, the scores, the player's decisions,
// and the state of its random numbers.
std::string DescribeEnd(const BattleResult& result) {
  VadovModel& model = *result.finalBattleInstance->VadovModel;
  std::string text = Engine::EnumName(result.Winner) + " " + std::to_string(result.Stars) + " stars " +
                     std::to_string(model.TurnCount) + " turns";
  for (const VadovCharacter* character : model.AllCharacters) {
    text += " " + std::to_string(character->Stats.Health.CurrentValue()) + "/" +
            character->ActionTimer().ToParseableString();
  }
  text += " " + result.ScoringRulesResult->ToString();
  for (const std::string& achievement : result.AchievementsResult) text += achievement + " ";
  for (const BattleInput& input : result.finalBattleInstance->BattleInputs()) text += input.ToString() + "\n";
  return text + std::to_string(model.Validator().GetRandomInt(0, INT32_MAX));
}

// Uses the recorded inputs without checks, because generated ones may also aim at hidden fighters, which a player
// can't.
BattleResult PlayAgain(const BattleData& battle, const std::vector<BattleInput>& inputs) {
  size_t next = 0;
  auto decide = [&](const WaitForInputVadovFlowEvent& inputRequest) -> BattleUtils::Decision {
    const BattleInput& input = inputs.at(next++);
    auto isMeant = [&](const VadovCharacter* target) { return target->GameItemId() == input.CharacterId; };
    return {*std::ranges::find_if(inputRequest.AliveTargets, isMeant), input.SkillId};
  };
  return BattleUtils::GenerateBattle(BattleUtils::CreateBattleInstance(battle), decide, false);
}

// Plays at random, but only as a player could.
BattleGenerationResult PlayByTheRules(const BattleData& battle) {
  Engine::SubtractiveRandom random(battle.Seed);
  auto decide = [&](const WaitForInputVadovFlowEvent& inputRequest) -> BattleUtils::Decision {
    BattlePooledList<VadovActiveSkill*> skills;
    inputRequest.TurnOwner->GetAvailableSkills(skills, /*mustIgnoreSilencedState=*/false);
    VadovCharacter* target =
        inputRequest.ValidTargets.at(size_t(random.Next(int32_t(inputRequest.ValidTargets.size()))));
    return {target, skills.empty() ? "" : skills[size_t(random.Next(int32_t(skills.size())))]->Id};
  };
  return BattleUtils::GenerateBattle(BattleUtils::CreateBattleInstance(battle), decide, false);
}

std::vector<BattleValidationInput> GetInputs(const std::vector<BattleInput>& recorded) {
  std::vector<BattleValidationInput> inputs;
  for (const BattleInput& input : recorded) {
    inputs.push_back({int32_t(input.Team), input.CharacterId, input.SkillId});
  }
  return inputs;
}

// All events of the battle, in words.
std::string GetEventStream(int32_t seed) {
  const BattleData battle = Battles().Make(seed);
  const std::vector<BattleValidationInput> inputs = GetInputs(PlayByTheRules(battle).AttackerInputsGenerated);
  std::string stream;
  auto instance = BattleUtils::CreateBattleInstance(battle);
  instance->BattleLogger->LogItems = BattleLogItems::All;
  instance->BattleLogger->LogMethod = [&](const std::string& line) { stream += line + "\n"; };
  instance->BattleLogger->LogErrorMethod = instance->BattleLogger->LogMethod;
  BattleUtils::BattleIsValidWithScoringRule(instance, {inputs.begin(), inputs.end()}, false);
  return stream;
}

uint32_t Digest(std::string_view text) {
  uint32_t digest = 2166136261;
  for (char letter : text) digest = (digest ^ uint8_t(letter)) * 16777619;
  return digest;
}

// Returns `make` for that number of seeds, on that number of threads.
template <class Make>
auto MakeOnThreads(int32_t count, int32_t threadCount, Make make) {
  std::vector<decltype(make(0))> results(static_cast<size_t>(count));
  std::vector<std::jthread> threads;
  for (int32_t thread = 0; thread < threadCount; ++thread) {
    threads.emplace_back([&, thread] {
      for (int32_t i = thread; i < count; i += threadCount) results[size_t(i)] = make(i + 1);
    });
  }
  threads.clear();
  return results;
}

}  // namespace

TEST(SampleBattlesTest, EachBattleReplaysToTheSameResult) {
  auto findFault = [](int32_t seed) -> std::string {
    const BattleData battle = Battles().Make(seed);
    const BattleGenerationResult generated = BattleUtils::GenerateBattle({battle}, false);
    if (!generated.Success) return generated.ErrorMessage;
    if (DescribeEnd(PlayAgain(battle, generated.AttackerInputsGenerated)) != DescribeEnd(generated)) return "generated";

    const BattleGenerationResult played = PlayByTheRules(battle);
    const BattleValidationResult checked =
        BattleUtils::BattleIsValidWithScoringRule({battle, GetInputs(played.AttackerInputsGenerated)});
    if (!checked.Success || checked.IsCheating() || checked.ValidationTimeout) return checked.ErrorMessage;
    return DescribeEnd(checked) == DescribeEnd(played) ? "" : "played";
  };
  const int32_t count = IsLongRun() ? 10000 : 200;
  const std::vector<std::string> faults = MakeOnThreads(count, 4, findFault);
  for (size_t i = 0; i < faults.size(); ++i) ASSERT_EQ(faults[i], "") << "the battle of seed " << i + 1;
}

TEST(SampleBattlesTest, OneThreadGivesTheSameBattlesAsEight) {
  const int32_t count = IsLongRun() ? 1000 : 40;
  EXPECT_EQ(MakeOnThreads(count, 1, GetEventStream), MakeOnThreads(count, 8, GetEventStream));
}

// The recorded results of battles, which no build and no optimization may change. If a change of the rules or of the
// sample set is meant to change them, record them with RECORD_BATTLES=1 ./test battle_program battle_skills
TEST(SampleBattlesTest, TheBattlesEndAsRecorded) {
  const std::string path = "tests/source/Battle/Program/recorded_battles.txt";
  static constexpr int32_t battleCount = 1000;
  auto digest = [](int32_t seed) {
    return Digest(DescribeEnd(BattleUtils::GenerateBattle({Battles().Make(seed)}, false)) + GetEventStream(seed));
  };
  if (std::getenv("RECORD_BATTLES")) {
    std::ofstream file(path);
    for (uint32_t one : MakeOnThreads(battleCount, 8, digest)) file << one << "\n";
    return;
  }
  std::ifstream file(path);
  const std::vector<uint32_t> recorded(std::istream_iterator<uint32_t>(file), {});
  ASSERT_EQ(recorded.size(), size_t(battleCount));
  const int32_t count = IsLongRun() ? battleCount : 200;
  const std::vector<uint32_t> played = MakeOnThreads(count, 4, digest);
  for (size_t i = 0; i < played.size(); ++i) ASSERT_EQ(played[i], recorded[i]) << "the battle of seed " << i + 1;
}
