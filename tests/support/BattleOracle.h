#pragma once

#include <functional>
#include <string>
#include <vector>

#include "source/Battle/Common/CustomFloat.h"

// An independent model of the battle's arithmetic, which computes the expected results. `battle_oracle.py help` lists
// its commands.
namespace BattleOracle {

struct Case {
  std::string Command;
  std::string Result;  // ends with " !2" if there are two messages about overflows
  bool IsOpen() const { return Result.starts_with("open"); }
};
// The environment variables ORACLE_CASES and ORACLE_SEED set the number of cases and the seed.
std::vector<Case> RandomCases();
std::vector<Case> Calculate(const std::vector<std::string>& commands);

using Words = std::vector<std::string>;
// Expects the model's result for each command, and the same number of messages about overflows.
void Compare(const std::vector<Case>& cases, const std::function<std::string(const Words& command)>& evaluate);

Words Split(const std::string& text, char separator);
Quib::Battle::CustomFloat Decimal(const std::string& text);  // "15,-1", "cf(15,-1)", "2"
std::string Show(Quib::Battle::CustomFloat number);          // the exact stored value

}  // namespace BattleOracle
