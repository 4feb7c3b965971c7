#pragma once

#include <functional>
#include <string>
#include <vector>

#include "source/Battle/Common/CustomFloat.h"

// An independent model of the battle's arithmetic, asked for its results (battle_oracle.py help lists the commands).
namespace BattleOracle {

struct Case {
  std::string Command;
  std::string Result;  // " !2" at its end: two lines about overflows
  bool IsOpen() const { return Result.starts_with("open"); }
};
// ORACLE_CASES and ORACLE_SEED in the environment make a longer or another run.
std::vector<Case> RandomCases();
std::vector<Case> Answer(const std::vector<std::string>& commands);

using Words = std::vector<std::string>;
// Expects of each command the model's result and as many lines about overflows.
void Compare(const std::vector<Case>& cases, const std::function<std::string(const Words& command)>& evaluate);

Words Split(const std::string& text, char separator);
Quib::Battle::CustomFloat Decimal(const std::string& text);  // "15,-1", "cf(15,-1)", "2"
std::string Show(Quib::Battle::CustomFloat number);          // as it is held

}  // namespace BattleOracle
