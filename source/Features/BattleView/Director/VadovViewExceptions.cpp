#include "source/Features/BattleView/Director/VadovViewExceptions.h"

#include <fmt/ranges.h>

namespace Quib {

InvalidCommandArgumentsException::InvalidCommandArgumentsException(const std::string& commandName,
                                                                   const std::vector<std::string>& args)
    : VadovViewException(
          fmt::format("Invalid {0} command arguments list : '{0} {1}'", commandName, fmt::join(args, " "))) {}

}  // namespace Quib
