/*
 * Evaluates the small expressions that conditions use to test a fighter, and turns them into text.
 * A comparison gets two numbers from its value parameters and hands them to Compare, while a
 * composite evaluates its two parts recursively. The builder functions set the fields that their
 * form reads and leave the others at their defaults.
 */
#include "source/Battle/Skills/Parameters.h"

#include "engine/core/Error.h"
#include "source/Battle/Model/VadovCharacter.h"

namespace Quib::Battle {

CustomFloat ValueParameter::GetValue(ECharacterStat stat, const VadovCharacter& target) {
  // The stats listed here are the ones that a condition can read. Any other stat throws, and the
  // error also leaves a nested expression, because nothing here catches it.
  switch (stat) {
    case ECharacterStat::CurrentHealth:
      return target.Stats.Health.CurrentPercent();
    case ECharacterStat::Attack:
    case ECharacterStat::Defense:
    case ECharacterStat::Speed:
    case ECharacterStat::CriticalChance:
    case ECharacterStat::Piercing:
    case ECharacterStat::CriticalDefense:
    case ECharacterStat::CriticalDamage:
      return target.GetStatValue(stat);
    default:
      throw Engine::ArgumentError("Invalid parameters for condition. Could not find a viable stat for " +
                                  Engine::EnumName(stat));
  }
}

std::string ValueParameter::ToString() const { return Stat ? Engine::EnumName(*Stat) : Value.ToString(); }

// Leaves Stat empty, which is what makes Evaluate and ToString use Value.
ValueParameter ConstantFloatParameter(CustomFloat value) { return {.Value = value}; }
ValueParameter StatParameter(ECharacterStat stat, bool isPercent) { return {.Stat = stat, .IsPercent = isPercent}; }

bool LogicalParameter::Evaluate(const VadovCharacter& target) const {
  switch (Is) {
    case Form::Constant:
      return Value;
    case Form::Comparison:
      return Compare(Left.Evaluate(target), ComparisonOperator, Right.Evaluate(target));
    case Form::Composite: {
      // Always evaluates both sides, because each may throw.
      bool left = Parts[0].Evaluate(target), right = Parts[1].Evaluate(target);
      // With one true and one false part, And gives false and Or gives true. An operator of None
      // gives false even if both parts are true.
      if (LogicalOperator == ELogicalOperator::And) return left && right;
      return LogicalOperator == ELogicalOperator::Or && (left || right);
    }
  }
  return false;
}

std::string LogicalParameter::ToString() const {
  switch (Is) {
    case Form::Constant:
      return Value ? "True" : "False";
    case Form::Comparison:
      return Left.ToString() + " " + Engine::EnumName(ComparisonOperator) + " " + Right.ToString();
    case Form::Composite:
      // Each level adds its own parentheses, so nested composites stay unambiguous.
      return "(" + Parts[0].ToString() + " " + Engine::EnumName(LogicalOperator) + " " + Parts[1].ToString() + ")";
  }
  return "";
}

LogicalParameter ConstantLogicalParameter(bool value) { return {.Value = value}; }

LogicalParameter ComparisonParameter(ValueParameter left, EComparisonOperator comparisonOperator,
                                     ValueParameter right) {
  return {
      .Is = LogicalParameter::Form::Comparison, .ComparisonOperator = comparisonOperator, .Left = left, .Right = right};
}

LogicalParameter CompositeLogicalParameter(LogicalParameter left, ELogicalOperator logicalOperator,
                                           LogicalParameter right) {
  // The order matters, because Evaluate and ToString find the left part at index 0 and the right
  // one at index 1. Both read these places without checking the size.
  return {.Is = LogicalParameter::Form::Composite,
          .LogicalOperator = logicalOperator,
          .Parts = {std::move(left), std::move(right)}};
}

bool Compare(CustomFloat left, EComparisonOperator comparisonOperator, CustomFloat right) {
  switch (comparisonOperator) {
    case EComparisonOperator::Equals:
      return left == right;
    case EComparisonOperator::GreaterThan:
      return left > right;
    case EComparisonOperator::LessThan:
      return left < right;
    case EComparisonOperator::GreaterOrEqual:
      return left >= right;
    case EComparisonOperator::LessOrEqual:
      return left <= right;
    case EComparisonOperator::NotEqual:
      return left != right;
    // A comparison without an operator fails for all numbers.
    case EComparisonOperator::None:
      break;
  }
  return false;
}

}  // namespace Quib::Battle
