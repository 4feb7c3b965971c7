#include "source/Battle/DataImport/AIBehavior.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

DESCRIBE(AISkillData, void, SkillFamilyName, Probability);
DESCRIBE(VadovAITurnData, void, AISkills, OverwriteSelectedTargetX);
DESCRIBE(JsonAIBehaviorConditionDataFile, void, AlwaysExecute, Condition, ConditionSubject, ConditionParameter,
         VadovAiTurn);
DESCRIBE(JsonAIBehaviorDataFile, void, Conditions);

const VadovAITurnData& VadovAICondition::GetTurnSkills(int32_t turn) const {
  Engine::NotBuilt("VadovAICondition::GetTurnSkills");
}
VadovAIBehavior JsonAIBehaviorDataParser::ParseFile(const std::string& behaviorId, std::string_view json,
                                                    const IJsonParser& jsonParser) {
  Engine::NotBuilt("JsonAIBehaviorDataParser::ParseFile");
}
JsonAIBehaviorProvider::JsonAIBehaviorProvider(std::string version, std::string statsFolder,
                                               std::shared_ptr<const IJsonParser> jsonParser) {
  Engine::NotBuilt("JsonAIBehaviorProvider::JsonAIBehaviorProvider");
}
std::shared_ptr<const VadovAIBehavior> JsonAIBehaviorProvider::GetBehaviorData(std::string_view behaviorId) {
  Engine::NotBuilt("JsonAIBehaviorProvider::GetBehaviorData");
}
std::shared_ptr<const VadovAIBehavior> JsonAIBehaviorProvider::LoadBehaviorData(const std::string& behaviorId) {
  Engine::NotBuilt("JsonAIBehaviorProvider::LoadBehaviorData");
}

}  // namespace Quib::Battle
