#include "source/Battle/Program/BattleProgram.h"

#include <algorithm>
#include <chrono>
#include <ostream>
#include <thread>

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Program/BattleDataFolder.h"
#include "source/Battle/Program/BattleFile.h"
#include "source/Battle/Program/BattleStory.h"
#include "source/Battle/Program/OutcomeWords.h"

namespace Quib::Battle {

static constexpr std::string_view _help =
    "battle play FILE    plays a battle and prints each turn; recorded inputs decide for the left team\n"
    "battle check FILE   replays a finished battle from its seed and inputs, and checks its result\n"
    "battle bench        measures how many turns are played per second\n"
    "  --seed N          uses this seed instead of the one in the file\n"
    "  --json            prints JSON; check can read what play prints, unless a team has the same character twice\n"
    "The exit status is 0 for a legal battle, 2 for one that doesn't end, and otherwise 1.\n"
    "Try: ./run battle play Assets/Samples/battles/north_and_south.json\n"
    "     ./run battle check Assets/Samples/battles/finished_duel.json\n";

BattleProgram::BattleProgram(std::string dataFolder, std::ostream& out, std::ostream& errors, bool isColored)
    : _dataFolder(std::move(dataFolder)), _out(out), _errors(errors), _isColored(isColored) {}

BattleProgram::Order BattleProgram::ReadArguments(const std::vector<std::string>& arguments) {
  Order order;
  std::vector<std::string> words;
  for (size_t i = 0; i < arguments.size(); ++i) {
    const std::string& argument = arguments[i];
    if (argument == "--json") {
      order.IsJson = true;
    } else if (argument == "--seed") {
      const bool isRead = ++i < arguments.size() && ReadInteger(arguments[i], order.Seed.emplace());
      if (!isRead) throw Engine::ArgumentError("--seed needs a whole number.");
    } else if (argument.starts_with("-")) {
      throw Engine::ArgumentError("Unknown option: '" + argument + "'.");
    } else {
      words.push_back(argument);
    }
  }
  if (words.empty()) throw Engine::ArgumentError("A command is missing.");
  order.Command = words[0];
  const bool isKnown = order.Command == "play" || order.Command == "check" || order.Command == "bench";
  if (!isKnown) throw Engine::ArgumentError("Unknown command: '" + order.Command + "'.");
  const size_t fileCount = order.Command == "bench" ? 0 : 1;
  if (words.size() != 1 + fileCount) {
    throw Engine::ArgumentError(order.Command + (fileCount == 0 ? " takes no file." : " takes one file."));
  }
  if (fileCount == 1) order.File = words[1];
  return order;
}

// Errors in battle data already name their own file.
static std::string GetPlace(const std::exception& error, const std::string& battleFile) {
  const auto* known = dynamic_cast<const Engine::Error*>(&error);
  const std::string& file = known && known->Subject.ends_with(".json") ? known->Subject : battleFile;
  return file.empty() ? "" : file + ": ";
}

// Names and messages come from files, so characters that control a terminal are replaced by blanks.
static std::string ToLine(std::string text) {
  std::ranges::replace_if(text, [](char letter) { return uint8_t(letter) < ' ' || letter == 127; }, ' ');
  return text;
}

int32_t BattleProgram::Run(const std::vector<std::string>& arguments) {
  if (std::ranges::count(arguments, "--help") > 0) {
    _out << _help;
    return Legal;
  }
  Order order;
  try {
    order = ReadArguments(arguments);
  } catch (const Engine::ArgumentError& error) {
    _errors << ToLine(error.what()) << "\n\n" << _help;
    return Failed;
  }
  try {
    return order.Command == "play" ? Play(order) : order.Command == "check" ? Check(order) : Bench(order);
  } catch (const std::exception& error) {
    _errors << ToLine(GetPlace(error, order.File) + error.what()) << "\n";
    return Failed;
  }
}

// ---- One battle

static std::vector<BattleValidationInput> DecideAll(const BattleData& battle) {
  std::vector<BattleValidationInput> inputs;
  const auto played =
      BattleUtils::GenerateBattle(BattleUtils::CreateBattleInstance(battle), BattleUtils::DecideAutomatically, false);
  for (const BattleInput& input : played.AttackerInputsGenerated) {
    inputs.push_back({int32_t(input.Team), input.CharacterId, input.SkillId});
  }
  return inputs;
}

static int32_t GetExitStatus(const BattleValidationResult& result) {
  if (result.ValidationTimeout) return BattleProgram::TimedOut;
  return result.Success && !result.IsCheating() ? BattleProgram::Legal : BattleProgram::Failed;
}

static Engine::Any ToJson(const BattleValidationResult& result) {
  Engine::Any json, score, rules = Engine::ValueList(), achievements = Engine::ValueList();
  json.Set("legal", GetExitStatus(result) == BattleProgram::Legal);
  json.Set("verdict", Engine::EnumName(result.BattleCheatType));
  json.Set("message", result.ErrorMessage);
  json.Set("timeout", result.ValidationTimeout);
  json.Set("winnerTeam", int32_t(result.Winner));
  json.Set("stars", result.Stars);
  json.Set("turns", result.finalBattleInstance->VadovModel->TurnCount);
  if (result.ScoringRulesResult) {
    score.Set("total", result.ScoringRulesResult->TotalScore);
    score.Set("attacker", result.ScoringRulesResult->AttackerScore);
    score.Set("defender", result.ScoringRulesResult->DefenderScore);
    for (const ScoringRuleResult& one : result.ScoringRulesResult->ScoringRules) {
      Engine::Any rule;
      rule.Set("id", one.Id);
      rule.Set("left", one.LeftTeamScore);
      rule.Set("right", one.RightTeamScore);
      rules.Append(rule);
    }
    score.Set("rules", rules);
  }
  json.Set("score", score);
  for (const std::string& id : result.AchievementsResult) achievements.Append(id);
  json.Set("achievements", achievements);
  return json;
}

// The battle's own document with the result added, as `check` reads it.
static Engine::Any ToJson(const BattleFile& file, const BattleValidationResult& result) {
  Engine::Any json = file.Document, inputs = Engine::ValueList();
  for (const BattleValidationInput& one : file.Battle.BattleInputs) {
    Engine::Any input;
    input.Set("team", one.Team);
    input.Set("characterId", one.CharacterId);
    input.Set("skillId", one.SkillId);
    inputs.Append(input);
  }
  json.Set("seed", file.Battle.Seed);
  json.Set("battleInputs", inputs);
  json.Set("winnerTeam", int32_t(result.Winner));
  json.Set("result", ToJson(result));
  return json;
}

// Shortens the story of an endless battle to a readable length.
static std::string KeepBeginning(const std::string& story) {
  size_t end = 0;
  for (int32_t line = 0; line < 60 && end != std::string::npos; ++line) end = story.find('\n', end + 1);
  return end == std::string::npos ? story : story.substr(0, end) + "\n   …\n";
}

int32_t BattleProgram::Play(const Order& order) {
  const BattleDataFolder data(_dataFolder);
  BattleFile file = BattleFile::Open(order.File, data);
  const int32_t seed = order.Seed.value_or(file.Battle.Seed);
  // Another seed makes another battle, for which the recorded decisions have no meaning.
  const bool isRecorded = seed == file.Battle.Seed && !file.Battle.BattleInputs.empty();
  file.Battle.Seed = seed;
  if (order.IsJson) {
    if (!isRecorded) file.Battle.BattleInputs = DecideAll(file.Battle);
    const BattleValidationResult result = BattleUtils::BattleIsValidWithScoringRule(file.Battle);
    _out << Engine::Json::Write(ToJson(file, result), /*isIndented=*/true) << "\n";
    return GetExitStatus(result);
  }
  const std::shared_ptr<BattleInstance> battle = BattleUtils::CreateBattleInstance(file.Battle);
  BattleStory story(*battle, _isColored);
  BattleValidationResult result;
  if (isRecorded) {
    const auto& inputs = file.Battle.BattleInputs;
    result = BattleUtils::BattleIsValidWithScoringRule(battle, {inputs.begin(), inputs.end()}, false);
  } else {  // not by inputs, which can't tell two equal characters of a team apart
    static_cast<BattleResult&>(result) = BattleUtils::GenerateBattle(battle, BattleUtils::DecideAutomatically, false);
  }
  _out << (result.ValidationTimeout ? KeepBeginning(story.Text()) : story.Text()) << "\n";
  const int32_t status = PrintResult(result, "The");
  _out << "Left: " << story.DescribeTeam(battle->VadovModel->Team1)
       << "\nRight: " << story.DescribeTeam(battle->VadovModel->Team2) << "\n";
  return status;
}

int32_t BattleProgram::Check(const Order& order) {
  const BattleDataFolder data(_dataFolder);
  BattleFile file = BattleFile::Open(order.File, data);
  file.Battle.Seed = order.Seed.value_or(file.Battle.Seed);
  BattleValidationResult result = BattleUtils::BattleIsValidWithScoringRule(file.Battle);
  if (!order.IsJson) return PrintResult(result, "Legal: the");
  _out << Engine::Json::Write(ToJson(result), /*isIndented=*/true) << "\n";
  return GetExitStatus(result);
}

// How it ended, or why it did not.
static std::string DescribeEnd(const BattleValidationResult& result, std::string_view start) {
  const BattleInstance& battle = *result.finalBattleInstance;
  const int32_t turnCount = battle.VadovModel->TurnCount;
  const std::string turns = DescribeNumber(turnCount) + (turnCount == 1 ? " turn" : " turns");
  if (GetExitStatus(result) == BattleProgram::TimedOut) return "No end: no side has won after " + turns + ".";
  if (!result.Success) return "Failed after " + turns + ": " + result.ErrorMessage;
  if (result.BattleCheatType == EBattleCheatType::BattleInputsMismatch) {
    return "Not legal (BattleInputsMismatch): after " + turns + " the player's next input is missing.";
  }
  if (result.IsCheating()) {
    return "Not legal at decision " + std::to_string(battle.BattleInputs().size() + 1) + " (" +
           Engine::EnumName(result.BattleCheatType) + "): " + result.ErrorMessage;
  }
  return std::string(start) + (result.Winner == EVadovTeam::Team1 ? " left" : " right") + " side wins after " + turns +
         ", " + std::to_string(result.Stars) + (result.Stars == 1 ? " star." : " stars.");
}

int32_t BattleProgram::PrintResult(const BattleValidationResult& result, std::string_view start) const {
  _out << ToLine(DescribeEnd(result, start)) << "\n";
  if (result.ScoringRulesResult && !result.ScoringRulesResult->ScoringRules.empty()) {
    std::string scores;
    for (const ScoringRuleResult& rule : result.ScoringRulesResult->ScoringRules) {
      scores += (scores.empty() ? " " : ", ") + rule.Id + " " + DescribeNumber(rule.TotalScore());
    }
    _out << "Score " << DescribeNumber(result.ScoringRulesResult->TotalScore) << ":" << ToLine(scores) << ".\n";
  }
  std::string achieved;
  for (const std::string& id : result.AchievementsResult) achieved += (achieved.empty() ? "" : ", ") + id;
  if (!achieved.empty()) _out << "Achieved: " << ToLine(achieved) << "\n";
  return GetExitStatus(result);
}

// ---- Many battles

// Returns the turns per second with that number of threads, each of which plays its own battles.
static double Measure(const SampleBattles& battles, int32_t threadCount, int32_t firstSeed) {
  static constexpr std::chrono::seconds length{1};
  std::vector<int64_t> turns(size_t(threadCount), 0);
  const auto start = std::chrono::steady_clock::now();
  auto play = [&](int32_t thread) {
    int64_t played = 0;
    for (int32_t seed = firstSeed + thread; std::chrono::steady_clock::now() - start < length; seed += threadCount) {
      played += BattleUtils::GenerateBattle({battles.Make(seed)}, false).finalBattleInstance->VadovModel->TurnCount;
    }
    turns[size_t(thread)] = played;
  };
  {
    std::vector<std::jthread> threads;
    for (int32_t i = 0; i < threadCount; ++i) threads.emplace_back(play, i);
  }
  const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
  int64_t sum = 0;
  for (int64_t count : turns) sum += count;
  return double(sum) / seconds.count();
}

int32_t BattleProgram::Bench(const Order& order) {
  const BattleDataFolder data(_dataFolder);
  const SampleBattles battles(data);
  Measure(battles, 1, 0);  // only to read the files
  Engine::Any json = Engine::ValueList();
  double first = 0;
  for (int32_t threadCount : {1, 2, 4, 8}) {
    const double speed = Measure(battles, threadCount, order.Seed.value_or(1));
    if (first == 0) first = speed;
    if (order.IsJson) {
      Engine::Any row;
      row.Set("threads", threadCount);
      row.Set("turnsPerSecond", int64_t(speed));
      row.Set("ratio", speed / first);
      json.Append(row);
    } else {
      _out << Engine::Format("{0,2} {1,-7} {2,12:N0} turns a second, {3:0.00} times the first\n", threadCount,
                             threadCount == 1 ? "thread" : "threads", speed, speed / first)
           << std::flush;
    }
  }
  if (order.IsJson) _out << Engine::Json::Write(json, /*isIndented=*/true) << "\n";
  return Legal;
}

}  // namespace Quib::Battle
