#include "source/Battle/DataImport/JsonProviders.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

const std::shared_ptr<const IJsonParser>& EngineJsonParserWrapper::Instance() {
  Engine::NotBuilt("EngineJsonParserWrapper::Instance");
}
void EngineJsonParserWrapper::Fill(std::string_view json, const Engine::Type& type, void* record) const {
  Engine::NotBuilt("EngineJsonParserWrapper::Fill");
}
JsonSkillDataProvider::JsonSkillDataProvider(std::string version, std::string skillsFolder,
                                             std::shared_ptr<const IJsonParser> jsonParser) {
  Engine::NotBuilt("JsonSkillDataProvider::JsonSkillDataProvider");
}
std::shared_ptr<const ISkill> JsonSkillDataProvider::GetSkill(std::string_view skillId) {
  Engine::NotBuilt("JsonSkillDataProvider::GetSkill");
}
void JsonSkillDataProvider::GetSkills(const std::vector<std::string>& skillIds,
                                      std::vector<std::shared_ptr<const ISkill>>& skills) {
  Engine::NotBuilt("JsonSkillDataProvider::GetSkills");
}
void JsonSkillDataProvider::ClearCache() { Engine::NotBuilt("JsonSkillDataProvider::ClearCache"); }
std::string JsonSkillDataProvider::GetSkillGroupKey(std::string_view skillName) {
  Engine::NotBuilt("JsonSkillDataProvider::GetSkillGroupKey");
}
JsonVadovDataProvider::JsonVadovDataProvider(std::string globalDataVersion, const std::string& globalDataFilePath,
                                             std::string statsVersion, std::string statsDirectory,
                                             std::string skillsVersion, std::string skillsDirectory,
                                             std::string aiVersion, std::string aiDirectory,
                                             std::shared_ptr<const IJsonParser> jsonParser) {
  Engine::NotBuilt("JsonVadovDataProvider::JsonVadovDataProvider");
}

}  // namespace Quib::Battle
