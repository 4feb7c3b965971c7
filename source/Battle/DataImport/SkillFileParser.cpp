#include "source/Battle/DataImport/SkillFileParser.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

void JsonSkillFileParser::ParseFile(std::string_view json, const IJsonParser& jsonParser,
                                    std::vector<std::shared_ptr<const ISkill>>& skills) {
  Engine::NotBuilt("JsonSkillFileParser::ParseFile");
}
void JsonSkillFileParser::ParseFile(const JsonSkillFile& jsonSkillFile,
                                    std::vector<std::shared_ptr<const ISkill>>& skills) {
  Engine::NotBuilt("JsonSkillFileParser::ParseFile");
}
std::shared_ptr<const ISkill> JsonSkillFileParser::ParseSkill(const JsonSkillData& jsonSkillData) {
  Engine::NotBuilt("JsonSkillFileParser::ParseSkill");
}

}  // namespace Quib::Battle
