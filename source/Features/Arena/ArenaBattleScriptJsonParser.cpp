#include "source/Features/Arena/ArenaBattleScriptJsonParser.h"

namespace Quib {

std::shared_ptr<ArenaBattleScriptDto> ArenaBattleScriptJsonParser::FromJson(std::string_view) {
  Engine::NotBuilt("ArenaBattleScriptJsonParser::FromJson");
}

}  // namespace Quib
