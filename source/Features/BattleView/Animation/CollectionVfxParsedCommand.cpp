#include "source/Features/BattleView/Animation/CollectionVfxParsedCommand.h"

#include <ranges>

#include "engine/core/Text.h"

namespace Quib {

bool CollectionVfxParsedCommand::TryParseCommand(const std::string& command) {
  std::vector<std::string> args;
  for (const auto word : std::views::split(command, ' ')) args.emplace_back(word.begin(), word.end());
  if (args.size() < 2) return false;
  args.erase(args.begin());
  ParseArgs(args);
  return true;
}

void CollectionVfxParsedCommand::ParseArgs(const std::vector<std::string>& args) {
  Reset();
  if (args.size() > 0) VfxName = args[0];
  if (args.size() > 1) TargetName = args[1];
  IsFixed = args.size() > 2 && Engine::CompareText(args[2], "fixed", /*ignoreCase=*/true) == 0;
}

std::string CollectionVfxParsedCommand::Compile() const {
  return " " + VfxName + " " + TargetName + " " + (IsFixed ? "fixed" : "");
}

}  // namespace Quib
