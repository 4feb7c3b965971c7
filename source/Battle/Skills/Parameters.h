#pragma once

#include <optional>
#include <string>
#include <vector>

#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Skills/Enumerations.h"

namespace Quib::Battle {

class VadovCharacter;

// A number that a condition reads: a constant, or a stat of the fighter under test.
struct ValueParameter {
  std::optional<ECharacterStat> Stat;  // empty: the constant
  bool IsPercent = false;              // as authored, but ignored: the current health is always a share
  CustomFloat Value;

  CustomFloat Evaluate(const VadovCharacter& target) const { return Stat ? GetValue(*Stat, target) : Value; }
  static CustomFloat GetValue(ECharacterStat stat, const VadovCharacter& target);  // ArgumentError for most stats
  std::string ToString() const;
};
ValueParameter ConstantFloatParameter(CustomFloat value);
ValueParameter StatParameter(ECharacterStat stat, bool isPercent);

// A Boolean expression about the fighter under test: a constant, a comparison, or two of these combined.
struct LogicalParameter {
  enum class Form : uint8_t { Constant, Comparison, Composite };
  Form Is = Form::Constant;
  bool Value = false;
  EComparisonOperator ComparisonOperator = EComparisonOperator::None;
  ValueParameter Left, Right;
  ELogicalOperator LogicalOperator = ELogicalOperator::None;
  std::vector<LogicalParameter> Parts;  // of a composite: left, right

  bool Evaluate(const VadovCharacter& target) const;
  std::string ToString() const;
};
LogicalParameter ConstantLogicalParameter(bool value);
LogicalParameter ComparisonParameter(ValueParameter left, EComparisonOperator comparisonOperator, ValueParameter right);
LogicalParameter CompositeLogicalParameter(LogicalParameter left, ELogicalOperator logicalOperator,
                                           LogicalParameter right);

bool Compare(CustomFloat left, EComparisonOperator comparisonOperator, CustomFloat right);

}  // namespace Quib::Battle
