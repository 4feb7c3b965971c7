#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Common/PublishedMap.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/Condition.h"

namespace Quib::Battle {

struct AISkillData {
  std::string SkillFamilyName;  // "None" alone: no skill in this turn
  int32_t Probability = 0;      // in percent
  RECORD(AISkillData)
};
struct VadovAITurnData {
  std::vector<AISkillData> AISkills;      // in the order of preference
  bool OverwriteSelectedTargetX = false;  // aims at a fighter that the condition has found
  RECORD(VadovAITurnData)
};

struct VadovAICondition {
  Condition AICondition;
  bool MustAlwaysExecute = false;                            // even stunned
  std::vector<VadovAITurnData> _aiSkills;                    // one entry for each turn, then from the start again
  const VadovAITurnData& GetTurnSkills(int32_t turn) const;  // throws OutOfRangeError
};
// The behaviour of a computer-controlled fighter: the first condition that is true decides.
struct VadovAIBehavior {
  std::string Behavior;
  std::vector<VadovAICondition> Conditions;
};
// A behaviour in one battle, with the turns it has played.
struct VadovAIBehaviorProxy {
  int32_t Turn = -1;
  std::string BehaviorId;
  const VadovAIBehavior* Behavior = nullptr;  // null if unknown
};

// The conditions of a behaviour as they stand in "<behaviour>.json".
struct JsonAIBehaviorConditionDataFile {
  bool AlwaysExecute = false;
  std::string Condition, ConditionSubject, ConditionParameter;
  std::vector<VadovAITurnData> VadovAiTurn;
  RECORD(JsonAIBehaviorConditionDataFile)
};
struct JsonAIBehaviorDataFile {
  std::vector<JsonAIBehaviorConditionDataFile> Conditions;
  RECORD(JsonAIBehaviorDataFile)
};

struct JsonAIBehaviorDataParser {
  static VadovAIBehavior ParseFile(const std::string& behaviorId, std::string_view json, const IJsonParser& jsonParser);
};

class JsonAIBehaviorProvider : public IVadovAIBehaviorDataProvider {
 public:
  JsonAIBehaviorProvider(std::string version, std::string statsFolder, std::shared_ptr<const IJsonParser> jsonParser);
  const std::string& Version() const override { return _version; }
  const std::shared_ptr<const VadovAIBehavior>& GetBehaviorData(std::string_view behaviorId) override;

 private:
  std::shared_ptr<const VadovAIBehavior> LoadBehaviorData(const std::string& behaviorId);

  std::string _version, _statsFolder;
  std::shared_ptr<const IJsonParser> _jsonParser;
  PublishedMap<std::shared_ptr<const VadovAIBehavior>, std::equal_to<>> _loadedBehaviors;  // null: no such behaviour
};

}  // namespace Quib::Battle
