#include "source/Battle/Program/BattleStory.h"

#include <algorithm>
#include <map>

#include "source/Battle/BattleLogger.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Program/OutcomeWords.h"
#include "source/Battle/Score/ScoringModule.h"

namespace Quib::Battle {

static std::string Join(const std::vector<std::string>& phrases) {
  std::string text;
  for (size_t i = 0; i < phrases.size(); ++i) {
    if (i > 0) text += i + 1 == phrases.size() ? " and " : ", ";
    text += phrases[i];
  }
  return text;
}

// Joins only so many phrases that the line stays readable.
static std::string JoinSome(std::vector<std::string> phrases) {
  static constexpr size_t maxCount = 4;
  if (phrases.size() > maxCount + 1) {
    const size_t others = phrases.size() - maxCount;
    phrases.resize(maxCount);
    phrases.push_back(std::to_string(others) + " more");
  }
  return Join(phrases);
}

static std::string GetName(const VadovCharacter& character) {
  return character.Name.empty() ? character.GameItemId() : character.Name;
}

static bool ShouldDescribe(const BaseEffectOutcome* outcome) {
  return outcome->As<ScoreOutcome>() || !DescribeOutcome(*outcome).IsEmpty();
}

static constexpr std::string_view _use = " uses ";

BattleStory::BattleStory(BattleInstance& battle, bool isColored) : _verb(_use) {
  const VadovModel& model = *battle.VadovModel;
  std::map<std::string, int32_t> count, number;
  for (const VadovCharacter* character : model.AllCharacters) ++count[GetName(*character)];
  for (const VadovCharacter* character : model.AllCharacters) {
    std::string name = GetName(*character);
    if (count[name] > 1) name += " " + std::to_string(++number[name]);
    bool isLeft = character->Team == EVadovTeam::Team1;
    _names[character] = isColored ? (isLeft ? "\033[1;36m" : "\033[1;33m") + name + "\033[0m" : name;
  }
  battle.BattleEvent.Add(
      Engine::Bind<&BattleStory::HandleEvent>(this),
      EventKindsOf(EFlowEventKind::TurnStartFlowEvent, EFlowEventKind::CharacterSkillVadovFlowEvent,
                   EFlowEventKind::OutOfTurnOutcomesVadovFlowEvent, EFlowEventKind::CounterVadovFlowEvent,
                   EFlowEventKind::AssistVadovFlowEvent, EFlowEventKind::CharacterToggleSkillFlowEvent,
                   EFlowEventKind::PassiveLoopErrorVadovFlowEvent, EFlowEventKind::ApplyLostHpFlowEvent));
  battle.BattleLogger->LogItems = BattleLogItems::ErrorMessage;
  battle.BattleLogger->LogErrorMethod = Engine::Bind<&BattleStory::HandleError>(this);
  _text = DescribeTeam(model.Team1) + "\n  against\n" + DescribeTeam(model.Team2) + "\n\n";
}

std::string BattleStory::DescribeTeam(const std::vector<VadovCharacter*>& team) const {
  std::vector<std::string> fighters;
  for (const VadovCharacter* character : team) {
    const int32_t health = character->Stats.Health.CurrentValue();
    fighters.push_back(_names.at(character) + " " + (health > 0 ? DescribeNumber(health) : "down"));
  }
  return Join(fighters);
}

void BattleStory::HandleEvent(BattleInstance&, const VadovFlowEventArgs& e) {
  const BaseVadovFlowEvent& flowEvent = *e.VadovFlowEvent;
  if (const auto* turn = flowEvent.As<TurnStartFlowEvent>()) {
    EndTurn();
    BeginTurn(*turn->Attacker, turn->Turn);
  } else if (const auto* use = flowEvent.As<CharacterSkillVadovFlowEvent>()) {
    DescribeSkillUse(*use->UsedSkill, *use->Source, use->EffectOutcomes);
  } else if (const auto* lasting = flowEvent.As<OutOfTurnOutcomesVadovFlowEvent>()) {
    DescribeConsequences({}, lasting->Outcomes);
  } else if (flowEvent.As<CounterVadovFlowEvent>()) {
    _verb = " strikes back with ";
  } else if (const auto* assist = flowEvent.As<AssistVadovFlowEvent>()) {
    _verb = assist->Outcome->As<RunAssistSkillOutcome>() ? " helps with " : _use;
  } else if (const auto* toggle = flowEvent.As<CharacterToggleSkillFlowEvent>()) {
    std::string skill = DescribeSkill(toggle->ToggleSkill->Id, *toggle->Owner);
    if (!toggle->ToggleValue) AddLine(_names.at(toggle->Owner) + "'s " + skill + " is over.");
  } else if (const auto* start = flowEvent.As<ApplyLostHpFlowEvent>()) {
    for (const VadovCharacter* fighter : start->VadovCharacters) {
      if (fighter->IsKnockedOut() || fighter->GetLostHp() == 0) continue;
      AddLine(_names.at(fighter) + " begins with " + DescribeNumber(fighter->Stats.Health.CurrentValue()) + " health.");
    }
  } else if (flowEvent.As<PassiveLoopErrorVadovFlowEvent>()) {
    AddLine("The passive skills trigger each other without end and are stopped.");
  }
}

// The log has a long report of each skill that fails. The story has one line, and only for the first time.
void BattleStory::HandleError(const std::string& message) {
  auto find = [&](std::string_view title) {
    const size_t start = message.find(title);
    if (start == std::string::npos) return std::string();
    return message.substr(start + title.size(), message.find('\n', start + title.size()) - start - title.size());
  };
  const std::string skill = find(" - Skill name: "), reason = find(" - Exception: {\n");
  if (reason.empty()) return;
  const std::string line = skill + " fails" + reason.substr(std::min(reason.find(": "), reason.size()));
  if (_failures.insert(line).second) AddLine(line);
}

void BattleStory::BeginTurn(const VadovCharacter& turnOwner, int32_t number) {
  _turn = number;
  _turnOwner = &turnOwner;
  _hasActed = false;
  _skillsInTurn = 0;
  _hindrance = turnOwner.IsFrozen() ? " is frozen." : turnOwner.IsStunned() ? " is stunned." : " does nothing.";
}

void BattleStory::EndTurn() {
  const VadovCharacter* turnOwner = std::exchange(_turnOwner, nullptr);
  if (!turnOwner || _hasActed || turnOwner->IsKnockedOut()) return;
  AddLine(_names.at(turnOwner) + std::string(_hindrance));
}

void BattleStory::DescribeSkillUse(const ISkill& skill, const VadovCharacter& user, const Outcomes& outcomes) {
  const std::string words = DescribeSkill(skill.Id, user);
  if (skill.SkillType == ESkillType::Active) {
    _hasActed |= &user == _turnOwner;
    DescribeConsequences({&user, std::string(std::exchange(_verb, _use)) + words, true}, outcomes);
  } else if (std::ranges::any_of(outcomes, ShouldDescribe)) {
    DescribeConsequences({&user, "'s " + words}, outcomes);
  }
}

// "Ember uses Strike: Ogre takes 96 damage (604 left)." Several fighters get a line each.
void BattleStory::DescribeConsequences(const Cause& cause, const Outcomes& outcomes) {
  static constexpr int32_t maxCount = 100;  // only exceeded by skills that trigger each other without end
  if (++_skillsInTurn > maxCount) return;
  if (_skillsInTurn == maxCount) return AddLine("…");
  int32_t points = 0;
  for (const BaseEffectOutcome* outcome : outcomes) {
    if (const auto* score = outcome->As<ScoreOutcome>()) points += score->Amount;
  }
  std::string score = points == 0 ? "" : " [" + DescribeNumber(points) + (points == 1 ? " point]" : " points]");
  const std::string start = cause.User ? _names.at(cause.User) + cause.Words : "";
  const std::vector<Consequence> consequences = GetConsequences(outcomes);
  if (!cause.User) {
    for (const Consequence& one : consequences) AddLine(Describe(one) + "." + std::exchange(score, ""));
  } else if (consequences.size() != 1) {
    AddLine(start + (consequences.empty() ? "." : ":") + score);
    for (const Consequence& one : consequences) AddLine("  " + Describe(one) + ".");
  } else if (cause.IsActive && consequences[0].Fighter == cause.User) {
    AddLine(Describe(consequences[0], cause.Words.substr(1)) + "." + score);
  } else {
    AddLine(start + ": " + Describe(consequences[0]) + "." + score);
  }
}

std::vector<BattleStory::Consequence> BattleStory::GetConsequences(const Outcomes& outcomes) {
  std::vector<Consequence> consequences;
  for (const BaseEffectOutcome* outcome : outcomes) {
    if (DescribeOutcome(*outcome).IsEmpty()) continue;
    auto known = std::ranges::find(consequences, outcome->Target, &Consequence::Fighter);
    if (known == consequences.end()) known = consequences.insert(known, Consequence{outcome->Target, {}});
    AddPhrase(*known, *outcome);
  }
  std::erase_if(consequences, [](const Consequence& one) { return one.Phrases.empty(); });
  return consequences;
}

// Returns true if a fighter loses what it has gained in the same event, and removes the gain: neither is worth
// mentioning.
bool BattleStory::CancelOut(Consequence& consequence, const OutcomeWords& words) {
  auto gains = std::ranges::find(consequence.Phrases, "gains", &Phrase::Verb);
  if (words.Verb != "loses" || gains == consequence.Phrases.end()) return false;
  const bool isKnown = std::erase(gains->Objects, words.Object) > 0;
  if (gains->Objects.empty()) consequence.Phrases.erase(gains);
  return isKnown;
}

// "takes 97 and 190 critical damage", "has more speed and attack for 2 turns"
void BattleStory::AddPhrase(Consequence& consequence, const BaseEffectOutcome& outcome) {
  const OutcomeWords words = DescribeOutcome(outcome);
  if (CancelOut(consequence, words)) return;
  auto isSame = [&](const Phrase& phrase) { return phrase.Verb == words.Verb && phrase.Rest == words.Rest; };
  auto known = std::ranges::find_if(consequence.Phrases, isSame);
  if (known == consequence.Phrases.end()) known = consequence.Phrases.insert(known, {words.Verb, words.Rest, {}});
  const auto* change = outcome.As<IHealthChangeOutcome>();
  if (change) consequence.HealthLeft = change->CurrentHealth;
  bool isNew = std::ranges::count(known->Objects, words.Object) == 0;
  if (!words.Object.empty() && (change || isNew)) known->Objects.push_back(words.Object);
}

std::string BattleStory::Describe(const Consequence& consequence, const std::string& first) const {
  std::vector<std::string> phrases;
  if (!first.empty()) phrases.push_back(first);
  for (const auto& [verb, rest, objects] : consequence.Phrases) {
    phrases.push_back(verb + (objects.empty() ? "" : " " + JoinSome(objects)) + (rest.empty() ? "" : " " + rest));
  }
  const std::string text = _names.at(consequence.Fighter) + " " + Join(phrases);
  return consequence.HealthLeft > 0 ? text + " (" + DescribeNumber(consequence.HealthLeft) + " left)" : text;
}

void BattleStory::AddLine(const std::string& line) {
  const int32_t turn = std::exchange(_turn, 0);
  std::string number = turn == 0 ? "" : std::to_string(turn);
  _text += std::string(4 - std::min(number.size(), size_t(4)), ' ') + number + "  " + line + "\n";
}

}  // namespace Quib::Battle
