#include "source/Battle/DataImport/ConditionPhrases.h"

#include <algorithm>

#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/DataImport/EventPhrase.h"
#include "source/Battle/DataImport/TargetPhrases.h"
#include "source/Battle/DataImport/ValuePhrases.h"

namespace Quib::Battle {

static ETargetType ParseSubject(std::string_view subject) {
  return ParseTargetType(subject, ETargetType::AnyCharacter);
}

static CharacterConstraint IsAlive() { return DoesNotHaveTagConstraint(TagManager::KnockedOutTag.Text()); }

static CharacterConstraint ComparesHealth(EComparisonOperator comparison, std::string_view threshold) {
  return LogicalConstraint(ComparisonParameter(StatParameter(ECharacterStat::CurrentHealth, false), comparison,
                                               ConstantFloatParameter(CustomFloat::Parse(threshold))));
}
static CharacterConstraint HasHealthAbove(std::string_view threshold) {
  return ComparesHealth(EComparisonOperator::GreaterOrEqual, threshold);
}
static CharacterConstraint HasHealthBelow(std::string_view threshold) {
  return ComparesHealth(EComparisonOperator::LessOrEqual, threshold);
}

static CharacterConstraint IsInTeam(std::string_view team) {
  if (Engine::EqualIgnoringCase()(team, "attacking")) return VadovTeamConstraint(EVadovTeam::Team1);
  if (Engine::EqualIgnoringCase()(team, "defending")) return VadovTeamConstraint(EVadovTeam::Team2);
  throw Engine::ArgumentError("[NewVadovConditionFactory::GetVadovTeamFromParameter] Invalid parameter: " +
                              std::string(team));
}

// "tag, number", "tag, target" or "stat, target". Without a comma, or with nothing behind it, both halves are empty.
static std::pair<std::string_view, std::string_view> SplitPair(std::string_view parameter) {
  size_t comma = parameter.find(',');
  if (comma == std::string_view::npos || comma + 1 == parameter.size()) return {};
  return {TrimBlanks(parameter.substr(0, comma)), TrimBlanks(parameter.substr(comma + 1))};
}

template <EComparisonOperator Comparison>
static CharacterConstraint ComparesTagCount(std::string_view parameter) {
  auto [tag, number] = SplitPair(parameter);
  CustomFloat count;
  if (tag.empty() || !CustomFloat::TryParse(number, count)) {
    throw Engine::ArgumentError("[TagManipulationCondition::GetTagAndNumber] bad parameters for this function");
  }
  return TagComparerConstraint(tag, count, Comparison);
}

template <EComparisonOperator Comparison>
static CharacterConstraint ComparesTagWithOthers(std::string_view parameter) {
  auto [tag, others] = SplitPair(parameter);
  if (tag.empty()) {
    throw Engine::ArgumentError("[TagManipulationCondition::GetTagAndTarget] invalid parameters for this operation");
  }
  return TagComparerConstraint(tag, ParseSubject(others), Comparison);
}

template <EComparisonOperator Comparison>
static CharacterConstraint ComparesStatWithOthers(std::string_view parameter) {
  auto [name, others] = SplitPair(parameter);
  if (name.empty()) {
    throw Engine::ArgumentError("[TagManipulationCondition::GetStatAndTarget] bad parameters for this function");
  }
  auto stat = Engine::EnumValue<ECharacterStat>(name, true);
  if (!stat) throw Engine::ArgumentError("Unknown stat: '" + std::string(name) + "'.");
  return StatComparerConstraint(StatParameter(*stat, false), ParseSubject(others), Comparison);
}

static const PhraseTable<EventPhrase>& GetConditions() {
  using enum EActivationMoment;
  using Is = EComparisonOperator;
  static constexpr auto Has = HasTagConstraint;
  static constexpr auto Lacks = DoesNotHaveTagConstraint;
  static constexpr auto Hits = DealsDamageConstraint;
  static constexpr auto HitsCritically = DealsCriticalDamageConstraint;
  static const PhraseTable<EventPhrase> conditions(
      "",
      {{"x is alive or dead and has tag y", {.X = {Has}}},
       {"while x is alive or dead and has tag y", {.X = {Has}}},
       {"while x is alive or dead and does not have tag y", {.X = {Lacks}}},
       {"while x has tag y", {.X = {Has, IsAlive}}},
       {"while x does not have tag y", {.X = {Lacks, IsAlive}}},
       {"while x hp is above y", {.X = {HasHealthAbove}}},
       {"while x hp is below y", {.X = {HasHealthBelow}}},
       {"x hp is above y", {.X = {HasHealthAbove}}},
       {"x hp is below y", {.X = {HasHealthBelow}}},
       {"x hp rises above y", {.XDoes = HealthRisesAbove}},
       {"x hp falls below y", {.XDoes = HealthFallsBelow}},
       {"x with tag y is revived", {.X = {Has}, .ZDoes = ReviveConstraint}},
       {"x without tag y is revived", {.X = {Lacks}, .ZDoes = ReviveConstraint}},
       {"x with tag y heals", {.X = {Has}, .XDoes = HealsDirectly}},
       {"x without tag y heals", {.X = {Lacks}, .XDoes = HealsDirectly}},
       {"x with tag y is healed", {.X = {Has}, .ZDoes = HealsDirectly}},
       {"x without tag y is healed", {.X = {Lacks}, .ZDoes = HealsDirectly}},
       {"x lands an attack on character with tag y", {.Z = Has, .XDoes = Hits}},
       {"x lands an attack on character without tag y", {.Z = Lacks, .XDoes = Hits}},
       {"x with tag y lands an attack", {.X = {Has}, .XDoes = Hits}},
       {"x without tag y lands an attack", {.X = {Lacks}, .XDoes = Hits}},
       {"x with tag y is hit", {.X = {Has}, .ZDoes = Hits}},
       {"x without tag y is hit", {.X = {Lacks}, .ZDoes = Hits}},
       {"x is hit by someone with tag y", {.Z = Has, .ZDoes = Hits}},
       {"x is hit by someone without tag y", {.Z = Lacks, .ZDoes = Hits}},
       {"x with tag y survives killer hit", {.X = {Has}, .Z = Lacks, .ZDoes = Hits}},  // the phrase means any hit
       {"x with tag y dodges", {.X = {Has}, .XDoes = DodgesConstraint}},
       {"x without tag y dodges", {.X = {Lacks}, .XDoes = DodgesConstraint}},
       {"x with tag y's attack misses", {.X = {Has}, .XDoes = MissesConstraint}},
       {"x without tag y's attack misses", {.X = {Lacks}, .XDoes = MissesConstraint}},
       {"x with tag y counterattacks", {.X = {Has}, .XDoes = CounterattacksConstraint}},
       {"x without tag y counterattacks", {.X = {Lacks}, .XDoes = CounterattacksConstraint}},
       {"x with tag y lands a critical hit", {.X = {Has}, .XDoes = HitsCritically}},
       {"x without tag y lands a critical hit", {.X = {Lacks}, .XDoes = HitsCritically}},
       {"x with tag y takes a critical hit", {.X = {Has}, .ZDoes = HitsCritically}},
       {"x without tag y takes a critical hit", {.X = {Lacks}, .ZDoes = HitsCritically}},
       {"x defeats an opponent character with tag y", {.Z = Has, .XDoes = KnocksOutConstraint}},
       {"x defeats an opponent character without tag y", {.Z = Lacks, .XDoes = KnocksOutConstraint}},
       {"x with tag y defeats an opponent character", {.X = {Has}, .XDoes = KnocksOutConstraint}},
       {"x without tag y defeats an opponent character", {.X = {Lacks}, .XDoes = KnocksOutConstraint}},
       {"x with tag y is defeated", {.X = {Has}, .ZDoes = KnocksOutConstraint}},
       {"x without tag y is defeated", {.X = {Lacks}, .ZDoes = KnocksOutConstraint}},
       {"at the end of x with tag y's turn", {.X = {OwnsTheTurn, Has}, .At = TurnEnd}},
       {"at the end of x without tag y's turn", {.X = {OwnsTheTurn, Lacks}, .At = TurnEnd}},
       {"at the start of x with tag y's turn", {.X = {OwnsTheTurn, Has}, .At = TurnStart}},
       {"at the start of x without tag y's turn", {.X = {OwnsTheTurn, Lacks}, .At = TurnStart}},
       {"x has tag y at match start", {.X = {Has}, .At = BattleStart}},
       {"x does not have tag y at match start", {.X = {Lacks}, .At = BattleStart}},
       {"x has tag y on active skill execution", {.X = {Has}, .At = ActiveSkillExecution}},
       {"x does not have tag y on active skill execution", {.X = {Lacks}, .At = ActiveSkillExecution}},
       {"x has tag y on damage activation", {.X = {Has}, .At = OnDamageActivation}},
       {"x does not have tag y on damage activation", {.X = {Lacks}, .At = OnDamageActivation}},
       {"x has tag y before damage activation", {.X = {Has}, .At = BeforeDamageActivation}},
       {"x does not have tag y before damage activation", {.X = {Lacks}, .At = BeforeDamageActivation}},
       {"x hp is above y on damage activation", {.X = {HasHealthAbove}, .At = OnDamageActivation}},
       {"x hp is below y on damage activation", {.X = {HasHealthBelow}, .At = OnDamageActivation}},
       {"x with tag y takes aoe damage", {.X = {Has}, .XDoes = AOETakesDamageConstraint, .At = OnAOEDamageActivation}},
       {"x with tag y deals aoe damage", {.X = {Has}, .XDoes = AOEDealsDamageConstraint, .At = OnAOEDamageActivation}},
       {"x has tag y removed", {.ZDoes = RemovesTagConstraint}},
       {"x loses tag y", {.XDoes = LosesTagConstraint}},
       {"x receives tag y", {.XDoes = ReceivesTagConstraint}},
       {"x in y team is from battle region", {.X = {IsInTeam, BattleRegionConstraint}, .At = BattleStart}},
       {"character x with tag y", {.X = {IsAlive, Has}}},
       {"character x without tag y", {.X = {IsAlive, Lacks}}},
       {"character x with tag y count is greater than y2", {.X = {IsAlive, ComparesTagCount<Is::GreaterThan>}}},
       {"character x with tag y count is less than y2", {.X = {IsAlive, ComparesTagCount<Is::LessThan>}}},
       {"character x with tag y count is equals to y2", {.X = {IsAlive, ComparesTagCount<Is::Equals>}}},
       {"character x has more tag y than character y2", {.X = {IsAlive, ComparesTagWithOthers<Is::GreaterThan>}}},
       {"character x has less tag y than character y2", {.X = {IsAlive, ComparesTagWithOthers<Is::LessThan>}}},
       {"character x has more status y than character y2", {.X = {IsAlive, ComparesStatWithOthers<Is::GreaterThan>}}},
       {"character x has less status y than character y2", {.X = {IsAlive, ComparesStatWithOthers<Is::LessThan>}}},
       {"character x with tag y is stolen from", {.X = {Has}, .XDoes = StealLosesConstraint}},
       {"character x with tag y steals", {.X = {Has}, .XDoes = StealGainsConstraint}},
       {"character x with tag y flips", {.X = {Has}, .XDoes = ConvertStatusConstraint}},
       {"character x with tag y survives killer hit", {.X = {Has}, .XDoes = SturdyConstraint}},
       // In the phrases below, the tag belongs to the other party, who acts.
       {"character x with tag y receives flip", {.Z = Has, .ZDoes = ConvertStatusConstraint}},
       {"character x with tag y has tm reduced", {.Z = Has, .ZDoes = ChangeTurnMeterReducedConstraint}},
       {"character x with tag y has tm increased", {.Z = Has, .ZDoes = ChangeTurnMeterIncreasedConstraint}}});
  return conditions;
}

std::vector<std::string> NewVadovConditionFactory::GetPhrases() {
  std::vector<std::string> phrases = GetConditions().GetPhrases();
  phrases.insert(phrases.end(), {"never", "chance", "count tag", "passive count tag"});
  return phrases;
}

Condition NewVadovConditionFactory::CreateSingleCondition(std::string_view condition, ETargetType subjectType,
                                                          std::string_view conditionParameter) {
  auto is = [&](std::string_view phrase) { return Engine::EqualIgnoringCase()(condition, phrase); };
  if (IsEmptyValue(condition)) return ConstantCondition(true);
  if (is("never")) return ConstantCondition(false);
  if (is("chance")) return ChanceCondition(CustomFloat::Parse(conditionParameter));
  if (is("count tag")) return CountTagCondition(subjectType, conditionParameter, EActivationMoment::None, false);
  if (is("passive count tag")) {
    return CountTagCondition(subjectType, conditionParameter, EActivationMoment::AfterSkill, true);
  }
  if (const EventPhrase* phrase = GetConditions().Find(condition))
    return phrase->Build(subjectType, conditionParameter);
  throw Engine::ArgumentError("[NewVadovConditionFactory::CreateCondition] Invalid condition: " +
                              std::string(condition));
}

static std::vector<std::string_view> SplitParts(std::string_view text) {
  std::vector<std::string_view> parts;
  for (size_t start = 0; start <= text.size();) {
    size_t end = std::min(text.find(';', start), text.size());
    parts.push_back(TrimBlanks(text.substr(start, end - start)));
    start = end + 1;
  }
  return parts;
}

Condition NewVadovConditionFactory::CreateCondition(std::string_view condition, std::string_view conditionSubject,
                                                    std::string_view conditionParameter) {
  if (IsEmptyValue(condition)) return ConstantCondition(true);
  auto isComposed = [](std::string_view text) { return text.find(';') != std::string_view::npos; };
  if (!isComposed(condition) && !isComposed(conditionSubject) && !isComposed(conditionParameter)) {
    return CreateSingleCondition(condition, ParseSubject(conditionSubject), conditionParameter);
  }
  std::vector<std::string_view> conditions = SplitParts(condition), subjects = SplitParts(conditionSubject),
                                parameters = SplitParts(conditionParameter);
  int32_t forcedIndex = -1;
  for (size_t i = 0; i < subjects.size(); ++i) {
    if (!subjects[i].starts_with('*')) continue;
    subjects[i] = TrimBlanks(subjects[i].substr(1));
    forcedIndex = int32_t(i);
  }
  auto pick = [](const std::vector<std::string_view>& list, size_t i) { return list[std::min(i, list.size() - 1)]; };
  std::vector<Condition> parts;
  for (size_t i = 0; i < std::max({conditions.size(), subjects.size(), parameters.size()}); ++i) {
    parts.push_back(CreateSingleCondition(pick(conditions, i), ParseSubject(pick(subjects, i)), pick(parameters, i)));
  }
  return ComposedCondition(std::move(parts), forcedIndex);
}

}  // namespace Quib::Battle
