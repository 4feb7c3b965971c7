#include "source/Features/BattleView/Animation/CollectionVfxParsedCommand.h"

#include "engine/core/Error.h"

namespace Quib {

bool CollectionVfxParsedCommand::TryParseCommand(const std::string&) {
  Engine::NotBuilt("CollectionVfxParsedCommand::TryParseCommand");
}
void CollectionVfxParsedCommand::ParseArgs(const std::vector<std::string>&) {
  Engine::NotBuilt("CollectionVfxParsedCommand::ParseArgs");
}
std::string CollectionVfxParsedCommand::Compile() const { Engine::NotBuilt("CollectionVfxParsedCommand::Compile"); }

}  // namespace Quib
