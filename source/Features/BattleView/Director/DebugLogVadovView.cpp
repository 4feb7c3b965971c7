#include "source/Features/BattleView/Director/DebugLogVadovView.h"

#include <fmt/ranges.h>

#include "engine/core/Log.h"
#include "source/Battle/Flow/FlowEvents.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Skills/Outcomes.h"
#include "source/Features/BattleView/Director/EndMatch.h"

namespace Quib {

using namespace Battle;

// ---- The log line of each event

static std::string TextOf(const KOVadovFlowEvent& e) {
  std::vector<std::string> names;
  for (const VadovCharacter* target : e.Targets) names.push_back(target->Name);
  return fmt::format("[KOVadovFlowEvent] <b><color=orange>KO = {}</color></b>", fmt::join(names, "; "));
}

static std::string TextOf(const StateChangeVadovFlowEvent& e) {
  return "<color=yellow>[NextStateVadovFlowEvent] Next State = " + Engine::EnumName(e.ToState) + "</color>";
}

static std::string TextOf(const std::vector<VadovCharacter*>& fighters, EVadovTeam team) {
  std::vector<std::string> entries;
  for (const VadovCharacter* fighter : fighters) {
    if (fighter->Team != team) continue;
    const HealthStat& health = fighter->Stats.Health;
    entries.push_back(fighter->Name +
                      (fighter->IsKnockedOut()
                           ? " <color=red>(KOed)</color>"
                           : fmt::format(" <color=lime>{}/{}</color>", health.CurrentValue(), health.BaseValue())));
  }
  return fmt::format("{}", fmt::join(entries, ", "));
}

static std::string TextOf(const CharacterSkillVadovFlowEvent& e) {
  const bool isActive = e.UsedSkill->SkillType == ESkillType::Active;
  std::string text =
      fmt::format("[CharacterSkillVadovFlowEvent] ({}) {}\n", isActive ? "active" : "passive", e.UsedSkill->Id);
  for (const auto* outcome : e.EffectOutcomes) text += "<b><color=orange>+" + outcome->ToString() + "</color></b>\n";
  return text;
}

static std::string TextOf(const OutOfTurnOutcomesVadovFlowEvent& e) {
  std::string text = "[EffectEndedVadovFlowEvent]\n";
  for (const auto* outcome : e.Outcomes) text += "<Color=orange>!" + outcome->ToString() + "</color>\n";
  return text;
}

static std::string TextOf(const CharacterToggleSkillFlowEvent& e) {
  return fmt::format("<color=yellow>[Toggle Skill Event]</color>\n{} -> <color=orange>{}</color>",
                     e.ToggleValue ? "<color=lime>ON</color>" : "<color=red>OFF</color>", e.ToggleSkill->Name);
}

// ---- The view

DebugLogVadovView::DebugLogVadovView(IInputHandler& input) : _input(input) {
  _input.OnInput.Add(Engine::Bind(
      this, [this](VadovCharacter& target, const std::string& skillId) { OnInput.Raise(target, skillId); }));
}

void DebugLogVadovView::HandleEvent(const BaseVadovFlowEvent& flowEvent) {
  if (const auto* start = flowEvent.As<BattleBeforeStartFlowEvent>()) {
    _fighters = start->AllCharacters;
  } else if (const auto* ko = flowEvent.As<KOVadovFlowEvent>()) {
    Engine::Log::Info(TextOf(*ko));
  } else if (const auto* change = flowEvent.As<StateChangeVadovFlowEvent>()) {
    Engine::Log::Info(TextOf(*change) + (change->ToState == EVadovFlowState::TurnStart ? TextOfFighters() : ""));
  } else if (const auto* skill = flowEvent.As<CharacterSkillVadovFlowEvent>()) {
    Engine::Log::Info(TextOf(*skill));
  } else if (const auto* ended = flowEvent.As<OutOfTurnOutcomesVadovFlowEvent>()) {
    Engine::Log::Info(TextOf(*ended));
  } else if (const auto* toggle = flowEvent.As<CharacterToggleSkillFlowEvent>()) {
    Engine::Log::Info(TextOf(*toggle));
  } else if (const auto* end = flowEvent.As<BattleEndFlowEvent>()) {
    EndMatch(*end);
  }
}

std::string DebugLogVadovView::TextOfFighters() const {
  return "\n<b>" + TextOf(_fighters, EVadovTeam::Team1) + " | " + TextOf(_fighters, EVadovTeam::Team2) + "</b>";
}

}  // namespace Quib
