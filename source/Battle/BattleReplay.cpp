#include "source/Battle/BattleReplay.h"

#include <algorithm>
#include <cstdio>
#include <random>

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/SubtractiveRandom.h"
#include "engine/core/Text.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringModule.h"
#include "source/Battle/Score/ScoringRules.h"

namespace Quib::Battle {

// ---- Results in words

static std::string ToText(bool flag) { return flag ? "True" : "False"; }

std::string ScoringRuleResult::ToString() const {
  return Engine::Format("{{ Id = {0}, TotalScore = {1}, LeftTeamScore = {2}, RightTeamScore = {3} }}", Id, TotalScore(),
                        LeftTeamScore, RightTeamScore);
}

std::string ScoringRulesResult::ToString() const {
  std::string text =
      Engine::Format("TotalScore = {0}\nAttackerScore = {1}\nDefenderScore = {2}\nScoringRules (Count = {3}): \n",
                     TotalScore, AttackerScore, DefenderScore, ScoringRules.size());
  for (size_t i = 0; i < ScoringRules.size(); ++i) {
    text += "    ScoringRules[" + std::to_string(i) + "] = " + ScoringRules[i].ToString() + "\n";
  }
  return text;
}

std::string BattleResult::ToString() const {
  std::string achievements;
  for (const std::string& id : AchievementsResult) achievements += (achievements.empty() ? "" : ", ") + id;
  return "Battle Success: " + ToText(Success) + "\nBattle ErrorMessage: " + ErrorMessage +
         "\nBattle Winner: " + Engine::EnumName(Winner) +
         "\nBattle ScoringRulesResult: " + (ScoringRulesResult ? ScoringRulesResult->ToString() : "") +
         "\nBattle Stars: " + std::to_string(Stars) + "\nBattle AchievementsResult: " + achievements + "\n";
}

std::string BattleValidationResult::ToString() const {
  return BattleResult::ToString() + "Battle CheatType: " + Engine::EnumName(BattleCheatType) +
         "\nBattle validation result: player is " + (IsCheating() ? "" : "NOT ") + "cheating";
}

std::string BattleGenerationResult::ToString() const {
  std::string text = BattleResult::ToString();
  if (AttackerInputsGenerated.empty()) return text;
  text += "Battle Attacker Inputs Generated (Count = " + std::to_string(AttackerInputsGenerated.size()) + "): \n";
  for (size_t i = 0; i < AttackerInputsGenerated.size(); ++i) {
    text += "    battleGenerationResult.AttackerInputsGenerated[" + std::to_string(i) +
            "] = " + AttackerInputsGenerated[i].ToString() + "\n";
  }
  return text;
}

// ---- Tracing

std::shared_ptr<BattleUtils::ITraceableNotifier> BattleUtils::Trace::Notifier;

// "3f2b8c1e-5d4a-4e6f-9a7b-0c1d2e3f4a5b"
static std::string MakeUniqueId() {
  static constexpr std::string_view pattern = "xxxxxxxx-xxxx-4xxx-vxxx-xxxxxxxxxxxx", digits = "0123456789abcdef";
  std::random_device random;
  std::string id(pattern);
  for (char& place : id) {
    if (place == 'x') place = digits[random() % 16];
    if (place == 'v') place = digits[8 + random() % 4];
  }
  return id;
}

BattleUtils::TraceElement::TraceElement(std::shared_ptr<ITraceableNotifier> notifier, const std::string& traceMessage)
    : _notifier(std::move(notifier)), _traceId(MakeUniqueId()) {
  _notifier->StartTrace(_traceId, traceMessage);
}
BattleUtils::TraceElement::~TraceElement() { _notifier->EndTrace(_traceId); }
void BattleUtils::TraceElement::AddTag(const std::string& tagId, const std::string& tagMessage) {
  _notifier->AddTag(_traceId, tagId, tagMessage);
}
void BattleUtils::TraceElement::SetException(const std::exception& exception) {
  _notifier->SetException(_traceId, exception);
}
std::unique_ptr<BattleUtils::TraceElement> BattleUtils::Trace::StartTrace(const std::string& traceMessage) {
  return Notifier ? std::make_unique<TraceElement>(Notifier, traceMessage) : nullptr;
}

using TracePointer = std::unique_ptr<BattleUtils::TraceElement>;

static void MarkError(const TracePointer& trace, const std::string& message) {
  if (trace) trace->SetException(VadovGameplayException(message));
}

static void AddTeamInformation(const BattleInstance& battle, BattleUtils::TraceElement& trace) {
  auto addTeam = [&](const std::string& name, const std::vector<VadovCharacter*>& team) {
    std::string text;
    int64_t power = 0;
    for (const VadovCharacter* character : team) {
      text += Engine::Format(" {0}-{1}-{2}-{3}-{4} ", character->Name, character->Level(), character->Quality(),
                             character->Evolution(), character->Promotion);
      power += character->Power;
    }
    trace.AddTag(name, "[" + text + "]");
    trace.AddTag(name + " Power", std::to_string(power));
  };
  addTeam("LeftTeam", battle.VadovModel->Team1);
  addTeam("RightTeam", battle.VadovModel->Team2);
  trace.AddTag("BattleType", Engine::EnumName(battle.GameMode));
}

// ---- Logging

static bool CanLogWithBattleLogger(std::string_view errorTag, std::string_view message, const BattleInstance* battle) {
  if (battle) return true;
  std::string line = Engine::Format("[{0}] {1}. Can't log error using BattleLogger. message = '{2}'", errorTag,
                                    "battleInstance == null", message);
  std::puts(line.c_str());
  return false;
}

void BattleUtils::LogWithBattleLogger(std::string_view title, std::string_view message,
                                      BattleInstance* battleInstance) {
  if (!CanLogWithBattleLogger("LogWithBattleLogger", message, battleInstance)) return;
  battleInstance->VadovModel->MessageRouter.RaiseLogMessage(std::string(title) + "\n" + std::string(message));
}

void BattleUtils::LogErrorWithBattleLogger(std::string_view message, BattleInstance* battleInstance) {
  if (!CanLogWithBattleLogger("LogErrorWithBattleLogger", message, battleInstance)) return;
  battleInstance->VadovModel->MessageRouter.RaiseLogErrorMessage(message);
}

// ---- Battles without a view

namespace {

// Listens to a battle without a view: stores its requests for input, and detects passives that trigger each other
// without end, and battles that take too long.
class CheatBattleInstance : public Engine::Object {
 public:
  bool PassiveLoopErrorDetected = false;

