#pragma once

#include <cstdint>
#include <iosfwd>
#include <optional>
#include <string>
#include <vector>

#include "source/Battle/BattleReplay.h"

namespace Quib::Battle {

// The command line program for battles: describes a battle in words, checks a finished one, or measures many of them.
class BattleProgram {
 public:
  enum ExitStatus : int32_t { Legal = 0, Failed = 1, TimedOut = 2 };

  BattleProgram(std::string dataFolder, std::ostream& out, std::ostream& errors, bool isColored = false);
  int32_t Run(const std::vector<std::string>& arguments);

 private:
  struct Order {
    std::string Command, File;
    std::optional<int32_t> Seed;
    bool IsJson = false;
  };
  static Order ReadArguments(const std::vector<std::string>& arguments);  // throws ArgumentError
  int32_t Play(const Order& order);
  int32_t Check(const Order& order);
  int32_t Bench(const Order& order);
  // start: the beginning of the line about a legal battle.
  int32_t PrintResult(const BattleValidationResult& result, std::string_view start) const;

  std::string _dataFolder;
  std::ostream& _out;
  std::ostream& _errors;
  bool _isColored;
};

}  // namespace Quib::Battle
