#include "source/Battle/DataImport/AIBehavior.h"

#include <filesystem>

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "source/Battle/DataImport/ConditionPhrases.h"
#include "source/Battle/DataImport/DataFiles.h"

namespace Quib::Battle {

DESCRIBE(AISkillData, void, SkillFamilyName, Probability);
DESCRIBE(VadovAITurnData, void, AISkills, OverwriteSelectedTargetX);
DESCRIBE(JsonAIBehaviorConditionDataFile, void, AlwaysExecute, Condition, ConditionSubject, ConditionParameter,
         VadovAiTurn);
DESCRIBE(JsonAIBehaviorDataFile, void, Conditions);

const VadovAITurnData& VadovAICondition::GetTurnSkills(int32_t turn) const {
  if (turn < 0 || _aiSkills.empty()) throw Engine::OutOfRangeError("The behaviour doesn't have this turn.", "turn");
  return _aiSkills[size_t(turn) % _aiSkills.size()];
}

VadovAIBehavior JsonAIBehaviorDataParser::ParseFile(const std::string& behaviorId, std::string_view json,
                                                    const IJsonParser& jsonParser) {
  VadovAIBehavior behavior{behaviorId, {}};
  for (auto& data : jsonParser.FromJson<JsonAIBehaviorDataFile>(json).Conditions) {
    Condition condition =
        NewVadovConditionFactory::CreateCondition(data.Condition, data.ConditionSubject, data.ConditionParameter);
    behavior.Conditions.push_back({std::move(condition), data.AlwaysExecute, std::move(data.VadovAiTurn)});
  }
  return behavior;
}

JsonAIBehaviorProvider::JsonAIBehaviorProvider(std::string version, std::string statsFolder,
                                               std::shared_ptr<const IJsonParser> jsonParser)
    : _version(std::move(version)), _statsFolder(std::move(statsFolder)), _jsonParser(std::move(jsonParser)) {}

const std::shared_ptr<const VadovAIBehavior>& JsonAIBehaviorProvider::GetBehaviorData(std::string_view behaviorId) {
  if (const auto* known = _loadedBehaviors.Find(behaviorId)) return *known;
  return _loadedBehaviors.Add(behaviorId, LoadBehaviorData(std::string(behaviorId)));
}

std::shared_ptr<const VadovAIBehavior> JsonAIBehaviorProvider::LoadBehaviorData(const std::string& behaviorId) {
  const std::string path = _statsFolder + behaviorId + ".json";
  std::error_code ignored;
  if (!IsFileName(behaviorId) || !std::filesystem::is_regular_file(path, ignored)) {
    Engine::Log::Error("AI Behaviour not found: " + behaviorId);
    return nullptr;
  }
  return ParseFileAt(path, [&](const std::string& json) {
    return std::make_shared<VadovAIBehavior>(JsonAIBehaviorDataParser::ParseFile(behaviorId, json, *_jsonParser));
  });
}

}  // namespace Quib::Battle
