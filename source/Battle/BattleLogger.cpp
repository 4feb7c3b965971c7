#include "source/Battle/BattleLogger.h"

#include <algorithm>
#include <cstdio>

#include "engine/core/Text.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Score/ScoringRules.h"

namespace Quib::Battle {

BattleLogger::BattleLogger(BattleLoggerMessageRouter& messageRouter)
    : LogMethod([](const std::string& message) { std::puts(message.c_str()); }),
      LogErrorMethod([](const std::string& message) { std::fprintf(stderr, "%s\n", message.c_str()); }) {
  messageRouter.AddLogInfoListener(Engine::Bind<&BattleLogger::HandleInfoMessage>(this));
  messageRouter.AddLogErrorListener(Engine::Bind<&BattleLogger::HandleErrorMessage>(this));
}

// ---- The battle's starting data

std::string BattleTeam::ToString() const {
  std::string text;
  for (size_t i = 0; i < CharacterIds.size(); ++i) {
    const std::string& id = CharacterIds[i];
    bool hasBehavior = i < Behaviors.size() && !Behaviors[i].empty();
    if (i > 0) text += "\n";
    text += Engine::Format(
        " * {0}|L:{1}|Q:{2}|E:{3}|Behavior:{4}|Region:{5}|Id:{6}|{7}{8}", CharacterNames.at(i), Levels.at(i),
        Qualities.at(i), Evolutions.at(i), hasBehavior ? Behaviors[i] : "(none)", Regions.at(i), id,
        GadgetsUILogInfoEvent.Describe(id,
                                       "\n     - Gadgets Information NOT AVAILABLE. Are you running this in Battle "
                                       "Utils/Battle Validation Services?"),
        SynergiesUILogInfoEvent.Describe(id,
                                         "\n     - Synergy Information NOT AVAILABLE. Are you running this in Battle "
                                         "Utils/Battle Validation Services?"));
  }
  return text;
}

std::string BattleInstanceData::ToString() const {
  std::string injectedSkills = BattleLogger::LogInjectedSkills(AttackerInjectedSkills, "AttackerInjectedSkills") +
                               BattleLogger::LogInjectedSkills(DefenderInjectedSkills, "DefenderInjectedSkills");
  std::string rules;
  for (const auto& rule : ScoringRules) {
    if (!rule) continue;
    rules +=
        Engine::Format(" * Key:{0}|Points:{1}|Id:{2}", rule->ScoringRuleLocalizationKey(), rule->Points(), rule->Id());
  }
  return Engine::Format(
      "BattleInstanceData log:\n - Seed: {0}\n - Injected Skill: {1}\n - Region ID: {2}\n - Global Data Version: "
      "{3}\n - Stats Data Version: {4}\n - Skills Data Version: {5}\n - AI Data Version: {6}\n--- Scoring Rules "
      "---\n{7}\n--- Left Team ---\n{8}\n--- Right Team ---\n{9}\n--- Game Mode ---\n{10}\n",
      Seed, injectedSkills.empty() ? "none" : injectedSkills, RegionId,
      DataProvider->GetGlobalDataProvider()->Version(), DataProvider->GetCharacterDataProvider()->Version(),
      DataProvider->GetSkillDataProvider()->Version(), DataProvider->GetAIBehaviorDataProvider()->Version(),
      rules.empty() ? " * (none)" : rules, LeftTeam.ToString(), RightTeam.ToString(), GameMode);
}

// ---- Events, a text each

static std::string Join(const Fighters& fighters, std::string_view separator) {
  std::string text;
  for (const VadovCharacter* fighter : fighters) {
    if (!text.empty()) text += separator;
    text += fighter->UniqueId;
  }
  return text;
}

static std::string DescribeHealth(const std::vector<VadovCharacter*>& team) {
  std::string text;
  for (const VadovCharacter* character : team) {
    if (!text.empty()) text += " | ";
    const HealthStat& health = character->Stats.Health;
    text += Engine::Format("{0} ({1}/{2})", character->UniqueId, health.CurrentValue(), health.BaseValue());
  }
  return text;
}

static std::string DescribeEvent(const StateChangeVadovFlowEvent& change, const VadovModel& model) {
  std::string text = Engine::Format("[StateChangeVadovFlowEvent] ({0}) -> ({1})", change.FromState, change.ToState);
  if (change.ToState != EVadovFlowState::BattleEnd && change.ToState != EVadovFlowState::TurnStart) return text;
  return text + "\nLeft Team: " + DescribeHealth(model.Team1) + "\nRight Team: " + DescribeHealth(model.Team2) + "\n";
}

static std::string DescribeEvent(const ActionTimerUpdateFlowEvent& update) {
  std::string text = "[ActionTimerUpdateFlowEvent] (legend: unique_id ((speed) fromTurnTimer -> toTurnTimer)";
  EVadovTeam team = EVadovTeam::Undefined;
  for (size_t i = 0; i < update.Characters.size(); ++i) {
    const VadovCharacter& character = *update.Characters[i];
    if (character.Team == team) {
      text += " | ";
    } else {
      text += character.Team == EVadovTeam::Team1 ? "\nLeft Team: " : "\nRight Team: ";
    }
    team = character.Team;
    std::string_view mark = update.ToValue[i] >= VadovModel::MaxActionTimer ? "*" : "";
    text += Engine::Format(
        "{0}{1} (({2}) {3} -> {4}){0}", mark, character.UniqueId, character.Stats.Speed.CurrentValue().ToString(),
        update.FromValue.empty() ? "??" : update.FromValue[i].ToString(), update.ToValue[i].ToString());
  }
  return text + "\n";
}

static std::string DescribeOutcomes(const Outcomes& outcomes, std::string_view mark) {
  std::string text = "\n";
  for (const BaseEffectOutcome* outcome : outcomes) text.append(mark).append(outcome->ToString()) += "\n";
  return text;
}

static std::string DescribeEvent(const CharacterSkillVadovFlowEvent& use) {
  return Engine::Format("[CharacterSkillVadovFlowEvent] {0} ({1}) {2}", use.Source->UniqueId,
                        Engine::ToLower(Engine::EnumName(use.UsedSkill->SkillType)), use.UsedSkill->Id) +
         DescribeOutcomes(use.EffectOutcomes, "");
}

// ---- The summary at the end

static std::string Quote(std::string_view text) {
  std::string quoted = "\"";
  for (char c : text) {
    if (c == '"' || c == '\\') quoted += '\\';
    if (uint8_t(c) < 0x20) {
      quoted += "\\u00" + Engine::FormatValue(int32_t(c), "x2");
    } else {
      quoted += c;
    }
  }
  return quoted + '"';
}

template <class List, class Write>
static std::string WriteList(const List& list, Write write) {
  std::string text;
  for (const auto& element : list) text += (text.empty() ? "" : ",") + write(element);
  return "[" + text + "]";
}

static std::string WriteCharacter(const VadovCharacter* character) {
  return "{\"Identifier\":" + Quote(character->GameItemId()) + ",\"RegionIdentifier\":" + Quote(character->RegionId) +
         ",\"Level\":" + std::to_string(character->Level()) + ",\"Quality\":" + std::to_string(character->Quality()) +
         ",\"Evolution\":" + std::to_string(character->Evolution()) + "}";
}

static std::string WriteInput(const BattleInput& input) {
  return "{\"Team\":" + std::to_string(int32_t(input.Team)) + ",\"CharacterId\":" + Quote(input.CharacterId) +
         ",\"SkillId\":" + Quote(input.SkillId) + "}";
}

static std::string WriteSummary(const VadovModel& model, const BattleInstance& battle) {
  bool hasWon = battle.GetWinnerTeam() == EVadovTeam::Team1;
  std::string text = "{\"AttackerTeam\":" + WriteList(model.Team1, WriteCharacter) +
                     ",\"DefenderTeam\":" + WriteList(model.Team2, WriteCharacter) +
                     ",\"DefenderBehaviors\":" + WriteList(model.DefenderTeamBehaviors, Quote) +
                     ",\"BattleInputs\":" + WriteList(battle.BattleInputs(), WriteInput) +
                     ",\"BattleRegion\":" + Quote(model.RegionId) + ",\"BattleWon\":\"" + (hasWon ? "True" : "False") +
                     "\",\"Seed\":\"" + std::to_string(model.Seed()) + "\",\"IsCheating\":\"False\"";
  for (const std::string& skills :
       {BattleLogger::LogInjectedSkills(model.AttackerInjectedSkillsIds, "AttackerInjectedSkills"),
        BattleLogger::LogInjectedSkills(model.DefenderInjectedSkillsIds, "DefenderInjectedSkills")}) {
    if (!skills.empty()) text += ", " + skills;
  }
  return text + "}";
}

std::string BattleLogger::LogInjectedSkills(std::span<const std::string> skills, std::string_view label) {
  if (skills.empty()) return "";
  std::string ids;
  for (const std::string& id : skills) ids += (ids.empty() ? " " : ", ") + id;
  return Quote(label) + ":" + Quote(ids);
}

// ---- What is logged

// The event that each item logs.
static constexpr std::pair<BattleLogItems, EFlowEventKind> _eventItems[] = {
    {BattleLogItems::BattleStart, EFlowEventKind::BattleBeforeStartFlowEvent},
    {BattleLogItems::KO, EFlowEventKind::KOVadovFlowEvent},
    {BattleLogItems::TurnStart, EFlowEventKind::TurnStartFlowEvent},
    {BattleLogItems::StateChange, EFlowEventKind::StateChangeVadovFlowEvent},
    {BattleLogItems::ActionTimerUpdate, EFlowEventKind::ActionTimerUpdateFlowEvent},
    {BattleLogItems::PassiveSkillToggle, EFlowEventKind::CharacterToggleSkillFlowEvent},
    {BattleLogItems::SkillExecution, EFlowEventKind::CharacterSkillVadovFlowEvent},
    {BattleLogItems::OutOfTurnOutcomes, EFlowEventKind::OutOfTurnOutcomesVadovFlowEvent}};

bool BattleLogger::IsLogged(BattleLogItems item) const { return (LogItems & item) != BattleLogItems::None; }

FlowEventKinds BattleLogger::WantedEvents() const {
  FlowEventKinds wanted = 0;
  if (LogItems == BattleLogItems::None || !LogMethod) return wanted;
  for (auto [item, kind] : _eventItems) {
    if (IsLogged(item)) wanted |= EventKindsOf(kind);
  }
  return wanted;
}

void BattleLogger::LogInitializationData(const BattleInstance& battleInstance) {
  if (IsLogged(BattleLogItems::InitializationData)) Log(battleInstance.InitializationData().ToString());
}

static std::string Describe(const BaseVadovFlowEvent& flowEvent, const VadovModel& model) {
  if (const auto* start = flowEvent.As<BattleBeforeStartFlowEvent>()) {
    return "[BattleStartFlowEvent]\n" + start->CharacterLog;
  }
  if (const auto* knockout = flowEvent.As<KOVadovFlowEvent>()) {
    return Engine::Format("[KOVadovFlowEvent] KO => {0} | Turn: {1}", Join(knockout->Targets, "; "), knockout->Turn);
  }
  if (const auto* turn = flowEvent.As<TurnStartFlowEvent>()) {
    return Engine::Format("[TurnStartFlowEvent] Turn owner: {0}{1} | Turn: {2}", turn->Attacker->UniqueId,
                          turn->IsValidAttacker ? "" : " - WILL NOT ACT", turn->Turn);
  }
  if (const auto* change = flowEvent.As<StateChangeVadovFlowEvent>()) return DescribeEvent(*change, model);
  if (const auto* update = flowEvent.As<ActionTimerUpdateFlowEvent>()) return DescribeEvent(*update);
  if (const auto* toggle = flowEvent.As<CharacterToggleSkillFlowEvent>()) {
    return Engine::Format("[CharacterToggleSkillFlowEvent] {0} {1} -> {2}", toggle->Owner->UniqueId,
                          toggle->ToggleValue ? "ON" : "OFF", toggle->ToggleSkill->Name);
  }
  if (const auto* use = flowEvent.As<CharacterSkillVadovFlowEvent>()) return DescribeEvent(*use);
  return "[OutOfTurnOutcomesVadovFlowEvent]" +
         DescribeOutcomes(flowEvent.As<OutOfTurnOutcomesVadovFlowEvent>()->Outcomes, "!");
}

void BattleLogger::WriteEvent(const VadovModel& vadovModel, const BaseVadovFlowEvent& flowEvent,
                              const BattleInstance& battleInstance) {
  auto item = std::ranges::find(_eventItems, flowEvent.Kind, &std::pair<BattleLogItems, EFlowEventKind>::second);
  if (item != std::end(_eventItems) && IsLogged(item->first)) Log(Describe(flowEvent, vadovModel));
  bool hasEnded = flowEvent.As<StateChangeVadovFlowEvent>() && battleInstance.BattleState() == EBattleState::Ended;
  if (!hasEnded || !IsLogged(BattleLogItems::BattleEnd)) return;
  Log(WriteSummary(vadovModel, battleInstance));
  Log("\nTotal Battle Turns: " + std::to_string(vadovModel.TurnCount));
}

void BattleLogger::Log(const std::string& message) {
  if (LogMethod) LogMethod(message);
}
void BattleLogger::LogError(const std::string& message) {
  if (LogErrorMethod) LogErrorMethod(message);
}
void BattleLogger::HandleInfoMessage(const std::string& message) {
  if (IsLogged(BattleLogItems::InfoMessage)) LogError("\n[Battle Log Info] " + message + "\n");
}
void BattleLogger::HandleErrorMessage(const std::string& message) {
  if (IsLogged(BattleLogItems::ErrorMessage)) LogError("\n[Battle Log Error] " + message + "\n");
}

}  // namespace Quib::Battle
