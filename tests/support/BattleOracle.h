#pragma once

#include <string>
#include <vector>

// An independent model of the battle's arithmetic, asked for its results (battle_oracle.py help lists the commands).
namespace BattleOracle {

struct Case {
  std::string Command;
  std::string Result;  // " !2" at its end: two lines about overflows
  bool IsOpen() const { return Result.starts_with("open"); }
};
std::vector<Case> RandomCases(int count, int seed);
std::vector<Case> Answer(const std::vector<std::string>& commands);

}  // namespace BattleOracle