  CheatBattleInstance(BattleInstance& battle, std::chrono::seconds timeout) {
    battle.VadovModel->Arena.Deadline = std::chrono::steady_clock::now() + timeout;
    battle.BattleEvent.Add(Engine::Bind<&CheatBattleInstance::HandleEvent>(this),
                           Steps | EventKindsOf(EFlowEventKind::PassiveLoopErrorVadovFlowEvent));
  }

  // Returns each request for input once; null when the battle has ended.
  std::shared_ptr<const WaitForInputVadovFlowEvent> TakeInputRequest() { return std::exchange(_inputRequest, nullptr); }

 private:
  // Events that repeat in every endless battle, even in one that never requests input.
  static constexpr FlowEventKinds Steps =
      EventKindsOf(EFlowEventKind::TurnStartFlowEvent, EFlowEventKind::WaitForInputVadovFlowEvent,
                   EFlowEventKind::AIInputVadovFlowEvent);
  static constexpr int32_t _maxSteps = 50000;  // all outcomes stay in memory until the end

  void HandleEvent(BattleInstance&, const VadovFlowEventArgs& e) {
    const BaseVadovFlowEvent& flowEvent = *e.VadovFlowEvent;
    if (flowEvent.As<PassiveLoopErrorVadovFlowEvent>()) {
      PassiveLoopErrorDetected = true;
      return;
    }
    if (++_steps > _maxSteps) throw EndlessBattleException("The battle never ends.");
    if (const auto* inputRequest = flowEvent.As<WaitForInputVadovFlowEvent>())
      _inputRequest = {e.VadovFlowEvent, inputRequest};
  }

