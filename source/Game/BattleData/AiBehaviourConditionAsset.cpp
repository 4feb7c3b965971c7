/*
 * Turns the stored conditions of a behaviour into those that the battle evaluates, one for one and
 * in the same order. Each call builds the list again.
 */
#include "source/Game/BattleData/AiBehaviourConditionAsset.h"

#include "source/Battle/DataImport/ConditionPhrases.h"

namespace Quib {

DESCRIBE(AiBehaviourConditionAsset, Engine::DataAsset, Conditions);

std::vector<Battle::VadovAICondition> AiBehaviourConditionAsset::GetConditions() const {
  std::vector<Battle::VadovAICondition> conditions;
  for (const Battle::JsonAIBehaviorConditionDataFile& data : Conditions) {
    // The factory works out the condition from its three phrases, while the two other values are
    // passed on unchanged.
    conditions.push_back({Battle::NewVadovConditionFactory::CreateCondition(data.Condition, data.ConditionSubject,
                                                                            data.ConditionParameter),
                          data.AlwaysExecute, data.VadovAiTurn});
  }
  return conditions;
}

}  // namespace Quib