  int32_t _steps = 0;
  std::shared_ptr<const WaitForInputVadovFlowEvent> _inputRequest;
};

}  // namespace

std::shared_ptr<BattleInstance> BattleUtils::CreateBattleInstance(const BattleData& data) {
  auto leftTeam = BuildBattleTeam(data.AttackerTeam, data.VadovDataProvider.get());
  auto rightTeam = BuildBattleTeam(data.DefenderTeam, data.VadovDataProvider.get());
  if (!leftTeam || !rightTeam) throw Engine::ArgumentError("A battle needs two teams.");
  return std::make_shared<BattleInstance>(BattleInstanceData(
      std::move(*leftTeam), std::move(*rightTeam), data.Seed, data.AttackerInjectedSkills, data.DefenderInjectedSkills,
      data.BattleRegion, data.VadovDataProvider, data.ScoringRules, data.GameMode, data.BattleAchievements));
}

static void Answer(const WaitForInputVadovFlowEvent& inputRequest, VadovCharacter& target, const std::string& skillId) {
  TracePointer trace;
  if (BattleUtils::Trace::Notifier) {
    trace = BattleUtils::Trace::StartTrace("ExecuteInput-" + inputRequest.TurnOwner->Name);
    trace->AddTag("TurnOwner", inputRequest.TurnOwner->Name);
    trace->AddTag("SkillId", skillId);
    trace->AddTag("Target", target.Name);
  }
  inputRequest.Input(target, skillId);
}

static void SetBattleResult(BattleResult& result, const BattleInstance& battle) {
  const VadovModel& model = *battle.VadovModel;
  result.Winner = battle.GetWinnerTeam();
  result.Stars = model.GetNumberOfStars();
  const ScoringModule& scores = *model.ScoringModule;
  result.ScoringRulesResult = {scores.TotalScore, scores.AttackerScore, scores.DefenderScore,
                               BattleUtils::ToScoringRuleResults(scores)};
  result.AchievementsResult = model.BattleAchievementModule->CompletedAchievementsList;
}

// Plays the battle to its end and fills `result`. `decideNext` answers one request for input, or returns false to stop
// without a result. An endless battle is stopped after a while: `reportEndless` is called, and the result is the
// current state.
template <class DecideNext, class ReportEndless>
static void Play(BattleResult& result, CheatBattleInstance& recorder, const TracePointer& trace, DecideNext decideNext,
                 ReportEndless reportEndless) {
  BattleInstance& battle = *result.finalBattleInstance;
  try {
    if (trace) AddTeamInformation(battle, *trace);
    try {
      {
        TracePointer start = BattleUtils::Trace::StartTrace("BattleStart");
        battle.StartBattle();
      }
      while (auto inputRequest = recorder.TakeInputRequest()) {
        if (!decideNext(*inputRequest)) return;
      }
    } catch (const EndlessBattleException&) {
      result.ValidationTimeout = true;
      reportEndless();
    }
    SetBattleResult(result, battle);
  } catch (const std::exception& error) {
    result.Success = false;
    result.ErrorMessage = "Exception thrown while running battle: " + Engine::ErrorText(std::current_exception());
    BattleUtils::LogErrorWithBattleLogger(result.ErrorMessage, &battle);
    if (trace) trace->SetException(error);
  }
}

// ---- Validation

// What is wrong with a recorded decision.
struct Violation {
  EBattleCheatType CheatType = EBattleCheatType::None;
  std::string Message;
};

static std::string Describe(const VadovCharacter& character) {
  return character.Name + " (" + character.GameItemId() + ")";
}

static VadovCharacter* FindTarget(const VadovModel& model, const BattleValidationInput& input) {
  const auto team = EVadovTeam(input.Team);
  if (team != EVadovTeam::Team1 && team != EVadovTeam::Team2) return nullptr;
  auto isMeant = [&](const VadovCharacter* character) { return character->GameItemId() == input.CharacterId; };
  auto found = std::ranges::find_if(model.GetTeam(team), isMeant);
  return found == model.GetTeam(team).end() ? nullptr : *found;
}

// The skill id must be empty if the fighter can't use any skill.
static bool CanUse(const VadovCharacter& character, const std::string& skillId) {
  BattlePooledList<VadovActiveSkill*> skills;
  character.GetAvailableSkills(skills, /*mustIgnoreSilencedState=*/false);
  if (skills.empty()) return skillId.empty();
  return std::ranges::any_of(skills, [&](const VadovActiveSkill* skill) { return skill->Id == skillId; });
}

static Violation FindViolation(const WaitForInputVadovFlowEvent& inputRequest, const VadovCharacter* target,
                               const BattleValidationInput& input) {
  const VadovCharacter& turnOwner = *inputRequest.TurnOwner;
  if (!target) {
    return {EBattleCheatType::SelectedTargetNotFound, "Selected target not found. CharacterId: " + input.CharacterId +
                                                          " | TurnOwner: " + Describe(turnOwner) +
                                                          " | input.SkillId: " + input.SkillId};
  }
  auto isTarget = [&](const VadovCharacter* valid) { return valid->GameItemId() == target->GameItemId(); };
  if (std::ranges::none_of(inputRequest.ValidTargets, isTarget)) {
    return {EBattleCheatType::InvalidTarget, "Invalid target! selectedTarget: " + Describe(*target) + " | TurnOwner: " +
                                                 Describe(turnOwner) + " | input.SkillId: " + input.SkillId};
  }
  if (!CanUse(turnOwner, input.SkillId)) {
    return {EBattleCheatType::InvalidSkill, "Invalid skill! input.SkillId: " + input.SkillId + " | TurnOwner: " +
                                                Describe(turnOwner) + " | selectedTarget: " + Describe(*target)};
  }
  return {};
}

BattleValidationResult BattleUtils::BattleIsValidWithScoringRule(const BattleValidationData& battleValidationData) {
  std::shared_ptr<BattleInstance> battle;
  {
    TracePointer trace = Trace::StartTrace("CreateBattleInstance");
    battle = CreateBattleInstance(battleValidationData);
  }
  const auto& inputs = battleValidationData.BattleInputs;
  return BattleIsValidWithScoringRule(std::move(battle), {inputs.begin(), inputs.end()}, false);
}

BattleValidationResult BattleUtils::BattleIsValidWithScoringRule(std::shared_ptr<BattleInstance> battleInstance,
                                                                 std::deque<BattleValidationInput> battleInputs,
                                                                 bool forceLogResult) {
  BattleInstance& battle = *battleInstance;
  BattleValidationResult result;
  result.finalBattleInstance = battleInstance;
  CheatBattleInstance recorder(battle, BATTLE_UTILS_TIMEOUT_TIME_SECONDS);
  TracePointer trace = Trace::StartTrace("Battle");
  auto fail = [&](Violation violation, const TracePointer& failed) {
    result.BattleCheatType = violation.CheatType;
    result.ErrorMessage = std::move(violation.Message);
    LogErrorWithBattleLogger(result.ErrorMessage, &battle);
    MarkError(failed, result.ErrorMessage);
    return false;
  };
  const size_t inputsGiven = battleInputs.size();
  size_t iterations = 0;
  auto decideNext = [&](const WaitForInputVadovFlowEvent& inputRequest) {
    if (battleInputs.empty()) {
      return fail({EBattleCheatType::BattleInputsMismatch,
                   Engine::Format("Battle inputs mismatch. Remaining inputs: [{0}]. Inputs given: [{1}]. Finished "
                                  "iterations: [{2}]",
                                  battleInputs.size(), inputsGiven, iterations)},
                  trace);
    }
    const BattleValidationInput input = std::move(battleInputs.front());
    battleInputs.pop_front();
    VadovCharacter* target = FindTarget(*battle.VadovModel, input);
    {
      TracePointer validation = Trace::StartTrace("ValidateInput");
      Violation violation = FindViolation(inputRequest, target, input);
      if (violation.CheatType != EBattleCheatType::None) return fail(std::move(violation), validation);
    }
    ++iterations;
    Answer(inputRequest, *target, input.SkillId);
    return true;
  };

  Play(result, recorder, trace, decideNext,
       [&] { fail({EBattleCheatType::None, "Battle task timeout reached. Marking battle as valid!"}, trace); });
  if (!result.Success || result.IsCheating() || forceLogResult) {
    LogWithBattleLogger("Battle Validation Result:", result.ToString(), &battle);
  }
  return result;
}

// ---- Generation

BattleUtils::Decision BattleUtils::DecideAutomatically(const WaitForInputVadovFlowEvent& inputRequest) {
  const CharacterList& targets = inputRequest.ValidTargets;
  BattlePooledList<VadovActiveSkill*> skills;
  inputRequest.TurnOwner->GetAvailableSkills(skills, /*mustIgnoreSilencedState=*/false);
  return {targets.at(size_t(BattleInstance::GetAutoPlayTarget(targets))), skills.empty() ? "" : skills.back()->Id};
}

BattleGenerationResult BattleUtils::GenerateBattle(const BattleGenerationData& battleGenerationData,
                                                   bool forceLogResult) {
  Engine::SubtractiveRandom random(battleGenerationData.Seed);
  auto decide = [&](const WaitForInputVadovFlowEvent& inputRequest) -> Decision {
    BattlePooledList<VadovActiveSkill*> skills;
    inputRequest.TurnOwner->GetAvailableSkills(skills, /*mustIgnoreSilencedState=*/false);
    const int32_t target = random.Next(int32_t(inputRequest.AliveTargets.size()));
    const int32_t skill = random.Next(int32_t(skills.size()));
    if (skills.empty()) return {inputRequest.ValidTargets.at(0), ""};
    return {inputRequest.AliveTargets.at(size_t(target)), skills[size_t(skill)]->Id};
  };
  return GenerateBattle(CreateBattleInstance(battleGenerationData), decide, forceLogResult);
}

BattleGenerationResult BattleUtils::GenerateBattle(std::shared_ptr<BattleInstance> battleInstance, const Player& player,
                                                   bool forceLogResult) {
  BattleInstance& battle = *battleInstance;
  BattleGenerationResult result;
  result.finalBattleInstance = battleInstance;
  CheatBattleInstance recorder(battle, BATTLE_SIMULATION_TIMEOUT_TIME_SECONDS);
  TracePointer trace = Trace::StartTrace("Battle");
  auto decideNext = [&](const WaitForInputVadovFlowEvent& inputRequest) {
    Decision decision = player(inputRequest);
    Answer(inputRequest, *decision.Target, decision.SkillId);
    return true;
  };

  Play(result, recorder, trace, decideNext, [&] {
    result.Success = false;
    result.ErrorMessage = "Battle task timeout reach. Marking simulation as valid!";
    LogErrorWithBattleLogger("Battle time out reach! Marking simulation as valid!", &battle);
    MarkError(trace, result.ErrorMessage);
  });
  result.AttackerInputsGenerated = battle.BattleInputs();
  if (!result.Success || forceLogResult) {
    LogWithBattleLogger("Battle Generation Result:", result.ToString(), &battle);
  }
  result.PassiveLoopErrorDetected = recorder.PassiveLoopErrorDetected;
  return result;
}

// ---- Scores

std::vector<ScoringRuleResult> BattleUtils::ToScoringRuleResults(const ScoringModule& scoringModule) {
  std::vector<ScoringRuleResult> results;
  results.reserve(scoringModule.ScoreMap.size());
  for (const auto& [rule, scores] : scoringModule.ScoreMap) {
    int64_t left = 0, right = 0;
    for (const ScoreOutcome* score : scores) {
      (score->Perpetrator->Team == EVadovTeam::Team1 ? left : right) += score->Amount;
    }
    results.push_back({rule->Id(), int32_t(left), int32_t(right)});
  }
  return results;
}

void BattleUtils::ToScoringRuleMap(const ScoringModule& scoringModule, std::map<std::string, int32_t>& leftScoring,
                                   std::map<std::string, int32_t>& rightScoring) {
  for (const ScoringRuleResult& result : ToScoringRuleResults(scoringModule)) {
    if (leftScoring.contains(result.Id)) {
      Engine::Log::Error("Two scoring rules have the id '" + result.Id + "'. Their points are added up.");
    }
    leftScoring[result.Id] += result.LeftTeamScore;
    rightScoring[result.Id] += result.RightTeamScore;
  }
}

}  // namespace Quib::Battle
